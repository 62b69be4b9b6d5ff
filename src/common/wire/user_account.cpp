/*
 * Holds the one instantiation that user_account.h declares as extern.
 */
#include "common/wire/user_account.h"

template const Type& TypeOf<WebResponse::UserAccount>();

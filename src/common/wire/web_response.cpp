/*
 * Holds an explicit instantiation of TypeOf for WebResponse::UserAccount.
 */
#include "common/wire/web_response.h"

template const Type& TypeOf<WebResponse::UserAccount>();

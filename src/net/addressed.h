#pragma once

#include "common/wire/web_request.h"
#include "data/signed_in.h"

// A request of the player who is signed in; values are the further parts of its path.
template<class T> T Addressed(std::initializer_list<std::string> values = {}) {
    T request;
    WebRequest::Address(request, SignedIn::UserID, values);
    return request;
}

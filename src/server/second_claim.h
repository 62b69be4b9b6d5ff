#pragma once

#include <string>
#include <string_view>

class Operation;
struct Call;

// For tests. Once a request is done, asks for the same again, as somebody would who wants a reward twice, and forgets
// what that changes. Answers what it brought for nothing, or an empty text.
std::string ClaimAgain(const Operation& operation, const Call& done, std::string_view body);

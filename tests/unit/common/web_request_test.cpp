/*
 * Checks that a request prints as indented JSON: the user, then the address, then its own fields.
 */
#include "common/wire/tutorial_operations.h"
#include "common/wire/web_request.h"

#include <gtest/gtest.h>

TEST(WebRequest, CanBeReadByPeople) {
    WebRequest::CompleteGuide request;
    WebRequest::Address(request, "ann");
    request.guideID = 7;
    EXPECT_EQ(WebRequest::ToString(request), R"({
    "userID": "ann",
    "uri": "api/v1/CompleteGuide",
    "guideID": 7
})");
}

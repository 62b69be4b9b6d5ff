/*
 * Checks that Signing::Sign appends a Base64 SHA-256 digest to a readable key and gives no result
 * for others.
 */
#include <gmock/gmock.h>

#include "common/wire/signing.h"
#include "engine/encoding.h"

TEST(Signing, AddsToTheKeyADigestOfPathBodyAndWhatTheKeyHolds) {
    const std::string key = Encoding::ToBase64(R"({"Id":"7","Next":"b","Datetime":"c"})") + ".code";
    // The SHA-256 of "abc".
    EXPECT_EQ(Signing::Sign(key, "a", ""), key + ".ungWv48Bz+pBQUDeXa4iI7ADYaOWF3qctBD/YfIAFa0=");
    // Path and body are joined without a separator, so only their combined text counts.
    EXPECT_EQ(Signing::Sign(key, "", "a"), Signing::Sign(key, "a", ""));
    EXPECT_NE(Signing::Sign(key, "a", "b"), Signing::Sign(key, "a", ""));
}

TEST(Signing, SignsNothingWithWhatIsNoKey) {
    for (const char* key : {"", ".", "a b.c", "bm8ganNvbg==.x"}) EXPECT_FALSE(Signing::Sign(key, "/a", "")) << key;
}

/*
 * Sends a small picture through PNG and back, and checks that bytes which merely begin like a PNG
 * decode to nothing.
 */
#include "engine/picture/pixels.h"

#include <gtest/gtest.h>

TEST(Pixels, SurviveAPngWithTheirOpacity) {
    const Pixels drawn{{2, 1}, {{255, 128, 0, 255}, {1, 2, 3, 4}}};
    const auto read = Pixels::Decode(drawn.EncodePng());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->size, drawn.size);
    EXPECT_EQ(read->colours, drawn.colours);
}

TEST(Pixels, OtherBytesAreNoPicture) {
    const uint8_t bytes[] = {0x89, 'P', 'N', 'G', 1, 2, 3};
    EXPECT_FALSE(Pixels::Decode(bytes));
}

/*
 * Checks that the short, the asset and the absolute form of a path convert into each other,
 * whichever form comes in.
 */
#include "core/path_util.h"

#include <gtest/gtest.h>

#include "engine/resources.h"

TEST(PathUtil, KnowsAResourceByAllItsNames) {
    for (const char* name : {"UI/Icon.png", "assets/UI/Icon.png"}) {
        EXPECT_EQ(PathUtil::ToResourcePath(name), "UI/Icon.png");
        EXPECT_EQ(PathUtil::ToAssetPath(name), "assets/UI/Icon.png");
        EXPECT_EQ(PathUtil::ToOSPath(name), Resources::Root() / "UI/Icon.png");
    }
    EXPECT_EQ(PathUtil::ToResourcePath("/games/brinefold/assets/UI/Icon.png"), "UI/Icon.png");
    // Only the last extension goes; an earlier dot belongs to the name.
    EXPECT_EQ(PathUtil::StripExt("UI/Icon.dark.png"), "UI/Icon.dark");
    EXPECT_EQ(PathUtil::StripExt("UI/Icon"), "UI/Icon");
    EXPECT_EQ(PathUtil::GetPathAltDirectorySeparator("UI\\Icon.png"), "UI/Icon.png");
}

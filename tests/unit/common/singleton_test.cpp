/*
 * A singleton that holds a count is made on first use, keeps its value between uses, and starts
 * again from 0 after DestroyAll.
 */
#include <gtest/gtest.h>

#include "common/singleton.h"

namespace {
struct Counter : Singleton<Counter> {
    int count = 0;
};
}  // namespace

TEST(Singleton, IsMadeOnFirstUseAndAnewAfterAllWereDestroyed) {
    EXPECT_FALSE(Counter::IsInstaniated());
    Counter::Instance().count = 3;
    EXPECT_EQ(Counter::Instance().count, 3);
    SingletonManager::DestroyAll();
    EXPECT_FALSE(Counter::IsInstaniated());
    EXPECT_EQ(Counter::Instance().count, 0);
}

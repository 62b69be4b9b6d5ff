/*
 * Checks that OrderedMap walks its entries by place and reuses freed places.
 */
#include "common/ordered_map.h"

#include <string>

#include <gtest/gtest.h>

TEST(OrderedMap, KeepsPlacesAndFillsTheLastFreedOne) {
    OrderedMap<int, std::string> map;
    for (const int key : {1, 2, 3, 4, 5}) map.Set(key, std::to_string(key));
    map.Set(2, "two");
    map.Remove(1);
    map.Remove(4);
    EXPECT_FALSE(map.Remove(4));
    // Key 4 was freed last, so 6 takes its place, 7 takes that of 1, and 8 goes to the end.
    map[6] = "6";
    map[7] = "7";
    map[8] = "8";
    std::string walked;
    for (const auto& [key, value] : map) walked += value + " ";
    EXPECT_EQ(walked, "7 two 3 6 5 8 ");
}

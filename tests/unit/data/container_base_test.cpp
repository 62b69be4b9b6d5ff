/*
 * Fills a keyed container in bulk and singly, then empties part of it through an overridden
 * removal. One shelf serves the whole test, so each step builds on the entries left by the steps
 * before it.
 */
#include "data/container_base.h"

#include <gmock/gmock.h>

namespace {
struct Jar : Object {
    explicit Jar(int32_t key, int32_t jam = 0) : Key(key), jam(jam) {}
    int32_t Key, jam;
};
struct Shelf : ContainerBase<int32_t, Jar> {
    using ContainerBase::Remove;
    // The base's removal of many keys has to come through here for each of them, which the
    // recorded list proves. Declaring this override would hide the base's other overloads, hence
    // the using line.
    void Remove(const int32_t& key) override {
        taken.push_back(key);
        ContainerBase::Remove(key);
    }
    std::vector<int32_t> taken;
};

TEST(ContainerBase, FilesAndTakesManyAtOnce) {
    Shelf shelf;
    std::vector<std::unique_ptr<Jar>> jars;
    for (const auto& [key, jam] : {std::pair(3, 1), {5, 1}, {3, 2}}) jars.push_back(std::make_unique<Jar>(key, jam));
    shelf.Set(std::move(jars));
    EXPECT_EQ(shelf.Count(), 2u);
    EXPECT_EQ(shelf[3]->jam, 2) << "the last of a key stays";

    const std::vector<int32_t> keys{5, 7, 9};
    shelf.Set(keys, [](int32_t key) { return std::make_unique<Jar>(key, 10 * key); });
    EXPECT_EQ(shelf[5]->jam, 50);
    shelf.Set(8, std::make_unique<Jar>(1));
    EXPECT_EQ(shelf[8]->Key, 1) << "under another key than its own";

    shelf.Remove(std::span(keys).first(2));
    EXPECT_THAT(shelf.taken, testing::ElementsAre(5, 7));
    std::vector<int32_t> left;
    for (const int32_t key : shelf.GetKeys()) left.push_back(key);
    // Keys come in the order in which they were set; sorted, 8 would stand before 9.
    EXPECT_THAT(left, testing::ElementsAre(3, 9, 8));
}
}  // namespace

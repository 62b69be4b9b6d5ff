/*
 * Writes small files, plain and zipped, reads them back as records and compares files by their
 * content. Within a test the later checks use files that the earlier lines wrote, so the order
 * matters.
 */
#include "data/file_util.h"

#include <gmock/gmock.h>

#include "engine/log.h"

namespace {
struct Shell {
    std::string colour;
    int32_t size = 0;
    FIELDS(colour, size)
};

TEST(FileUtil, KeepsRecordsPlainAndZipped) {
    for (const bool isCompress : {false, true}) {
        FileUtil::WriteFile("shell.json", R"({"colour":"rose","size":3})", isCompress);
        const auto shell = FileUtil::ReadJsonFile<Shell>("shell.json", isCompress);
        ASSERT_TRUE(shell) << isCompress;
        EXPECT_EQ(shell->size, 3);
    }
    // A missing file and an empty text give no record and no error. Content in the wrong form,
    // zipped read as plain or plain as zipped, gives one error each, hence two at the end.
    Log::Capture log;
    EXPECT_FALSE(FileUtil::ReadJsonFile<Shell>("no-shell.json"));
    EXPECT_FALSE(FileUtil::ReadJsonData<Shell>(""));
    EXPECT_THAT(log.Errors(), testing::IsEmpty()) << "there is nothing wrong with nothing";
    EXPECT_FALSE(FileUtil::ReadJsonFile<Shell>("shell.json", false)) << "it is zipped";
    EXPECT_FALSE(FileUtil::ReadJsonData<Shell>("{\"size\":1}", true));
    EXPECT_EQ(log.Errors().size(), 2u);
}

TEST(FileUtil, ComparesWhatFilesHold) {
    // "other" is as long as "a", 18 bytes, and differs in the last two, so neither the sizes nor
    // the first 16 bytes tell them apart.
    const std::pair<const char*, const char*> files[] = {{"a", "12345678, and some"},
                                                         {"same", "12345678, and some"},
                                                         {"longer", "12345678, and some more"},
                                                         {"other", "12345678, and sons"}};
    for (const auto& [name, text] : files) FileUtil::WriteFile(name, text);
    EXPECT_TRUE(FileUtil::CompareFile("a", "a"));
    EXPECT_TRUE(FileUtil::CompareFile("a", "same"));
    for (const char* name : {"longer", "other", "missing"}) EXPECT_FALSE(FileUtil::CompareFile("a", name)) << name;
}
}  // namespace

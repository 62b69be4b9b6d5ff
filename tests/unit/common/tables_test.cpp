/*
 * Checks how tables are laid out in bytes and read back. FileOf builds such a file by hand: a hash
 * that stands for the columns, a second number, then the cells row by row. LoadFromMemory refuses
 * a file whose hash the row type doesn't list, and otherwise fills a unique table, groups, a plain
 * list or a single row, which differ in what they do with repeated keys. Other tests cover single
 * values and the file on disk.
 */
#include <fstream>

#include <gmock/gmock.h>

#include "common/tables/game_data_manager.h"
#include "common/tables/game_data_serializer.h"
#include "common/tables/item_rows.h"
#include "common/tables/row_type.h"
#include "common/tables/table.h"
#include "common/tables/whale_rows.h"
#include "engine/log.h"

using testing::ElementsAre;
using testing::HasSubstr;
using namespace std::string_literals;

namespace {
// The file of a table with these values in its cells, row by row.
struct FileOf {
    explicit FileOf(int32_t hash) {
        // The second number stays 0 here, while Write puts the number of rows there. The rows load
        // all the same, so loading doesn't rely on it.
        GameDataSerializer::Serialize(bytes, hash), GameDataSerializer::Serialize(bytes, 0);
    }
    // The type of a cell decides its bytes: 5 takes four, uint8_t(5) one, and a text needs the s
    // behind it to be a std::string. Cells must come in the order of the columns, after the key if
    // there is one.
    template<class... Cells> FileOf& Row(const Cells&... cells) {
        (GameDataSerializer::Serialize(bytes, cells), ...);
        return *this;
    }
    std::string bytes;
};

// What the game has none of yet.
struct DSTide : GameData_ByteKey {
    int32_t Height = 0;
    FIELDS(Height)
    static constexpr TableInfo Table{Rows::Unique, {0x11, 0x22}};
};
struct DSCalendar : GameDataWithoutKey {
    std::string Name;
    int32_t Days = 0;
    FIELDS(Name, Days)
    static constexpr TableInfo Table{Rows::Unique, 0x33};
};
}  // namespace

TEST(Tables, WriteTextsAsUtf16) {
    std::string bytes, text;
    // A length of two bytes, counted in UTF-16 units, then two bytes a unit: 2 + 3 * 2 = 8.
    EXPECT_EQ(GameDataSerializer::Serialize(bytes, "abc"s), 8);
    EXPECT_EQ(bytes, "\3\0a\0b\0c\0"s);
    GameDataSerializer::Serialize(bytes, "고래 🐋 ñ"s);
    ReadStream stream{bytes};
    // Skips abc, so that the next read finds the second text, whose whale takes two units.
    EXPECT_EQ(GameDataSerializer::SeekToEndOfString(stream), 8);
    GameDataSerializer::DeSerialize(stream, text);
    EXPECT_EQ(text, "고래 🐋 ñ");
    EXPECT_NO_THROW(GameDataSerializer::Serialize(bytes, std::string(32766, 'a')));
    EXPECT_THROW(GameDataSerializer::Serialize(bytes, std::string(32767, 'a')), std::length_error);
}

TEST(Tables, RefuseOldLengthsThatCannotBe) {
    // Four bytes follow the length, so even 5 is more than can be there.
    for (const int32_t length : {-1, 5, 2'000'000'000}) {
        std::string bytes, text;
        GameDataSerializer::Serialize(bytes, length);
        bytes += "a\0b\0"s;
        ReadStream stream{bytes};
        EXPECT_THROW(GameDataSerializer::DeSerializeOldString(stream, text), std::range_error) << length;
    }
}

TEST(Tables, InterleavePairsOfArrays) {
    std::vector<std::string> names;
    for (const Column& column : RowTypeOf<DSWhale_Recipe>().columns) names.push_back(column.name);
    names.resize(7);
    EXPECT_THAT(names, ElementsAre("Key", "RecipeItemID", "RecipeItemCount", "IngredientItemID[0]",
                                   "IngredientItemCount[0]", "IngredientItemID[1]", "IngredientItemCount[1]"));
}

TEST(Tables, KeepTheFirstRowOfAKey) {
    const FileOf file = FileOf(DSItem_Saleprice::Table.hash).Row(5, 1, "10"s).Row(7, 1, "20"s).Row(5, 1, "30"s);
    UniqueTable<DSItem_Saleprice> prices;
    Log::Capture log;
    EXPECT_TRUE(GameDataManager::LoadFromMemory(file.bytes, prices));
    // Rows are counted from 0 here, so the third is called 2. A repeated key is logged, but
    // loading still succeeds.
    EXPECT_THAT(log.Errors(), ElementsAre("[Table] DSItem_Saleprice - Duplicated key found: 5 at 2th data row"));
    ASSERT_EQ(prices.size(), 2u);
    EXPECT_EQ(prices.Find(5)->SalePriceValue, "10");
    EXPECT_EQ(prices.Find(6), nullptr);
}

TEST(Tables, KeepGroupsInTheOrderOfTheFile) {
    const FileOf file =
        FileOf(DSWhale_Emotion::Table.hash).Row("b"s, "1"s).Row("a"s, "2"s).Row("b"s, "3"s).Row("B"s, "4"s);
    GroupedTable<DSWhale_Emotion> icons;
    ASSERT_TRUE(GameDataManager::LoadFromMemory(file.bytes, icons));
    // They are b, a and B: case matters, and groups stand in the order in which their keys first
    // appear.
    ASSERT_EQ(icons.GroupCount(), 3u);
    std::string found;
    for (const DSWhale_Emotion& each : icons.Find("b")) found += each.Icon;
    EXPECT_EQ(found, "13");
    EXPECT_EQ(icons.Group(1).front().Icon, "2");
    EXPECT_TRUE(icons.Find("c").empty());
    // Written back, the rows stand as they came, b a b B, not group by group. The first 8 bytes
    // are left out, as the row count in them differs from the 0 of FileOf.
    EXPECT_EQ(GameDataManager::Write(icons).substr(8), file.bytes.substr(8));
}

TEST(Tables, RefuseAFileOfAnotherLayout) {
    UniqueTable<DSItem_Saleprice> prices;
    Log::Capture log;
    EXPECT_FALSE(GameDataManager::LoadFromMemory(FileOf(1).Row(5, 1, "10"s).bytes, prices));
    EXPECT_FALSE(GameDataManager::LoadFromMemory("", prices, "Binary/Item_Saleprice"));
    EXPECT_THAT(log.Errors(),
                ElementsAre(HasSubstr("[DSItem_Saleprice] is failed. TEMPLATE_VERSION mismatch. file hashcode : 1 /"),
                            "[Table] Load Table Fail / Binary/Item_Saleprice"));
    EXPECT_TRUE(prices.empty());
}

TEST(Tables, ReadWhatIsLeftOfATruncatedFile) {
    const FileOf file = FileOf(DSItem_Saleprice::Table.hash).Row(5, 1, "a text before it"s).Row(7, 1, "1000"s);
    // The last text is 2 bytes of length and 8 of text. Without 4 bytes, 10 is left of 1000;
    // without 9 even the length is cut, and without 13 the column before it too. The row is kept
    // each time, and nothing of the longer text before it may show.
    for (const auto& [missing, price] : {std::pair(4, "10"), {9, ""}, {13, ""}}) {
        UniqueTable<DSItem_Saleprice> prices;
        Log::Capture log;
        EXPECT_TRUE(GameDataManager::LoadFromMemory(
            std::string_view(file.bytes).substr(0, file.bytes.size() - size_t(missing)), prices));
        EXPECT_THAT(log.Errors(), ElementsAre("[Table] DSItem_Saleprice ends in the middle of its last row"));
        ASSERT_EQ(prices.size(), 2u);
        EXPECT_EQ(prices.back().SalePriceValue, price) << missing;
    }
}

TEST(Tables, HaveKeysOfOneByte) {
    const FileOf file = FileOf(0x22).Row(uint8_t(5), 10).Row(uint8_t(200), 20);  // an older version of the same columns
    UniqueTable<DSTide> tides;
    ASSERT_TRUE(GameDataManager::LoadFromMemory(file.bytes, tides));
    ASSERT_NE(tides.Find(200), nullptr);
    EXPECT_EQ(tides.Find(200)->Key(), 200);
    EXPECT_EQ(tides.Find(200)->Height, 20);
    // 0x22 is the second hash that DSTide lists, so the file is accepted, but it is written back
    // under the first, 0x11.
    EXPECT_EQ(GameDataManager::Write(tides), FileOf(0x11).bytes.substr(0, 4) + "\2\0\0\0"s + file.bytes.substr(8));
}

TEST(Tables, AreReadIntoPlainListsToo) {
    const FileOf file = FileOf(DSItem_Saleprice::Table.hash).Row(5, 1, "10"s).Row(5, 1, "30"s);
    std::vector<DSItem_Saleprice> prices(1);
    ASSERT_TRUE(GameDataManager::LoadFromMemory(file.bytes, prices));
    ASSERT_EQ(prices.size(), 3u) << "behind what was there, whatever their keys";
    EXPECT_EQ(prices[2].SalePriceValue, "30");
}

TEST(Tables, HoldASingleRowWithoutAKey) {
    DSCalendar calendar;
    calendar.Days = 7;
    // A file without rows leaves the values as they were; of several rows the first counts.
    EXPECT_TRUE(GameDataManager::LoadFromMemory(FileOf(0x33).bytes, calendar));
    EXPECT_EQ(calendar.Days, 7);
    EXPECT_TRUE(GameDataManager::LoadFromMemory(FileOf(0x33).Row("sea"s, 30).Row("land"s, 31).bytes, calendar));
    EXPECT_EQ(calendar.Name, "sea");
    EXPECT_EQ(calendar.Days, 30);
}

TEST(Tables, KeepTheEndOfALongerListOfBytes) {
    std::string file;
    GameDataSerializer::Serialize(file, std::vector<uint8_t>{1, 2, 3});
    for (const auto& [length, expected] : {std::pair(5, std::vector<uint8_t>{1, 2, 3, 9, 9}), {1, {1, 2, 3}}}) {
        std::vector<uint8_t> bytes(static_cast<size_t>(length), 9);
        ReadStream stream{file};
        // 2 bytes of length and 3 of content are read. The list grows when it is too short, but
        // isn't cut when it is longer.
        EXPECT_EQ(GameDataSerializer::DeSerialize(stream, bytes), 5);
        EXPECT_EQ(bytes, expected);
    }
}

TEST(Tables, BeginWithTwoVersions) {
    const auto path = std::filesystem::path(testing::TempDir()) / "brinefold-table.bytes";
    std::string header;
    GameDataSerializer::WriteFileHeader(header, 7, -8);
    *GameDataSerializer::WriteFileStream(path) << header;
    // The stream that wrote the file was a temporary, gone at the end of its statement, so the
    // header is written out by now.
    const auto stream = GameDataSerializer::ReadFileStream(path);
    ASSERT_TRUE(stream);
    int32_t sheet = 0, columns = 0;
    GameDataSerializer::ReadFileHeader(*stream, sheet, columns);
    EXPECT_EQ(sheet, 7);
    EXPECT_EQ(columns, -8);
    EXPECT_TRUE(stream->IsAtEnd());
    std::filesystem::remove(path);
    EXPECT_FALSE(GameDataSerializer::ReadFileStream(path));
    EXPECT_FALSE(GameDataSerializer::WriteFileStream(path / "no folder"));
}

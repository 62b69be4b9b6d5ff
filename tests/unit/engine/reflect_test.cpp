/*
 * Checks how types describe their fields and how values become text and return from it. FIELDS
 * names the members, TypeOf hands out the description, and ReadValue and WriteValue work from that
 * alone, while TextForm is used where the type is known. ReadValue answers with an empty text on
 * success and otherwise with what it expected.
 */
#include "engine/reflect.h"

#include <gmock/gmock.h>

namespace {
// The gap after Red matters: Blue follows 3 and is 4, so a position in the list cannot stand in
// for the value.
enum class Colour { Red, Green = 3, Blue };

class Plant {
public:
    std::string Name;
    std::vector<int> Stages;
    FIELDS(Name, Stages, m_colour)
    Colour ItsColour() const { return m_colour; }

private:
    Colour m_colour = Colour::Red;
};

struct Tree : Plant {
    float Height = 1;
    // The fields of the base come first, and they are those it listed itself, which is how its
    // private one is reached from here.
    FIELDS_AFTER(Plant, Height)
};

TEST(Reflect, FieldsKeepTheirOrderAndReachPrivateOnesOfABase) {
    std::vector<std::string_view> names;
    for (const Field& field : TypeOf<Tree>().fields) names.push_back(field.name);
    EXPECT_THAT(names, testing::ElementsAre("Name", "Stages", "m_colour", "Height"));

    Tree tree;
    const Field* colour = TypeOf<Tree>().Find("m_colour");
    colour->type().setInteger(colour->In(&tree), 4);
    EXPECT_EQ(tree.ItsColour(), Colour::Blue);
}

TEST(Reflect, EnumeratorsAreReadByNameAndByNumber) {
    const Type& type = TypeOf<Colour>();
    EXPECT_EQ(type.EnumValue("Blue"), 4);
    // A number is taken even if no enumerator has it, and is written as a number again. "3x" fails
    // because something is left over behind the digits.
    EXPECT_EQ(type.EnumValue("7"), 7);
    EXPECT_EQ(type.EnumValue("Pink"), std::nullopt);
    EXPECT_EQ(type.EnumValue("3x"), std::nullopt);
    EXPECT_EQ(type.EnumName(3), "Green");
    EXPECT_EQ(type.EnumName(1), "1");
}

TEST(Reflect, VectorsAreNumbersWithCommas) {
    glm::vec3 v;
    EXPECT_TRUE(TextForm<glm::vec3>::Read(" 1,-2.5 , 3 ", v));
    EXPECT_EQ(TextForm<glm::vec3>::Write(v), "1, -2.5, 3");
    for (const char* wrong : {"1, 2", "1, 2, 3, 4", "1, 2, x", ""})
        EXPECT_FALSE(TextForm<glm::vec3>::Read(wrong, v)) << wrong;
}

// Reads a text and writes the value back, so that one string shows either the usual form or the
// complaint.
template<class T> std::string Again(const char* text) {
    T value{};
    const std::string expected = ReadValue(TypeOf<T>(), &value, text);
    return expected.empty() ? WriteValue(TypeOf<T>(), &value) : "expected " + expected;
}

struct Pair {
    int Id = 0;
    float Weight = 1;
    FIELDS(Id, Weight)
};

// Semicolons part the elements of a list whose elements have commas themselves. A field left out
// keeps its default, so "8" becomes "8, 1". In a colour, hex 33 is 51, and 51 / 255 = 0.2.
TEST(Reflect, EveryKindOfValueHasOneText) {
    EXPECT_EQ(Again<bool>("yes"), "on");
    EXPECT_EQ(Again<uint8_t>("255"), "255");
    EXPECT_EQ(Again<uint8_t>("256"), "expected a whole number from 0");
    EXPECT_EQ(Again<int>("2147483648"), "expected a whole number up to 2147483647");
    EXPECT_EQ(Again<uint64_t>("18446744073709551615"), "18446744073709551615");
    EXPECT_EQ(Again<float>("0.1"), "0.1");
    EXPECT_EQ(Again<float>("nan"), "expected a number");
    EXPECT_EQ(Again<Colour>("Pink"), "expected one of Red, Green, Blue");
    EXPECT_EQ(Again<std::vector<int>>("1,2, 3"), "1, 2, 3");
    EXPECT_EQ(Again<std::vector<glm::vec2>>("1,2; 3,4"), "1, 2; 3, 4");
    EXPECT_EQ(Again<std::vector<Pair>>("7, 0.5; 8"), "7, 0.5; 8, 1");
    EXPECT_EQ((Again<std::array<int, 2>>("1, 2, 3")), "expected at most 2 of them");
    EXPECT_EQ(Again<std::optional<int>>(""), "");
    EXPECT_EQ(Again<glm::vec4>("#ff000033"), "1, 0, 0, 0.2");
}

TEST(Reflect, RotationsAreTiltTurnAndRoll) {
    // At a tilt of -90 degrees turn and roll share one axis, so other angles may come back for the
    // same rotation. That is why rotations are compared and not numbers.
    for (const glm::vec3 degrees : {glm::vec3(30, 120, -45), glm::vec3(-90, 20, 0), glm::vec3(0, -170, 10)}) {
        glm::quat rotation;
        ASSERT_TRUE(TextForm<glm::quat>::Read(TextForm<glm::vec3>::Write(degrees), rotation));
        glm::quat again;
        ASSERT_TRUE(TextForm<glm::quat>::Read(TextForm<glm::quat>::Write(rotation), again));
        // A quaternion and its negative are the same rotation, so the product may be 1 or -1.
        EXPECT_NEAR(std::abs(glm::dot(rotation, again)), 1, 1e-5) << TextForm<glm::quat>::Write(rotation);
    }
    glm::quat tilt;
    TextForm<glm::quat>::Read("0, 90, 0", tilt);
    EXPECT_NEAR((tilt * glm::vec3(0, 0, 1)).x, 1, 1e-5);  // a turn to the right
}
}  // namespace

#include "engine/reflect.h"

#include <gmock/gmock.h>

namespace {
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
}  // namespace

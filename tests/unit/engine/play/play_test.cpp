/*
 * Checks what surrounds a played game: finding objects by path, reading amounts from shown text
 * and filling them into commands, launch options, and a start that fails. Fill and Read return
 * whether they succeeded and leave the reason in the caller's mistake string. The searches run
 * over the objects of the current world and ask the global hook s_nameForPlay for further names.
 */
#include <gmock/gmock.h>

#include "engine/play/application.h"
#include "engine/play/launch_options.h"
#include "engine/play/object_search.h"
#include "engine/play/play_notes.h"
#include "engine/scene_object.h"

using testing::ElementsAre;
using testing::IsEmpty;

TEST(ObjectSearch, PathsMayLeaveNamesOut) {
    SceneObject* garden = SceneObject::Create("Garden");
    SceneObject* first = SceneObject::Create("Bed", garden);
    SceneObject* second = SceneObject::Create("Bed", garden);
    SceneObject* soil = SceneObject::Create("Soil", second);
    SceneObject* plant = SceneObject::Create("Plant", soil);
    // The slash belongs to the name, so a search must try a name as a whole as well as cut it into
    // steps.
    SceneObject* slashed = SceneObject::Create("Icon/Gold", first);

    EXPECT_THAT(FindForPlay("Bed"), ElementsAre(first, second));
    // Numbers count the matches from 1, so #2 is the second Bed, and #3 finds nothing instead of
    // falling back to another.
    EXPECT_THAT(FindForPlay("Bed#2"), ElementsAre(second));
    EXPECT_THAT(FindForPlay("Garden/Plant"), ElementsAre(plant));
    EXPECT_THAT(FindForPlay("Bed#2/Plant"), ElementsAre(plant));
    EXPECT_THAT(FindForPlay("Bed#1/Plant"), IsEmpty());
    EXPECT_THAT(FindForPlay("Bed#3"), IsEmpty());
    EXPECT_THAT(FindForPlay("Plant/Garden"), IsEmpty());
    EXPECT_THAT(FindForPlay("Icon/Gold"), ElementsAre(slashed));
    EXPECT_THAT(FindForPlay("Bed/Icon/Gold"), ElementsAre(slashed));

    // The icon goes dark with its parent, yet it is still found below, because nothing that is
    // shown bears its name. The Bed has a shown twin, which wins.
    first->SetActive(false);
    EXPECT_THAT(FindForPlay("Bed"), ElementsAre(second)) << "what is shown is meant first";
    EXPECT_THAT(FindForPlay("Icon/Gold"), ElementsAre(slashed));
}

TEST(ObjectSearch, FindsThingsByWhatPlayersCallThem) {
    SceneObject* street = SceneObject::Create("Street");
    SceneObject* resident = SceneObject::Create("H_j_7", street);
    SceneObject* hat = SceneObject::Create("Hat", resident);
    // An empty answer means that players have no name of their own for the object. The real name
    // goes on working beside the other one. The hook is global and is taken back at the end, or
    // later searches would still ask it.
    s_nameForPlay = [](const SceneObject& object) { return std::string(object.Name() == "H_j_7" ? "Pip" : ""); };
    EXPECT_THAT(FindForPlay("Pip"), ElementsAre(resident));
    EXPECT_THAT(FindForPlay("Street/Pip/Hat"), ElementsAre(hat));
    EXPECT_THAT(FindForPlay("H_j_7"), ElementsAre(resident));
    s_nameForPlay = nullptr;
}

TEST(PlayNotes, ReckonWithWhatTheScreenHasSaid) {
    // Letters stand for powers of a thousand: B is 1000 * 1000, so 2.5B is 2.5e6. Commas, a plus
    // sign and words behind the number do not disturb it.
    for (const auto& [text, amount] : {std::pair("1,030", 1030.0), {"65 per second", 65.0}, {"+2.5B", 2.5e6}})
        EXPECT_DOUBLE_EQ(AmountIn(text).value_or(0), amount);
    EXPECT_FALSE(AmountIn("free"));

    PlayNotes notes;
    notes.Keep("stones", "1,030");
    notes.Keep("pay", "1.5A");
    std::string mistake;
    // The line is taken by value because Fill rewrites it in place.
    const auto filled = [&](std::string line) { return notes.Fill(line, mistake) ? line : "not " + mistake; };
    EXPECT_EQ(filled("expect A \"{stones - 30}\""), "expect A \"1000\"");
    // 1,030 and 1.5A are 1030 + 1500 = 2530, written without a comma. A note that stands alone, as
    // in the next case, keeps the text it was given.
    EXPECT_EQ(filled("expect A above \"{stones + pay}\" within 5"), "expect A above \"2530\" within 5");
    EXPECT_EQ(filled("expect A \"{pay}\""), "expect A \"1.5A\"");
    EXPECT_EQ(filled("expect A \"{price}\""), "not price");
}

TEST(LaunchOptions, SayWhatTheyDoNotUnderstand) {
    std::string mistake;
    const auto options = LaunchOptions::Read({"--headless", "--seed", "7", "--play", "-"}, mistake);
    ASSERT_TRUE(options);
    EXPECT_TRUE(options->headless);
    EXPECT_EQ(options->seed, 7u);
    EXPECT_EQ(options->play, "-");
    for (const auto& [argument, expected] :
         {std::pair("--seed", "needs a value"), std::pair("--fly", "unknown option")}) {
        EXPECT_FALSE(LaunchOptions::Read({argument}, mistake));
        EXPECT_THAT(mistake, testing::HasSubstr(expected));
    }
    EXPECT_FALSE(LaunchOptions::Read({"--seed", "seven"}, mistake));
}

TEST(Application, RefusesASceneThatIsNotThere) {
    // Arrays and not literals, since Run takes char* as main does, and a literal is const.
    char program[] = "game", headless[] = "--headless", scene[] = "--scene", name[] = "Nowhere";
    char* arguments[] = {program, headless, scene, name};
    testing::internal::CaptureStderr();
    EXPECT_EQ(Application{}.Run(4, arguments), EXIT_FAILURE);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "there is no scene Nowhere\n");
}

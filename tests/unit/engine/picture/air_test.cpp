/*
 * Checks how several Airs, built from template lines, blend into the light that SceneLight
 * reports. Most tests build an hour and a weather, let Air::Settle finish the turn at once, and
 * read the red of the sky through Seen. The sky's own colour is white, so the number read is the
 * share the Airs have left of it.
 */
#include "engine/picture/air.h"

#include "../world_test.h"
#include "engine/picture/material.h"
#include "engine/picture/sea.h"
#include "engine/picture/sky.h"
#include "engine/picture/sun.h"
#include "engine/text_template.h"

namespace {
class AirTest : public WorldTest {
protected:
    AirTest() {
        sky->OwnMaterial().SetColour("_Sky", glm::vec4(1));
        Seen();
    }
    static SceneObject* Build(const char* text) { return Template::Parse(text, "test")->Build(); }
    // The root brings the light back to the scale in which colours are written: white under
    // half-transparent black reads 0.5.
    static float Seen() { return std::sqrt(SceneLight::Now().sky.r); }

    Sky* sky = SceneObject::Create("Sky")->Add<Sky>();
};

TEST_F(AirTest, AWeatherTintsWhatTheHourGivesWhicheverCameFirst) {
    Build("Rain  Air order=1 sky=#00000080 light=0.5");
    SceneObject* night = Build("Night  Air sky=#808080 light=0.5 daylight=0.5,0.5,0.5");
    Air::Settle();
    // The night makes 0.5 of the white and the rain's black covers half of that. Were the rain
    // applied first, as it was built, the night's colour would hide it and 0.5 would remain.
    EXPECT_NEAR(Seen(), 0.25f, 0.01f);
    night->DestroyNow();
    Air::Settle();
    EXPECT_NEAR(Seen(), 0.5f, 0.01f);
}

TEST_F(AirTest, ColoursOfAWeatherAreAsDarkAsTheHour) {
    Build("Snow  Air order=1 sky=#ffffff");
    Build("Night  Air daylight=0.25,0.5,0.5");
    Air::Settle();
    // The opaque white of the snow hides the hour's sky, but is multiplied by the hour's daylight,
    // whose red is 0.25.
    EXPECT_NEAR(Seen(), 0.25f, 0.01f);
}

TEST_F(AirTest, TurnsSoftly) {
    SceneObject* night = Build("Night  Air sky=#000000");
    Frames(60);
    // Sixty frames are half of a turn from 1 to 0.
    EXPECT_NEAR(Seen(), 0.5f, 0.02f);
    night->DestroyNow();
    EXPECT_NEAR(Seen(), 0.5f, 0.02f) << "turns back from where it is";
    Frames(130);
    EXPECT_NEAR(Seen(), 1, 0.01f);

    Build("Night  Air sky=#000000");
    Air::TurnWithin(0.5f);
    Frames(16);
    EXPECT_NEAR(Seen(), 0, 0.01f);
}

TEST_F(AirTest, ANewWorldDoesNotGoOnWithATurnOfTheLastOne) {
    Build("Night  Air lamps=1");
    Air::Settle();
    World::Reset();
    EXPECT_EQ(SceneLight::Now().lamps, 0);
}

TEST_F(AirTest, AFirmHourKeepsItsColoursFromTheWeather) {
    Build("Rain  Air order=1 sky=#000000");
    Build("Sunset  Air firm=0.75 sky=#ffffff");
    Air::Settle();
    // The hour keeps three quarters of its white, and the black rain gets only the last one: 0.75
    // * 1 + 0.25 * 0.
    EXPECT_NEAR(Seen(), 0.75f, 0.01f);
}

TEST_F(AirTest, SeesAsFarAsTheThickerOfTwoHazesLets) {
    sky->SetFog(100, 1000);
    Build("Snow  Air order=1 fog=0.2");
    Build("Sunset  Air fog=0.15");
    Air::Settle();
    // The hazes alone would end at 200 and 150; the nearer end counts, not the product of both.
    EXPECT_NEAR(SceneLight::Now().fog.y, 150, 0.1f);
}

TEST_F(AirTest, LeavesModelsOnScreensInDaylight) {
    Build("Night  Air sky=#000000 lamps=1");
    Air::Settle();
    EXPECT_NEAR(SceneLight::Now(false).sky.r, 1, 0.01f);
    EXPECT_EQ(SceneLight::Now(false).lamps, 0);
}

TEST_F(AirTest, LightsWaterOfAnyColour) {
    Sea* sea = SceneObject::Create("Sea")->Add<Sea>();
    Build("Rain   Air order=1 sea=#00000080");
    Build("Night  Air seaLight=1,1,0.5");
    for (const float blue : {0.4f, 0.8f}) {
        sea->OwnMaterial().SetColour("_Base", {0, 0, blue, 1});
        Air::Settle();
        // Half from the light of the night and half from the rain: 0.4 becomes 0.1, and 0.8
        // becomes 0.2.
        EXPECT_NEAR(std::sqrt(SceneLight::Now().sea.b), blue / 4, 0.01f);
    }
}
}  // namespace

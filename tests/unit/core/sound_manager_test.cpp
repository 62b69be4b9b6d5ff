/*
 * Plays clips through SoundManager and steps the world frame by frame to see which clip each group
 * plays and how loud its source is. The groups are MAIN for the theme, BGM for music that lowers
 * the theme, and SFX for effects. Other tests go through the resource folder and the tables, to
 * check that the sounds named there exist, that effects keep below a loudness and that templates
 * name a group. Most timing tests use short silent clips, so that fades and ends fall on known
 * seconds.
 */
#include "core/sound_manager.h"

#include <fstream>

#include "../engine/world_test.h"
#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/ui_sfx_list.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/sound/loudness.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_source.h"

namespace {
using testing::Each;
using testing::FloatNear;

class SoundManagerTest : public WorldTest {
protected:
    static SoundManager& Manager() { return SoundManager::Instance(); }
    // Turns seconds into frames at 30 a second, rounded: 0.4 seconds are 12 frames. Nothing really
    // waits, so long clips pass quickly.
    static void Wait(double seconds) { Frames(static_cast<int>(std::lround(seconds * 30))); }

    static std::vector<SoundSource*> Sources(const std::string& group) {
        std::vector<SoundSource*> found = Manager().Owner()->GetAllInChildren<SoundSource>();
        std::erase_if(found, [&](const SoundSource* source) { return source->Group() != group; });
        return found;
    }
    // Throws through at() if the group has no source. This is the volume of the source; the
    // group's own volume, which mute and the volume settings change, is read through Sound::Group.
    static float VolumeOf(const std::string& group) { return Sources(group).at(0)->Volume(); }

    static double LoudnessOf(const std::string& path) {
        const auto clip = Resources::LoadOwn<SoundClip>(path);
        clip->Prepare();
        // The samples are read only after all of them have been awaited; otherwise the measure
        // could cover just a part of the clip.
        clip->Await(clip->SampleCount());
        Loudness loudness(clip->Rate());
        std::vector<float> both;
        for (const int16_t sample : clip->Samples())
            both.insert(both.end(), 3 - clip->Channels(), static_cast<float>(sample) / 32768);
        // Loudness gets two values for each moment: a mono sample is inserted 3 - 1 = 2 times, a
        // stereo sample 3 - 2 = 1 time, as it already has its partner.
        loudness.Add(both);
        return loudness.Most();
    }
    static std::vector<std::string> FilesOf(const char* folder) {  // as the game names them
        std::vector<std::string> paths;
        for (const auto& file : std::filesystem::recursive_directory_iterator(Resources::Root() / folder))
            if (file.is_regular_file())
                paths.push_back(std::filesystem::relative(file.path(), Resources::Root()).replace_extension());
        return paths;
    }

    // At 100 samples a second, 6000 samples last 60 seconds, 300 last 3 and 50 last half a second.
    // The tests below count on these lengths.
    const SoundClip theme{"Theme", 100, 1, std::vector<int16_t>(6000)};  // a minute
    const SoundClip song{"Song", 100, 1, std::vector<int16_t>(300)};     // 3 seconds
    const SoundClip drop{"Drop", 100, 1, std::vector<int16_t>(50)};
};
}  // namespace

TEST_F(SoundManagerTest, TheThemeBeginsWithItsIntro) {
    ASSERT_TRUE(TableDataManager::Instance().Load());
    const auto* intro = Resources::Load<SoundClip>("Music/MainThemeIntro");
    const auto* loop = Resources::Load<SoundClip>("Music/MainTheme");
    for (int arrival = 0; arrival < 2; ++arrival) {  // also at a restart
        Manager().Init();
        EXPECT_TRUE(Manager().IsPlayingMAIN(intro));
        Wait(intro->Length() - 0.6);
        EXPECT_TRUE(Manager().IsPlayingMAIN(intro));
        // The loop takes over a little before the intro ends: 0.6 seconds before the end the intro
        // is still current, and 0.4 seconds before it the loop is.
        Wait(0.2);
        EXPECT_TRUE(Manager().IsPlayingMAIN(loop));
        // More than the whole length of the loop passes, so it must have started over.
        Wait(loop->Length() + 1);
        EXPECT_TRUE(Manager().IsPlayingMAIN(loop));
    }
    // Neither the change from intro to loop nor the second Init leaves an extra source behind.
    EXPECT_EQ(Sources("MAIN").size(), 1u);
}

TEST_F(SoundManagerTest, MusicLowersTheThemeAndGivesItBack) {
    Manager().PlayMAIN(&theme, true);
    Manager().PlayBGM(&song, {.loop = false, .isFade = false, .fadeInDuration = 0.5f, .mainVolume = 0.2f});
    Wait(1);
    EXPECT_THAT(VolumeOf("MAIN"), FloatNear(0.2f, 0.001f));
    // Four seconds after its start the song of 3 seconds has ended by itself, and the theme is
    // back at 1 without any call to stop.
    Wait(3);
    EXPECT_FALSE(Manager().IsPlayingBGM());
    EXPECT_EQ(VolumeOf("MAIN"), 1);

    // One that is stopped early, and one that follows another.
    Manager().PlayBGM(&song, {.loop = true, .mainVolume = 0});
    Wait(1);
    EXPECT_EQ(VolumeOf("BGM"), 1);
    Manager().PlayBGM(&drop, {.loop = true, .mainVolume = 0.5f});
    // The old song fades out before the new one begins: after 0.4 seconds it is still the current
    // one, after 1.2 seconds the new one is.
    Wait(0.4);
    EXPECT_TRUE(Manager().IsPlayingBGM(&song));
    Wait(0.8);
    EXPECT_TRUE(Manager().IsPlayingBGM(&drop));
    Manager().StopBGM(true, 0, 0.5f);
    Wait(1);
    EXPECT_FALSE(Manager().IsPlayingBGM());
    EXPECT_EQ(VolumeOf("MAIN"), 1);
}

TEST_F(SoundManagerTest, WhoeverComesBackWhileATuneFadesOutHearsItAgain) {
    constexpr const char* Path = "Music/MainTheme";
    const auto* tune = Resources::Load<SoundClip>(Path);
    for (const bool isAnother : {false, true}) {
        Manager().PlayBGM(Path, {});
        Wait(2);
        // The tune is on its way out for one of two reasons, a following song or a stop. The same
        // path is asked for 0.2 seconds later, in the middle of the fade, and must win over both.
        isAnother ? Manager().PlayBGM(&song, {}) : Manager().StopBGM(true, 0, 1);
        Wait(0.2);
        Manager().PlayBGM(Path, {});
        Wait(3);
        EXPECT_TRUE(Manager().IsPlayingBGM(tune));
        EXPECT_EQ(VolumeOf("BGM"), 1);
    }
}

TEST_F(SoundManagerTest, TheThemeBeginsAtItsOwnVolumeAndWithoutMusic) {
    ASSERT_TRUE(TableDataManager::Instance().Load());
    for (const bool isPaused : {false, true}) {
        Manager().Init();
        Manager().PlayBGM(&song, {.loop = true, .mainVolume = 0});
        Wait(1);
        EXPECT_EQ(VolumeOf("MAIN"), 0);
        if (isPaused) Manager().PauseBGM();
        // Init drops the music, whether playing or paused, and gives the theme its volume back.
        // ResumeBGM then finds nothing to resume.
        Manager().Init();  // the game begins anew
        EXPECT_EQ(VolumeOf("MAIN"), 1);
        Manager().ResumeBGM();
        EXPECT_FALSE(Manager().IsPlayingBGM());
    }

    // Its loop, which follows soon, gives way to music that has begun since.
    Manager().PlayBGM(&song, {.loop = true, .mainVolume = 0});
    // After the intro's full length the loop has taken over. It must keep the volume of 0 that the
    // music asked for, and not start at 1.
    Wait(Resources::Load<SoundClip>("Music/MainThemeIntro")->Length());
    EXPECT_EQ(VolumeOf("MAIN"), 0);
    EXPECT_TRUE(Manager().IsPlayingBGM(&song));
}

TEST_F(SoundManagerTest, StopAllForgetsPausedMusic) {
    Manager().PlayMAIN(&theme, true);
    Manager().PlayBGM(&song, {.loop = true, .mainVolume = 0});
    Wait(1);
    Manager().PauseBGM();
    Manager().StopAll();
    // Without StopAll forgetting the pause, this would bring the song back and lower the theme
    // again.
    Manager().ResumeBGM();
    Wait(1);
    EXPECT_FALSE(Manager().IsPlayingBGM());
    EXPECT_EQ(VolumeOf("MAIN"), 1);
}

TEST_F(SoundManagerTest, AnEffectThatIsStartedAgainSoundsToItsOwnEnd) {
    Manager().PlaySFX(&drop, 0, 2);
    Wait(1.5);
    // The effect is asked to sound for 2 seconds and is started again at 1.5, so its end moves
    // from 2 to 3.5. At 3.0 it still plays, at 3.6 it is over.
    Manager().PlaySFX(&drop, 0, 2);
    Wait(1.5);
    EXPECT_TRUE(Sources("SFX")[0]->IsPlaying());
    Wait(0.6);
    EXPECT_FALSE(Sources("SFX")[0]->IsPlaying());
}

TEST_F(SoundManagerTest, EffectsOfTheSameClipAndTimeShareASource) {
    Manager().PlaySFX(&drop);
    Manager().PlaySFX(&drop);
    // The same clip with another time gets a source of its own. The first source ends with the
    // clip after half a second, the second after the 2 seconds asked for.
    Manager().PlaySFX(&drop, 0, 2);
    ASSERT_EQ(Sources("SFX").size(), 2u);
    Wait(1.5);
    EXPECT_FALSE(Sources("SFX")[0]->IsPlaying());
    EXPECT_TRUE(Sources("SFX")[1]->IsPlaying());
    Wait(0.6);
    EXPECT_FALSE(Sources("SFX")[1]->IsPlaying());
    Manager().StopAll();
    EXPECT_TRUE(Sources("SFX").empty());
}

TEST_F(SoundManagerTest, TheDeviceRemembersWhatIsMuted) {
    Manager().SetSFXVolume(0.5f);
    Manager().SetMuteSFX(true);
    EXPECT_EQ(Sound::Group("SFX").Volume(), 0);
    // A volume set while muted is remembered but not heard; it reaches the group when the mute is
    // lifted.
    Manager().SetSFXVolume(0.7f);
    EXPECT_EQ(Sound::Group("SFX").Volume(), 0);
    Manager().SetMuteSFX(false);
    EXPECT_EQ(Sound::Group("SFX").Volume(), 0.7f);

    Manager().SetMuteBGM(true);
    // The mute must outlive the reset, both in what the manager answers and in the volume of the
    // group.
    World::Reset();  // a new start of the game
    EXPECT_TRUE(Manager().MuteBGM());
    EXPECT_FALSE(Manager().MuteSFX());
    EXPECT_EQ(Sound::Group("BGM").Volume(), 0);
}

TEST_F(SoundManagerTest, TheThemeGoesOnWhereTheGameLostTheFocus) {
    Manager().PlayMAIN(&theme, true);
    Wait(40);
    World::Focus(false);
    Sources("MAIN")[0]->Stop();  // as a device does that another program has taken
    Wait(2);
    World::Focus(true);
    // The theme goes on from second 40, though its source was stopped from outside. The 2 seconds
    // without focus don't count.
    EXPECT_NEAR(Sources("MAIN")[0]->PlayTime(), 40, 0.1);
    EXPECT_TRUE(Manager().IsPlayingMAIN(&theme));
}

TEST_F(SoundManagerTest, MusicWaitsWhileSomethingElseIsHeard) {
    ASSERT_TRUE(TableDataManager::Instance().Load());
    const auto* intro = Resources::Load<SoundClip>("Music/MainThemeIntro");
    Manager().Init();
    Wait(2);
    Manager().PlayBGM(&song, {.loop = true, .mainVolume = 0.5f});
    Wait(1);
    Manager().PauseMusic();
    Wait(1);
    // Losing and regaining the focus must not undo the pause, although regaining it restarts a
    // theme that wasn't paused.
    World::Focus(false);
    World::Focus(true);
    EXPECT_FALSE(Manager().IsPlayingMAIN(intro));
    EXPECT_FALSE(Manager().IsPlayingBGM());
    // The change to the loop has to wait too. The intro had played 2 + 1 = 3 seconds, and goes on
    // from there after the 30 seconds of pause.
    Wait(30);
    Manager().ResumeMusic();
    EXPECT_TRUE(Manager().IsPlayingMAIN(intro)) << "not its loop, which comes later";
    EXPECT_NEAR(Manager().MainTheme()->PlayTime(), 3, 0.1);
    EXPECT_TRUE(Manager().IsPlayingBGM(&song));

    // What was silent before stays so.
    Manager().StopBGM(false);
    Manager().PauseMusic();
    Manager().ResumeMusic();
    EXPECT_FALSE(Manager().IsPlayingBGM());
}

TEST_F(SoundManagerTest, MissingSoundsAreLoggedOnce) {
    Log::Capture log;
    // Each try fails in the same way, but only the first may write an error, or a repeated effect
    // would flood the log.
    for (int i = 0; i < 3; ++i) Manager().PlaySFX("Sound/Nothing");
    EXPECT_EQ(log.Errors().size(), 1u);
}

TEST_F(SoundManagerTest, EverySoundOfTheInterfaceIsThere) {
    // An empty list would let the loop below pass without checking anything.
    ASSERT_FALSE(SoundManager::ButtonSFX().m_sfxList.empty());
    for (const UISFXList::SoundInfo& sound : SoundManager::ButtonSFX().m_sfxList)
        EXPECT_TRUE(Resources::Exists<SoundClip>(sound.m_path)) << sound.m_name;
    EXPECT_EQ(SoundManager::ButtonSFX().GetPath(0), "");
}

TEST_F(SoundManagerTest, EverySoundOfTheTablesIsThere) {
    ASSERT_TRUE(TableDataManager::Instance().Load(true));
    std::vector<std::string> paths;
    for (const DSMaintheme& row : TableDataManager::Instance().m_tableMaintheme)
        paths.insert(paths.end(), {row.Intro, row.Loop});
    for (const DSSound& row : TableDataManager::Instance().m_tableSound) paths.push_back(row.Path);
    for (const std::string& path : paths) EXPECT_TRUE(Resources::Exists<SoundClip>(path)) << path;
}

// But the sea and its music, which are played more softly.
TEST_F(SoundManagerTest, NothingThatHappensIsLouderThanAFeast) {
    const double feast = LoudnessOf("Sound/FX/SD_BG_etc1");
    for (const std::string& path : FilesOf("Sound"))
        if (path != "Sound/Waves" && path != "Sound/Facilities/SD_Altar_01")
            EXPECT_LT(LoudnessOf(path), feast + 0.5) << path;
}

// The switches of the player act on groups.
TEST_F(SoundManagerTest, WhatTemplatesPlayBelongsToAGroup) {
    int found = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Resources::Root())) {
        if (file.path().extension() != ".txt") continue;
        std::ifstream stream(file.path());
        for (std::string line; std::getline(stream, line);) {
            if (line.find("VideoPlayer") == line.npos && line.find("SoundSource") == line.npos) continue;
            // The group has to stand on the same line as the player. A VideoPlayer therefore needs
            // a SoundSource beside it, as its sound would otherwise belong to no group.
            EXPECT_THAT(line, testing::ContainsRegex("SoundSource.* group=(MAIN|BGM|SFX)")) << file.path();
            ++found;
        }
    }
    // Guards against a search that finds no such line and so proves nothing.
    EXPECT_GT(found, 0);
}

TEST_F(SoundManagerTest, MusicCanBeFadedByHand) {
    Manager().BGMFadeIn(&song, true, 0, 1);
    EXPECT_EQ(VolumeOf("BGM"), 0);
    Wait(1.1);
    EXPECT_EQ(VolumeOf("BGM"), 1);
    Manager().BGMFadeOutIn(&drop, true, 0, 0.5f, 0.5f);
    Wait(0.4);
    EXPECT_TRUE(Manager().IsPlayingBGM(&song));
    Wait(0.8);
    EXPECT_TRUE(Manager().IsPlayingBGM(&drop));
    EXPECT_EQ(VolumeOf("BGM"), 1);

    Manager().SetBGMVolume(0.5f);  // volumes are what one hears
    // The song is heard at 1 * 0.5 = 0.5, which is where this fade starts. It waits half a second
    // and then takes one second down to 0. After 1 second it is halfway, at 0.25 heard, which is
    // 0.5 for the source; after 1.5 seconds the music stops.
    Manager().StartRoutine(Manager().BGMFade(0.5f, 0, 0.5f, 1));
    Wait(1);
    EXPECT_THAT(VolumeOf("BGM"), FloatNear(0.5f, 0.05f));
    Wait(0.7);
    EXPECT_FALSE(Manager().IsPlayingBGM());

    Manager().BGMFadeIn(&song, true, 0, 0);
    Manager().StartRoutine(Manager().BGMFade(0.5f, 0, 0, 1));
    Wait(0.5);
    // The older fade would end, and stop the music, one second after its start. The new song is
    // asked for in the middle of it and must not be stopped by that end.
    Manager().BGMFadeIn(&drop, true, 0.5f, 0.5f);
    Wait(1.1);
    EXPECT_TRUE(Manager().IsPlayingBGM(&drop)) << "it began in the middle of the fade";

    Manager().BGMFadeIn(&song, true, 0, 0);
    // Half a second of waiting, then half a second of fading: the song still plays at 0.5 seconds
    // and has stopped by 1.2.
    Manager().BGMFadeOut(0.5f, 0.5f);
    Wait(0.5);
    EXPECT_TRUE(Manager().IsPlayingBGM());
    Wait(0.7);
    EXPECT_FALSE(Manager().IsPlayingBGM());
}

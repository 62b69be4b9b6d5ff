/*
 * Checks sound playback by samples, by the clock and with real outputs. The plain tests open no
 * output: they ask the mixer for samples themselves, or let World::Frame carry the time. The
 * output tests open SDL drivers and put sockets and pipes under them, to see that sound is lost
 * and found again without holding up the game. The film tests drive a VideoPlayer and the
 * SoundSource beside it. World, mixer and resource root are shared by the whole process, so
 * SoundTest silences the world before and after a test.
 */
#include "engine/sound/sound.h"

#include <future>
#include <thread>

#include <SDL.h>
#include <fcntl.h>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/picture/texture.h"
#include "engine/scene_object.h"
#include "engine/sound/media.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_source.h"
#include "engine/sound/video_player.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
using testing::Each;
using testing::ElementsAre;

// Clip and mixer both run at this rate, so Hear(100) is a tenth of a second.
constexpr int Rate = 1000;

// Members begin before the constructor body, in the order of their declaration: m_before notes the
// root before SetRoot changes it. The destructor body runs before the members go, so the world is
// cleared while clip still exists.
class SoundTest : public testing::Test {
protected:
    SoundTest() {
        Leave();  // whatever another test played
        Resources::SetRoot(m_before.parent_path() / "tests/assets");
        source = SceneObject::Create("Bell")->Add<SoundSource>();
        source->SetClip(&clip);
    }
    ~SoundTest() override {
        Leave();
        Resources::SetRoot(m_before);
    }
    static void Leave() {
        World::Reset();  // its sources play what a test has made
        Hear(1);         // and fade
    }
    static void Frames(int count) {  // tenths of a second
        for (int i = 0; i < count; ++i) World::Frame(0.1);
    }
    // ApplyAll comes first, so that what a test has just set on its sources counts in this mix.
    // Left and right come in turn, hence the steps of 2.
    static std::vector<float> Hear(size_t samples) {  // the left channel
        SoundSource::ApplyAll();
        std::vector<float> both(samples * 2), left;
        Sound::TheMixer().Mix(both, Rate);
        for (size_t i = 0; i < both.size(); i += 2) left.push_back(both[i]);
        return left;
    }

    std::filesystem::path m_before = Resources::Root();
    SoundClip clip{"Second", Rate, 1, std::vector<int16_t>(Rate, 16384)};
    SoundSource* source;
};

TEST_F(SoundTest, SilentSoundFollowsTheClockOfTheGame) {
    // No output is open, so the frames move the sound: 0.4 seconds, a pause that adds nothing, 0.5
    // more. Two further frames pass the end at 1, and its place goes back to 0.
    source->Play();
    Frames(4);
    EXPECT_NEAR(source->PlayTime(), 0.4, 1e-6);
    source->Pause();
    Frames(10);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();  // goes on
    Frames(5);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->PlayTime(), 0.9, 1e-6);
    Frames(2);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->PlayTime(), 0);

    // Four frames at double pitch cover 0.8 seconds: 0.5 + 0.8 = 1.3, which the loop of one second
    // turns into 0.3.
    source->SetPlayTime(0.5);
    source->SetLooping(true);
    source->SetPitch(2);
    source->Play();
    Frames(4);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->PlayTime(), 0.3, 1e-6);
    source->Play();  // one that plays begins anew
    EXPECT_EQ(source->PlayTime(), 0);
    source->Owner()->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, SourcesAddUpWithTheirVolumesAndNeverClick) {
    auto* second = SceneObject::Create("Drum")->Add<SoundSource>();
    second->SetClip(&clip);
    second->SetGroup("Drums");
    Sound::Group("Drums").SetVolume(0.5f);
    source->Play();
    second->SetVolume(0.5f);
    second->Play();
    const std::vector<float> first = Hear(100);
    // With less than 0.01 between neighbours, the way up to 0.625 takes more than 62 samples. It
    // has to be over within these 100, as the next are level.
    for (size_t i = 1; i < first.size(); ++i) ASSERT_LT(std::abs(first[i] - first[i - 1]), 0.01f);
    // The bell gives 16384 / 32768 = 0.5, the drum 0.5 * 0.5 * 0.5 = 0.125 through its own volume
    // and its group's.
    EXPECT_THAT(Hear(100), Each(testing::FloatNear(0.625f, 1e-4f)));
    Sound::Group("Drums").SetVolume(0);
    source->Stop();
    const std::vector<float> last = Hear(100);
    EXPECT_GT(last.front(), 0.6f);
    EXPECT_NEAR(last.back(), 0, 1e-4f);
    EXPECT_THAT(Hear(100), Each(0));
    Sound::Group("Drums").SetVolume(1);
}

// It begins anew, plays something else, or goes with its scene.
TEST_F(SoundTest, WhatEndsInTheMiddleFades) {
    const SoundClip low("Low", Rate, 1, std::vector<int16_t>(Rate, -16384));
    float last = 0;
    // last lives outside the lambda, so the first sample of a call is compared with the final one
    // of the call before. From 0.5 to -0.5 takes at least 50 samples at 0.02 each.
    const auto goesOn = [&](const char* after) {
        for (const float sample : Hear(100)) {
            EXPECT_NEAR(sample, last, 0.02f) << after;
            last = sample;
        }
    };
    source->Play();
    goesOn("beginning");
    source->Play();
    goesOn("beginning anew");
    source->SetClip(&low);
    source->Play();
    goesOn("another clip");
    source->SetPlayTime(0.5);
    goesOn("another time");
    // low belongs to this test and is gone before the fixture's destructor clears the world, so
    // the source has to let go of it here.
    source->SetClip(nullptr);
    World::Reset();
    goesOn("the end of its scene");
    EXPECT_NEAR(last, 0, 1e-4f);
}

// The window is minimised, and comes back.
TEST_F(SoundTest, FallsSilentAsleepAndGoesOnFromThere) {
    source->SetLooping(true);
    source->Play();
    Hear(100);
    Sound::TheMixer().SetAsleep(true);
    const std::vector<float> last = Hear(1000);
    for (size_t i = 1; i < last.size(); ++i) ASSERT_LT(std::abs(last[i] - last[i - 1]), 0.01f);
    EXPECT_GT(last.front(), 0.49f);
    EXPECT_EQ(last.back(), 0);
    // Asleep, the mixer still gives samples, but the place of the sound stands still. Waking goes
    // on from there and rises from near 0 again.
    const double place = source->PlayTime();
    EXPECT_THAT(Hear(1000), Each(0));
    EXPECT_EQ(source->PlayTime(), place);
    Sound::TheMixer().SetAsleep(false);
    const std::vector<float> first = Hear(1000);
    EXPECT_LT(first.front(), 0.01f);
    EXPECT_FLOAT_EQ(first.back(), 0.5f);
}

// On a busy machine its first samples come late. It would begin in the middle of a wave, with a click.
TEST_F(SoundTest, AVoiceWaitsForWhatIsNotDecodedYet) {
    const auto file = Resources::LoadOwn<Resources::Bytes>("Sound/Tone.ogg");
    const auto tone = SoundClip::Open("Tone", std::make_shared<std::string>(file->data));
    source->SetClip(tone.get());
    source->Play();
    // The test asks for decoding only further down, with Prepare. Until then the voice counts as
    // playing but keeps its place, so nothing is skipped.
    EXPECT_THAT(Hear(100), Each(0));
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(source->PlayTime(), 0);
    tone->Prepare();
    tone->Await(tone->SampleCount());
    EXPECT_THAT(Hear(100), testing::Contains(testing::Ne(0)));
    EXPECT_NEAR(source->PlayTime(), 0.1, 0.001);
    World::Reset();  // before the clip goes
}

TEST_F(SoundTest, ALoopHasNoSeam) {
    std::vector<int16_t> wave(100);
    for (size_t i = 0; i < wave.size(); ++i)
        wave[i] = static_cast<int16_t>(std::lround(16000 * std::sin(2 * M_PI * static_cast<double>(i) / 100)));
    // One full wave, so that the last sample runs on into the first. At pitch 0.7 the loop turns
    // after about 143 heard samples, and the 510 heard here pass the seam three times.
    const SoundClip hum("Hum", Rate, 1, wave);
    source->SetClip(&hum);
    source->SetLooping(true);
    source->SetPitch(0.7f);
    source->Play();
    Hear(10);
    const std::vector<float> heard = Hear(500);
    // Ten samples were heard before, hence i + 10. Taking the nearest sample of the clip would be
    // wrong by up to 0.015, so 0.001 asks for values in between.
    for (size_t i = 0; i < heard.size(); ++i)
        ASSERT_NEAR(heard[i], 16000.0 / 32768 * std::sin(2 * M_PI * 0.7 * static_cast<double>(i + 10) / 100), 0.001);
    World::Reset();
}

TEST_F(SoundTest, SoundsAreDecodedFromFiles) {
    const auto* tone = Resources::Load<SoundClip>("Sound/Tone");
    ASSERT_TRUE(tone);
    EXPECT_EQ(tone->Name(), "Tone");
    EXPECT_NEAR(tone->Length(), 1.5, 0.001);
    tone->Prepare();
    const auto wanted = static_cast<size_t>(tone->SampleCount()) * tone->Channels();
    for (int i = 0; i < 5000 && tone->Samples().size() < wanted; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const auto samples = tone->Samples();
    ASSERT_EQ(samples.size(), wanted);
    int rises = 0;
    for (size_t i = 1; i < samples.size(); ++i) rises += samples[i - 1] < 0 && samples[i] >= 0;
    EXPECT_NEAR(rises, 441 * 1.5, 2);

    EXPECT_FALSE(SoundClip::Open("Letter", std::make_shared<std::string>("Dear whale, this is no sound.")));
}

// Outputs come and go in real time. "dummy" takes it, too, and makes no noise.
class OutputTest : public SoundTest {
protected:
    OutputTest() { SDL_setenv("SDL_AUDIODRIVER", "dummy", 1); }
    ~OutputTest() override {
        Sound::Close();  // which doesn't wait long where others are busy
        EXPECT_TRUE(Until([] { return !Sound::IsHeard(); }));
    }

    static bool Until(const std::function<bool()>& isSo) {
        for (int i = 0; i < 10'000; ++i) {
            if (isSo()) return true;
            Frames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    static double SecondsOf(const std::function<void()>& action) {
        const auto begin = std::chrono::steady_clock::now();
        action();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    }
    // The listener is set last, so that m_changes counts only what happens after the first output
    // is up.
    void Begin() {
        Sound::Open();
        ASSERT_TRUE(Until(&Sound::IsHeard));
        Frames(1);
        Sound::SetOutputListener([this] { ++m_changes; });
    }
    // The next driver is set before the event is pushed, so that whatever opens after the loss
    // finds it already.
    static void Lose(const char* nextDriver) {
        SDL_setenv("SDL_AUDIODRIVER", nextDriver, 1);
        SDL_Event removed{.type = SDL_AUDIODEVICEREMOVED};
        SDL_PushEvent(&removed);
        EXPECT_TRUE(Until([] { return !Sound::IsHeard(); }));
    }
    void ExpectItBack() {
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        EXPECT_TRUE(Until([this] { return std::exchange(m_changes, 0) > 0; }));
        EXPECT_TRUE(Until(&Sound::IsHeard));
    }

    const Log::Capture m_log;
    int m_changes = 0;
};

TEST_F(OutputTest, PlaysWithoutTheGame) {
    Begin();
    source->SetPlayTime(0.8);
    source->Play();
    // No World::Frame runs here: the output itself has to use up the 0.2 seconds left of the clip.
    for (int i = 0; i < 10'000 && source->IsPlaying(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_FALSE(source->IsPlaying());
    Sound::Close();
    EXPECT_FALSE(Sound::IsHeard());
}

// These frames follow each other faster than the loudspeaker asks for more.
TEST_F(OutputTest, LetsAFilmRunOnBetweenTwoPieces) {
    Begin();
    auto* player = SceneObject::Create("Screen")->Add<VideoPlayer>();
    player->SetFilm(Resources::Load<Film>("Videos/Dawn"));
    player->Play();
    // The output takes sound in pieces, and these short frames can all fall between two of them. A
    // film that followed the pieces alone would stand still meanwhile.
    World::Frame(0.01);
    for (int i = 0; i < 5; ++i) {
        const double before = player->PlayTime();
        World::Frame(0.01);
        EXPECT_GT(player->PlayTime(), before);
    }
}

TEST_F(OutputTest, ComesWithTheSoundServer) {
    SDL_setenv("SDL_AUDIODRIVER", "gone", 1);
    int missed = 0;
    Sound::Open([&] { ++missed; });
    Sound::SetOutputListener([this] { ++m_changes; });
    // Open is called once, before the loop, yet the output comes back in both rounds. missed grows
    // by one for a loss, not for each frame without output.
    for (int times = 1; times <= 2; ++times) {
        EXPECT_TRUE(Until([&] { return missed == times; }));
        Frames(100);
        EXPECT_FALSE(Sound::IsHeard());
        ExpectItBack();
        Lose("gone");
    }
    EXPECT_EQ(missed, 2) << "it is told once";
}

// Where a sound server would answer.
int ListenAsSoundServer() {
    std::filesystem::create_directories(Files::Home());
    const std::string file = Files::Home() / "sound-server";
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    // copy adds no zero at the end; what is left of the zeroed sun_path ends the path.
    file.copy(address.sun_path, sizeof address.sun_path - 1);
    const int server = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    EXPECT_EQ(bind(server, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    EXPECT_EQ(listen(server, 1), 0);
    setenv("PULSE_SERVER", ("unix:" + file).c_str(), 1);
    return server;
}

// It takes whoever calls, and says nothing.
TEST_F(OutputTest, IsNotWaitedForWhileTheSoundServerHangs) {
    // Nobody calls accept: the kernel completes the connection by itself, and the caller then
    // waits for an answer that doesn't come.
    const int server = ListenAsSoundServer();
    Begin();
    Lose("pulseaudio");
    EXPECT_LT(SecondsOf([] {
                  Sound::Close();
                  Sound::Open();
                  Frames(1);
                  Sound::Close();
                  Sound::Open();
              }),
              5);
    close(server);
    ExpectItBack();
}

// Answers one who asks, as PulseAudio does, until they hang up: there is a server, but it has neither output nor input.
void TellOfNoOutput(int server) {
    enum Command : uint8_t { Reply = 2, Authenticate = 8, DescribeServer = 20 };
    using namespace std::string_literals;
    const int caller = accept(server, nullptr, nullptr);
    uint8_t head[20];
    // A request is a head of 20 bytes and a body whose length stands in the head: 1 and 4 at
    // places 2 and 3 give 1 * 256 + 4 = 260. Fewer than 20 bytes mean that the caller has hung up.
    while (recv(caller, head, sizeof head, MSG_WAITALL) == sizeof head) {
        std::string request(head[2] << 8 | head[3], 0);
        recv(caller, request.data(), request.size(), MSG_WAITALL);
        std::string reply = "L\0\0\0"s + char{Reply} + request.substr(5, 5);  // to the request of that number
        if (request[4] == Authenticate) reply += "L\0\0\0\x8"s;               // speaks version 8
        if (request[4] == DescribeServer) reply += "NNNNa\x3\x2\0\0\xac\x44NNL\0\0\0\0"s;
        // The head is put in front last, as it holds the length of the body. One byte is enough
        // for that because these answers are short.
        reply = "\0\0\0"s + static_cast<char>(reply.size()) + std::string(4, '\xff') + std::string(12, 0) + reply;
        send(caller, reply.data(), reply.size(), MSG_NOSIGNAL);
    }
    close(caller);
}

// The only headphones are unplugged: the library that plays crashes when it looks for outputs then.
TEST_F(OutputTest, WaitsForAServerWithoutAnyOutput) {
    const int server = ListenAsSoundServer();
    Begin();
    auto calls = std::async(std::launch::async, [server] {
        for (int i = 0; i < 2; ++i) TellOfNoOutput(server);
    });
    Lose("pulseaudio");
    EXPECT_TRUE(Until([&] { return calls.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }));
    // Wakes the thread if it still sits in accept, so that get returns even when the expectation
    // above has failed.
    shutdown(server, SHUT_RDWR);
    calls.get();
    close(server);
    ExpectItBack();
}

// The output is a pipe here that nobody empties.
TEST_F(OutputTest, GoesOnInSilenceWhenTheSoundServerStops) {
    std::filesystem::create_directories(Files::Home());
    const std::string file = Files::Home() / "output";
    ASSERT_EQ(mkfifo(file.c_str(), 0600), 0);
    // The reading end is opened first, as the driver's open for writing would block without a
    // reader. O_NONBLOCK lets it open with no writer there yet.
    const int pipe = open(file.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    // read gives 0 only when no writer has the pipe open any more. An empty pipe with a writer
    // gives -1 and the loop goes on, so this returns once the output has let go.
    const auto empty = [&] {
        char bytes[4096];
        while (read(pipe, bytes, sizeof bytes) != 0) std::this_thread::yield();
    };
    SDL_setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    Begin();
    EXPECT_TRUE(Until([] { return !Sound::IsHeard(); }));
    source->Play();
    Frames(5);
    EXPECT_NEAR(source->PlayTime(), 0.5, 1e-6);

    // Whoever leaves the game doesn't wait, either.
    auto end = std::async(std::launch::async, &Sound::Close);
    EXPECT_EQ(end.wait_for(std::chrono::seconds(5)), std::future_status::ready);
    // Comes before end is destroyed: a future from std::async then waits for its call, which could
    // still hang on the full pipe.
    empty();
    close(pipe);
}

// Two seconds, ten pictures a second, each brighter than the last by the same step.
class FilmTest : public SoundTest {
protected:
    FilmTest() : film(Resources::Load<Film>("Videos/Dawn")) {
        player = SceneObject::Create("Screen")->Add<VideoPlayer>();
        player->SetFilm(film);
        player->SetPrepared([this] { events.push_back(fmt::format("prepared {:.1f}", player->PlayTime())); });
        player->SetEnded([this] { events.push_back(fmt::format("ended {:.1f}", player->PlayTime())); });
    }
    const Film* film;
    VideoPlayer* player;
    std::vector<std::string> events;
};

TEST_F(FilmTest, ShowsThePictureOfEachMoment) {
    ASSERT_TRUE(film);
    EXPECT_EQ(film->Size(), glm::ivec2(64, 96));
    EXPECT_NEAR(film->Length(), 2, 0.001);
    const auto reader = film->Read();
    const auto grey = [&](double seconds) {
        reader->GoTo(seconds);
        const auto picture = reader->Picture();
        EXPECT_EQ(picture.size(), 64u * 96 * 4);
        return static_cast<int>(picture[4 * 64 * 50 + 4 * 30]);
    };
    const int first = grey(0), last = grey(1.95);
    EXPECT_GT(last - first, 180);
    for (const double seconds : {0.55, 1.05, 0.25, 1.45, 0.0, 1.95}) {
        // The 20 pictures count from 0 to 19. At 0.55 seconds it is number 5, so 5/19 of the way
        // from first to last.
        const double part = std::floor(seconds * 10) / 19;
        EXPECT_NEAR(grey(seconds), first + (last - first) * part, 4) << seconds;
    }
    // GoTo tells whether the picture has changed: 1.95 and 1.97 both fall on number 19, while 0.1
    // and 0.15 share number 1.
    EXPECT_FALSE(reader->GoTo(1.97));
    EXPECT_TRUE(reader->GoTo(0.1));
    EXPECT_FALSE(reader->GoTo(0.15));
}

TEST_F(FilmTest, PlaysOnceInItsOwnTimeWithItsSound) {
    player->Prepare();
    EXPECT_FALSE(player->IsPrepared());
    Frames(1);
    EXPECT_TRUE(player->IsPrepared());
    ASSERT_TRUE(player->Picture());
    EXPECT_EQ(player->Picture()->Size(), film->Size());
    player->Play();
    Frames(10);
    EXPECT_NEAR(player->PlayTime(), 1, 0.01);
    EXPECT_TRUE(player->Get<SoundSource>()->IsPlaying());
    player->Pause();
    Frames(10);
    EXPECT_NEAR(player->PlayTime(), 1, 0.01);
    EXPECT_FALSE(player->Get<SoundSource>()->IsPlaying());
    player->Play();
    Frames(9);
    EXPECT_TRUE(player->IsPlaying());
    Frames(2);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_THAT(events, ElementsAre("prepared 0.0", "ended 2.0"));
}

TEST_F(FilmTest, CanBeSkippedAndLooped) {
    player->SetLooping(true);
    player->Play();
    Frames(6);
    EXPECT_NEAR(player->PlayTime(), 0.5, 0.01);
    player->SetPlayTime(1.9);
    EXPECT_NEAR(player->Get<SoundSource>()->PlayTime(), 1.9, 0.01);
    // 1.9 + 0.2 passes the end and comes to 0.1; five more frames make 0.6. The wide tolerance
    // below allows for that.
    Frames(2);
    EXPECT_TRUE(player->IsPlaying());
    Frames(5);
    EXPECT_NEAR(player->PlayTime(), 0.5, 0.11);
    player->Stop();
    EXPECT_EQ(player->PlayTime(), 0);
    // A loop reports its end as well, with the time already back at 0. Stop adds no event.
    EXPECT_THAT(events, ElementsAre("prepared 0.0", "ended 0.0"));
}
}  // namespace

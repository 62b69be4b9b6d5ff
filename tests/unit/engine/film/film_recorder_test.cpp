/*
 * Records short films of a small sea scene and reads them back to compare picture and sound with
 * what the world showed and the music held. The Film helper drives the whole course: it makes a
 * recorder, runs frames of a thirtieth of a second, finishes, and hands over the bytes. Tests
 * adjust the shared file and settings before calling it. Pictures are compared with a capture of
 * the window, sound by its loudness at chosen moments.
 */
#include "engine/film/film_recorder.h"

#include <fstream>

#include "../interface/interface_stage.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/picture/camera.h"
#include "engine/picture/model.h"
#include "engine/picture/model_renderer.h"
#include "engine/picture/picture.h"
#include "engine/picture/pixels.h"
#include "engine/picture/sea.h"
#include "engine/picture/sky.h"
#include "engine/picture/sun.h"
#include "engine/resources.h"
#include "engine/sound/media.h"
#include "engine/sound/sound_clip.h"

namespace fs = std::filesystem;

namespace {
constexpr int Rate = 44100;
constexpr glm::ivec2 FilmSize{144, 256};

class FilmRecorderTest : public InterfaceStage {
protected:
    void SetUp() override {
        InterfaceStage::SetUp();
        // The device stays open from one test to the next, so it is opened just once. Skipping
        // here leaves SetUp early, and the test body is then not run.
        if (!Device::IsOpen() && !Device::Open({200, 200}, false, "")) GTEST_SKIP() << "no picture here";
        Device::SetSize({400, 300});
        SceneObject* eye = SceneObject::Create("Eye");
        eye->Add<Camera>();
        eye->SetLocalPosition({-40, 42, 62});
        eye->LookAt({0, 14, -4});
        SceneObject* sun = SceneObject::Create("Sun");
        sun->Add<Sun>();
        sun->LookAt({-0.4f, -1, -0.6f});
        SceneObject::Create("Sky")->Add<Sky>();
        SceneObject::Create("Sea")->Add<Sea>();
        SceneObject::Create("Whale")->Add<ModelRenderer>()->SetModel(Resources::Load<Model>("Model/Whale"));
        settings.size = FilmSize;
    }

    // Answers what is in the file, null when there is none.
    std::shared_ptr<std::string> Film(int frames) {
        // The recorder lives until this method returns, so it is still there in the frame after
        // Finish.
        FilmRecorder recorder(file, settings);
        for (int i = 0; i < frames; ++i) World::Frame(1 / 30.0);
        // A value that is neither the file nor an empty path: if the callback doesn't come by the
        // end of the next frame, the comparison below fails.
        fs::path finished = "not told";
        recorder.Finish([&](const fs::path& told) { finished = told; });
        World::Frame(1 / 30.0);
        EXPECT_EQ(finished, fs::exists(file) ? file : fs::path());
        // The path is fixed, but it is read only when a finished film was told, so a test that
        // points the file elsewhere and fails gets null.
        const auto bytes = finished.empty() ? std::nullopt : Files::ReadPrivate("films/one.mp4");
        return bytes ? std::make_shared<std::string>(*bytes) : nullptr;
    }

    // The second half of a clip is silent.
    static std::vector<int16_t> HalfATone(int length) {
        std::vector<int16_t> samples(length);
        // The sign changes after 50 samples, which makes a period of 100 and thus a tone of 441 Hz
        // at this rate. The rest keeps the zeros of the vector.
        for (int i = 0; i < length / 2; ++i) samples[i] = i / 50 % 2 ? 9000 : -9000;
        return samples;
    }

    fs::path file = Files::Home() / "films/one.mp4";
    // One second in one channel: half a second of tone, then half a second of silence.
    SoundClip music{"Music", Rate, 1, HalfATone(Rate)};
    FilmRecorder::Settings settings;
};

TEST_F(FilmRecorderTest, ShowsTheWorldWithoutTheInterface) {
    for (const float renderScale : {1.0f, 0.7f}) {
        SCOPED_TRACE(renderScale);
        Picture::SetRenderScale(renderScale);
        // Fills the window while the film is taken. Had the recorder filmed the interface, the
        // picture would differ from the later capture, for which the cover is switched off.
        Rect& cover = Add("Cover", "fill", {0, 0});
        const auto film = Film(30);
        ASSERT_TRUE(film);
        const auto reader = FilmReader::Open(film);
        ASSERT_TRUE(reader);
        EXPECT_EQ(reader->Size(), FilmSize);
        EXPECT_NEAR(reader->Length(), 1, 0.001);
        // Thirty frames make one second, so this lands in the last of them, the one nearest to the
        // state that is captured below.
        ASSERT_TRUE(reader->GoTo(0.99));
        const auto shown = reader->Picture();

        cover.Owner()->SetActive(false);
        const Pixels window = Device::Capture();
        const float scale = 300.0f / FilmSize.y;
        int difference = 0, upsideDown = 0;
        // Samples the middle of each block of 16 by 16 pixels, which evens out small differences
        // in the encoded picture without comparing each pixel.
        for (int y = 8; y < FilmSize.y; y += 16)
            for (int x = 8; x < FilmSize.x; x += 16) {
                // Film and window show the same height, 256 against 300 pixels, around the same
                // middle column, 200. Column 8 lies 64 left of the film's middle, times 1.171875
                // is 75, so it is compared with column 125.
                const int across = 200 + static_cast<int>((static_cast<float>(x) - FilmSize.x / 2.0f) * scale);
                for (int colour = 0; colour < 3; ++colour) {
                    const auto at = [&](int row) {
                        return static_cast<int>(shown[(static_cast<size_t>(row) * FilmSize.x + x) * 4 + colour]);
                    };
                    const int expected = window.At(across, static_cast<int>(static_cast<float>(y) * scale))[colour];
                    difference += std::abs(at(y) - expected);
                    // The same sum against the film turned over must be large. Without it a nearly
                    // even picture would pass whichever way up it was.
                    upsideDown += std::abs(at(FilmSize.y - 1 - y) - expected);
                }
            }
        // Nine columns, sixteen rows and three colours make 432 samples; the sums become mean
        // differences per colour value.
        const int places = (FilmSize.x / 16) * (FilmSize.y / 16) * 3;
        EXPECT_LT(difference / places, 8);
        EXPECT_GT(upsideDown / places, 24);
    }
}

TEST_F(FilmRecorderTest, ItsMusicBeginsWhereItStoodAndGoesRound) {
    settings.music = &music;
    // Silence is left from 0.75 to 1, then the music starts over. In the film that gives silence
    // until 0.25, tone until 0.75, silence until 1.25 and tone to the end at 1.5.
    settings.musicFrom = 0.75;  // a quarter of silence comes first
    const auto film = Film(45);
    ASSERT_TRUE(film);
    const auto reader = SoundReader::Open(film);
    ASSERT_TRUE(reader);
    EXPECT_EQ(reader->Rate(), Rate);
    std::vector<int16_t> heard;
    for (auto piece = reader->Read(); !piece.empty(); piece = reader->Read())
        heard.insert(heard.end(), piece.begin(), piece.end());
    EXPECT_NEAR(static_cast<double>(heard.size()) / 2 / Rate, 1.5, 0.03);
    const auto loudness = [&](double seconds) {  // of a twentieth
        double sum = 0;
        // Samples of two channels alternate, so a moment is found at twice its frame number. Rate
        // / 10 values are then 2205 pairs, a twentieth of a second.
        const auto first = static_cast<size_t>(seconds * Rate) * 2;
        for (size_t i = first; i < first + Rate / 10; ++i) sum += std::abs(heard.at(i));
        return sum / (Rate / 10.0);
    };
    // Each probe lies well inside one of the four stretches, so a small shift of the sound does no
    // harm.
    EXPECT_LT(loudness(0.1), 500);
    EXPECT_GT(loudness(0.4), 5000);
    EXPECT_LT(loudness(0.9), 500);
    EXPECT_GT(loudness(1.35), 5000);
}

TEST_F(FilmRecorderTest, OneThatFailsOrIsDroppedLeavesNothing) {
    {
        // Leaves its scope without Finish, which must take away whatever was begun.
        const FilmRecorder dropped(file, settings);
        World::Frame(0.1);
    }
    EXPECT_FALSE(fs::exists(file));
    ASSERT_TRUE(Files::WritePrivate("note", "a file where the folder should be"));
    file = Files::Home() / "note/one.mp4";
    const Log::Capture log;
    // Film itself also checks that an empty path was told, since no file can exist below a plain
    // file.
    EXPECT_FALSE(Film(3));
    EXPECT_EQ(log.Errors().size(), 1u);
}
}  // namespace

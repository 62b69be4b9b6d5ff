/*
 * Records the drawn world, with optional music, into a film file. The game's thread reads each
 * picture back from OpenGL into a short queue, and a thread of the recorder's own takes them out,
 * mixes the sound up to each picture's time and hands both to the writer. A mutex guards the queue
 * and the flags that end it; the rest belongs to one thread at a time. Stop fixes the length, and
 * End must follow to let the encoder finish, after which the result can be read.
 */
#include "engine/film/film_recorder.h"

#include <condition_variable>
#include <deque>
#include <thread>

#include <sys/resource.h>

#include <epoxy/gl.h>

#include "engine/background.h"
#include "engine/log.h"
#include "engine/picture/device.h"
#include "engine/picture/picture.h"
#include "engine/picture/surface.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound_clip.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
// The largest part of a picture's middle that has the film's shape.
glm::ivec2 Crop(glm::ivec2 whole, glm::ivec2 film) {
    // The tighter side decides: for a film of 1280x720, a picture of 1920x1200 has the shares 1.5
    // and 1.67, which gives 1920x1080.
    const glm::vec2 share = glm::vec2(whole) / glm::vec2(film);
    return glm::clamp(glm::ivec2(glm::round(glm::vec2(film) * std::min(share.x, share.y))), glm::ivec2(1), whole);
}
}  // namespace

// Pictures go in on the game's thread, and are encoded on one of its own.
class FilmRecorder::Studio {
public:
    Studio(std::filesystem::path file, const Settings& settings)
        : m_file(std::move(file)), m_settings(settings), m_begin(Time::Now()) {
        if (settings.music) {
            settings.music->Prepare();
            m_music = {.clip = settings.music,
                       .at = settings.musicFrom * settings.music->Rate(),
                       .loop = true,
                       .isPlaying = true};
            m_mixer.Add(m_music);
        }
        if (!Device::IsOpen()) Device::Open(Device::Size(), false, "");
        // Last among the preparations of sound, since the mixer and the music belong to the
        // encoder from here on.
        m_thread = std::thread([this] { Encode(); });
        s_running = this;
        Picture::SetWhole(true);
    }
    // Drops what is still waiting, unless End was called before; then this changes nothing, and a
    // whole film stays on the disk.
    ~Studio() {
        Stop();
        End(true);
        if (!m_isWhole) {
            std::error_code error;
            std::filesystem::remove(m_file, error);
        }
    }

    void Stop() {
        if (s_running != this) return;
        // Written before End sets m_isOver under the lock, so the encoder sees it when it comes to
        // the last stretch of sound.
        m_length = Time::Now() - m_begin;
        s_running = nullptr;
        Picture::SetWhole(false);
    }

    // Waits until all is written. False: it is of no use.
    bool End(bool isDropped) {
        // Joined once. A later call just repeats the answer, which needs no lock because the
        // encoder is gone by then.
        if (m_thread.joinable()) {
            {
                const std::lock_guard lock(m_mutex);
                m_isOver = true;
                m_isDropped = isDropped;
            }
            m_changed.notify_all();
            m_thread.join();
        }
        return m_isWhole;
    }
    const std::filesystem::path& File() const { return m_file; }

    // Parts of the frame: the world has been drawn, and the interface not yet; and a picture that nobody else wants.
    static bool Register() {
        Picture::AddOverlay(std::numeric_limits<int>::min(), [] {
            if (s_running) s_running->TakePicture();
        });
        World::AddStep(World::Phase::Picture, [] {
            if (s_running && !Device::IsVisible()) Picture::Draw();
        });
        return true;
    }

private:
    struct Shot {
        FilmWriter::Picture picture;
        double seconds = 0;
    };
    // Bounds the memory: at 1920x1080 with four bytes a pixel, a picture takes 8.3 MB and a full
    // queue about 33 MB.
    static constexpr size_t MostWaiting = 4;

    void TakePicture() {
        // The world may be drawn more than once in a frame, and the film wants one picture of it.
        if (std::exchange(m_lastFrame, Time::Frame()) == Time::Frame()) return;  // somebody takes a photograph
        if (!HasRoom()) return;
        const glm::ivec2 whole = Picture::BindWorld();
        const glm::ivec2 size = Crop(whole, m_settings.size);
        const glm::ivec2 corner = (whole - size) / 2;
        const GLenum order = Surface::ReadingOrder();
        Shot shot{{size, order == GL_BGRA_EXT, std::make_unique_for_overwrite<uint8_t[]>(4ul * size.x * size.y)},
                  Time::Now() - m_begin};
        glPixelStorei(GL_PACK_ALIGNMENT, 1);
        glReadPixels(corner.x, corner.y, size.x, size.y, order, GL_UNSIGNED_BYTE, shot.picture.bytes.get());
        glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
        {
            const std::lock_guard lock(m_mutex);
            m_waiting.push_back(std::move(shot));
        }
        m_changed.notify_all();
    }

    // In real time a full queue costs the film this picture, so that the game doesn't stall. In
    // virtual time the game waits instead, and none is lost. The room can't vanish before the
    // push, as pictures are added by the game's thread alone.
    bool HasRoom() {
        std::unique_lock lock(m_mutex);
        const auto hasRoom = [this] { return m_waiting.size() < MostWaiting; };
        if (Time::IsVirtual()) m_changed.wait(lock, hasRoom);
        return hasRoom();
    }

    // The encoder's thread, and those that it starts, leave the way to the game.
    void Encode() {
        setpriority(PRIO_PROCESS, 0, 10);
        std::error_code ignored;
        std::filesystem::create_directories(m_file.parent_path(), ignored);
        const auto writer = FilmWriter::Open(m_file, m_settings);
        bool hasPictures = false;
        while (const auto shot = NextShot()) {
            // Without a writer the queue is emptied all the same, or a game in virtual time would
            // wait for room for ever.
            if (!writer) continue;
            // Sound goes in ahead of the picture it leads up to, which keeps the two side by side
            // in the file.
            AddSoundUntil(*writer, shot->seconds);
            writer->AddPicture(shot->picture, shot->seconds);
            hasPictures = true;
        }
        if (!hasPictures || m_isDropped) return;
        AddSoundUntil(*writer, m_length);
        // The rest that fills no whole piece. At a rate of 48000, 10.01 seconds are 480480
        // samples; if a piece had 1024, 469 of them would leave 224 for this call.
        AddSound(*writer, std::llround(m_length * m_settings.soundRate) - m_soundLength);
        m_isWhole = writer->Finish();
    }

    std::optional<Shot> NextShot() {
        std::unique_lock lock(m_mutex);
        m_changed.wait(lock, [this] { return m_isOver || !m_waiting.empty(); });
        // Being over doesn't end it while shots are waiting, so a finished film gets all of them;
        // a dropped one leaves them.
        if (m_waiting.empty() || m_isDropped) return std::nullopt;
        Shot shot = std::move(m_waiting.front());
        m_waiting.pop_front();
        lock.unlock();
        // Wakes the game's thread, which may be waiting for room.
        m_changed.notify_all();
        return shot;
    }

    void AddSoundUntil(FilmWriter& writer, double seconds) {
        // Stops short of the time rather than passing it: with pieces of 1024 at 48000, one second
        // gets 46, as the 47th would end at 48128.
        while (static_cast<double>(m_soundLength + FilmWriter::SoundPiece) <= seconds * m_settings.soundRate)
            AddSound(writer, FilmWriter::SoundPiece);
    }

    void AddSound(FilmWriter& writer, int64_t length) {
        if (length <= 0) return;
        // Asks for twice the stretch that this piece covers, counted at the clip's own rate: 1024
        // samples at 48000 cover about 941 of a clip at 44100, and it awaits 1882.
        if (m_music.clip) m_music.clip->Await(m_music.at + length * 2.0 * m_music.clip->Rate() / m_settings.soundRate);
        // Two channels, one value for each in turn, while length counts samples per channel.
        m_piece.resize(static_cast<size_t>(length) * 2);
        m_mixer.Mix(m_piece, m_settings.soundRate);
        writer.AddSound(m_piece);
        m_soundLength += length;
    }

    static inline Studio* s_running = nullptr;
    // Its initialiser hooks the recorder into the frame once, at program start; the value itself
    // has no use.
    static inline const bool s_isRegistered = Register();

    const std::filesystem::path m_file;
    const Settings m_settings;
    const double m_begin;
    double m_length = 0;

    // The game's thread
    int64_t m_lastFrame = -1;

    // Both
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<Shot> m_waiting;
    bool m_isOver = false;
    bool m_isDropped = false;

    // The encoder's
    Mixer m_mixer;
    Voice m_music;
    std::vector<float> m_piece;
    int64_t m_soundLength = 0;
    bool m_isWhole = false;
    std::thread m_thread;
};

FilmRecorder::FilmRecorder(std::filesystem::path file, const Settings& settings)
    : m_studio(std::make_shared<Studio>(std::move(file), settings)) {}
// Without a Finish this lets go of the last hold on the studio, which then discards the film.
FilmRecorder::~FilmRecorder() = default;

void FilmRecorder::Stop() { m_studio->Stop(); }

void FilmRecorder::Finish(std::function<void(const std::filesystem::path& file)> done) {
    Stop();
    // Waiting for the encoder may take long and is left to the background. Both functions share
    // the studio, so the recorder itself may be gone before they run. An empty path tells that
    // there is no film.
    Background::Run([studio = m_studio] { return studio->End(false); },
                    [studio = m_studio, done = std::move(done)](std::optional<bool> isWhole) {
                        done(isWhole.value_or(false) ? studio->File() : std::filesystem::path());
                    });
}

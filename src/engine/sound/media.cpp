/*
 * Wraps FFmpeg around file bytes that lie in memory. A MediaStream picks one stream of the file,
 * feeds its packets to a decoder and hands out frames with their times. SoundReader converts such
 * frames to 16-bit samples; FilmReader keeps two of them to know which is on show, and scales that
 * one to RGBA on request. Each MediaStream has its own position in the bytes, so several can share
 * one file.
 */
#include "engine/sound/media.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/imgutils.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace {
// The library's free functions take the address of a pointer, to null it; here that is the local
// copy.
template<auto Free> struct Freer {
    template<class T> void operator()(T* thing) const { Free(&thing); }
};
using FramePointer = std::unique_ptr<AVFrame, Freer<av_frame_free>>;
}  // namespace

// One stream of a file, decoded frame by frame.
class MediaStream {
public:
    static std::unique_ptr<MediaStream> Open(std::shared_ptr<const std::string> file, AVMediaType kind) {
        // On the heap before Find, which hands this address to the read callbacks: the object
        // mustn't move afterwards. When Find fails half way, the destructor clears up what there
        // is.
        auto stream = std::unique_ptr<MediaStream>(new MediaStream(std::move(file)));
        return stream->Find(kind) ? std::move(stream) : nullptr;
    }
    ~MediaStream() {
        // The format context reads through m_input, so it goes first, and leaves that input to us.
        // The buffer is freed through m_input because the library may have replaced the one from
        // Find.
        avformat_close_input(&m_format);
        if (m_input) av_freep(&m_input->buffer);
        avio_context_free(&m_input);
    }
    MediaStream(const MediaStream&) = delete;
    MediaStream& operator=(const MediaStream&) = delete;

    const AVCodecContext& Codec() const { return *m_codec; }
    double Length() const {
        // Counted in units of time_base: 441000 at 1/44100 are 10 seconds. An unknown duration is
        // negative; then the container's is taken, or 0 if that is unknown too.
        if (m_stream->duration > 0) return static_cast<double>(m_stream->duration) * av_q2d(m_stream->time_base);
        return std::max<int64_t>(0, m_format->duration) / static_cast<double>(AV_TIME_BASE);
    }
    double TimeOf(const AVFrame& frame) const {
        // Times count from the start of the stream: with a start of 900, timestamp 3900 at 1/90000
        // is (3900 - 900) / 90000, a thirtieth of a second.
        const int64_t start = m_stream->start_time == AV_NOPTS_VALUE ? 0 : m_stream->start_time;
        return static_cast<double>(frame.best_effort_timestamp - start) * av_q2d(m_stream->time_base);
    }

    // False at the end, and where the file is damaged beyond reading on.
    bool Next(AVFrame& frame) {
        while (true) {
            const int got = avcodec_receive_frame(m_codec.get(), &frame);
            // EAGAIN means that the decoder needs another packet. Anything else ends the loop: a
            // frame, the end, or an error.
            if (got != AVERROR(EAGAIN)) return got == 0;
            if (av_read_frame(m_format, m_packet.get()) < 0) {
                avcodec_send_packet(m_codec.get(), nullptr);  // hands out what it still holds
                continue;
            }
            if (m_packet->stream_index == m_stream->index) avcodec_send_packet(m_codec.get(), m_packet.get());
            av_packet_unref(m_packet.get());
        }
    }

    // To a frame at or before that time from which decoding can start.
    void Seek(double seconds) {
        const int64_t start = m_stream->start_time == AV_NOPTS_VALUE ? 0 : m_stream->start_time;
        const auto target = static_cast<int64_t>(seconds / av_q2d(m_stream->time_base)) + start;
        av_seek_frame(m_format, m_stream->index, target, AVSEEK_FLAG_BACKWARD);
        // Drops frames from the old position, and lets a decoder that was told of the end take
        // packets again.
        avcodec_flush_buffers(m_codec.get());
    }

private:
    explicit MediaStream(std::shared_ptr<const std::string> file) : m_file(std::move(file)) {}

    bool Find(AVMediaType kind) {
        av_log_set_level(AV_LOG_FATAL);
        constexpr int bufferSize = 1 << 15;
        m_input = avio_alloc_context(static_cast<uint8_t*>(av_malloc(bufferSize)), bufferSize, 0, this, &ReadBytes,
                                     nullptr, &SeekBytes);
        m_format = avformat_alloc_context();
        m_format->pb = m_input;
        if (avformat_open_input(&m_format, nullptr, nullptr, nullptr) < 0) return false;  // it frees the context
        if (avformat_find_stream_info(m_format, nullptr) < 0) return false;
        const AVCodec* decoder = nullptr;
        const int index = av_find_best_stream(m_format, kind, -1, -1, &decoder, 0);
        if (index < 0 || !decoder) return false;
        m_stream = m_format->streams[index];
        m_codec.reset(avcodec_alloc_context3(decoder));
        return avcodec_parameters_to_context(m_codec.get(), m_stream->codecpar) >= 0 &&
               avcodec_open2(m_codec.get(), decoder, nullptr) >= 0;
    }

    static int ReadBytes(void* self, uint8_t* buffer, int size) {
        // The position never passes the size, since SeekBytes refuses such targets, so the
        // subtraction can't wrap round. Of 40000 bytes, reads of 32768 give 32768, then 7232, then
        // AVERROR_EOF.
        auto& [file, at] = static_cast<MediaStream*>(self)->m_reading;
        const size_t count = std::min(static_cast<size_t>(size), file->size() - at);
        if (count == 0) return AVERROR_EOF;
        std::memcpy(buffer, file->data() + at, count);
        at += count;
        return static_cast<int>(count);
    }
    static int64_t SeekBytes(void* self, int64_t offset, int from) {
        auto& [file, at] = static_cast<MediaStream*>(self)->m_reading;
        const auto size = static_cast<int64_t>(file->size());
        if (from & AVSEEK_SIZE) return size;
        // This flag may come along with the origin, and would spoil the comparisons below.
        from &= ~AVSEEK_FORCE;
        const int64_t start = from == SEEK_CUR ? static_cast<int64_t>(at) : from == SEEK_END ? size : 0;
        if (start + offset < 0 || start + offset > size) return -1;
        at = static_cast<size_t>(start + offset);
        return start + offset;
    }

    struct Reading {
        const std::string* file;
        size_t at = 0;
    };
    // Keeps the bytes alive for m_reading, which is initialised from it and so has to be declared
    // after it.
    std::shared_ptr<const std::string> m_file;
    Reading m_reading{m_file.get()};
    AVIOContext* m_input = nullptr;
    AVFormatContext* m_format = nullptr;
    AVStream* m_stream = nullptr;
    std::unique_ptr<AVCodecContext, Freer<avcodec_free_context>> m_codec;
    std::unique_ptr<AVPacket, Freer<av_packet_free>> m_packet{av_packet_alloc()};
};

struct SoundReader::Converter {
    std::unique_ptr<SwrContext, Freer<swr_free>> context;
    FramePointer frame{av_frame_alloc()};
};

std::unique_ptr<SoundReader> SoundReader::Open(std::shared_ptr<const std::string> file) {
    auto stream = MediaStream::Open(std::move(file), AVMEDIA_TYPE_AUDIO);
    // Read divides by the channels and converts to the rate, so neither may be 0.
    if (!stream || stream->Codec().sample_rate <= 0 || stream->Codec().ch_layout.nb_channels <= 0) return nullptr;
    return std::unique_ptr<SoundReader>(new SoundReader(std::move(stream)));
}

SoundReader::SoundReader(std::unique_ptr<MediaStream> stream)
    : m_stream(std::move(stream)), m_converter(std::make_unique<Converter>()), m_rate(m_stream->Codec().sample_rate),
      m_channels(std::min(2, m_stream->Codec().ch_layout.nb_channels)),
      m_length(std::llround(m_stream->Length() * m_rate)) {}

SoundReader::~SoundReader() = default;

std::span<const int16_t> SoundReader::Read() {
    auto& [context, frame] = *m_converter;
    while (m_stream->Next(*frame)) {
        // The first frame tells the real sample format and layout. Sound with more than two
        // channels is mixed down to two here.
        if (!context) {
            AVChannelLayout layout;
            av_channel_layout_default(&layout, m_channels);
            SwrContext* made = nullptr;
            swr_alloc_set_opts2(&made, &layout, AV_SAMPLE_FMT_S16, m_rate, &frame->ch_layout,
                                static_cast<AVSampleFormat>(frame->format), frame->sample_rate, 0, nullptr);
            context.reset(made);
            if (!made || swr_init(made) < 0) return {};
        }
        // An upper bound for each channel, with what the converter still holds; swr_convert tells
        // how many there really are. For two channels a bound of 1024 makes 2048 values.
        m_samples.resize(static_cast<size_t>(swr_get_out_samples(context.get(), frame->nb_samples)) * m_channels);
        auto* out = reinterpret_cast<uint8_t*>(m_samples.data());
        const int count = swr_convert(context.get(), &out, static_cast<int>(m_samples.size()) / m_channels,
                                      const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
        if (count > 0) return std::span(m_samples).first(static_cast<size_t>(count) * m_channels);
    }
    return {};
}

// The picture on show and the one after it, which tells how long the first stays.
struct FilmReader::Frames {
    FramePointer now{av_frame_alloc()}, next{av_frame_alloc()};
    double nowTime = 0, nextTime = 0;
    bool hasNow = false, hasNext = false;
    // sws_freeContext takes the pointer itself, so Freer doesn't fit.
    std::unique_ptr<SwsContext, decltype([](SwsContext* context) { sws_freeContext(context); })> scaler;
};

std::unique_ptr<FilmReader> FilmReader::Open(std::shared_ptr<const std::string> file) {
    auto stream = MediaStream::Open(std::move(file), AVMEDIA_TYPE_VIDEO);
    if (!stream || stream->Codec().width <= 0 || stream->Codec().height <= 0) return nullptr;
    return std::unique_ptr<FilmReader>(new FilmReader(std::move(stream)));
}

FilmReader::FilmReader(std::unique_ptr<MediaStream> stream)
    : m_stream(std::move(stream)), m_frames(std::make_unique<Frames>()),
      m_size(m_stream->Codec().width, m_stream->Codec().height), m_length(m_stream->Length()) {}

FilmReader::~FilmReader() = default;

bool FilmReader::GoTo(double seconds) {
    constexpr double farAhead = 2;  // seconds from which on it is cheaper to start at a later whole picture
    Frames& frames = *m_frames;
    // Decoding runs forwards, so an earlier time needs a seek, after which both frames are stale.
    if (frames.hasNow && (seconds < frames.nowTime || seconds > frames.nowTime + farAhead)) {
        m_stream->Seek(seconds);
        frames.hasNow = frames.hasNext = false;
    }
    const auto read = [&] {
        frames.hasNext = m_stream->Next(*frames.next);
        if (frames.hasNext) frames.nextTime = m_stream->TimeOf(*frames.next);
    };
    if (!frames.hasNow) read();
    bool changed = false;
    // After a seek the first frame is taken whatever its time. Otherwise frames are passed until
    // the next one is too late: with pictures at 0, 0.04, 0.08 and 0.12, a first GoTo(0.1) stops
    // at 0.08 and returns true, and GoTo(0.11) then returns false. At the end the last picture
    // stays.
    while (frames.hasNext && (!frames.hasNow || frames.nextTime <= seconds)) {
        std::swap(frames.now, frames.next);
        frames.nowTime = frames.nextTime;
        frames.hasNow = changed = true;
        read();
    }
    return changed;
}

std::span<const uint8_t> FilmReader::Picture() {
    const AVFrame& frame = *m_frames->now;
    if (!m_frames->hasNow) return {};
    auto& scaler = m_frames->scaler;
    // The call takes over the old context and either returns it or frees it and makes another,
    // hence release. Frames that change their size midway still end up as m_size.
    scaler.reset(sws_getCachedContext(scaler.release(), frame.width, frame.height,
                                      static_cast<AVPixelFormat>(frame.format), m_size.x, m_size.y, AV_PIX_FMT_RGBA,
                                      SWS_BILINEAR, nullptr, nullptr, nullptr));
    if (!scaler) return {};
    // The library writes a little beyond rows that aren't a multiple of its step.
    constexpr size_t margin = 64;
    const int row = m_size.x * 4;
    m_picture.resize(static_cast<size_t>(row) * m_size.y + margin);
    uint8_t* const planes[] = {m_picture.data()};
    sws_scale(scaler.get(), frame.data, frame.linesize, 0, frame.height, planes, &row);
    return std::span(m_picture).first(static_cast<size_t>(row) * m_size.y);
}

/*
 * Encodes pictures and sound with libavcodec and has libavformat interleave them into one MP4.
 * Open sets up both encoders, the file and its header; AddPicture and AddSound convert their input
 * into a reused frame and pass it to Encode, which writes whatever packets come out. Finish drains
 * both encoders, writes the trailer and closes the file. These steps run inside Try, so the first
 * failure is logged and turns later steps into no-ops; callers learn of it from Open or Finish.
 */
#include "engine/film/film_writer.h"

#include <thread>

#include "engine/log.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

namespace {
constexpr AVRational Tick{1, 90'000};

template<auto Free> struct Freer {
    template<class T> void operator()(T* thing) const { Free(&thing); }
};
using FramePointer = std::unique_ptr<AVFrame, Freer<av_frame_free>>;
using CodecPointer = std::unique_ptr<AVCodecContext, Freer<avcodec_free_context>>;

struct Failure : std::runtime_error {
    Failure(const char* what, int error) : std::runtime_error(fmt::format("{}: {}", what, Name(error))) {}
    static std::string Name(int error) {
        char text[AV_ERROR_MAX_STRING_SIZE]{};
        av_strerror(error, text, sizeof text);
        return text;
    }
};
void Check(const char* what, int result) {
    if (result < 0) throw Failure(what, result);
}
}  // namespace

struct FilmWriter::Streams {
    struct One {
        CodecPointer codec;
        AVStream* stream = nullptr;
        FramePointer frame{av_frame_alloc()};
    };

    // Finish closes the file itself and leaves pb null, so it is closed here only after a failure
    // or without Finish.
    ~Streams() {
        if (format && format->pb) avio_closep(&format->pb);
        avformat_free_context(format);
    }

    void Open(const std::filesystem::path& file, const Settings& settings) {
        av_log_set_level(AV_LOG_FATAL);
        Check("no MP4", avformat_alloc_output_context2(&format, nullptr, "mp4", file.c_str()));
        AddPictures(settings);
        AddSounds(settings);
        Check("no file", avio_open(&format->pb, file.c_str(), AVIO_FLAG_WRITE));
        AVDictionary* options = nullptr;
        av_dict_set(&options, "movflags", "faststart", 0);  // whoever gets it over the network sees the beginning first
        const int result = avformat_write_header(format, &options);
        // Freed before the check, which may throw past anything below it.
        av_dict_free(&options);
        Check("no beginning", result);
    }

    AVCodecContext& AddStream(One& one, AVCodecID id) {
        const AVCodec* encoder = avcodec_find_encoder(id);
        if (!encoder) throw Failure(avcodec_get_name(id), AVERROR_ENCODER_NOT_FOUND);
        one.codec.reset(avcodec_alloc_context3(encoder));
        one.stream = avformat_new_stream(format, nullptr);
        // MP4 keeps the encoder's setup data in its own header, not among the pictures. The flag
        // has to be set before Begin opens the codec.
        if (format->oformat->flags & AVFMT_GLOBALHEADER) one.codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
        return *one.codec;
    }

    static void Begin(One& one) {
        Check("no encoder", avcodec_open2(one.codec.get(), nullptr, nullptr));
        Check("no stream", avcodec_parameters_from_context(one.stream->codecpar, one.codec.get()));
        // Only a wish: avformat_write_header may choose another time base, so Encode converts each
        // packet.
        one.stream->time_base = one.codec->time_base;
    }

    void AddPictures(const Settings& settings) {
        AVCodecContext& codec = AddStream(pictures, AV_CODEC_ID_H264);
        codec.width = settings.size.x;
        codec.height = settings.size.y;
        codec.pix_fmt = AV_PIX_FMT_YUV420P;
        codec.time_base = Tick;
        codec.framerate = {settings.pictureRate, 1};
        codec.bit_rate = settings.pictureBits;
        // Counted in pictures: 30 * 2 = 60 means two seconds at the full rate, and longer when
        // pictures are missing.
        codec.gop_size = settings.pictureRate * settings.wholePictureSeconds;
        codec.max_b_frames = 0;
        codec.color_primaries = AVCOL_PRI_BT709;
        codec.color_trc = AVCOL_TRC_BT709;
        codec.colorspace = AVCOL_SPC_BT709;
        codec.color_range = AVCOL_RANGE_MPEG;
        // Half the processors, from 1 to 4: 6 give 3, 16 give 4, and an unknown number, reported
        // as 0, gives 1. Zero would let the library choose.
        codec.thread_count = std::clamp(static_cast<int>(std::thread::hardware_concurrency()) / 2, 1, 4);
        av_opt_set(codec.priv_data, "preset", "ultrafast", 0);  // the game needs the machine, too
        Begin(pictures);
        pictureTicks = Tick.den / settings.pictureRate;
        AVFrame& frame = *pictures.frame;
        frame.format = codec.pix_fmt;
        frame.width = codec.width;
        frame.height = codec.height;
        Check("no picture", av_frame_get_buffer(&frame, 0));
    }

    void AddSounds(const Settings& settings) {
        AVCodecContext& codec = AddStream(sounds, AV_CODEC_ID_AAC);
        codec.sample_fmt = AV_SAMPLE_FMT_FLTP;
        codec.sample_rate = settings.soundRate;
        codec.time_base = {1, settings.soundRate};
        codec.bit_rate = settings.soundBits;
        av_channel_layout_default(&codec.ch_layout, 2);
        Begin(sounds);
        AVFrame& frame = *sounds.frame;
        frame.format = codec.sample_fmt;
        frame.sample_rate = codec.sample_rate;
        frame.nb_samples = SoundPiece;
        Check("no sound", av_channel_layout_copy(&frame.ch_layout, &codec.ch_layout));
        Check("no sound", av_frame_get_buffer(&frame, 0));
    }

    // Without a frame it hands out what the encoder still holds.
    void Encode(One& one, const AVFrame* frame) {
        // After a null frame the encoder takes no more, so a second Finish fails here.
        Check("no encoding", avcodec_send_frame(one.codec.get(), frame));
        while (true) {
            const int got = avcodec_receive_packet(one.codec.get(), packet.get());
            // Either it wants another frame or it is drained. Reading until then leaves it ready
            // for the next send.
            if (got == AVERROR(EAGAIN) || got == AVERROR_EOF) return;
            Check("no encoding", got);
            if (&one == &pictures) packet->duration = pictureTicks;
            av_packet_rescale_ts(packet.get(), one.codec->time_base, one.stream->time_base);
            packet->stream_index = one.stream->index;
            // Takes over the packet's data and leaves the packet blank for the next round. It may
            // hold data back to order both streams by time.
            Check("no writing", av_interleaved_write_frame(format, packet.get()));
        }
    }

    // What has failed once stays so.
    template<class F> void Try(F&& step) {
        if (hasFailed) return;
        try {
            step();
        } catch (const std::exception& error) {
            hasFailed = true;
            Log::Error("[Film] {}", error.what());
        }
    }

    AVFormatContext* format = nullptr;
    One pictures, sounds;
    std::unique_ptr<AVPacket, Freer<av_packet_free>> packet{av_packet_alloc()};
    std::unique_ptr<SwsContext, decltype([](SwsContext* context) { sws_freeContext(context); })> scaler;
    int64_t pictureTicks = 0;
    // Samples a channel so far, which is the sound's only clock: full pieces start at 0, 1024,
    // 2048.
    int64_t soundTime = 0;
    bool hasFailed = false;
};

std::unique_ptr<FilmWriter> FilmWriter::Open(const std::filesystem::path& file, const Settings& settings) {
    auto streams = std::make_unique<Streams>();
    streams->Try([&] { streams->Open(file, settings); });
    if (streams->hasFailed) return nullptr;
    return std::unique_ptr<FilmWriter>(new FilmWriter(std::move(streams)));
}

FilmWriter::FilmWriter(std::unique_ptr<Streams> streams) : m_streams(std::move(streams)) {}
FilmWriter::~FilmWriter() = default;

void FilmWriter::AddPicture(const Picture& picture, double seconds) {
    m_streams->Try([&] {
        AVFrame& frame = *m_streams->pictures.frame;
        // The encoder may still hold the last picture's buffer; then the frame gets one of its
        // own.
        Check("no picture", av_frame_make_writable(&frame));
        auto& scaler = m_streams->scaler;
        // Gives back the same scaler while sizes and format stay the same, otherwise frees it and
        // makes another. Hence release: with reset alone it would be freed twice.
        scaler.reset(sws_getCachedContext(scaler.release(), picture.size.x, picture.size.y,
                                          picture.isBlueFirst ? AV_PIX_FMT_BGRA : AV_PIX_FMT_RGBA, frame.width,
                                          frame.height, AV_PIX_FMT_YUV420P, SWS_BILINEAR, nullptr, nullptr, nullptr));
        if (!scaler) throw Failure("no scaling", AVERROR(EINVAL));
        const int* const colours = sws_getCoefficients(SWS_CS_ITU709);
        // Full range in, limited range out, both with the BT.709 matrix that AddPictures declares.
        // Brightness, contrast and saturation stay neutral, 1 << 16 being 1.0.
        sws_setColorspaceDetails(scaler.get(), colours, 1, colours, 0, 0, 1 << 16, 1 << 16);
        // From the top row down.
        const int row = picture.size.x * 4;
        // Starts at the last row in memory and steps backwards: at 720 by 1280 a row has 2880
        // bytes, and the top one begins at 2880 * 1279 = 3683520.
        const uint8_t* const top = picture.bytes.get() + static_cast<size_t>(row) * (picture.size.y - 1);
        const int down = -row;
        sws_scale(scaler.get(), &top, &down, 0, picture.size.y, frame.data, frame.linesize);
        // In ticks of the codec's time base: 1.5 seconds are 135000.
        frame.pts = std::llround(seconds * Tick.den);
        m_streams->Encode(m_streams->pictures, &frame);
    });
}

void FilmWriter::AddSound(std::span<const float> samples) {
    m_streams->Try([&] {
        AVFrame& frame = *m_streams->sounds.frame;
        Check("no sound", av_frame_make_writable(&frame));
        // A shorter piece has to be the last: av_frame_make_writable may make its new buffer for
        // the current nb_samples only, too small for a full piece.
        frame.nb_samples = static_cast<int>(samples.size() / 2);
        // Interleaved in, one plane a channel out: side 0 takes samples 0, 2, 4, side 1 takes 1,
        // 3, 5.
        for (size_t side = 0; side < 2; ++side) {
            auto* channel = reinterpret_cast<float*>(frame.data[side]);
            for (size_t i = side; i < samples.size(); i += 2) *channel++ = samples[i];
        }
        frame.pts = m_streams->soundTime;
        m_streams->soundTime += frame.nb_samples;
        m_streams->Encode(m_streams->sounds, &frame);
    });
}

bool FilmWriter::Finish() {
    m_streams->Try([&] {
        m_streams->Encode(m_streams->pictures, nullptr);
        m_streams->Encode(m_streams->sounds, nullptr);
        Check("no end", av_write_trailer(m_streams->format));
        // Closing may still flush bytes, so its failure counts too.
        Check("no end", avio_closep(&m_streams->format->pb));
    });
    return !m_streams->hasFailed;
}

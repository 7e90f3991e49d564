#include "device/Video.h"

#include <stdexcept>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/imgutils.h>
#include <libavutil/pixdesc.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace {

/// Frees what FFmpeg made with the function that belongs to it.
template <auto free> struct Free {
    template <class T> void operator()(T* made) const { free(&made); }
};
struct FreeScaler {
    void operator()(SwsContext* scaler) const { sws_freeContext(scaler); }
};

/// Gives back what is no failure.
int check(int answer)
{
    if (answer >= 0)
        return answer;
    char reason[AV_ERROR_MAX_STRING_SIZE];
    av_strerror(answer, reason, sizeof reason);
    throw std::runtime_error(reason);
}

/// The pictures of a file, or its sound.
class Track {
public:
    Track(const char* path, AVMediaType type)
    {
        AVFormatContext* file = nullptr;
        check(avformat_open_input(&file, path, nullptr, nullptr));
        _file.reset(file);
        check(avformat_find_stream_info(file, nullptr));
        const AVCodec* codec = nullptr;
        _stream = av_find_best_stream(file, type, -1, -1, &codec, 0);
        if (_stream < 0)
            return;
        _decoder.reset(avcodec_alloc_context3(codec));
        check(avcodec_parameters_to_context(_decoder.get(), file->streams[_stream]->codecpar));
        check(avcodec_open2(_decoder.get(), codec, nullptr));
    }

    bool isThere() const { return _decoder != nullptr; }
    const AVCodecContext& decoder() const { return *_decoder; }

    /// None at the end. Damaged parts are left out.
    AVFrame* next()
    {
        while (isThere()) {
            const int answer = avcodec_receive_frame(_decoder.get(), _frame.get());
            if (answer == 0)
                return _frame.get();
            if (answer == AVERROR_EOF)
                return nullptr;
            if (av_read_frame(_file.get(), _packet.get()) < 0) {
                avcodec_send_packet(_decoder.get(), nullptr); // What the decoder still holds comes now.
                continue;
            }
            if (_packet->stream_index == _stream)
                avcodec_send_packet(_decoder.get(), _packet.get());
            av_packet_unref(_packet.get());
        }
        return nullptr;
    }
    double secondsOf(const AVFrame& frame) const
    {
        return static_cast<double>(frame.best_effort_timestamp) * av_q2d(_file->streams[_stream]->time_base);
    }

private:
    std::unique_ptr<AVFormatContext, Free<avformat_close_input>> _file;
    std::unique_ptr<AVCodecContext, Free<avcodec_free_context>> _decoder;
    std::unique_ptr<AVPacket, Free<av_packet_free>> _packet{av_packet_alloc()};
    std::unique_ptr<AVFrame, Free<av_frame_free>> _frame{av_frame_alloc()};
    int _stream = -1;
};

class FfmpegVideo final : public device::VideoReader {
public:
    explicit FfmpegVideo(const char* path) : _path(path), _pictures(path, AVMEDIA_TYPE_VIDEO)
    {
        if (!_pictures.isThere())
            throw std::runtime_error("it has no pictures");
    }

    bool read(device::VideoPicture& picture) override
    {
        const AVFrame* frame = _pictures.next();
        if (!frame)
            return false;
        const auto format = static_cast<AVPixelFormat>(frame->format);
        // The quicker way that SWS_ACCURATE_RND turns off writes whole blocks: at the end of a row it leaves pixels
        // out, or writes beyond the picture.
        _scaler.reset(sws_getCachedContext(_scaler.release(), frame->width, frame->height, format, frame->width,
            frame->height, AV_PIX_FMT_RGBA, SWS_BILINEAR | SWS_ACCURATE_RND, nullptr, nullptr, nullptr));
        if (!_scaler)
            return false;
        picture.seconds = _pictures.secondsOf(*frame);
        picture.image.width = frame->width;
        picture.image.height = frame->height;
        picture.image.pixels.resize(
            static_cast<std::size_t>(frame->width) * static_cast<std::size_t>(frame->height) * 4);
        std::uint8_t* const rows[4] = {picture.image.pixels.data()}; // The scaler reads all four, whatever the format.
        const int rowBytes[4] = {frame->width * 4};
        sws_scale(_scaler.get(), frame->data, frame->linesize, 0, frame->height, rows, rowBytes);
        if (av_pix_fmt_desc_get(format)->flags & AV_PIX_FMT_FLAG_ALPHA)
            multiplyByAlpha(picture.image.pixels);
        return true;
    }

    std::vector<std::array<std::int16_t, 2>> readSound() override
    {
        constexpr int framesPerSecond = 44100;
        std::vector<std::array<std::int16_t, 2>> sound;
        Track track(_path.c_str(), AVMEDIA_TYPE_AUDIO);
        std::unique_ptr<SwrContext, Free<swr_free>> converter;
        const auto convert = [&](const AVFrame* frame) {
            const int room = swr_get_out_samples(converter.get(), frame ? frame->nb_samples : 0);
            const std::size_t before = sound.size();
            sound.resize(before + static_cast<std::size_t>(std::max(room, 0)));
            auto* into = reinterpret_cast<std::uint8_t*>(sound.data() + before);
            const int count = swr_convert(converter.get(), &into, room,
                frame ? const_cast<const std::uint8_t**>(frame->extended_data) : nullptr,
                frame ? frame->nb_samples : 0);
            sound.resize(before + static_cast<std::size_t>(std::max(count, 0)));
        };
        while (AVFrame* frame = track.next()) {
            if (!converter) {
                AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
                SwrContext* made = nullptr;
                check(swr_alloc_set_opts2(&made, &stereo, AV_SAMPLE_FMT_S16, framesPerSecond, &frame->ch_layout,
                    static_cast<AVSampleFormat>(frame->format), frame->sample_rate, 0, nullptr));
                converter.reset(made);
                check(swr_init(made));
            }
            convert(frame);
        }
        if (converter)
            convert(nullptr); // What the converter still holds.
        return sound;
    }

private:
    static void multiplyByAlpha(std::vector<std::uint8_t>& pixels)
    {
        for (std::size_t i = 0; i + 3 < pixels.size(); i += 4)
            for (std::size_t channel = i; channel < i + 3; ++channel)
                pixels[channel] = static_cast<std::uint8_t>(pixels[channel] * pixels[i + 3] / 255);
    }

    std::string _path;
    Track _pictures;
    std::unique_ptr<SwsContext, FreeScaler> _scaler;
};

} // namespace

extern "C" __attribute__((visibility("default"))) device::VideoReader* openVideoWithFfmpeg(const char* path)
{
    av_log_set_level(AV_LOG_QUIET);
    return new FfmpegVideo(path);
}

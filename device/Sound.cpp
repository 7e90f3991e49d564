#include "device/Sound.h"

#include <array>
#include <cmath>
#include <cstring>
#include <mpg123.h>
#include <mutex>

namespace device {

namespace {

constexpr int framesPerSecond = SoundOutput::framesPerSecond;
/// Longer sounds stay compressed and are decoded while they play: a minute of music takes 10 MB otherwise.
constexpr std::int64_t longSound = 10 * framesPerSecond;
/// A volume changes over a few milliseconds: a jump is heard as a click.
constexpr float largestStep = 1.0F / 128;
/// Above this the mix bends towards 1: what is cut off rattles.
constexpr float straightUpTo = 0.8F;

using Frame = std::array<std::int16_t, 2>;

double toMillis(std::int64_t frames)
{
    return static_cast<double>(frames) * 1000 / framesPerSecond;
}

std::int64_t toFrames(double millis)
{
    return static_cast<std::int64_t>(std::max(millis, 0.0) * framesPerSecond / 1000);
}

/// Reads an MP3 file in memory, in any order.
class Decoder {
public:
    explicit Decoder(std::string_view bytes) : _handle(mpg123_new(nullptr, nullptr)), _bytes(bytes)
    {
        if (!_handle)
            throw Error("The MP3 decoder cannot start.");
        mpg123_param(_handle, MPG123_ADD_FLAGS, MPG123_QUIET, 0);
        mpg123_param(_handle, MPG123_FORCE_RATE, framesPerSecond, 0);
        mpg123_format_none(_handle);
        mpg123_format(_handle, framesPerSecond, MPG123_STEREO, MPG123_ENC_SIGNED_16);
        mpg123_replace_reader_handle(_handle, readBytes, seekBytes, nullptr);
        long rate = 0;
        int channels = 0, encoding = 0;
        if (mpg123_open_handle(_handle, this) != MPG123_OK
            || mpg123_getformat(_handle, &rate, &channels, &encoding) != MPG123_OK) {
            const std::string reason = mpg123_strerror(_handle);
            mpg123_delete(_handle);
            throw Error(reason);
        }
    }
    ~Decoder() { mpg123_delete(_handle); }
    Decoder(const Decoder&) = delete;

    std::int64_t length()
    {
        mpg123_scan(_handle);
        return std::max<std::int64_t>(mpg123_length(_handle), 0);
    }
    /// Gives how many there were: fewer at the end.
    int read(std::int64_t position, Frame* frames, int count)
    {
        if (position != _position && mpg123_seek(_handle, static_cast<off_t>(position), SEEK_SET) < 0)
            return 0;
        std::size_t filled = 0;
        const std::size_t wanted = static_cast<std::size_t>(count) * sizeof(Frame);
        while (filled < wanted) {
            std::size_t more = 0;
            const int answer =
                mpg123_read(_handle, reinterpret_cast<unsigned char*>(frames) + filled, wanted - filled, &more);
            filled += more;
            if (answer != MPG123_OK && answer != MPG123_NEW_FORMAT)
                break;
        }
        const int read = static_cast<int>(filled / sizeof(Frame));
        _position = position + read;
        return read;
    }

private:
    static ssize_t readBytes(void* data, void* into, std::size_t count)
    {
        auto& self = *static_cast<Decoder*>(data);
        count = std::min(count, self._bytes.size() - self._offset);
        std::memcpy(into, self._bytes.data() + self._offset, count);
        self._offset += count;
        return static_cast<ssize_t>(count);
    }
    static off_t seekBytes(void* data, off_t offset, int from)
    {
        auto& self = *static_cast<Decoder*>(data);
        const auto size = static_cast<off_t>(self._bytes.size());
        const off_t target = offset
            + (from == SEEK_SET        ? 0
                    : from == SEEK_END ? size
                                       : static_cast<off_t>(self._offset));
        if (target < 0 || target > size)
            return -1;
        self._offset = static_cast<std::size_t>(target);
        return target;
    }

    mpg123_handle* _handle;
    std::string_view _bytes;
    std::size_t _offset = 0;
    std::int64_t _position = 0;
};

float bend(float sample)
{
    const float above = std::abs(sample) - straightUpTo, room = 1 - straightUpTo;
    return above <= 0 ? sample : std::copysign(straightUpTo + room * std::tanh(above / room), sample);
}

struct Gain {
    float left = 0, right = 0;

    explicit Gain(SoundTransform transform = {0, 0})
        : left(static_cast<float>(std::max(transform.volume, 0.0) * std::clamp(1 - transform.pan, 0.0, 1.0)))
        , right(static_cast<float>(std::max(transform.volume, 0.0) * std::clamp(1 + transform.pan, 0.0, 1.0)))
    {
    }
    void approach(const Gain& target)
    {
        left += std::clamp(target.left - left, -largestStep, largestStep);
        right += std::clamp(target.right - right, -largestStep, largestStep);
    }
    bool isSilent() const { return left == 0 && right == 0; }
};

} // namespace

struct SoundData {
    std::int64_t length = 0; // In frames.
    std::vector<Frame> frames;
    std::string compressed; // Instead of the frames.
};

/// One playing sound as the mixer sees it, always under the lock of its Voices.
struct Voice {
    std::shared_ptr<const SoundData> data;
    std::unique_ptr<Decoder> decoder;
    std::int64_t position = 0;
    Gain gain, target;
    bool isStopping = false;

    /// Gives how many there were.
    int read(Frame* frames, int count)
    {
        if (decoder)
            return decoder->read(position, frames, count);
        count = static_cast<int>(std::clamp<std::int64_t>(data->length - position, 0, count));
        std::copy_n(data->frames.begin() + position, count, frames);
        return count;
    }
};

struct Voices {
    std::mutex mutex;
    std::vector<std::shared_ptr<Voice>> playing;
    std::vector<std::shared_ptr<Voice>> ended; // Not reported yet.

    /// Removes the voices for which `move` returns true: they are over.
    template <class Move> void moveAll(Move move)
    {
        std::erase_if(playing, [&](const std::shared_ptr<Voice>& voice) {
            if (!move(*voice))
                return false;
            if (!voice->isStopping)
                ended.push_back(voice);
            return true;
        });
    }
};

std::shared_ptr<const SoundData> decodeSound(std::string bytes, std::string_view name)
{
    static const int isReady = mpg123_init();
    static_cast<void>(isReady);
    auto data = std::make_shared<SoundData>();
    try {
        Decoder decoder(bytes);
        data->length = decoder.length();
        if (data->length == 0)
            throw Error("it holds no sound");
        if (data->length <= longSound) {
            data->frames.resize(static_cast<std::size_t>(data->length));
            data->length = decoder.read(0, data->frames.data(), static_cast<int>(data->length));
            return data;
        }
    } catch (const Error& error) {
        throw Error("The sound \"", name, "\" cannot be read: ", error.message(), ".");
    }
    data->compressed = std::move(bytes);
    return data;
}

std::shared_ptr<const SoundData> soundOf(std::vector<Frame> frames)
{
    auto data = std::make_shared<SoundData>();
    data->length = static_cast<std::int64_t>(frames.size());
    data->frames = std::move(frames);
    return data;
}

double Sound::lengthMillis() const
{
    return toMillis(_data->length);
}

double SoundChannel::positionMillis() const
{
    const std::lock_guard lock(_voices->mutex);
    return toMillis(_voice->position);
}

void SoundChannel::setTransform(SoundTransform transform)
{
    const std::lock_guard lock(_voices->mutex);
    if (!_voice->isStopping)
        _voice->target = Gain(transform);
}

void SoundChannel::onDispose()
{
    {
        const std::lock_guard lock(_voices->mutex);
        _voice->isStopping = true;
        _voice->target = Gain();
    }
    ended.unlistenAll();
    Object::onDispose();
}

SoundOutput::SoundOutput(Ref<Clock> clock)
    : _clock(std::move(clock)), _lastPoll(_clock->steadyTime()), _voices(std::make_shared<Voices>())
{
}

Ref<SoundChannel> SoundOutput::play(const Ref<Sound>& sound, double startMillis, SoundTransform transform)
{
    std::erase_if(_channels, [](const auto& channel) { return channel->isDisposed(); });
    if (_channels.size() >= maxChannels)
        return nullptr;

    auto voice = std::make_shared<Voice>();
    voice->data = sound->_data;
    if (!voice->data->compressed.empty())
        voice->decoder = std::make_unique<Decoder>(voice->data->compressed);
    voice->position = std::min(toFrames(startMillis), voice->data->length);
    voice->target = Gain(transform);
    voice->gain = startMillis > 0 ? Gain() : voice->target; // Within a sound it would begin with a click.

    auto channel = make<SoundChannel>();
    channel->_voice = voice;
    channel->_voices = _voices;
    _channels.push_back(channel);
    const std::lock_guard lock(_voices->mutex);
    _voices->playing.push_back(std::move(voice));
    return channel;
}

void SoundOutput::mix(float* samples, int frames)
{
    std::fill_n(samples, 2 * frames, 0.0F);
    std::array<Frame, 512> piece;
    const std::lock_guard lock(_voices->mutex);
    _voices->moveAll([&](Voice& voice) {
        for (int done = 0; done < frames;) {
            const int wanted = std::min(frames - done, static_cast<int>(piece.size()));
            const int read = voice.read(piece.data(), wanted);
            for (int i = 0; i < read; ++i) {
                voice.gain.approach(voice.target);
                samples[2 * (done + i)] +=
                    voice.gain.left * static_cast<float>(piece[static_cast<std::size_t>(i)][0]) / 32768;
                samples[2 * (done + i) + 1] +=
                    voice.gain.right * static_cast<float>(piece[static_cast<std::size_t>(i)][1]) / 32768;
            }
            voice.position += read;
            done += read;
            if (read < wanted || (voice.isStopping && voice.gain.isSilent()))
                return true;
        }
        return false;
    });
    for (int i = 0; i < 2 * frames; ++i)
        samples[i] = bend(samples[i]);
}

void SoundOutput::poll()
{
    const SteadyTime now = _clock->steadyTime();
    const std::int64_t passed = toFrames(now.millis) - toFrames(std::exchange(_lastPoll, now).millis);
    std::erase_if(_channels, [](const auto& channel) { return channel->isDisposed(); });
    std::vector<std::shared_ptr<Voice>> ended;
    {
        const std::lock_guard lock(_voices->mutex);
        if (!isHeard())
            _voices->moveAll([&](Voice& voice) {
                voice.position = std::min(voice.position + passed, voice.data->length);
                return voice.isStopping || voice.position == voice.data->length;
            });
        ended.swap(_voices->ended);
    }
    for (const std::shared_ptr<Voice>& voice : ended) {
        const auto place = std::find_if(
            _channels.begin(), _channels.end(), [&](const auto& channel) { return channel->_voice == voice; });
        if (place == _channels.end() || (*place)->isDisposed())
            continue;
        const Ref<SoundChannel> channel = *place;
        _channels.erase(place); // Free already, so that a repeated sound finds room.
        channel->ended.send(*channel);
        channel->dispose();
    }
}

void SoundOutput::onDispose()
{
    for (const Ref<SoundChannel>& channel : std::exchange(_channels, {}))
        channel->dispose();
    Object::onDispose();
}

} // namespace device

#pragma once

#include "device/Clock.h"
#include "device/Signal.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace device {

struct SoundData;

/// Reads an MP3 file, on any thread. Throws an Error with the given name when it is damaged.
std::shared_ptr<const SoundData> decodeSound(std::string bytes, std::string_view name);
/// Left and right, as they come out of another decoder; SoundOutput::framesPerSecond of them a second.
std::shared_ptr<const SoundData> soundOf(std::vector<std::array<std::int16_t, 2>> frames);

/// A sound that can be played any number of times at once.
class Sound : public Object {
public:
    explicit Sound(std::shared_ptr<const SoundData> data) : _data(std::move(data)) {}
    Sound(std::string bytes, std::string_view name) : Sound(decodeSound(std::move(bytes), name)) {}

    double lengthMillis() const;

private:
    friend class SoundOutput;

    std::shared_ptr<const SoundData> _data;
};

struct SoundTransform {
    double volume = 1; ///< From 0.
    double pan = 0;    ///< -1 left, 1 right.
};

/// One playing of a sound. Dropping it does not stop it.
class SoundChannel : public Object {
public:
    /// Where in the sound it is.
    double positionMillis() const;
    /// Heard at once.
    void setTransform(SoundTransform transform);
    void stop() { dispose(); }

    /// The sound ran out; not sent after stop().
    Signal<SoundChannel&> ended;

protected:
    void onDispose() override;

private:
    friend class SoundOutput;

    std::shared_ptr<struct Voice> _voice;
    std::shared_ptr<struct Voices> _voices;
};

/// Mixes what plays. This class itself is a device without a sound card: everything goes on as if there were one, but
/// without being heard.
class SoundOutput : public Object {
public:
    static constexpr int maxChannels = 32;
    static constexpr int framesPerSecond = 44100;

    explicit SoundOutput(Ref<Clock> clock);

    /// Gives nothing when all channels are busy.
    Ref<SoundChannel> play(const Ref<Sound>& sound, double startMillis = 0, SoundTransform transform = {});
    /// Notifies the channels whose sound ran out.
    void poll();

    /// Writes what is to be heard next, left and right in turn, and moves on by as much. On any thread.
    void mix(float* samples, int frames);

protected:
    /// Whether something calls mix(). Else poll() lets the time pass.
    virtual bool isHeard() const { return false; }
    void onDispose() override;

private:
    Ref<Clock> _clock;
    SteadyTime _lastPoll;
    std::shared_ptr<struct Voices> _voices;
    std::vector<Ref<SoundChannel>> _channels;
};

} // namespace device

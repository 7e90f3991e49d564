#pragma once

#include "device/Signal.h"

#include <memory>
#include <string>
#include <vector>

namespace device {

/// Something that can be heard, any number of times at once.
class Sound : public Object {
public:
    /// From the content of an MP3 or WAV file. Throws an Error with the given name when it is damaged.
    Sound(std::string bytes, const std::string& name);

    double lengthMillis() const;

private:
    friend class SoundOutput;

    std::shared_ptr<const struct SoundData> _data;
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
};

/// Mixes what plays. Without a sound card everything goes on as if there were one, only that nobody hears it.
class SoundOutput : public Object {
public:
    static constexpr int maxChannels = 32;
    static constexpr int samplesPerSecond = 44100;

    SoundOutput();

    /// Gives nothing when all channels are busy.
    Ref<SoundChannel> play(const Ref<Sound>& sound, double startMillis = 0, SoundTransform transform = {});
    /// Tells the channels whose sound ran out.
    void poll();

    /// The next piece of what is to be heard: left and right in turn. Called by the sound card, from any thread.
    void mix(float* samples, int count);

protected:
    void onDispose() override;

private:
    std::shared_ptr<struct Voices> _voices;
    std::vector<Ref<SoundChannel>> _channels;
};

} // namespace device

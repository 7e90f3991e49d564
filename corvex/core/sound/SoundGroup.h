#pragma once

#include "device/Sound.h"

#include <limits>
#include <vector>

namespace corvex {

using namespace base;

enum class AlreadyPlaying { restart, stack, ignore };

struct SoundOptions {
    double startMillis = 0; ///< Repeats begin at 0 all the same.
    int loops = 0;          ///< How often it plays in all; 0 is once.
    double pan = 0;         ///< -1 left, 1 right.
    /// What to do when the sound is already playing or paused in this group.
    AlreadyPlaying alreadyPlaying = AlreadyPlaying::restart;
    bool stopAllOtherSound = false; ///< In this group.
};

/// Sounds that share one volume and one mute switch. Dispatches Events::SOUND_COMPLETE with {sound} whenever one has
/// played to its end, also before it is repeated, but not when it is stopped or paused.
class SoundGroup : public Object {
public:
    static constexpr int INFINITE_LOOP = std::numeric_limits<std::int32_t>::max();

    SoundGroup(std::string name, Ref<device::SoundOutput> output) : _name(std::move(name)), _output(std::move(output))
    {
    }

    const std::string& name() const { return _name; }
    double volume() const { return _volume; }
    void setVolume(double volume);
    /// A muted group goes on in silence.
    bool mute() const { return _mute; }
    void setMute(bool mute);

    void playSound(const Ref<device::Sound>& sound, const SoundOptions& options = {});
    // Of one sound, or without one of all.
    void pauseSound(const Ref<device::Sound>& sound = nullptr);
    void resumeSound(const Ref<device::Sound>& sound = nullptr);
    void stopSound(const Ref<device::Sound>& sound = nullptr);

protected:
    void onDispose() override;

private:
    struct Play : Object {
        Ref<device::Sound> sound;
        Ref<device::SoundChannel> channel; // None while it is paused.
        double positionMillis = 0;         // Where it starts or resumes.
        int loops = 0;                     // How many plays remain, with this one.
        double pan = 0;
        bool isPaused = false;
    };

    std::vector<Ref<Play>> playsOf(const Ref<device::Sound>& sound) const;
    bool isListed(const Ref<Play>& play) const;
    /// Ends the play when all channels are busy.
    void start(const Ref<Play>& play);
    void stop(const Ref<Play>& play);
    void onSoundEnd(device::SoundChannel& channel);
    device::SoundTransform transformOf(const Play& play) const { return {_mute ? 0 : _volume, play.pan}; }
    void updateVolume();

    std::string _name;
    Ref<device::SoundOutput> _output;
    double _volume = 1;
    bool _mute = false;
    std::vector<Ref<Play>> _plays;
};

} // namespace corvex

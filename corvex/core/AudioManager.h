#pragma once

#include "corvex/core/Runtime.h"
#include "corvex/core/sound/SoundGroup.h"

#include <map>

namespace corvex {

/// A sound file that the app carries, by its path in the device's resources. The game has a table of them.
struct SoundClass {
    std::string_view path;
};

/// A SoundClass, or the name that one was registered under: layouts name sounds like that.
class SoundReference {
public:
    SoundReference(SoundClass soundClass) : _text(soundClass.path), _isFile(true) {}
    template <std::convertible_to<std::string_view> Text> SoundReference(const Text& name) : _text(name) {}

    std::string_view text() const { return _text; }
    bool isFile() const { return _isFile; }

private:
    std::string_view _text;
    bool _isFile = false;
};

/// Plays sounds in groups that have a volume and a mute switch each:
///
///     AudioManager::instance()->playSound(AudioManager::GROUP_SFX, Sounds::LEVEL_UP);
///     AudioManager::instance()->playSound(AudioManager::GROUP_MUSIC, Sounds::AMBIENCE, {.loops =
///     AudioManager::INFINITE_LOOP});
///
/// A name that no group or sound has does nothing.
class AudioManager : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<AudioManager> instance() { return Runtime::current().service<AudioManager>(); }

    static constexpr std::string_view GROUP_SFX = "GROUP_SFX";
    static constexpr std::string_view GROUP_MUSIC = "GROUP_MUSIC";
    static constexpr int INFINITE_LOOP = SoundGroup::INFINITE_LOOP;

    /// With a group for each name in CorvexProperties.
    AudioManager();

    /// Returns null and logs a warning when the file is missing or damaged.
    Ref<device::Sound> registerSound(SoundClass soundClass, std::string_view stringReference = "");

    /// Gives the sound, also when nothing plays because the group is muted: its length paces repeated effects. What
    /// repeats starts in a muted group all the same, and becomes audible when the group does.
    Ref<device::Sound> playSound(std::string_view groupName, SoundReference sound, const SoundOptions& options = {});
    void pauseSound(std::string_view group, SoundReference sound) { change(group, sound, &SoundGroup::pauseSound); }
    void resumeSound(std::string_view group, SoundReference sound) { change(group, sound, &SoundGroup::resumeSound); }
    void stopSound(std::string_view group, SoundReference sound) { change(group, sound, &SoundGroup::stopSound); }

    // Of one group, or without a name of all.
    void pauseAllSounds(std::string_view groupName = "");
    void resumeAllSounds(std::string_view groupName = "");
    void stopAllSounds(std::string_view groupName = "");
    void setMute(bool value, std::string_view groupName = "");

    /// Without a name, of the first group; true when there is none.
    bool getMuteState(std::string_view groupName = "") const;
    /// -1 when there is no such group.
    double getSoundVolume(std::string_view groupName) const;
    void setSoundVolume(std::string_view groupName, double value);

    virtual Ref<SoundGroup> getSoundGroup(std::string_view groupName) const;

private:
    using Change = void (SoundGroup::*)(const Ref<device::Sound>&);
    void change(std::string_view groupName, SoundReference reference, Change action);
    Ref<device::Sound> find(SoundReference sound) const;
    std::vector<Ref<SoundGroup>> groupsOf(std::string_view groupName) const;

    std::map<std::string, Ref<device::Sound>, std::less<>> _sounds; // By path or registered name.
    std::vector<Ref<SoundGroup>> _soundGroups;
};

} // namespace corvex

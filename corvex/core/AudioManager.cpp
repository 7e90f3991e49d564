#include "corvex/core/AudioManager.h"

#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"

#include <algorithm>

namespace corvex {

AudioManager::AudioManager()
{
    for (const std::string& name : Corvex::properties().soundGroups)
        _soundGroups.push_back(own(make<SoundGroup>(name, Runtime::current().device().sound)));
}

Ref<device::Sound> AudioManager::registerSound(SoundClass soundClass, std::string_view stringReference)
{
    try {
        std::string bytes = Runtime::current().device().resources->read(soundClass.path);
        auto sound = make<device::Sound>(std::move(bytes), soundClass.path);
        _sounds[std::string(stringReference.empty() ? soundClass.path : stringReference)] = sound;
        return sound;
    } catch (const Error& error) {
        Debugger::logError(this, error.message());
        return nullptr;
    }
}

Ref<device::Sound> AudioManager::find(SoundReference sound) const
{
    const auto found = _sounds.find(sound.text());
    return found == _sounds.end() ? nullptr : found->second;
}

Ref<device::Sound> AudioManager::playSound(
    std::string_view groupName, SoundReference reference, const SoundOptions& options)
{
    Ref<device::Sound> sound = find(reference);
    if (!sound && reference.isFile())
        sound = registerSound({reference.text()});
    const Ref<SoundGroup> group = getSoundGroup(groupName);
    if (!sound || !group)
        return sound;
    if (options.stopAllOtherSound)
        group->stopSound();
    if (!group->mute() || options.loops > 0)
        group->playSound(sound, options);
    return sound;
}

void AudioManager::change(std::string_view groupName, SoundReference reference, Change action)
{
    const Ref<SoundGroup> group = getSoundGroup(groupName);
    if (const Ref<device::Sound> sound = find(reference); sound && group)
        ((*group).*action)(sound);
}

void AudioManager::pauseAllSounds(std::string_view groupName)
{
    for (const Ref<SoundGroup>& group : groupsOf(groupName))
        group->pauseSound();
}

void AudioManager::resumeAllSounds(std::string_view groupName)
{
    for (const Ref<SoundGroup>& group : groupsOf(groupName))
        group->resumeSound();
}

void AudioManager::stopAllSounds(std::string_view groupName)
{
    for (const Ref<SoundGroup>& group : groupsOf(groupName))
        group->stopSound();
}

void AudioManager::setMute(bool value, std::string_view groupName)
{
    for (const Ref<SoundGroup>& group : groupsOf(groupName))
        group->setMute(value);
}

bool AudioManager::getMuteState(std::string_view groupName) const
{
    const std::vector<Ref<SoundGroup>> groups = groupsOf(groupName);
    return groups.empty() || groups.front()->mute();
}

double AudioManager::getSoundVolume(std::string_view groupName) const
{
    const Ref<SoundGroup> group = getSoundGroup(groupName);
    return group ? group->volume() : -1;
}

void AudioManager::setSoundVolume(std::string_view groupName, double value)
{
    if (const Ref<SoundGroup> group = getSoundGroup(groupName))
        group->setVolume(value);
}

Ref<SoundGroup> AudioManager::getSoundGroup(std::string_view groupName) const
{
    const auto found = std::ranges::find_if(
        _soundGroups, [groupName](const Ref<SoundGroup>& group) { return group->name() == groupName; });
    return found == _soundGroups.end() ? nullptr : *found;
}

std::vector<Ref<SoundGroup>> AudioManager::groupsOf(std::string_view groupName) const
{
    std::vector<Ref<SoundGroup>> groups = _soundGroups;
    if (!groupName.empty())
        std::erase_if(groups, [groupName](const Ref<SoundGroup>& group) { return group->name() != groupName; });
    return groups;
}

} // namespace corvex

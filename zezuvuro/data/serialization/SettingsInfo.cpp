#include "zezuvuro/data/serialization/SettingsInfo.h"

#include "corvex/core/AudioManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro {

using namespace corvex;

void SettingsInfo::setMusic(bool isOn)
{
    change(_isMusicOn, isOn);
}

void SettingsInfo::setSound(bool isOn)
{
    change(_isSoundOn, isOn);
}

void SettingsInfo::setFacebookAdTracking(bool isOn)
{
    change(_isAdTrackingOn, isOn);
}

void SettingsInfo::change(bool& setting, bool isOn)
{
    setting = isOn;
    applyToSounds();
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->settingsChanged = true;
    announce(update);
}

void SettingsInfo::deserialize(const Value& saved)
{
    _isMusicOn = _isSoundOn = _isAdTrackingOn = true;
    if (saved.isRecord())
        readFields(*this, saved);
    applyToSounds();
}

void SettingsInfo::applyToSounds() const
{
    Ref<AudioManager> audio = AudioManager::instance();
    audio->setMute(!_isMusicOn, AudioManager::GROUP_MUSIC);
    audio->setMute(!_isSoundOn, AudioManager::GROUP_SFX);
}

} // namespace zezuvuro

#include "zezuvuro/core/ZeZuvuroSounds.h"

#include "base/Random.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/SettingsInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <array>

namespace zezuvuro {

namespace {

constexpr SoundClass production{"embedded/sounds/sfx_production.mp3"};

void onPlayerInfoUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    if (change && change->levelChanged)
        playEffect(ZeZuvuroSounds::levelUp);
}

/// The player's own guano tool plays its sound itself.
void onPlantGuanoed(Event& event)
{
    if (event.data()["guanoSource"] == Value("upgrade"))
        playEffect(ZeZuvuroSounds::plantGuano);
}

} // namespace

Ref<device::Sound> playEffect(SoundClass sound, const SoundOptions& options)
{
    return AudioManager::instance()->playSound(AudioManager::GROUP_SFX, sound, options);
}

SoundClass ZeZuvuroSounds::getHarvestSoundClass(double /*progress*/)
{
    constexpr std::array sounds{harvest1, harvest2, harvest3, harvest4};
    return sounds.at(static_cast<std::size_t>(PlainRandom::next() * sounds.size()));
}

void ZeZuvuroSounds::registerButtons()
{
    const Ref<AudioManager> audio = AudioManager::instance();
    audio->registerSound(buttonClick, "ui_button_click");
    audio->registerSound(buttonSubClick, "ui_button_subclick");
    audio->registerSound(buttonBack, "ui_button_back");
}

void ZeZuvuroSounds::accompanyPlayer(const Ref<Object>& listener)
{
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, {listener, [](Event& event) { onPlayerInfoUpdated(event); }});
    globalEvents()->listen(Events::UPGRADE_STARTED, {listener, [] { playEffect(upgrade); }});
    // Each input starts the sound anew, so that a recipe of three sounds once.
    globalEvents()->listen(Events::INPUT_RESOURCE, {listener, [] { playEffect(production); }});
    globalEvents()->listen(Events::PLANT_GUANOED, {listener, [](Event& event) { onPlantGuanoed(event); }});
}

void ZeZuvuroSounds::playAmbience()
{
    playEffect(mainScreen, {.loops = AudioManager::INFINITE_LOOP});
}

void ZeZuvuroSounds::updateMusic()
{
    const Ref<AudioManager> audio = AudioManager::instance();
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (player && player->settings()->music())
        audio->playSound(AudioManager::GROUP_MUSIC, gameMusic,
            {.loops = AudioManager::INFINITE_LOOP, .alreadyPlaying = AlreadyPlaying::ignore});
    else
        audio->stopSound(AudioManager::GROUP_MUSIC, gameMusic);
}

} // namespace zezuvuro

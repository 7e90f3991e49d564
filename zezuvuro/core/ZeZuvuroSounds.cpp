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

constexpr SoundClass coinsSpent{"embedded/sounds/sfx_coins_spent.mp3"};
constexpr SoundClass production{"embedded/sounds/sfx_production.mp3"};
constexpr SoundClass mill{"embedded/sounds/sfx_mill.mp3"};
constexpr SoundClass pasture{"embedded/sounds/sfx_pasture.mp3"};
constexpr SoundClass giggle{"embedded/sounds/sfx_giggle.mp3"};

void onPlayerInfoUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    if (change && change->levelChanged)
        playEffect(ZeZuvuroSounds::levelUp);
    if (change && change->coinsChangedAmount < 0)
        playEffect(coinsSpent);
}

/// Each input starts the sound anew, so that a recipe of three sounds once.
void onInput(Event& event)
{
    const Value fed = event.data()["targetId"];
    playEffect(fed == Value("mill") ? mill : fed == Value("pasture") ? pasture : production);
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
    globalEvents()->listen(Events::INPUT_RESOURCE, {listener, [](Event& event) { onInput(event); }});
    globalEvents()->listen(Events::PLANT_READY_TO_HARVEST,
        {listener, [] { playEffect(giggle, {.alreadyPlaying = AlreadyPlaying::ignore}); }});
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

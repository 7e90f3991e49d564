#include "zezuvuro/core/ZeZuvuroSounds.h"

#include "base/Random.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/SettingsInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>
#include <array>

namespace zezuvuro {

namespace {

constexpr SoundClass coinsSpent{"embedded/sounds/sfx_coins_spent.mp3"};
constexpr SoundClass dialogOpen{"embedded/sounds/sfx_dialog_open.mp3"};
constexpr SoundClass giggle{"embedded/sounds/sfx_giggle.mp3"};
constexpr SoundClass munch{"embedded/sounds/sfx_munch.mp3"};
constexpr SoundClass refusal{"embedded/sounds/sfx_refusal.mp3"};

struct BuildingSounds {
    std::string_view building;
    SoundClass production, goodsReady;
};

constexpr BuildingSounds buildingSounds[] = {
    {"mill", {"embedded/sounds/sfx_mill.mp3"}, {"embedded/sounds/sfx_mill_ready.mp3"}},
    {"bakery", {"embedded/sounds/sfx_bakery.mp3"}, {"embedded/sounds/sfx_bakery_ready.mp3"}},
    {"dairy", {"embedded/sounds/sfx_dairy.mp3"}, {"embedded/sounds/sfx_dairy_ready.mp3"}},
    {"pasture", {"embedded/sounds/sfx_pasture.mp3"}, {"embedded/sounds/sfx_pasture_ready.mp3"}},
};
constexpr BuildingSounds otherSounds{
    "", {"embedded/sounds/sfx_production.mp3"}, {"embedded/sounds/sfx_goods_ready.mp3"}};

const BuildingSounds& soundsOf(std::string_view building)
{
    const auto* own = std::ranges::find(buildingSounds, building, &BuildingSounds::building);
    return own == std::end(buildingSounds) ? otherSounds : *own;
}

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
    const Value& data = event.data();
    playEffect(data["source"] == Value("inputWorker") ? munch : ZeZuvuroSounds::production(toText(data["targetId"])));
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

SoundClass ZeZuvuroSounds::production(std::string_view building)
{
    return soundsOf(building).production;
}

SoundClass ZeZuvuroSounds::goodsReady(std::string_view building)
{
    return soundsOf(building).goodsReady;
}

void ZeZuvuroSounds::registerForLayouts()
{
    const Ref<AudioManager> audio = AudioManager::instance();
    audio->registerSound(buttonClick, "ui_button_click");
    audio->registerSound(buttonSubClick, "ui_button_subclick");
    audio->registerSound(buttonBack, "ui_button_back");
    audio->registerSound(dialogOpen, "ui_dialog_open");
    audio->registerSound(refusal, "ui_refusal");
}

void ZeZuvuroSounds::refuse()
{
    AudioManager::instance()->playSound(AudioManager::GROUP_SFX, "ui_refusal");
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

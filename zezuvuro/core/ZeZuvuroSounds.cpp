#include "zezuvuro/core/ZeZuvuroSounds.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/SettingsInfo.h"

namespace zezuvuro {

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

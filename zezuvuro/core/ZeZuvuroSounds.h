#pragma once

#include "corvex/core/AudioManager.h"

#include <array>

namespace zezuvuro {

using namespace corvex;

/// The game's sounds, which the app carries.
struct ZeZuvuroSounds {
    static constexpr SoundClass buttonClick{"assets/sounds/tap.mp3"};
    static constexpr SoundClass buttonSubClick{"assets/sounds/tap.mp3"};
    static constexpr SoundClass buttonBack{"assets/sounds/tap.mp3"};
    static constexpr SoundClass collect{"assets/sounds/coin.mp3"};
    static constexpr SoundClass levelUp{"assets/sounds/levelup.mp3"};
    static constexpr SoundClass harvest{"assets/sounds/harvest.mp3"};
    static constexpr SoundClass gameMusic{"assets/sounds/music.mp3"};

    /// Under the names that layouts use.
    static void registerButtons()
    {
        const Ref<AudioManager> audio = AudioManager::instance();
        audio->registerSound(buttonClick, "ui_button_click");
        audio->registerSound(buttonSubClick, "ui_button_subclick");
        audio->registerSound(buttonBack, "ui_button_back");
    }
    /// Starts the music, goes on with it, or stops it, as the player's settings say.
    static void updateMusic();
};

} // namespace zezuvuro

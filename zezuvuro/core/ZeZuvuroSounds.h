#pragma once

#include "corvex/core/AudioManager.h"

namespace zezuvuro {

using namespace corvex;

/// The game's sounds, which the app carries. tools/art/sound.py makes them.
struct ZeZuvuroSounds {
    // Buttons
    static constexpr SoundClass buttonClick{"embedded/sounds/sfx_button_click.mp3"};
    static constexpr SoundClass buttonSubClick{"embedded/sounds/sfx_button_sub_click.mp3"};
    static constexpr SoundClass buttonBack{"embedded/sounds/sfx_button_back.mp3"};

    // Everywhere
    static constexpr SoundClass collect{"embedded/sounds/sfx_collect.mp3"};
    static constexpr SoundClass levelUp{"embedded/sounds/sfx_level_up.mp3"};
    static constexpr SoundClass transition{"embedded/sounds/sfx_transition.mp3"};
    static constexpr SoundClass upgrade{"embedded/sounds/sfx_upgrade.mp3"};

    // The grow room
    static constexpr SoundClass plantSeed{"embedded/sounds/sfx_plant_seed.mp3"};
    static constexpr SoundClass plantWater{"embedded/sounds/sfx_plant_water.mp3"};
    static constexpr SoundClass plantGuano{"embedded/sounds/sfx_plant_guano.mp3"};
    static constexpr SoundClass spiderMiteSquish{"embedded/sounds/sfx_spider_mite_squish.mp3"};
    static constexpr SoundClass spiderMiteSpawn{"embedded/sounds/sfx_spider_mite_spawn.mp3"};
    static constexpr SoundClass light{"embedded/sounds/sfx_light.mp3"};
    static constexpr SoundClass harvest1{"embedded/sounds/sfx_harvest1.mp3"};
    static constexpr SoundClass harvest2{"embedded/sounds/sfx_harvest2.mp3"};
    static constexpr SoundClass harvest3{"embedded/sounds/sfx_harvest3.mp3"};
    static constexpr SoundClass harvest4{"embedded/sounds/sfx_harvest4.mp3"};

    // The vehicle and the job board
    static constexpr SoundClass vanLeave{"embedded/sounds/sfx_van_leave.mp3"};
    static constexpr SoundClass vanArrive{"embedded/sounds/sfx_van_arrive.mp3"};
    static constexpr SoundClass vanReady{"embedded/sounds/sfx_van_ready.mp3"};
    static constexpr SoundClass selectOrder{"embedded/sounds/sfx_select_order.mp3"};
    static constexpr SoundClass trashOrder{"embedded/sounds/sfx_trash_order.mp3"};

    // Without end: wind and birds of the map, and the music
    static constexpr SoundClass mainScreen{"embedded/sounds/sfx_main_screen.mp3"};
    static constexpr SoundClass gameMusic{"embedded/sounds/sfx_game_music.mp3"};

    /// One of the four by chance, however far the harvest is.
    static SoundClass getHarvestSoundClass(double progress);

    /// As production begins in a building, and when its goods are ready. Gizmos and slackers have none of their own.
    static SoundClass production(std::string_view building);
    static SoundClass goodsReady(std::string_view building = "");

    /// The sounds that layouts name, such as "ui_button_click". Any restart forgets them.
    static void registerForLayouts();
    /// "No": something is missing. A tap on a disabled button sounds the same, and both at once sound like one.
    static void refuse();
    /// Plays the sounds of what has many causes, such as a new level, for as long as the listener lives.
    static void accompanyPlayer(const Ref<Object>& listener);
    /// Starts the music, goes on with it, or stops it, as the player's settings say.
    static void updateMusic();
    /// Starts the sounds of the map anew.
    static void playAmbience();
};

/// Gives the sound as AudioManager::playSound() does.
Ref<device::Sound> playEffect(SoundClass sound, const SoundOptions& options = {});

} // namespace zezuvuro

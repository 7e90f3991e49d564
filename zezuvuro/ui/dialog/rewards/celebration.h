#pragma once

#include "zezuvuro/core/ZeZuvuroSounds.h"

namespace zezuvuro {

// What the dialogs that hand over rewards have in common.

class AwardIcon;
struct AwardData;
class PuppetView;

/// tools/art/reward_sounds.py makes them.
struct RewardSounds {
    static constexpr SoundClass chestOpen{"embedded/sounds/sfx_chest_open.mp3"}; ///< It bursts after 0.9 s.
    static constexpr SoundClass crateOpen{"embedded/sounds/sfx_crate_open.mp3"}; ///< It bursts after 0.7 s.
    static constexpr SoundClass cardFlip{"embedded/sounds/sfx_card_flip.mp3"};
    static constexpr SoundClass caseDrop{"embedded/sounds/sfx_case_drop.mp3"};
    static constexpr SoundClass sparkle{"embedded/sounds/sfx_reward_sparkle.mp3"};
};

/// Lets an item of the layout "rewardSparkles" burst once.
void playSparkles(PuppetView& sparkles, std::string_view animation = "DialogSparklesYield");

/// Like AwardIcon::show(), but coins and zizazuvi come in heaps. The screen needs the atlas "rewards".
void showAsPrize(AwardIcon& icon, const AwardData& award);

/// "*1,250", which the fonts draw with a times sign.
std::string timesText(int quantity);

} // namespace zezuvuro

#pragma once

#include <cstdint>
#include <string>

namespace zezuvuro {

/// The button that advertises another game, as TweakableData::getCrossPromoButtonSettings() gives it.
struct CrossPromoButtonData {
    bool active = false;
    std::string buttonImage; ///< Address; "" for none.
    std::string buttonText;  ///< Text id.
    std::uint32_t buttonTextColor = 0;
    // Seconds for which the button stays away: once its dialog was opened, and once the other game was looked at.
    int calloutCooldown = 900;
    int calloutCooldownDL = 0;
    /// Whether that time survives a restart.
    bool preserveCooldown = false;
};

/// Its dialog: text ids and addresses, all "" where nothing is advertised.
struct CrossPromoDialogData {
    std::string titleText;
    std::string dialogImage;
    std::string bodyText;
    std::string downloadButtonText;
    std::string downloadUrl;
};

} // namespace zezuvuro

#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

/// Free zizazuvi for a video, a survey, the offer wall or a login to the social platform, as far as this device has
/// them. Layout "offerScreen".
class OfferScreen : public FullScreen {
public:
    static void open();
    /// False where nothing will ever be on offer, as on a desktop.
    static bool mayHaveOffers();

    OfferScreen() : FullScreen(HudState::shopping) {}

    void init() override;

private:
    void showAvailableOffers();
    void showReward(const std::string& offer, int zizazuvi);
    void playVideo();
    void logIn();
};

} // namespace zezuvuro

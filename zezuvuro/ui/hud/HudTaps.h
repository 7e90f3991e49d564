#pragma once

#include "zezuvuro/ui/hud/element/TouchBubble.h"

namespace zezuvuro {

class Hud;

/// What the HUD's buttons open. It also puts them into the main button group.
class HudTaps : public Object {
public:
    explicit HudTaps(Hud& hud) : _hud(hud) {}

    /// At a store element such as "STORE_ELEMENT_COINS", or at its start for an empty one.
    static void openStore(std::string_view focusElement);

protected:
    void onConstruct() override;

private:
    void onSliderButtonClick();
    void onQuestClick();
    void onLevelPotLeafClick();
    void onKarmaButtonClick();
    void onGiftBoxClick();
    void onCrossPromoClick();
    void onEmeraldPotClick();
    void onStashClick();
    void onCollectionClick();
    void onCornerStoreButtonClick();

    Hud& _hud;
    TouchBubble _levelBubble;
    TouchBubble _questBubble;
};

} // namespace zezuvuro

#include "zezuvuro/ui/hud/ButtonSlides.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/ui/hud/element/CollectionButton.h"
#include "zezuvuro/ui/hud/element/CornerStoreButton.h"
#include "zezuvuro/ui/hud/element/KarmaWidget.h"
#include "zezuvuro/ui/hud/element/SliderButton.h"
#include "zezuvuro/ui/hud/element/SmartPhoneButton.h"
#include "zezuvuro/ui/hud/element/StashButton.h"

namespace zezuvuro {

ButtonSlides::ButtonSlides(const Hud& hud, const Value& hiddenOffsets)
{
    const auto add = [&](HudButton name, const Ref<SpriteBase>& button, std::string_view id) {
        _entries[name] = {button, LayoutUtil::readPoint(hiddenOffsets[id])};
    };
    add(HudButton::home, hud.homeButton(), "homeButton");
    add(HudButton::stash, hud.stashButton(), "stashButton");
    add(HudButton::smartPhone, hud.smartPhoneButton(), "smartPhoneButton");
    add(HudButton::returnToMap, hud.returnButton(), "returnButton");
    add(HudButton::cornerStore, hud.cornerStoreButton(), "cornerStoreButton");
    add(HudButton::slider, hud.sliderButton(), "sliderButton");
    add(HudButton::karma, hud.karmaWidget(), "karmaWidget");
    add(HudButton::collection, hud.collectionButton(), "collectionButton");
}

void ButtonSlides::setVisible(HudButton name, bool isVisible, const Hud::Slide& slide)
{
    Entry& entry = _entries.at(name);
    entry.button->setTouchable(isVisible);
    if (const auto phone = as<SmartPhoneButton>(entry.button); phone && !isVisible)
        phone->smartPhonePopOut()->close();

    const auto panel = entry.button->requireLayoutItem<SpriteBase>("animationPanel");
    const Point place = isVisible ? Point() : entry.hiddenOffset;
    if (slide.animate) {
        entry.motion.play(
            panel, {{0.3, isVisible ? "easeOutBack" : "easeInBack", {.position = place}}}, slide.onComplete);
    } else {
        entry.motion.stop();
        panel->setPosition(place);
    }
}

} // namespace zezuvuro

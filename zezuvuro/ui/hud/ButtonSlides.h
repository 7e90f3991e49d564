#pragma once

#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <map>

namespace zezuvuro {

/// Slides single buttons of the HUD out of view and back, by their child "animationPanel".
class ButtonSlides : public Object {
public:
    /// `hiddenOffsets` has a point for each button's layout id: where its panel is out of view.
    ButtonSlides(const Hud& hud, const Value& hiddenOffsets);

    void setVisible(HudButton button, bool isVisible, const Hud::Slide& slide);

private:
    struct Entry {
        Ref<SpriteBase> button;
        Point hiddenOffset;
        Motion motion = {};
    };

    std::map<HudButton, Entry> _entries;
};

} // namespace zezuvuro

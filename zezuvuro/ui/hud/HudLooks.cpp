#include "zezuvuro/ui/hud/HudLooks.h"

namespace zezuvuro {

std::optional<HudLook> lookOf(HudState state)
{
    using enum HudLook::Part;
    using enum HudLook::Element;
    constexpr unsigned onOwnFarm = top | bottom | counters | notices | quests;
    constexpr unsigned aside = counters | countersAside;
    switch (state) {
    case HudState::homeScreen: return HudLook{onOwnFarm | store, currencies | level | stash | karma | shortcuts};
    case HudState::growOp: return HudLook{onOwnFarm, currencies | level | stash | karma};
    case HudState::visiting: return HudLook{top | bottom | counters | notices | visitingPanel, karma};
    case HudState::minimal: return HudLook{top | aside | notices, currencies | level};
    case HudState::dispensary: return HudLook{top | aside | notices, currencies};
    case HudState::contraption: return HudLook{top, currencies};
    case HudState::moveMode: return HudLook{moveBar, currencies | level | stash};
    case HudState::moveModePurchase: return HudLook{moveBar | purchase, currencies | level | stash};
    case HudState::experienceOnly: return HudLook{top, level};
    case HudState::slidersOnly: return HudLook{top | notices | noticesOverTitle};
    case HudState::rewards: return HudLook{top | counters};
    case HudState::shopping: return HudLook{top | aside, currencies};
    case HudState::hidden:
    case HudState::visitingDispensary: break;
    }
    return std::nullopt;
}

} // namespace zezuvuro

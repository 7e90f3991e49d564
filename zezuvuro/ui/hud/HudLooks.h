#pragma once

#include "zezuvuro/ui/hud/HudState.h"

#include <optional>

namespace zezuvuro {

/// What the HUD shows in one state.
struct HudLook {
    /// A hidden group hides all that is in it, also while rewards come.
    enum Part : unsigned {
        top = 1 << 0,    ///< Level badge, slider, and the buttons at the upper edges.
        bottom = 1 << 1, ///< Store, home, return and phone.
        counters = 1 << 2,
        countersAside = 1 << 3, ///< They make room for a screen's title.
        store = 1 << 4,
        notices = 1 << 5,
        quests = 1 << 6, ///< The slider's default face.
        visitingPanel = 1 << 7,
        moveBar = 1 << 8,
        purchase = 1 << 9,          ///< In the move bar, in place of sell and confirm.
        noticesOverTitle = 1 << 10, ///< They leave a screen's tabs free.
    };
    /// Elements that can be persistent. Those that are not come in only to receive a reward.
    enum Element : unsigned {
        currencies = 1 << 0,
        level = 1 << 1,
        stash = 1 << 2,
        karma = 1 << 3,
        shortcuts = 1 << 4, ///< Gift box, card collection and cross-promotion.
    };

    bool shows(Part part) const { return parts & part; }
    bool keeps(Element element) const { return persistentElements & element; }

    unsigned parts = 0;
    unsigned persistentElements = 0;
};

/// Nothing for the states that leave the elements as they are: hidden and visitingDispensary.
std::optional<HudLook> lookOf(HudState state);

} // namespace zezuvuro

#pragma once

#include "tests/support/ScreenWorld.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/hud/Hud.h"

#include <gtest/gtest.h>

namespace zezuvuro {

/// The game on its home map, with short ways to the HUD.
struct HudWorld : ScreenWorld {
    using ScreenWorld::ScreenWorld;

    static Ref<Hud> hud() { return Hud::current(); }

    /// Whether the player sees the item: not hidden, not scaled to nothing, and not outside the stage.
    bool sees(std::string_view path) const
    {
        if (!isShown(path))
            return false;
        const Rectangle area = find(path)->getBounds(stage());
        return area.width > 0 && area.right() > 0 && area.x < stage()->stageWidth() && area.bottom() > 0
            && area.y < stage()->stageHeight();
    }

    /// Those of the HUD's elements that the player sees, by short names.
    std::string elementsInView() const
    {
        const std::pair<const char*, const char*> elements[] = {{"level", "levelPotLeaf/back"},
            {"coins", "coins/currencyIcon"}, {"stash", "stashIcon"}, {"quests", "questGiver"},
            {"gifts", "giftBoxButton/tile"}, {"karma", "karmaButton"}, {"cards", "collectionButton/tile"},
            {"store", "cornerStoreButton/tile"}, {"home", "homeButton/tile"}, {"phone", "smartPhoneIcon"},
            {"visit", "visitingPanel"}, {"confirm", "confirmButton"}, {"purchase", "purchaseButton"}};
        std::string names;
        for (const auto& [name, path] : elements)
            if (sees(concat({"hud/", path})))
                names += concat({names.empty() ? "" : " ", name});
        return names;
    }
};

} // namespace zezuvuro

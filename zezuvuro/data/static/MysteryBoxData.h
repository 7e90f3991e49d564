#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// One thing that can be in a mystery box.
struct MysteryBoxRewardData : Definition {
    using Definition::Definition;

    const std::string type = textOrThrow("type");
    const std::string item = textOrThrow("item");
    const int minQuantity = intOrThrow("minQuantity");
    const int maxQuantity = intOrThrow("maxQuantity");
    /// Times the player's level; 0 for the same at all levels.
    const double levelModifier = numberOr("levelModifier", 0);
    const bool showInPrizeList = flagOr("showInPrizeList", true);

    /// Another roll at each call.
    int rollQuantity() const;

    static Ref<MysteryBoxRewardData> getMysteryBoxRewardData(std::string_view id)
    {
        return findDefinition<MysteryBoxRewardData>(id);
    }
};

} // namespace zezuvuro

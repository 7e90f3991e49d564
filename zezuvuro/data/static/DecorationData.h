#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// Something pretty for the farm. Its key is that of its map item.
struct DecorationData : Definition {
    using Definition::Definition;

    // Coins and experience for each piece sold.
    const int sellValue = intOr("sellValue", 0);
    const int sellExperience = intOr("rewardQuantity", 0);
    const std::string puppetSuffix = textOr("puppetSuffix", "");

    const std::string& decorationId() const { return key(); }
    std::string translatedName() const { return translated({"DECORATION_", key(), "_NAME"}); }

    static Ref<DecorationData> getData(std::string_view id) { return findDefinition<DecorationData>(id); }
};

} // namespace zezuvuro

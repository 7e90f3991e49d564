#pragma once

#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"

#include <optional>

namespace zezuvuro {

/// What is shown of one level of an upgradable thing: on its panel, in the workshop and beside the builder.
struct LevelLook {
    enum Which { current, next };
    static LevelLook of(const IUpgradeIdentifier& identifier, Which which);

    /// False if there is no such level. Plots and obstacles have no current one.
    bool exists = false;
    std::optional<int> star = {}; ///< The number on the star; no star without one.
    std::string icon = {};        ///< Unbuilt production buildings name one that may not exist.
    std::string badge = {};       ///< Of the storages, which share a picture.
    // Translated. A description takes the room of both.
    std::string bonusType = {};
    std::string bonus = {};
    std::string description = {};
};

/// Translated. The vehicle goes by the name of the job board.
std::string upgradeName(const IUpgradeIdentifier& identifier);

/// True if there is nothing to upgrade yet: the button says "Build".
bool isBuiltAnew(const IUpgradeIdentifier& identifier);
/// Says from which {level} on the next level can be had.
std::string_view laterTextId(const IUpgradeIdentifier& identifier);

} // namespace zezuvuro

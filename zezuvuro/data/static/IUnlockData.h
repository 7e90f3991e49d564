#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// Something that a player level unlocks, as the level-up dialog lists it.
struct IUnlockData : Definition {
    IUnlockData(std::string key, const Value& data, std::string iconName)
        : Definition(std::move(key), data), icon(std::move(iconName))
    {
    }

    /// Name of an image; gizmos have a widget instead, and "" here.
    const std::string icon;
    const int unlockLevel = intOr("unlockLevel", 0);

    virtual std::string translatedUnlockName() const = 0;
};

} // namespace zezuvuro

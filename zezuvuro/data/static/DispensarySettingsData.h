#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// How customers of some player levels shop in the dispensary.
struct DispensarySettingsData : Definition {
    using Definition::Definition;

    const int minLevel = intOrThrow("minLevel");
    const int maxLevel = intOrThrow("maxLevel");
    /// Seconds after which an offer that no player took finds a buyer.
    const int npcTime = intOrThrow("npcTime");

    /// Levels above all ranges have the last record.
    static Ref<DispensarySettingsData> getDispensarySettingsForLevel(int level);
};

} // namespace zezuvuro

#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// A customer who orders jobs. Only the key matters: texts and pictures are named after it.
struct CharacterData : Definition {
    using Definition::Definition;

    std::string nameId() const { return concat({"CHAR_", key()}); }

    /// The customers of regular orders. Zodav has none, and Voriz brings those of events.
    static std::vector<std::string> getRegularCharacterKeys();
    static std::string getUrlByName(std::string_view name) { return concat({"character_", name}); }
};

} // namespace zezuvuro

#pragma once

#include "corvex/data/StaticDataLocation.h"

namespace zezuvuro {

using namespace corvex;

/// The way of the game's content from the settings that the backend sends to the records that the game looks up.
class GameDefinitions {
public:
    /// Every section of the settings' "staticData", with the class of its records.
    static const std::vector<StaticDataAttributes>& sections();

    /// Files the definitions and texts of the settings reply. A value of a wrong kind is reported and counts as
    /// missing; a record that cannot be read is reported and left out. So one attempt names them all.
    static void addSettings(const Value& reply);
    /// The same for the records of one class.
    static void addRecords(const StaticDataAttributes& section, const Value& records);
};

} // namespace zezuvuro

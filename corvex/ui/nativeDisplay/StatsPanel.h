#pragma once

#include "stage/StatisticsPanel.h"

namespace corvex {

/// For developers: what drawing costs, and how many atlases and puppets are loaded.
class StatsPanel final : public stage::StatisticsPanel {
public:
    using StatisticsPanel::StatisticsPanel;

protected:
    std::string text() const override;
};

} // namespace corvex

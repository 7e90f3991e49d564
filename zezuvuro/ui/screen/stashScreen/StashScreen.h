#pragma once

#include "zezuvuro/ui/screen/stashScreen/InventoryScreen.h"

namespace zezuvuro {

/// Lists the products that the player keeps. Layout "stashScreen".
class StashScreen : public InventoryScreen {
public:
    static void open();

    void init() override;

protected:
    Store store() const override;
    void addRows() override;
    bool isAffectedBy(const PlayerInfoUpdateEventData& update) const override;
    std::optional<int> levelOf(std::string_view building) const override;
};

} // namespace zezuvuro

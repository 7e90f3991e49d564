#pragma once

#include "zezuvuro/ui/screen/stashScreen/InventoryScreen.h"

#include <array>

namespace zezuvuro {

/// Lists what the player keeps in the three stores of the storage building, each on its own tab.
///
/// Layout "storageScreen". Beside its base's items it has "tabBar" with "materialsTabButton", "workersTabButton" and
/// "decorationsTabButton", each with "upgradeIcon". Keys: "materialsBgColor", "workersBgColor" and "decorationsBgColor"
/// tint the "backdrop".
class StorageScreen : public InventoryScreen {
public:
    enum Tab { TAB_MATERIALS, TAB_WORKERS, TAB_DECORATIONS };

    static ScreenHandle open();
    /// For rows whose button leads elsewhere. Does nothing if none is open.
    static void dismissCurrent();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void selectTab(Tab tab);
    void onUpdateAfterChildren(double millis) override;

protected:
    Store store() const override;
    void addRows() override;
    void onListBuilt() override
    {
        _viewWithImages = {};
        showUpgradeIcons();
    }
    bool isAffectedBy(const PlayerInfoUpdateEventData& update) const override;
    std::optional<int> levelOf(std::string_view building) const override;

private:
    /// Where the list has been scrolled to, and how much of it is seen.
    struct View {
        double top = notANumber;
        double height = 0;
        bool operator==(const View&) const = default;
    };

    void showTab();
    void showUpgradeIcons();
    void addWorkerRows();
    void addDecorationRows();
    void loadVisibleImages();

    Tab _currentTab = TAB_MATERIALS;
    std::array<Color, 3> _bgColors = {};
    View _lastView;
    View _viewWithImages;
};

} // namespace zezuvuro

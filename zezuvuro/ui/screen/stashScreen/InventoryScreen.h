#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

namespace corvex {
class ScrollingGridContainer;
}

namespace zezuvuro {

class ItemCounts;
class RewardType;
struct ItemData;
struct PlayerInfoUpdateEventData;

/// What the stash and the storage screen share: how full a store is, the list of what is in it, and its next level.
///
/// Layout "inventoryScreen". Items: "progressContainer" with "amount", "capacityProgressBar" and "fullBar"; "scroller";
/// "hint" (a ListHint); "footerBar" (an UpgradeFooter). Key: "fullColor", of the amount when nothing more fits.
class InventoryScreen : public FullScreen {
public:
    InventoryScreen() : FullScreen(HudState::slidersOnly) {}

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    struct Store {
        std::string building; ///< The subtype of its upgrades.
        int held = 0;
        int capacity = 0;
        std::string emptyTextId; ///< For the ListHint.
        std::string shortTextId;
    };
    /// The one that is shown.
    virtual Store store() const = 0;
    virtual void addRows() = 0;
    /// After the rows have their places.
    virtual void onListBuilt() {}
    virtual bool isAffectedBy(const PlayerInfoUpdateEventData& update) const = 0;
    /// Empty for a building that the screen is not about.
    virtual std::optional<int> levelOf(std::string_view building) const = 0;

    /// Shows everything anew. The list keeps its place, unless it is another store's.
    void refresh();
    /// Adds a StashListItem for each item of this type. A key of another kind is logged and left out.
    void addItemRows(const ItemCounts& counts, RewardType itemType, std::string_view rowLayout);

    Ref<ScrollingGridContainer> _scroller;

private:
    void showCapacity(const Store& store);
    void showList(const Store& store);

    void onPlayerInfoUpdated(Event& event);
    void onUpgradeComplete(Event& event);

    std::string _shownStore;
    Color _fullColor = 0;
    Color _amountColor = 0;
    bool _isStale = false; // One purchase sends several updates, often from within a row's own button.
};

} // namespace zezuvuro

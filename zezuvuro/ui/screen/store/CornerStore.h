#pragma once

#include "corvex/ui/widget/ScrollingContainer.h"
#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

class FlowGroup;
class ZeZuvuroButton;

/// The store: the tabs of CornerStoreManager's contents, each a list of StoreGroups. Layouts "cornerStore" and
/// "storeTab". Tutorials know it as "cornerStore", and its chests as "gachaChestGroup".
class CornerStore : public FullScreen {
public:
    /// Opens the store at an element such as "STORE_ELEMENT_COINS", or turns the open one there. Waits for the prices
    /// if they have never been loaded.
    static void openStore(std::string_view focusElement = "");
    static void open() { openStore(); }
    /// Null while it is not open.
    static Ref<CornerStore> current();

    CornerStore() : FullScreen(HudState::shopping) {}

    void init() override;
    void onUpdateAfterChildren(double millis) override;

    /// Shows the first tab for an unknown element.
    void focus(std::string_view elementId);
    const Ref<ScrollingContainer>& scroller() const { return _scroller; }

private:
    class Opening;

    void start(const std::string& focusElement);
    void buildTabs();
    void showTab(std::size_t tab);
    void fill();
    void onPlayerInfoUpdated(Event& event);
    void refreshSoon() { _needsRefresh = true; }

    std::vector<Value> _tabs;
    std::vector<Ref<ZeZuvuroButton>> _tabButtons;
    std::size_t _tab = 0;
    Ref<ScrollingContainer> _scroller;
    Ref<FlowGroup> _groups;
    bool _needsRefresh = false; // A card must not be replaced while its own handler runs.
};

} // namespace zezuvuro

#pragma once

#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

/// Switches the scrolling by finger of a named viewport on or off.
class SetScrollableAction : public InstantAction {
protected:
    SetScrollableAction(std::string scrollerName, bool enabled);

private:
    void perform() override;

    std::string _scrollerName;
    bool _enabled;
};

class HomeScreenScrollAction : public SetScrollableAction {
public:
    explicit HomeScreenScrollAction(bool enabled = false) : SetScrollableAction("homeScreen.scroller", enabled) {}
};

class CornerStoreSetScrollableAction : public SetScrollableAction {
public:
    explicit CornerStoreSetScrollableAction(bool enabled = false) : SetScrollableAction("cornerStore.scroller", enabled)
    {
    }
};

/// Centres the home map on the tile with this key. Completes when it is there, or a finger has stopped it on its way.
class ScrollToTileAction : public ScriptAction {
public:
    explicit ScrollToTileAction(std::string tileKey = "", bool animated = false)
        : _tileKey(std::move(tileKey)), _animated(animated)
    {
    }

private:
    void begin() override;

    std::string _tileKey;
    bool _animated;
};

/// Makes the grow room's strip jump to the named panel.
class ForceScrollToPlotAction : public InstantAction {
public:
    explicit ForceScrollToPlotAction(std::string plotName = "");

private:
    void perform() override;

    std::string _plotName;
};

/// Keeps the named strip between two panels.
class LockPlotContainerScrollAction : public InstantAction {
public:
    static constexpr int LOCK_TO_CURRENT = -2;
    static constexpr int CLEAR_LOCK = -1;

    explicit LockPlotContainerScrollAction(
        std::string name = "", int minIndex = LOCK_TO_CURRENT, int maxIndex = LOCK_TO_CURRENT);

private:
    void perform() override;

    std::string _name;
    int _min;
    int _max;
};

} // namespace zezuvuro

#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

namespace zezuvuro {

struct PlayerInfoUpdateEventData;
class TileBubble;

/// The greenhouse, which leads into the grow room. Its fan turns and its panes glow while something grows, and a bubble
/// tells what there is to do inside.
///
/// Items in "building": the TileBubble "notification", "window", and "fanContainer" with "fan".
class GrowOpTile : public BuildingTile {
public:
    void init() override;
    void refresh(bool needsDataReset) override;
    void onUpdateAfterChildren(double millis) override;

protected:
    bool answersVisitors() const override { return true; }
    void reloadExtraInfo() override;
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;
    bool shouldCreateUpgradeTimer() const override;

private:
    void updateDisplay();

    Ref<TileBubble> _notification;
    Ref<SpriteBase> _window;
    Ref<SpriteBase> _fan;
    bool _isStale = false;
    WeakRef<PlayerInfo> _farm;
    double _farmSeenAtMillis = 0; // When it came on screen.
};

} // namespace zezuvuro

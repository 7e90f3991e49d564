#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/character/CharacterTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapItemInterfaces.h"

namespace zezuvuro {

class ProducerDisplay;

/// A worker whom the player has placed on the map; the confirmed move makes them a slacker. A tap collects their
/// product, or opens the dialog or card that their state asks for. One who gives quests, whose product is ready, or
/// who is in the middle of a fed run cannot be put into storage.
///
/// Layout "slacker", with the ProducerDisplay "button.display".
class SlackerTile : public CharacterTile, public IStorableMapItem {
public:
    void init() override;
    const Ref<ProducerDisplay>& display() const { return _display; }
    void refresh(bool needsDataReset) override;
    void onMoveConfirm() override;
    void onMoveCancel() override;

    Storage storage() const override { return Storage::workers; }
    std::string_view storageRefusal() const override;
    bool acceptStorage() override;
    void store(const Callback<>& endMove) override;

protected:
    void reloadExtraInfo() override;
    void onFigureReady(Point head) override;
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;

private:
    void openCard();

    Ref<ProducerDisplay> _display;
    bool _looksBusy = false;
};

} // namespace zezuvuro

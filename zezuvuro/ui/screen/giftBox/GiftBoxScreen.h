#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

#include <limits>
#include <vector>

namespace zezuvuro {

class GiftItemInfo;

/// Lists the player's gifts, the newest first, and closes when none is left. Layout "giftBoxScreen".
///
/// Items: "list", whose rows "giftBoxListItem" have "icon", "title", "source", "timeLeft", "claimButton",
/// "trashButton" and "infoButton".
class GiftBoxScreen : public Dialog {
public:
    static void open();

    void onInComplete() override;
    void onPopped() override;
    void onUpdateBeforeChildren(double millis) override;

private:
    void setup();
    void onPlayerInfoUpdated(Event& event);
    /// Rows beyond this number are added in the next frames, so that a full box opens at once.
    void refreshItems(std::size_t rowsInThisFrame = std::numeric_limits<std::size_t>::max());
    void addRows(std::size_t count);
    /// Makes the box as high as its rows, up to the height in the layout.
    void fitToRows();
    Ref<SpriteBase> makeRow(const Ref<GiftItemInfo>& gift);
    void claim(Ref<GiftItemInfo> gift, Point from);

    double _maxListHeight = 0;
    std::vector<Ref<GiftItemInfo>> _withoutRow;
    ScreenHandle _giftDialog; // Of the box or chest that is being opened.
};

} // namespace zezuvuro

#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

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

private:
    void setup();
    void onPlayerInfoUpdated(Event& event);
    void refreshItems();
    void fitToRows();
    Ref<SpriteBase> makeRow(const Ref<GiftItemInfo>& gift);
    void claim(Ref<GiftItemInfo> gift, Point from);

    ScreenHandle _giftDialog; // Of the box or chest that is being opened.
};

} // namespace zezuvuro

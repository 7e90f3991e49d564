#pragma once

#include "corvex/ui/widget/ButtonGroup.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

class PlayerInfo;

/// The inside of the dispensary of the farm on screen: the own shelf to sell from, or a visited farm's to buy from.
///
/// Layout "dispensaryScreen". Items: "title", "portrait", "screenSelectorBar", "shelf" (a list of the layout
/// "dispensaryShelfRow", whose "places" take the slots), "taxNote.text", "connectButton", and in "footerBar"
/// "deruvaDazeButton", "upgrade" (an UpgradeFooter), "previousButton", "nextButton" and "homeButton". A visited shop
/// has no tabs and moves up, with the top of "page" to that of "pageWithoutTabs".
class DispensaryScreen : public FullScreen {
public:
    /// How a visitor came. From Zodav's list, the way leads back to it; otherwise on to the next friend's dispensary.
    enum class Origin { farm, list };
    static void open(Origin origin = Origin::farm, Callback<> onFailed = {});

    DispensaryScreen() : FullScreen(HudState::slidersOnly) {}
    void init() override;

protected:
    void onCloseClick() override;

private:
    void prepareShop();
    void showOwner();
    void showButtons();
    void buildShelf();
    void showTax();
    void showProps();
    /// Again and again while the screen is open, as a chat does: others may be selling and buying here now.
    void ask();
    void onAnswered();
    void onPlayerInfoUpdated(Event& event);

    bool isMapOfAnotherFarm() const;
    void openList();
    void walkFriends(int step);
    void goHome();
    void connect();
    void leave();

    Ref<PlayerInfo> _farm;
    Origin _origin = Origin::farm;
    Ref<ButtonGroup> _slotGroup;
    std::size_t _shownSlots = 0;
    Ref<Countdown> _nextQuestion;
    ScreenHandle _list;
};

} // namespace zezuvuro

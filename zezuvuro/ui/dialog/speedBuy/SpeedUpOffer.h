#pragma once

#include "zezuvuro/rules/SpeedUp.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

class SpeedBuyDialog;

/// Offers to end a wait for zizazuvi, or to shorten it by a video. Every tile and screen that has a wait uses it:
///
///     SpeedUpOffer::open(SpeedUp::ofGizmo(*gizmo));
///     SpeedUpOffer::open({.countdown = wait, .totalSeconds = 600, .minPrice = 1, .source = "speedUpJob"});
///
/// The dialog's clock and price follow the wait, and it closes when the wait is over. The offer works on the record and
/// needs nothing of its opener, so a video that ends after the dialog, or the whole map, has gone still cuts the wait.
class SpeedUpOffer : public Object {
public:
    /// For the opener's display only: they are not called once it is gone.
    struct Listeners {
        WeakCallback<> onBought = {};
        WeakCallback<> onTooExpensive = {}; ///< The player has been told already.
        WeakCallback<> onClosed = {};       ///< However the dialog ended, also if it never opened.
    };

    /// On the dialog layer. Opens nothing if the wait is over.
    static void open(SpeedUp terms) { open(std::move(terms), {}); }
    static void open(SpeedUp terms, Listeners listeners);
    /// The running upgrade is in the way of something else: the builder offers to finish it, above all other dialogs.
    static void openBuilder() { openBuilder({}); }
    static void openBuilder(Listeners listeners);

    SpeedUpOffer(SpeedUp terms, Listeners listeners);

private:
    void show(std::string_view layout, std::string_view layer);
    void fill(SpeedBuyDialog& dialog);
    double secondsLeft() const;
    void followWait();
    /// Closes the dialog if the wait is over. Returns the dialog if it is still open.
    Ref<SpeedBuyDialog> showPrice();

    void onWaitEnded();
    void onVideoWatched();
    void onAccept();
    void onClosed();

    SpeedUp _terms;
    Listeners _listeners;
    ScreenHandle _screen;
    WeakRef<SpeedBuyDialog> _dialog; // Null while its layout loads.
    bool _hasEnded = false;          // The countdown may run again by now, for the next wait.
};

} // namespace zezuvuro

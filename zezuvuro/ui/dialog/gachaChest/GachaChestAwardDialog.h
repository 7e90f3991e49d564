#pragma once

#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <deque>

namespace zezuvuro {

struct AwardData;
class ChestPrize;
class GachaChestAwardDialogCounter;
class PuppetView;

/// Opens a chest and presents its awards one by one, and then leads on to their summary. It grants nothing: the awards
/// have arrived before it opens. A tap hurries an award that is on its way, or brings the next one.
///
/// Layout "gachaChestAwardDialog". Items: "skipButton", "gachaChestPuppetContainer" (a PuppetView), "rewardContainer"
/// (a ChestPrize), "remainingRewardContainer" with "remainingRewardText", and "descriptionContainer" with "paper",
/// "titleText", "categoryText", "upgradeText", "workerDescriptionText" and "gachaChestAwardDialogCounter".
/// Keys: "floatFromPoint" and "floatToPoint", the way of an award.
class GachaChestAwardDialog : public Dialog {
public:
    /// `onReady` is called once: when the dialog shows, or when it turns out that it never will.
    static void open(const PopupDialogs::OpenedChest& opened, Callback<void(bool isShown)> onReady);

    /// True if the top screen is one over which a pending chest may open.
    static bool canOpenNow();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onUpdateAfterChildren(double millis) override;

private:
    /// What a tap does.
    enum class Phase {
        loading, ///< Nothing.
        pause,   ///< Nothing.
        flying,  ///< Puts the award in its place.
        landed,  ///< Brings the next one.
    };

    void setup(const PopupDialogs::OpenedChest& opened);
    void onSkipButtonPressed();
    void schedule(double seconds, Callback<> step);

    // The way of one award, in order.
    void showNextAward();
    void launch();
    void land();
    void count();
    void skip();

    void showDescription();
    void pulseRemainingCount();
    int ownedCards() const;
    void onDispose() override;

    PopupDialogs::OpenedChest _opened; // Empty once the summary has it.
    Callback<void(bool)> _onReady;
    std::deque<Ref<AwardData>> _remaining;
    Ref<AwardData> _award;
    Phase _phase = Phase::loading;
    Ref<Animatable> _nextStep;

    Point _floatFrom, _floatTo;
    Ref<PuppetView> _chest;
    Ref<ChestPrize> _prize;
    Ref<SpriteBase> _description;
    Ref<GachaChestAwardDialogCounter> _counter;
    Motion _prizeMotion, _descriptionMotion, _countMotion;
};

} // namespace zezuvuro

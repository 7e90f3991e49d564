#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

struct AwardData;
class MysteryBoxSprite;

/// Opens a mystery box: it grants the prize at its first tick, and the crate bursts. A tap hurries the crate, and the
/// next one closes the dialog and flies the prize to the HUD. Layout "mysteryBoxRewardDialog".
///
/// Items: "skipButton", "puppetContainer", "sparklePuppetContainer" (a PuppetView); "rewardDisplay" with "rewardIcon"
/// and "rewardCount", which moves into the crate; "title"; "result" with "prizeName", shown once the crate is open.
class MysteryBoxRewardDialog : public Dialog {
public:
    struct Request {
        std::string boxId;
        Ref<AwardData> award; ///< The prize, drawn already.
        /// Called right after the grant, to take the box away. Not called if the prize cannot be granted.
        Callback<> afterAward = {};
    };
    static ScreenHandle open(Request request);

    /// Says that the box cannot be opened.
    static void showNoPrizeNotice();

    void init() override;
    void onUpdateAfterChildren(double millis) override;

private:
    void setup(const Request& request);
    void setupReward();
    void awardPrize();
    bool isCrateOpen() const;
    void onSkipButtonPressed();
    void onCloseClick() override;
    void onDispose() override;

    Request _request;
    Ref<MysteryBoxSprite> _crate;
    Ref<SpriteBase> _result;
    Ref<Hold> _counterHold;
};

} // namespace zezuvuro

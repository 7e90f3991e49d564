#pragma once

#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"

namespace zezuvuro {

class ProgressTimer;

/// The speed-up of the running upgrade, with Vodi the builder at work on it. SpeedUpOffer::openBuilder() opens it. It
/// keeps the size of its layout, and closes when the upgrade is complete.
///
/// Layouts "vodiSpeedUpDialog" and "vodiSpeedUpAdDialog". In place of the base's rows they have "vodiWindow", with
/// "currentUpgradeBanner" (an AwardIcon), "starContainer.levelText" and "currentUpgradeProgress".
class VodiSpeedUpDialog : public SpeedBuyDialog {
public:
    void showTimeLeft(double seconds) override;

protected:
    void checkResize() override {}
    void bindPaper() override;
    void showOffer(const Offer& offer) override;
    Ref<TextField> timerText() const override;

private:
    void onUpgradeComplete();

    Ref<ProgressTimer> _progress;
};

} // namespace zezuvuro

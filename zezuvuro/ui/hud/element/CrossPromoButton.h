#pragma once

#include "zezuvuro/data/static/CrossPromoData.h"
#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"

namespace zezuvuro {

/// Advertises another game, with picture and label from the settings. After a look at the offer it stays away until the
/// player's cross-promotion countdown has ended.
///
/// Children: "animationPanel" with "buttonImage" and "label".
class CrossPromoButton : public AnimatedButton {
public:
    void init() override;

    void setPersistantState(bool isPersistent);
    bool isPersistantMode() const { return _isPersistent; }

    void onCrossPromoDialogOpened() { stayAway(_settings.calloutCooldown); }
    void onCrossPromoDownloadClicked() { stayAway(_settings.calloutCooldownDL); }

private:
    void loadImage();
    void showImage();
    void stayAway(int seconds);
    void updateState();

    CrossPromoButtonData _settings;
    bool _isPersistent = false;
};

} // namespace zezuvuro

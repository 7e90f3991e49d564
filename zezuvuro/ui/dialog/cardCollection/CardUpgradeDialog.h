#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

#include <vector>

namespace zezuvuro {

class CardInfoUpgradeRow;
struct GizmoData;

/// Celebrates the unlock or the next level of a gizmo's card. A tap hurries the show, and the tap after the show takes
/// the step: closed in any other way, the dialog changes nothing. Layout "cardUpgradeDialog".
///
/// Items: "skipButton", "titleText", "hint", "paper", "upgradeRowContainer", and "picture" with "nameText", "card" (a
/// CardFace) and "levelDisplayContainer.gizmoLevelDisplay". Key: "unlockOffset", by which the picture moves down when
/// there are no rows.
class CardUpgradeDialog : public Dialog {
public:
    static void open(const Ref<GizmoData>& gizmo);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

private:
    void setup(const Ref<GizmoData>& gizmo);
    void animateGizmoLevelDisplay();
    void revealRows();
    void complete();
    void onSkipButtonPressed();
    void fastForward();
    void onDispose() override;

    Ref<GizmoData> _gizmo;
    double _unlockOffset = 0;
    std::vector<Ref<CardInfoUpgradeRow>> _statRows;
    Ref<Animatable> _nextStep; // Null once the show is complete.
};

} // namespace zezuvuro

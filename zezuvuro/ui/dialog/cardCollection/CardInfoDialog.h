#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/DialogRows.h"

namespace zezuvuro {

class CardStep;
struct GizmoData;

/// Shows a gizmo's card: its level, what it makes, and what the next level changes. Here the player unlocks and
/// upgrades it, puts it on the map and takes it back. Layout "cardInfoDialog".
///
/// Items: "nameText" on one of the ribbons "0" to "4" in "ribbon.rarity"; "card" (a CardFace) with "placedIcon",
/// "levelDisplayContainer.gizmoLevelDisplay" and "levelLockDisplay"; "description"; "outputBackground" with
/// "awardDisplay", "timeText" and "supplyMeter"; "upgradeBackground" with "bounds", "levelText", "nextLevelText"
/// and "upgradeRowContainer"; "buttonContainer" with "placeButtonContainer" ("placeButton", "removeButton") and
/// "upgradeButtonContainer" ("unlockButton", "upgradeButton", "tooltipOrigin"); and "confirmButton", which stands
/// in its place in a read-only dialog.
/// Tutorials know "unlockButton" and "placeButton".
class CardInfoDialog : public Dialog {
public:
    enum class Mode {
        interactive,
        readOnly, ///< Above all other dialogs, and without the buttons that change something.
    };
    static void open(const Ref<GizmoData>& gizmo, Mode mode = Mode::interactive);

    void init() override;

private:
    void setup(const Ref<GizmoData>& gizmo, Mode mode);
    void refresh();
    void updateCard(const CardStep& step);
    void updateOutput(const CardStep& step);
    void updateUpgradeInfo(const CardStep& step);
    void updateButtons(const CardStep& step);

    void onUpgradeButtonPressed();
    void onPlaceButtonPressed();
    void onRemoveButtonPressed();

    Ref<GizmoData> _gizmo;
    DialogRows _rows;
    double _upgradePanelMargin = 0; // Its height without any stat row.
};

} // namespace zezuvuro

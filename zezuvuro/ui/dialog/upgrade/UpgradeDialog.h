#pragma once

#include "zezuvuro/rules/UpgradeOrder.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/DialogRows.h"

namespace zezuvuro {

/// The one dialog through which anything is built, upgraded or cleared away. It shows the present and the next level,
/// what that takes and how long. Its two buttons lead to the ways to pay that UpgradeOrder has; while another upgrade
/// runs, the builder offers to finish that one first.
///
/// Layouts "upgradeDialog" and "clearObstacleDialog".
/// Items: "nameText", "levels" with "currentLevelPanel", "greenArrow" and "nextLevelPanel", "materialPanel" (a
/// CellInset), "facts.amounts" with "coinsRequired" and "timeDisplay", "plantNote", "buttons" with
/// "instantUpgradeButton" and "confirmButton", and "closeButton".
/// Keys: "singlePanelOffset", how far the next level moves left where there is no present one; "lackingColor", for
/// coins that the player does not have.
class UpgradeDialog : public Dialog {
public:
    /// While this very upgrade runs, it offers to speed it up instead. Opens the NoUpgradeAvailableDialog if there is
    /// no next level, or the player's level is too low for it.
    static void showDialog(UpgradeOrder order);
    /// For the next level of a building, such as "stash".
    static void showDialog(std::string_view building);
    /// For the light or pump of the plot in focus, when it has a plant. If that needs care first, its tool shows
    /// itself.
    static void handlePlotHasPlant(UpgradeOrder order);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

protected:
    void onDispose() override;
    void onConfirmClick() override;

private:
    void setup(UpgradeOrder order);
    void showLevels();
    void showRequirements(const UpgradeCosts& costs);
    void showCoinsAndTime(const UpgradeCosts& costs);
    void showButtons(const UpgradeCosts& costs);

    void onInstantUpgradeClick();

    double _singlePanelOffset = 0;
    Color _lackingColor = 0;
    DialogRows _rows;

    UpgradeOrder _order;
};

} // namespace zezuvuro

#include "zezuvuro/ui/dialog/upgrade/NoUpgradeAvailableDialog.h"

#include "zezuvuro/ui/dialog/upgrade/UpgradePanel.h"

namespace zezuvuro {

void NoUpgradeAvailableDialog::open(const Ref<IUpgradeIdentifier>& identifier)
{
    openScreen<NoUpgradeAvailableDialog>("noUpgradeAvailableDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [identifier](NoUpgradeAvailableDialog& dialog) { dialog.setup(*identifier); });
}

void NoUpgradeAvailableDialog::setup(const IUpgradeIdentifier& identifier)
{
    const Ref<UpgradeData> lockedLevel = identifier.nextLevelData();
    const bool isLocked = lockedLevel != nullptr;
    requireLayoutItem<TextField>("nameText")->setText(upgradeName(identifier));

    const auto panel = requireLayoutItem<UpgradePanel>("upgradePanel");
    panel->setup(identifier, isLocked ? LevelLook::next : LevelLook::current);
    panel->setSimpleState();

    for (const char* item : {"lock", "unlockText"})
        getLayoutItem(item)->setVisible(isLocked);
    for (const char* item : {"crown", "maxLevelText"})
        getLayoutItem(item)->setVisible(!isLocked);
    if (isLocked)
        requireLayoutItem<TextField>("unlockText")
            ->setTextId(laterTextId(identifier), Value::record({{"level", lockedLevel->unlockLevel}}));
}

} // namespace zezuvuro

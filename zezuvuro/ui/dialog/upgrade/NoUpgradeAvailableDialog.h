#pragma once

#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Says that the next level needs a higher player level, or that there is none. UpgradeDialog::showDialog() opens it.
///
/// Layout "noUpgradeAvailableDialog". Items: "nameText", "upgradePanel", "lock", "unlockText", "maxLevelText", "crown".
class NoUpgradeAvailableDialog : public Dialog {
public:
    static void open(const Ref<IUpgradeIdentifier>& identifier);

private:
    void setup(const IUpgradeIdentifier& identifier);
};

} // namespace zezuvuro

#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/cardCollection/CardFace.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/cardCollection/CardUpgradeDialog.h"

void zezuvuro::registerCardDialogClasses(base::ClassRegistry& classes)
{
    auto cards = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog.cardCollection");
    cards.add<CardFace, SpriteBase>("CardFace");
    cards.add<CardInfoDialog, Dialog>("CardInfoDialog");
    cards.add<CardInfoUpgradeRow, SpriteBase>("CardInfoUpgradeRow");
    cards.add<CardUpgradeDialog, Dialog>("CardUpgradeDialog");
}

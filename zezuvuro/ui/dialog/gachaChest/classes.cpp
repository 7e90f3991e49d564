#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/gachaChest/ChestPrize.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialogCounter.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestClaimInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestPurchaseInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestSummaryDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestTeaserItem.h"
#include "zezuvuro/ui/dialog/gachaChest/SummaryItemLayoutSprite.h"

void zezuvuro::registerGachaChestClasses(base::ClassRegistry& classes)
{
    auto chest = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog.gachaChest");
    chest.add<ChestPrize, SpriteBase>("ChestPrize");
    chest.add<GachaChestAwardDialog, Dialog>("GachaChestAwardDialog");
    chest.add<GachaChestAwardDialogCounter, SpriteBase>("GachaChestAwardDialogCounter");
    chest.add<GachaChestBaseInfoDialog, Dialog>("GachaChestBaseInfoDialog");
    chest.add<GachaChestClaimInfoDialog, GachaChestBaseInfoDialog>("GachaChestClaimInfoDialog");
    chest.add<GachaChestPurchaseInfoDialog, GachaChestBaseInfoDialog>("GachaChestPurchaseInfoDialog")
        .member<&GachaChestPurchaseInfoDialog::claimButton>("claimButton")
        .member<&GachaChestPurchaseInfoDialog::closeButton>("closeButton");
    chest.add<GachaChestSummaryDialog, Dialog>("GachaChestSummaryDialog")
        .member<&GachaChestSummaryDialog::collectButton>("collectButton")
        .member<&GachaChestSummaryDialog::closeButton>("closeButton");
    chest.add<GachaChestSummaryItemDisplay, ChestPrize>("GachaChestSummaryItemDisplay");
    chest.add<GachaChestTeaserCardItem, SpriteBase>("GachaChestTeaserCardItem");
    chest.add<GachaChestTeaserIconItem, SpriteBase>("GachaChestTeaserIconItem");
    chest.add<SummaryItemLayoutSprite, GridLayoutSprite>("SummaryItemLayoutSprite");
}

#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/offers/BundleDialogs.h"
#include "zezuvuro/ui/dialog/offers/CrossPromoDialog.h"
#include "zezuvuro/ui/dialog/offers/PotbuckPipePurchaseDialog.h"

void zezuvuro::registerOfferClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<PromoDialog, Dialog>("PromoDialog");
    dialog.add<StarterPackPopup, Dialog>("StarterPackPopup");
    dialog.add<PotbuckPipePurchaseDialog, Dialog>("PotbuckPipePurchaseDialog");
    dialog.add<CrossPromoDialog, Dialog>("CrossPromoDialog");
}

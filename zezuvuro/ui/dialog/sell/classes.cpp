#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/sell/CancelSaleDialog.h"
#include "zezuvuro/ui/dialog/sell/RemoveMapItemDialog.h"
#include "zezuvuro/ui/dialog/sell/SellDecorationDialog.h"
#include "zezuvuro/ui/dialog/sell/TrashItemDialog.h"

void zezuvuro::registerSellClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    package.add<TrashItemDialog, GenericDialog>("TrashItemDialog");
    package.add<SellDecorationDialog, Dialog>("SellDecorationDialog");
    package.add<RemoveMapItemDialog, Dialog>("RemoveMapItemDialog");
    package.add<CancelSaleDialog, Dialog>("CancelSaleDialog");
}

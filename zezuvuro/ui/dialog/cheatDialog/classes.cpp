#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/cheatDialog/CheatDialog.h"
#include "zezuvuro/ui/dialog/cheatDialog/CheatSelectorDialog.h"

void zezuvuro::registerCheatClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog.cheatDialog");
    dialog.add<CheatDialog, Dialog>("CheatDialog");
    dialog.add<CheatCurrencyRow, SpriteBase>("CheatCurrencyRow");
    dialog.add<CheatSelectorDialog, Dialog>("CheatSelectorDialog");
}

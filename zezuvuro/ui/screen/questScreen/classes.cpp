/*
 * Registers the classes of the quest screens under string names, each with a base class.
 */
#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/questScreen/QuestChainProgress.h"
#include "zezuvuro/ui/screen/questScreen/QuestConditionPanel.h"
#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"
#include "zezuvuro/ui/screen/questScreen/QuestPrize.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectListItem.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"

void zezuvuro::registerQuestScreenClasses(base::ClassRegistry& classes)
{
    // The base given here need not be the direct one in C++: QuestDialog derives from Dialog but
    // is registered with ScreenBase. Classes that serve as a base in this list are added before
    // those that name them. The names are plain strings, so renaming a C++ class does not change
    // them.
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.questScreen");
    package.add<QuestSelectScreen, ScreenBase>("QuestSelectScreen");
    package.add<QuestSelectListItem, SpriteBase>("QuestSelectListItem");
    package.add<QuestSelectListChainItem, QuestSelectListItem>("QuestSelectListChainItem");
    package.add<QuestDialog, ScreenBase>("QuestDialog");
    package.add<QuestChainDialog, QuestDialog>("QuestChainDialog");
    package.add<QuestConditionPanel, ButtonBase>("QuestConditionPanel");
    package.add<QuestPrize, SpriteBase>("QuestPrize");
    package.add<QuestChainProgressTile, SpriteBase>("QuestChainProgressTile");
    package.add<QuestChainProgressIcon, SpriteBase>("QuestChainProgressIcon");
    package.add<QuestTimer, SpriteBase>("QuestTimer");
}

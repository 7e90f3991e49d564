#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeItem.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"

void zezuvuro::registerDeruvaDazeClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.deruvaDazeScreen");
    package.add<DeruvaDazeScreen, ScreenBase>("DeruvaDazeScreen");
    package.add<DeruvaDazeItem, SpriteBase>("DeruvaDazeItem");
}

#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/hud/Hud.h"

void zezuvuro::registerHudClasses(base::ClassRegistry& classes)
{
    classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.hud").add<Hud, ScreenBase>("Hud");
}

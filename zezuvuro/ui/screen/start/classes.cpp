#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/start/LoadingScreen.h"
#include "zezuvuro/ui/screen/start/LoginScreen.h"
#include "zezuvuro/ui/screen/start/LogoScreen.h"

void zezuvuro::registerStartScreenClasses(base::ClassRegistry& classes)
{
    auto screen = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen");
    screen.add<LoadingScreen, ScreenBase>("LoadingScreen");
    screen.add<LoginScreen, ScreenBase>("LoginScreen");
    screen.add<LogoScreen, ScreenBase>("LogoScreen");
}

#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"

void zezuvuro::registerGiftBoxClasses(base::ClassRegistry& classes)
{
    auto giftBox = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.giftBoxScreen");
    giftBox.add<GiftBoxScreen, Dialog>("GiftBoxScreen");
}

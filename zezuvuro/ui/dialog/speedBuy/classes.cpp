#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/speedBuy/DynamicSpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/EmeraldPotDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpEffect.h"
#include "zezuvuro/ui/dialog/speedBuy/VodiSpeedUpDialog.h"

void zezuvuro::registerSpeedBuyClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    package.add<SpeedBuyDialog, GenericDialog>("SpeedBuyDialog");
    package.add<VodiSpeedUpDialog, SpeedBuyDialog>("VodiSpeedUpDialog");
    package.add<DynamicSpeedBuyDialog, Dialog>("DynamicSpeedBuyDialog");
    package.add<EmeraldPotDialog, Dialog>("EmeraldPotDialog");
    package.add<SpeedUpEffect, SpriteBase>("SpeedUpEffect");
}

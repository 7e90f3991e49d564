#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/widget/tooltips/TooltipBubble.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

void zezuvuro::registerTooltipClasses(base::ClassRegistry& classes)
{
    ClassPackage package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.widget.tooltips");
    package.add<TooltipBubble, SpriteBase>("TooltipBubble");
    package.add<TooltipOrigin, QuadSprite>("TooltipOrigin");
}

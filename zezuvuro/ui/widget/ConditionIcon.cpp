#include "zezuvuro/ui/widget/ConditionIcon.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/data/condition/ZeZuvuroCondition.h"
#include "zezuvuro/ui/widget/fitInBox.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

#include <cmath>

namespace zezuvuro {

void ConditionIcon::setupFromLayout(const Value& itemDescriptor)
{
    _size = LayoutUtil::getNumberValue(itemDescriptor, "size", _size);
    const double side = std::fmin(LayoutUtil::getNumberValue(itemDescriptor, "width", notANumber),
        LayoutUtil::getNumberValue(itemDescriptor, "height", notANumber));
    if (!std::isnan(side)) {
        _size = side;
        Debugger::logWarning(
            this, "A ConditionIcon is square: give it a \"size\" in place of \"width\" and \"height\".");
    }
    SpriteBase::setupFromLayout(itemDescriptor);
}

void ConditionIcon::init()
{
    SpriteBase::init();
    _bounds = requireLayoutItem<DisplayObject>("bounds");
    _icon = requireLayoutItem<SpriteBase>("icon");
}

void ConditionIcon::setupWithQuestCondition(const ZeZuvuroCondition& condition, const std::string& iconOverride)
{
    if (const auto origin = findLayoutItem<TooltipOrigin>("tooltipOrigin"))
        origin->setupDataSource(condition.getTooltipDataSource());
    const std::string imageName = iconOverride.empty() ? condition.iconName() : iconOverride;
    const bool isLoaded = AssetManager::instance()->hasTexture(imageName);
    if (!isLoaded)
        Debugger::logWarning(this, "The icon \"", imageName, "\" is not loaded.");
    _icon->setImage(isLoaded ? imageName : "");
    refit();
}

void ConditionIcon::setSize(double size)
{
    _size = size;
    refit();
}

void ConditionIcon::refit()
{
    for (const Ref<DisplayObject>& square : {_bounds, getLayoutItem("tooltipOrigin")}) {
        if (!square)
            continue;
        square->setWidth(_size);
        square->setHeight(_size);
    }
    _icon->alignPivot(); // Owners scale it around its middle.
    fitInBox(_icon, {0, 0, _size, _size});
}

} // namespace zezuvuro

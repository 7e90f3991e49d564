/*
 * Fills, dims and measures an award window that can be shown again after a fade, so show restores
 * the full alpha.
 */
#include "zezuvuro/ui/screen/questScreen/QuestPrize.h"

#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/widget/AwardDisplay.h"

namespace zezuvuro {

void QuestPrize::show(const Ref<AwardData>& award, bool canBeClaimed)
{
    const auto display = requireLayoutItem<AwardDisplay>("awardDisplay");
    display->setVisible(award != nullptr);
    display->setAlpha(1);
    if (award)
        display->setupWithAward(*award);
    getLayoutItem("bgRays")->setVisible(canBeClaimed);
}

Rectangle QuestPrize::getBounds(const Space& space) const
{
    // Measures the "inset" child if the layout has one, and otherwise the whole sprite, rays
    // included.
    const Ref<DisplayObject> inset = getLayoutItem("inset");
    return inset ? inset->getBounds(space) : SpriteBase::getBounds(space);
}

void QuestPrize::fade()
{
    getLayoutItem("awardDisplay")->setAlpha(0.5);
    getLayoutItem("bgRays")->setVisible(false);
}

} // namespace zezuvuro

#include "zezuvuro/ui/screen/growOpScreen/sparkle.h"

#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void playSparkle(SpriteBase& parent, std::string_view animation, Point position)
{
    const auto sparkle = make<PuppetView>("sharedEffects", std::string(animation), PuppetView::Parts::asNeeded);
    sparkle->setTouchable(false);
    sparkle->setCountsForBounds(false); // Else a lesson's arrow hops when it ends.
    sparkle->setPosition(position);
    parent.addChild(sparkle);
    PuppetView* view = sparkle.get();
    sparkle->playOnce(animation, {sparkle, [view] { view->removeFromParent(Then::dispose); }});
}

} // namespace zezuvuro

#include "corvex/classes.h"

#include "base/ClassRegistry.h"
#include "corvex/ui/dialog/DialogBase.h"
#include "corvex/ui/isometric/IsometricGrid.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/nativeDisplay/NativeProgressBar.h"
#include "corvex/ui/puppeteer/components/ContainerComponent.h"
#include "corvex/ui/puppeteer/components/SlavePuppetComponent.h"
#include "corvex/ui/puppeteer/components/SpriteComponent.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "corvex/ui/social/friends/FriendSelector.h"
#include "corvex/ui/social/friends/FriendSelectorItem.h"
#include "corvex/ui/tooltips/Tooltip.h"
#include "corvex/ui/transition/Transitions.h"

namespace stage {

/// Arguments of constructors in layouts.
static void readValue(const Value& from, Point& into)
{
    into = corvex::LayoutUtil::readPoint(from);
}

} // namespace stage

void corvex::registerUiClasses(base::ClassRegistry& classes)
{
    auto ui = classes.package("com.zezuzudedodoruvazu.corvex.ui");
    ui.add<SpriteBase, DisplayObject>("SpriteBase")
        .member<&SpriteBase::doCull, &SpriteBase::setDoCull>("doCull")
        .member<&SpriteBase::doUpdate, &SpriteBase::setDoUpdate>("doUpdate")
        .member<&SpriteBase::paused, &SpriteBase::setPaused>("paused")
        .member<&SpriteBase::snapToPixels, &SpriteBase::setSnapToPixels>("snapToPixels")
        .member<&SpriteBase::pivotXPercent, &SpriteBase::setPivotXPercent>("pivotXPercent")
        .member<&SpriteBase::pivotYPercent, &SpriteBase::setPivotYPercent>("pivotYPercent");

    classes.package("com.zezuzudedodoruvazu.corvex.ui.puppeteer").describe<Puppet, SpriteBase>("Puppet");
    auto components = classes.package("com.zezuzudedodoruvazu.corvex.ui.puppeteer.components");
    components.add<SpriteComponent, DisplayObject>("SpriteComponent");
    components.describe<ContainerComponent, SpriteBase>("ContainerComponent");
    components.describe<SlavePuppetComponent, Puppet>("SlavePuppetComponent");

    auto isometric = classes.package("com.zezuzudedodoruvazu.corvex.ui.isometric");
    isometric.add<IsometricTile, SpriteBase>("IsometricTile");
    isometric.add<IsometricGrid, SpriteBase>("IsometricGrid");
    // Games derive their own placements, and add them to the registry as such.
    classes.package("com.zezuzudedodoruvazu.corvex.data.isometric").add<IsometricTileInfo>("IsometricTileInfo");

    auto screen = classes.package("com.zezuzudedodoruvazu.corvex.ui.screen");
    screen.add<ScreenBase, SpriteBase>("ScreenBase").member<&ScreenBase::isModal, &ScreenBase::setIsModal>("isModal");

    classes.package("com.zezuzudedodoruvazu.corvex.ui.dialog").add<DialogBase, ScreenBase>("DialogBase");

    auto friends = classes.package("com.zezuzudedodoruvazu.corvex.ui.social.friends");
    friends.add<FriendSelector, ScreenBase>("FriendSelector");
    friends.add<FriendSelectorItem, ToggleButton>("FriendSelectorItem");
    classes.package("com.zezuzudedodoruvazu.corvex.ui.tooltips").add<Tooltip, NineSliceBorder>("Tooltip");

    auto nativeDisplay = classes.package("com.zezuzudedodoruvazu.corvex.ui.nativeDisplay");
    nativeDisplay.add<NativeProgressBar, SpriteBase>("NativeProgressBar")
        .member<&NativeProgressBar::progress, &NativeProgressBar::setProgress>("progress");

    auto transition = classes.package("com.zezuzudedodoruvazu.corvex.ui.transition");
    transition.describe<TransitionBase>("TransitionBase")
        .member<&TransitionBase::blocksOthers>("blocksOthers")
        .member<&TransitionBase::blocksInput>("blocksInput")
        .member<&TransitionBase::blocksScreenInput>("blocksScreenInput");
    transition.add<TransitionFade, TransitionBase>("TransitionFade");
    transition.add<TransitionScale, TransitionBase>("TransitionScale");
    transition.add<TransitionSlide, TransitionBase>("TransitionSlide");
    transition.add<TransitionSplitSlide, TransitionSlide>("TransitionSplitSlide");
}

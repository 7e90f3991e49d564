#include "corvex/classes.h"

#include "base/ClassRegistry.h"
#include "corvex/ui/widget/AnimatedNumber.h"
#include "corvex/ui/widget/AnimatedSprite.h"
#include "corvex/ui/widget/CompositeToggleButton.h"
#include "corvex/ui/widget/GradientSprite.h"
#include "corvex/ui/widget/GridLayoutSprite.h"
#include "corvex/ui/widget/IntegratedVideoPlayer.h"
#include "corvex/ui/widget/LayoutStateButton.h"
#include "corvex/ui/widget/NineSliceProgressBar.h"
#include "corvex/ui/widget/PaginatedScrollingContainer.h"
#include "corvex/ui/widget/PaginatedTileGroup.h"
#include "corvex/ui/widget/ParallaxSprite.h"
#include "corvex/ui/widget/ProgressBar.h"
#include "corvex/ui/widget/PuppetSprite.h"
#include "corvex/ui/widget/QuadSprite.h"
#include "corvex/ui/widget/ScrollBar.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/ui/widget/ScrollingGridContent.h"
#include "corvex/ui/widget/ShapeSprite.h"
#include "corvex/ui/widget/TextInput.h"
#include "corvex/ui/widget/ThreeSliceButton.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "corvex/ui/widget/TiledLayoutSprite.h"
#include "corvex/ui/widget/TiledSprite.h"
#include "corvex/ui/widget/ToggleContainer.h"

void corvex::registerWidgetClasses(base::ClassRegistry& classes)
{
    auto widget = classes.package("com.zezuzudedodoruvazu.corvex.ui.widget");
    widget.add<ButtonBase, SpriteBase>("ButtonBase")
        .member<&ButtonBase::enabled, &ButtonBase::setEnabled>("enabled")
        .member<&ButtonBase::selected, &ButtonBase::setSelected>("selected")
        .member<&ButtonBase::triggerPhase, &ButtonBase::setTriggerPhase>("triggerPhase")
        .member<&ButtonBase::ignoreReleasePos>("ignoreReleasePos")
        .member<&ButtonBase::stopTouchPropagation>("stopTouchPropagation");
    widget.add<TextButtonBase, ButtonBase>("TextButtonBase");
    widget.add<ThreeSliceButton, TextButtonBase>("ThreeSliceButton");
    widget.add<ToggleButton, TextButtonBase>("ToggleButton").member<&ToggleButton::isOn>("isOn");
    widget.add<CompositeToggleButton, ToggleButton>("CompositeToggleButton");
    widget.add<ToggleContainer, SpriteBase>("ToggleContainer");
    widget.add<LayoutStateButton, ButtonBase>("LayoutStateButton");

    widget.add<TextField, SpriteBase>("TextField")
        .member<&TextField::text, &TextField::setText>("text")
        .member<&TextField::color, &TextField::setColor>("color")
        .member<&TextField::fontSize, &TextField::setFontSize>("fontSize");
    widget.add<AnimatedNumber, TextField>("AnimatedNumber")
        .member<&AnimatedNumber::value, &AnimatedNumber::setValue>("value");
    widget.add<TextInput, SpriteBase>("TextInput");

    widget.add<ScrollingContainer, SpriteBase>("ScrollingContainer")
        .member<&ScrollingContainer::enabled>("enabled")
        .member<&ScrollingContainer::scrollX, &ScrollingContainer::setScrollX>("scrollX")
        .member<&ScrollingContainer::scrollY, &ScrollingContainer::setScrollY>("scrollY");
    widget.add<ScrollingGridContainer, ScrollingContainer>("ScrollingGridContainer")
        .member<&ScrollingGridContainer::columnWidth, &ScrollingGridContainer::setColumnWidth>("columnWidth")
        .member<&ScrollingGridContainer::rowHeight, &ScrollingGridContainer::setRowHeight>("rowHeight");
    widget.add<ScrollingGridContent, SpriteBase>("ScrollingGridContent")
        .member<&ScrollingGridContent::heightOffset, &ScrollingGridContent::setHeightOffset>("heightOffset");
    widget.add<ScrollBar, SpriteBase>("ScrollBar").member<&ScrollBar::enabled, &ScrollBar::setEnabled>("enabled");
    widget.add<PaginatedScrollingContainer, ScrollingContainer>("PaginatedScrollingContainer");
    widget.add<PaginatedTileGroup, SpriteBase>("PaginatedTileGroup");
    widget.add<GridLayoutSprite, SpriteBase>("GridLayoutSprite");

    widget.add<QuadSprite, SpriteBase>("QuadSprite");
    widget.add<GradientSprite, SpriteBase>("GradientSprite");
    widget.add<ShapeSprite, SpriteBase>("ShapeSprite");
    widget.add<TiledSprite, SpriteBase>("TiledSprite")
        .member<&TiledSprite::fillWidth, &TiledSprite::setFillWidth>("fillWidth")
        .member<&TiledSprite::fillHeight, &TiledSprite::setFillHeight>("fillHeight");
    widget.add<TiledLayoutSprite, SpriteBase>("TiledLayoutSprite")
        .member<&TiledLayoutSprite::fillWidth, &TiledLayoutSprite::setFillWidth>("fillWidth")
        .member<&TiledLayoutSprite::fillHeight, &TiledLayoutSprite::setFillHeight>("fillHeight");
    widget.add<ParallaxSprite, SpriteBase>("ParallaxSprite");
    widget.add<AnimatedSprite, SpriteBase>("AnimatedSprite").member<&AnimatedSprite::totalFrames>("totalFrames");
    widget.add<NativeVideoPlayer, SpriteBase>("NativeVideoPlayer");
    widget.add<IntegratedVideoPlayer, NativeVideoPlayer>("IntegratedVideoPlayer");

    widget.add<PuppetSprite, SpriteBase>("PuppetSprite");
    widget.add<NineSliceBorder, SpriteBase>("NineSliceBorder");
    widget.add<ThreeSliceSprite, SpriteBase>("ThreeSliceSprite")
        .member<&ThreeSliceSprite::color, &ThreeSliceSprite::setColor>("color");
    widget.add<ProgressBar, SpriteBase>("ProgressBar")
        .member<&ProgressBar::progress, &ProgressBar::setProgress>("progress");
    widget.add<NineSliceProgressBar, NineSliceBorder>("NineSliceProgressBar")
        .member<&NineSliceProgressBar::progress, &NineSliceProgressBar::setProgress>("progress");
    widget.add<ThreeSliceProgressBar, ThreeSliceSprite>("ThreeSliceProgressBar")
        .member<&ThreeSliceProgressBar::progress, &ThreeSliceProgressBar::setProgress>("progress");
}

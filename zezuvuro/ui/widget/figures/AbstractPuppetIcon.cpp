/*
 * Loads a puppet into a view and scales its container to fit the layout's box. init() builds the
 * view, setupPuppet() starts the load, and the ready callback runs the virtual fitPuppet(), where
 * subclasses adjust the puppet before or after the fit.
 */
#include "zezuvuro/ui/widget/figures/AbstractPuppetIcon.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/ui/widget/fitInBox.h"

namespace zezuvuro {

void AbstractPuppetIcon::setupFromLayout(const Value& itemDescriptor)
{
    SpriteBase::setupFromLayout(itemDescriptor);
    _maxScale = LayoutUtil::getNumberValue(itemDescriptor, "maxScale", std::numeric_limits<double>::infinity());
    // Needs the box that init() finds. A box 100 wide with a "size" of 50 gives a scale of 0.5;
    // without the key the scale is left alone.
    if (const double size = LayoutUtil::getNumberValue(itemDescriptor, "size"); size > 0)
        setScale(size / _iconBounds->width());
}

void AbstractPuppetIcon::init()
{
    _iconBounds = requireLayoutItem<SpriteBase>("iconBounds");
    _iconContainer = requireLayoutItem<SpriteBase>("iconContainer");
    _iconContainer->setSnapToPixels(false);
    _view = make<PuppetView>();
    _iconContainer->addChild(_view);
    SpriteBase::init();
}

Rectangle AbstractPuppetIcon::getBounds(const Space& space) const
{
    // Bounds may be asked for before init() has set the field, so the box is then looked up by
    // name.
    const Ref<DisplayObject> box = _iconBounds ? _iconBounds : getLayoutItem("iconBounds");
    return box && box->parent() ? box->getBounds(space) : SpriteBase::getBounds(space);
}

void AbstractPuppetIcon::setupPuppet(std::string_view file, std::string_view animation)
{
    // Drops the callback of an earlier call first, so that it cannot fit the icon while the view
    // is being switched to the new file.
    _view->whenReady({});
    _view->restart(animation);
    _view->load(file, PuppetView::Parts::asNeeded);
    _view->whenReady({this, [this] { fitPuppet(); }});
}

void AbstractPuppetIcon::fitPuppet()
{
    const bool isKnown = puppet()->hasAnimation(_view->animation());
    _view->setVisible(isKnown); // Else the puppet plays its first animation, which is another figure.
    if (isKnown)
        fitContainer();
    else
        Debugger::logWarning(this, "There is no animation \"", _view->animation(), "\" to show.");
}

void AbstractPuppetIcon::fitContainer()
{
    // The nodes of a puppet have no size, so they do not count.
    puppet()->syncComponentsWithAnimation();
    fitInBox(_iconContainer, _iconBounds->getBounds(this), _maxScale);
}

} // namespace zezuvuro

#include "zezuvuro/ui/widget/buttons/ZeZuvuroButton.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceSprite.h"
#include "stage/text/Label.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

void ZeZuvuroButton::setupFromLayout(const Value& itemDescriptor)
{
    _scale.read(itemDescriptor);
    _captionStyle = MarkedText::readFont(itemDescriptor);
    _mark = LayoutUtil::getStringValue(itemDescriptor, "mark");
    _padding = LayoutUtil::getIntValue(itemDescriptor, "padding");
    _isAnimatable = LayoutUtil::getBooleanValue(itemDescriptor, "animatable", true);
    _hasFixedWidth = LayoutUtil::getNumberValue(itemDescriptor, "width") > 0
        || LayoutUtil::getNumberValue(itemDescriptor, "upAssetWidth") > 0;
    ThreeSliceButton::setupFromLayout(itemDescriptor);
}

void ZeZuvuroButton::init()
{
    ThreeSliceButton::init();
    // The base's label only keeps the text, its box and its colour: it cannot show a mark.
    _textField->removeFromParent();
    if (!_upSlice->getLayoutItem("label")) {
        _captionStyle.width = _textField->width();
        _captionStyle.height = _textField->height();
        _caption = make<MarkedText>();
        _caption->setup(_captionStyle);
        _caption->setPosition({_textField->x(), _textField->y()});
        addChildAt(_caption, getChildIndex(*slices().back()) + 1);
    }
    if (!_mark.empty())
        setMark(_mark);
    if (!getText().empty())
        setTextString(getText());
    setPivotXPercent(pivotXPercent());
    setPivotYPercent(pivotYPercent());
}

void ZeZuvuroButton::onDispose()
{
    _scale.stop();
    ThreeSliceButton::onDispose();
}

std::vector<Ref<ThreeSliceSprite>> ZeZuvuroButton::slices() const
{
    std::vector<Ref<ThreeSliceSprite>> all{_upSlice, _downSlice, _hoverSlice, _selectedSlice, _disabledSlice};
    std::erase(all, nullptr);
    std::ranges::sort(all, {}, [this](const auto& slice) { return getChildIndex(*slice); });
    return all;
}

void ZeZuvuroButton::setTextString(const std::string& text)
{
    ThreeSliceButton::setTextString(text);
    if (_caption)
        return _caption->setText(text);
    for (const Ref<ThreeSliceSprite>& slice : slices()) {
        if (const auto field = slice->findLayoutItem<TextField>("label"))
            field->setText(text);
        else if (const auto marked = slice->findLayoutItem<MarkedText>("label"))
            marked->setText(text);
    }
    fitSlicesToLabels();
}

void ZeZuvuroButton::setMark(const std::string& imageName)
{
    if (_caption)
        return _caption->setMark(imageName);
    for (const Ref<ThreeSliceSprite>& slice : slices())
        if (const auto marked = slice->findLayoutItem<MarkedText>("label"))
            marked->setMark(imageName);
    fitSlicesToLabels();
}

void ZeZuvuroButton::fitSlicesToLabels()
{
    for (const Ref<ThreeSliceSprite>& slice : slices()) {
        const Ref<DisplayObject> label = slice->getLayoutItem("label");
        if (!label)
            continue;
        slice->removeChild(*label); // The strip's width is measured without it.
        if (!_hasFixedWidth) {
            slice->setWidth(label->width() * slice->scaleX() + 2 * _padding);
            label->setX((slice->width() / slice->scaleX() - label->width()) / 2);
        } else if (as<MarkedText>(label)) {
            label->setWidth(slice->width() / slice->scaleX() - 2 * label->x());
        }
        slice->addChild(label);
    }
    setPivotXPercent(pivotXPercent());
}

void ZeZuvuroButton::setWidth(double width)
{
    for (const Ref<ThreeSliceSprite>& slice : slices())
        slice->setWidth(width);
    if (_caption)
        _caption->setWidth(width - 2 * _caption->x());
    fitSlicesToLabels();
}

void ZeZuvuroButton::setHeight(double height)
{
    for (const Ref<ThreeSliceSprite>& slice : slices())
        slice->setHeight(height);
}

void ZeZuvuroButton::setPivotXPercent(double percent)
{
    ThreeSliceButton::setPivotXPercent(percent);
    if (std::isnan(percent))
        return;
    const Rectangle shown = getBounds(this);
    setPivotX(shown.x + shown.width * percent);
}

void ZeZuvuroButton::setUpState()
{
    ThreeSliceButton::setUpState();
    onStateShown(STATE_UP);
}

void ZeZuvuroButton::setHoverState()
{
    ThreeSliceButton::setHoverState();
    onStateShown(STATE_HOVER);
}

void ZeZuvuroButton::setDownState()
{
    ThreeSliceButton::setDownState();
    onStateShown(STATE_DOWN);
}

void ZeZuvuroButton::setSelectedState()
{
    ThreeSliceButton::setSelectedState();
    onStateShown(STATE_SELECTED);
}

void ZeZuvuroButton::setDisabledState()
{
    ThreeSliceButton::setDisabledState();
    onStateShown(STATE_DISABLED);
}

void ZeZuvuroButton::onStateShown(State state)
{
    if (_desaturateOnDisabled)
        setDesaturated(state == STATE_DISABLED && !_disabledSlice);
    if (_caption) {
        _caption->setColor(_textField->format().color);
        _caption->setMarkDesaturated(state == STATE_DISABLED);
    }
    if (state == STATE_SELECTED || state == STATE_DISABLED)
        return _scale.endPress();
    if (_isAnimatable) {
        _scale.easeTo(state);
        _state = state; // Also without a strip for it: the release has to bring the scale back.
    }
}

} // namespace zezuvuro

#include "zezuvuro/ui/widget/SpeechBubble.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Tween.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

void SpeechBubble::setupFromLayout(const Value& itemDescriptor)
{
    _minWidth = LayoutUtil::getNumberValue(itemDescriptor, "minWidth", _minWidth);
    _invertTail = LayoutUtil::getBooleanValue(itemDescriptor, "invertTail");
    shadowThickness = LayoutUtil::getIntValue(itemDescriptor, "shadowThickness");
    SpriteBase::setupFromLayout(itemDescriptor);
    if (LayoutUtil::hasValue(itemDescriptor, "tailXPosition"))
        setTailXPosition(LayoutUtil::getNumberValue(itemDescriptor, "tailXPosition"));
    setWidth(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "width", _background->width())));
    setHeight(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "height", bgHeight())));
}

void SpeechBubble::init()
{
    SpriteBase::init();
    _background = requireLayoutItem<NineSliceBorder>("background");
    _tail = requireLayoutItem<DisplayObject>("tail");
    _invertedTail = requireLayoutItem<DisplayObject>("invertedTail");
    _textBox = findLayoutItem<TextField>("content.label");
    _tailOnTop = _tail->y() < _background->y();
    setInvertTail(_invertTail);
}

void SpeechBubble::onDispose()
{
    _tween = nullptr;
    _onEnd = _onQueuedGrowEnd = nullptr;
    _waitingData = {};
    SpriteBase::onDispose();
}

// Shape

double SpeechBubble::bgHeight() const
{
    return _background->height();
}

void SpeechBubble::setWidth(double width)
{
    const double before = _background->width(), after = std::max(width, _minWidth);
    _background->setWidth(after);
    for (const Ref<DisplayObject>& tail : {_tail, _invertedTail})
        tail->setX(before > 0 ? tail->x() / before * after : 0);
    if (_textBox)
        _textBox->setWidth(_textBox->width() + after - before);
    updatePivot();
}

void SpeechBubble::setHeight(double height)
{
    const double difference = height - bgHeight();
    _background->setHeight(height);
    for (const Ref<DisplayObject>& tail : {_tail, _invertedTail})
        tail->setY(tail->y() + (_tailOnTop ? _tailOffsetOverride : difference));
    if (_textBox)
        _textBox->setHeight(_textBox->height() + difference);
    updatePivot();
}

void SpeechBubble::setInvertTail(bool isInverted)
{
    _invertTail = isInverted;
    _tail->setVisible(!isInverted);
    _invertedTail->setVisible(isInverted);
    updatePivot();
}

void SpeechBubble::setTailXPosition(double x)
{
    _tail->setX(x);
    _invertedTail->setX(x);
    updatePivot();
}

void SpeechBubble::flip()
{
    const double mirroredX = _background->width() - currentTail()->x() - currentTail()->width();
    (_invertTail ? _tail : _invertedTail)->setX(mirroredX);
    setInvertTail(!_invertTail);
}

void SpeechBubble::updatePivot()
{
    const Ref<DisplayObject>& tail = currentTail();
    setPivotX(tail->x() + (_invertTail ? tail->width() : 0));
    setPivotY(tail->y() + tail->height());
}

void SpeechBubble::setupSpeechBubble(const Value& data)
{
    if (!data.isRecord())
        return;
    if (const auto container = data["parentObj"].as<Container>())
        container->addChild(this);
    setVisible(true);
    moveTail(-_tailShift);
    setPosition({numberOr(data, "x", x()), numberOr(data, "y", y())});
    setInvertTail(truthy(data["invertTail"]));
    if (data.has("tailXPosition"))
        setTailXPosition(toNumber(data["tailXPosition"]));
    setWidth(numberOr(data, "width", _background->width()));
    _tailOnTop = LayoutUtil::getBooleanValue(data, "tailOnTop", _tailOnTop);
    _tailOffsetOverride = numberOr(data, "tailOffsetOverride", 0);
    if (const double height = numberOr(data, "height", bgHeight()); height != bgHeight())
        setHeight(height);
    if (_textBox)
        setupText(data);

    if (parent())
        keepOnScreen();
}

void SpeechBubble::keepOnScreen()
{
    constexpr double CORNER = 24;
    const Rectangle screen = ScreenManager::instance()->bounds();
    const double screenLeft = parent()->globalToLocal({screen.x, 0}).x;
    const double screenRight = parent()->globalToLocal({screen.right(), 0}).x;
    const double width = _background->width();
    const auto left = [this] { return x() - pivotX(); }; // The scale is still 0, so the bounds say nothing.
    if (x() < screenLeft || x() > screenRight)
        return; // The map is on its way there.
    if (!_invertTail && left() + width > screenRight)
        flip();

    const double shift = std::max(screenLeft - left(), 0.0) + std::min(screenRight - left() - width, 0.0);
    const Rectangle tail = currentTail()->getBounds(this);
    moveTail(std::clamp(-shift, std::min(CORNER - tail.x, 0.0), std::max(width - CORNER - tail.right(), 0.0)));
    setX(x() + shift + _tailShift); // Only if it points to a place that is hardly on screen.
}

void SpeechBubble::moveTail(double distance)
{
    _tailShift += distance;
    currentTail()->setX(currentTail()->x() + distance);
    updatePivot();
}

void SpeechBubble::setupText(const Value& data)
{
    _textBox->setWidth(numberOr(data, "textWidth", _textBox->width()));
    _textBox->setHeight(numberOr(data, "textHeight", _textBox->height()));
    _textBox->setFontSize(numberOr(data, "fontSize", _textBox->fontSize()));
    _textBox->setPosition({numberOr(data, "textX", 0), numberOr(data, "textY", 0)});
    _textBox->setAutoScale(truthy(data["autoScale"]));
    if (const std::string textId = textOr(data, "locId", ""); !textId.empty())
        _textBox->setTextId(textId, data["inserts"]);
}

// Growing and shrinking

void SpeechBubble::show(Callback<> onComplete, const Value& bubbleData)
{
    if (isShowing()) {
        hide();
        _isGrowQueued = true;
        _onQueuedGrowEnd = std::move(onComplete);
    } else {
        _onEnd = std::move(onComplete);
    }
    setVisible(true);
    _waitingData = bubbleData;
    if (!isShowing())
        scaleUp();
}

void SpeechBubble::hide(Callback<> onComplete)
{
    if (_phase == Phase::growing)
        onAnimationEnd();
    _isGrowQueued = false;
    _onQueuedGrowEnd = nullptr;
    _waitingData = {};
    if (_phase == Phase::neverShown) {
        onComplete.callOnce();
    } else if (_phase == Phase::shown) {
        _onEnd = std::move(onComplete);
        scaleDown();
    }
}

void SpeechBubble::scaleUp()
{
    _isGrowQueued = false;
    setScale(0);
    setupSpeechBubble(std::exchange(_waitingData, {}));
    animate(Phase::growing, 1, "easeOutBack");
}

void SpeechBubble::scaleDown()
{
    animate(Phase::shrinking, 0, "easeInBack");
}

void SpeechBubble::animate(Phase phase, double scale, std::string_view easing)
{
    if (isDisposed())
        return;
    if (_tween)
        removeAnimatable(_tween);
    const auto tween = make<Tween>(this, TIME_TO_SCALE, easing);
    tween->scaleTo(scale);
    tween->setOnComplete(method<&SpeechBubble::onAnimationEnd>(this));
    addAnimatable(tween);
    _tween = tween;
    _phase = phase;
}

void SpeechBubble::onAnimationEnd()
{
    _phase = _phase == Phase::growing ? Phase::shown : Phase::hidden;
    _onEnd.callOnce(); // May show or hide the bubble anew.
    if (_isGrowQueued && _phase == Phase::hidden) {
        _onEnd = std::exchange(_onQueuedGrowEnd, nullptr);
        scaleUp();
    }
}

} // namespace zezuvuro

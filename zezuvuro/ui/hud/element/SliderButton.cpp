#include "zezuvuro/ui/hud/element/SliderButton.h"

#include "corvex/ui/widget/TextField.h"
#include "stage/Animatable.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr double secondsPerFace = 0.3;
constexpr double secondsPerSlide = 0.5;
constexpr double secondsToAfterText = 0.5;

void setTextIfGiven(const SpriteBase& panel, std::string_view id, const std::string& text)
{
    if (!text.empty())
        panel.requireLayoutItem<TextField>(id)->setText(text);
}

} // namespace

void SliderButton::init()
{
    AnimatedButton::init();
    _faces = requireLayoutItem<SpriteBase>("animationPanel");
    _panels = requireLayoutItem<SpriteBase>("sliderContainer");
    _gleam = requireLayoutItem<PuppetView>("gleam");
    for (const Ref<SpriteBase>& group : {_faces, _panels})
        for (int i = 0; i < group->numChildren(); ++i)
            group->getChildAt(i)->setVisible(false);
}

// Faces

Ref<SpriteBase> SliderButton::face(const std::string& buttonId) const
{
    return _faces->requireLayoutItem<SpriteBase>(buttonId);
}

void SliderButton::setDefaultButton(const std::string& buttonId)
{
    _defaultButtonId = buttonId;
    if (!_isBusy)
        setFace(buttonId, 1);
}

void SliderButton::setFace(const std::string& buttonId, double scale)
{
    face(_currentButtonId)->setVisible(false);
    _currentButtonId = buttonId;
    face(buttonId)->setVisible(true);
    face(buttonId)->setScale(scale);
}

void SliderButton::switchFace(const std::string& buttonId, const WeakCallback<>& onShown)
{
    const auto growIn = [this, buttonId, onShown] {
        setFace(buttonId, 0);
        _faceMotion.play(face(buttonId), {{secondsPerFace, "easeOutBack", {.scale = 1}}}, onShown);
    };
    if (buttonId == _currentButtonId)
        onShown();
    else if (_currentButtonId == NO_BUTTON)
        growIn();
    else
        _faceMotion.play(face(_currentButtonId), {{secondsPerFace, "easeInBack", {.scale = 0}}}, {this, growIn});
}

// Pausing

void SliderButton::pause()
{
    _isPaused = true;
    setMoving(false);
}

void SliderButton::resume()
{
    _isPaused = false;
    setMoving(true);
    if (std::exchange(_waitsForResume, false))
        startNext();
}

/// Only the faces stand still: the HUD still slides the panel that holds them.
void SliderButton::setMoving(bool isMoving)
{
    for (int i = 0; i < _faces->numChildren(); ++i)
        as<SpriteBase>(_faces->getChildAt(i))->setDoUpdate(isMoving);
    _panels->setDoUpdate(isMoving && _panel);
}

// Notices

void SliderButton::enqueueState(const SliderNotice& notice)
{
    _queue.add(notice);
    if (!std::exchange(_isBusy, true))
        delayCall(0, method<&SliderButton::startNext>(this));
}

/// The next notice, or else the default face. That may have changed again by the time it is back.
void SliderButton::startNext()
{
    if (_isPaused) {
        _waitsForResume = true;
    } else if (!_queue.isEmpty()) {
        _notice = _queue.first();
        switchFace(_notice.buttonId, method<&SliderButton::slideOut>(this));
    } else if (_currentButtonId != _defaultButtonId) {
        switchFace(_defaultButtonId, method<&SliderButton::startNext>(this));
    } else {
        _isBusy = false;
    }
}

void SliderButton::slideOut()
{
    _notice = _queue.latestOf(_notice);
    _panel = _panels->requireLayoutItem<SpriteBase>(_notice.sliderId);
    setTextIfGiven(*_panel, "primaryText", _notice.primaryTextBefore);
    setTextIfGiven(*_panel, "secondaryText", _notice.secondaryText);
    if (!_notice.icon.empty())
        _panel->requireLayoutItem<SpriteBase>("icon")->setImage(_notice.icon);
    _panel->setVisible(true);
    setMoving(true);
    _panelMotion.play(_panel, {{secondsPerSlide, "easeInOut", {.position = Point{_panel->width(), _panel->y()}}}},
        method<&SliderButton::onPanelOut>(this));
}

void SliderButton::onPanelOut()
{
    _gleam->setVisible(true);
    _gleam->playOnce("gleam", {this, [this] { _gleam->setVisible(false); }});
    _finishStep = delayCall(secondsToAfterText, method<&SliderButton::finishNotice>(this));
    _panelMotion.play(_panel,
        {Motion::wait(_notice.sliderSeconds), {secondsPerSlide, "easeInOut", {.position = Point{0, _panel->y()}}}},
        method<&SliderButton::onPanelBack>(this));
}

/// From now on a notice of the same kind is a new one. So is a more important one that came while the panel slid out.
void SliderButton::finishNotice()
{
    removeAnimatable(std::exchange(_finishStep, nullptr).lock());
    const SliderNotice latest = _queue.latestOf(_notice);
    if (latest.priority > _notice.priority)
        return;
    if (!_notice.primaryTextBefore.empty())
        setTextIfGiven(*_panel, "primaryText", latest.primaryTextAfter);
    _queue.remove(_notice);
}

void SliderButton::onPanelBack()
{
    if (_finishStep)
        finishNotice();
    std::exchange(_panel, nullptr)->setVisible(false);
    setMoving(true);
    startNext();
}

} // namespace zezuvuro

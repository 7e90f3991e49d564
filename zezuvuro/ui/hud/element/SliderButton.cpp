/*
 * Runs notices through a chain of steps, each of which starts the next when its motion ends.
 * startNext() picks the step: change the face, slide the first notice out, or come to rest. A
 * panel that is out goes from slideOut() through onPanelOut() and finishNotice() to onPanelBack(),
 * which returns to startNext(). The running notice stays in the queue until finishNotice(), so
 * that later ones of its kind can still merge into it.
 */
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
    // While notices run, the id is only stored. startNext() changes to it once the queue is empty.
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

void SliderButton::switchFace(const std::string& buttonId)
{
    // The new face starts at scale 0, and the end of its growth leads back to startNext(), which
    // looks at the queue afresh.
    const auto growIn = [this, buttonId] {
        setFace(buttonId, 0);
        _faceMotion.play(
            face(buttonId), {{secondsPerFace, "easeOutBack", {.scale = 1}}}, method<&SliderButton::startNext>(this));
    };
    if (_currentButtonId == NO_BUTTON)
        growIn();
    else
        _faceMotion.play(face(_currentButtonId), {{secondsPerFace, "easeInBack", {.scale = 0}}}, {this, growIn});
}

// Pausing

void SliderButton::pause()
{
    _isPaused = true;
    moveUnlessPaused();
}

void SliderButton::resume()
{
    _isPaused = false;
    moveUnlessPaused();
    // A step that fell due during the pause was only noted. Without this call the chain would
    // stand still with _isBusy set, and new notices would not start it either.
    if (std::exchange(_waitsForResume, false))
        startNext();
}

/// Only the faces stand still: the HUD still slides the panel that holds them.
void SliderButton::moveUnlessPaused()
{
    for (int i = 0; i < _faces->numChildren(); ++i)
        as<SpriteBase>(_faces->getChildAt(i))->setDoUpdate(!_isPaused);
    _panels->setDoUpdate(!_isPaused && _panel);
}

// Notices

void SliderButton::enqueueState(const SliderNotice& notice)
{
    _queue.add(notice);
    // The delay lets all notices of this tick get into the queue before the first is picked. While
    // busy, the running chain finds new ones by itself.
    if (!std::exchange(_isBusy, true))
        delayCall(0, method<&SliderButton::startNext>(this));
}

void SliderButton::withdraw(std::string_view buttonId)
{
    _queue.removeAllOf(buttonId);
    if (!_panel || _notice.buttonId != buttonId)
        return;
    // Stopping the slide also drops the call at its end, so the panel is put back and
    // onPanelBack() called by hand to keep the chain going.
    _panelMotion.stop();
    _panel->setX(0);
    onPanelBack();
}

/// The next notice, or else none. First comes the face that belongs to it; by the time that is there, it may be
/// another.
void SliderButton::startNext()
{
    const std::string buttonId = _queue.isEmpty() ? _defaultButtonId : _queue.first().buttonId;
    if (_isPaused)
        _waitsForResume = true;
    else if (_currentButtonId != buttonId)
        switchFace(buttonId);
    else if (!_queue.isEmpty())
        slideOut();
    else
        _isBusy = false;
}

void SliderButton::slideOut()
{
    _notice = _queue.first();
    _panel = _panels->requireLayoutItem<SpriteBase>(_notice.sliderId);
    setTextIfGiven(*_panel, "primaryText", _notice.primaryTextBefore);
    setTextIfGiven(*_panel, "secondaryText", _notice.secondaryText);
    if (!_notice.icon.empty())
        _panel->requireLayoutItem<SpriteBase>("icon")->setImage(_notice.icon);
    _panel->setVisible(true);
    // Needs _panel to be set, since the panels get no updates while none is out.
    moveUnlessPaused();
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
    // Also drops the delayed call when onPanelBack() gets here first, since by the time it ran
    // _panel would be null.
    removeAnimatable(std::exchange(_finishStep, nullptr).lock());
    const SliderNotice latest = _queue.latestOf(_notice);
    // The more important one stays in the queue and slides out in its own turn.
    if (latest.priority > _notice.priority)
        return;
    // The text comes from the queue's copy: if "3" became "4" by a merge during the slide, "4"
    // appears without a second slide.
    if (!_notice.primaryTextBefore.empty())
        setTextIfGiven(*_panel, "primaryText", latest.primaryTextAfter);
    _queue.remove(_notice);
}

void SliderButton::onPanelBack()
{
    // Still pending if the panel was withdrawn early. This must come before _panel is cleared,
    // because finishNotice() writes to it.
    if (_finishStep)
        finishNotice();
    std::exchange(_panel, nullptr)->setVisible(false);
    moveUnlessPaused();
    startNext();
}

} // namespace zezuvuro

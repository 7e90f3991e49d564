/*
 * Shows a card level with its progress bar and moves it from one set of values to the next. The
 * public setters store the new numbers in _progress and call showState, which stops the former
 * tweens and has one helper for each part of the display write its texts and prepare new tweens.
 * The helpers collect these in _tweens without running them; showState then hands them over to be
 * animated or runs them to their end at once. state() is derived from _progress on each call and
 * picks the layout properties that children move to.
 */
#include "zezuvuro/ui/widget/cards/GizmoCardLevelDisplay.h"

#include "corvex/core/ObjectConstructor.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "stage/Image.h"
#include "stage/Tween.h"

namespace zezuvuro {

namespace {

constexpr Color collectingColor = 0xFFC400;
constexpr Color enoughColor = 0x80FC34;
constexpr double barSeconds = 0.5;
constexpr double badgeSeconds = 0.3;
/// Longer than any tween here.
constexpr double TWEEN_SKIP_TIME = 1;

} // namespace

void GizmoCardLevelDisplay::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    requiredProps.push_back("stateProperties");
}

void GizmoCardLevelDisplay::setupFromLayout(const Value& itemDescriptor)
{
    _stateProperties = LayoutUtil::getValue(itemDescriptor, "stateProperties");
    _animateUpgradeArrow = LayoutUtil::getBooleanValue(itemDescriptor, "animateUpgradeArrow");
    QuadSprite::setupFromLayout(itemDescriptor);
}

void GizmoCardLevelDisplay::init()
{
    QuadSprite::init();
    _cardProgressFill = findLayoutItem<NineSliceBorder>("cardProgressFill");
    _cardProgressText = findLayoutItem<TextField>("cardProgressText");
    _cardLevelText = findLayoutItem<TextField>("cardLevelText");
    _upgradeArrow = findLayoutItem<SpriteBase>("upgradeArrow");
    _extraCardText = findLayoutItem<TextField>("extraCardIcon.extraCardText");
    if (_cardProgressFill) {
        _maxFillWidth = _cardProgressFill->width();
        // The borders around the inner part of the nine-slice picture set the least width: a
        // texture 30 wide with an inner part of 10 gives 20. showBar works between this and the
        // width from the layout.
        if (const Ref<Image>& image = _cardProgressFill->scaleNineImage())
            _minFillWidth = image->texture()->width() - _cardProgressFill->innerBounds().width;
    }
}

void GizmoCardLevelDisplay::setup(const CardProgress& progress)
{
    _progress = progress;
    showState(Motion::none);
}

void GizmoCardLevelDisplay::setCurrentCardsImmediate(int count)
{
    _progress.cards = count;
    showState(Motion::none);
}

void GizmoCardLevelDisplay::setCurrentCards(int count)
{
    // The old count becomes the start of the running number. Going from 3 to 7 cards,
    // currentCardsVisible is 3 and _progress.cards is 7, so the text counts from 3 to 7.
    currentCardsVisible = std::exchange(_progress.cards, count);
    showState(Motion::cards);
}

void GizmoCardLevelDisplay::setCurrentLevel(int level, int cards, int requiredCards)
{
    // The highest level is carried over from the old values. currentCardsVisible is left alone, so
    // the count starts from the number it last held.
    _progress = {level, _progress.maxLevel, cards, requiredCards};
    showState(Motion::cardsAndLevel);
}

std::string_view GizmoCardLevelDisplay::state() const
{
    // The highest level is tested first, so the cards no longer matter there. Below it, 19 of 20
    // cards is still the base state and 20 of 20 is an upgrade.
    if (_progress.level >= _progress.maxLevel)
        return STATE_MAX_LEVEL;
    return _progress.cards >= _progress.requiredCards ? STATE_UPGRADE : STATE_BASE;
}

void GizmoCardLevelDisplay::showState(Motion motion)
{
    // A count that is still running would write its old end over the new one.
    for (const Ref<Tween>& tween : std::exchange(_tweens, {}))
        tween->dispose();
    // A pop that was cut off midway would leave its text enlarged.
    for (const Ref<TextField>& text : {_cardProgressText, _cardLevelText, _extraCardText})
        if (text)
            text->setScale(1);

    const bool isAnimated = motion != Motion::none;
    showBar();
    showProgressText(isAnimated);
    showLevel(motion == Motion::cardsAndLevel);
    showUpgradeArrow();
    showExtraCards(isAnimated);
    // Both ways reach the same final look through the same tweens: with motion they run in time,
    // without it they are advanced past their end here. The loop walks a copy, so it does not
    // depend on _tweens staying unchanged meanwhile.
    for (const Ref<Tween>& tween : std::vector(_tweens)) {
        if (isAnimated)
            addAnimatable(tween);
        else
            tween->advanceTime(TWEEN_SKIP_TIME);
    }
}

void GizmoCardLevelDisplay::showBar()
{
    if (!_cardProgressFill)
        return;
    moveToState("cardProgressBack", barSeconds, "easeIn");
    const Ref<Tween> fill = moveToState("cardProgressFill", barSeconds, "easeIn");
    _cardProgressFill->setColor(state() == STATE_UPGRADE ? enoughColor : collectingColor);
    // In this state the cards are fewer than required, so for a count of zero or more the divisor
    // is above zero. With widths from 20 to 120, 5 of 10 cards give a part of 0.5 and a width of
    // 70.
    if (state() == STATE_BASE) {
        const double part = std::clamp(static_cast<double>(_progress.cards) / _progress.requiredCards, 0.0, 1.0);
        fill->animate<&DisplayObject::width, &DisplayObject::setWidth>(std::lerp(_minFillWidth, _maxFillWidth, part));
        // At zero cards the least width would still show as a stub, so the bar fades out.
        fill->fadeTo(_progress.cards == 0 ? 0 : 1);
    } else {
        // Brings back a bar that was faded out at zero cards.
        _cardProgressFill->setAlpha(1);
    }

    // On the highest level the bar lies right above the badge, if there is one; otherwise it lies
    // right above its own back.
    const Ref<DisplayObject> badge = state() == STATE_MAX_LEVEL ? getLayoutItem("levelDisplay") : nullptr;
    if (const Ref<DisplayObject> below = badge ? badge : getLayoutItem("cardProgressBack")) {
        // Taken out first, so that the index is counted without the bar. From the order bar, back,
        // text, the back drops to index 0 and the bar goes in at 1. An index read before the
        // removal would put it above the text.
        _cardProgressFill->removeFromParent();
        addChildAt(_cardProgressFill, getChildIndex(*below) + 1);
    }
}

void GizmoCardLevelDisplay::showProgressText(bool isAnimated)
{
    const bool counts = isAnimated && _cardProgressText && state() != STATE_MAX_LEVEL;
    // Without a count the number jumps to its final value, even if there is no text field, so that
    // a later count starts from the right place.
    if (!counts)
        currentCardsVisible = _progress.cards;
    if (!_cardProgressText)
        return;
    moveToState("cardProgressText", barSeconds, "easeIn");
    writeProgressText();
    if (counts) {
        const Ref<Tween> count = startTween(this, barSeconds, "linear");
        count->animate<&GizmoCardLevelDisplay::currentCardsVisible>(_progress.cards);
        count->setOnUpdate(method<&GizmoCardLevelDisplay::writeProgressText>(this));
        // The delay equals the length of the count, so the text pops when the last number is
        // reached.
        popText(_cardProgressText, 1.2, 0.2, barSeconds);
    }
}

void GizmoCardLevelDisplay::writeProgressText()
{
    if (state() == STATE_MAX_LEVEL)
        _cardProgressText->setTextId("GIZMO_CARD_MAX_LEVEL");
    else
        _cardProgressText->setText(concat({currentCardsVisible, "/", _progress.requiredCards}));
}

void GizmoCardLevelDisplay::showLevel(bool isAnimated)
{
    const bool isUnlocked = _progress.level > 0;
    for (const char* name : {"levelDisplay", "levelDisplayOverlay", "cardLevelText"})
        if (const Ref<DisplayObject> child = getLayoutItem(name))
            child->setVisible(isUnlocked);
    if (const Ref<DisplayObject> lock = getLayoutItem("lockIcon"))
        lock->setVisible(!isUnlocked);
    if (!_cardLevelText)
        return;
    _cardLevelText->setText(std::to_string(_progress.level));
    if (isAnimated)
        popText(_cardLevelText, 1.5, 0.5);
}

void GizmoCardLevelDisplay::showUpgradeArrow()
{
    if (!_upgradeArrow)
        return;
    const bool pulses = _animateUpgradeArrow && state() == STATE_UPGRADE;
    // The pulse is not in _tweens, so it runs on undisturbed while the state stays at upgrade. It
    // can be stopped anywhere between its two looks, hence scale and added colour are put back by
    // hand.
    if (_pulse && !pulses) {
        std::exchange(_pulse, nullptr)->dispose();
        _upgradeArrow->setScale(1);
        _upgradeArrow->setAddColor(0);
    }
    moveToState("upgradeArrow", badgeSeconds, "easeInOutBack");
    if (pulses && !_pulse) {
        _pulse = own(make<Tween>(_upgradeArrow, 0.5, "easeOut"));
        _pulse->scaleTo(1.2);
        _pulse->addColorTo(64);
        _pulse->setRepeat(Tween::Repeat::backAndForth);
        addAnimatable(_pulse);
    }
}

void GizmoCardLevelDisplay::showExtraCards(bool isAnimated)
{
    const Ref<DisplayObject> badge = getLayoutItem("extraCardIcon");
    if (!badge || !_extraCardText)
        return;
    badge->setVisible(true);
    moveToState("extraCardIcon", badgeSeconds, "easeInOutBack");
    const int cards = _progress.cards;
    // Thousands are rounded down: 999 cards give "+999", and 1999 give "+1" with the abbreviation.
    _extraCardText->setText(cards < 1000
            ? concat({"+", cards})
            : concat({"+", cards / 1000, Localization::translate("ABBREVIATION_THOUSAND")}));
    if (isAnimated && state() == STATE_MAX_LEVEL)
        popText(_extraCardText, 1.2, badgeSeconds);
}

Ref<Tween> GizmoCardLevelDisplay::startTween(const Ref<Object>& target, double seconds, std::string_view easing)
{
    // Kept in the list so that showState can start or finish it and the next change can dispose of
    // it.
    return _tweens.emplace_back(own(make<Tween>(target, seconds, easing)));
}

Ref<Tween> GizmoCardLevelDisplay::moveToState(std::string_view name, double seconds, std::string_view easing)
{
    const Ref<DisplayObject> child = getLayoutItem(name);
    if (!child)
        return nullptr;
    const Ref<Tween> tween = startTween(child, seconds, easing);
    // Without an entry for this state and child the tween has nothing to move yet. It is still
    // returned, because showBar adds the width and alpha of the bar to it.
    if (const Value children = _stateProperties[state()]; children.isRecord() && children[name].isRecord())
        for (const auto& [property, value] : children[name].entries())
            tween->animate(*ObjectConstructor::instance(), property, toNumber(value));
    return tween;
}

void GizmoCardLevelDisplay::popText(const Ref<TextField>& text, double scale, double seconds, double delay)
{
    const Ref<Tween> tween = startTween(text, seconds, "easeOut");
    tween->setDelay(delay);
    // The jump to the larger scale waits for the start, so a delayed text keeps its normal size
    // until then.
    tween->setOnStart(unowned([text, scale] { text->setScale(scale); }));
    tween->scaleTo(1);
}

} // namespace zezuvuro

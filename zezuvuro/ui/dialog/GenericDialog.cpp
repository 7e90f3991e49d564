/*
 * Fills a dialog with a heading, a message and its answers, then resizes the panels to the
 * message. setDataToDisplay() sets the texts first, because checkResize() measures the laid out
 * message. Sizes are changed by differences: the panels grow or shrink, and the items on them move
 * along. setWidth() and setHeight() end in the same checkResize(), so the height follows the text
 * after either of them.
 */
#include "zezuvuro/ui/dialog/GenericDialog.h"

#include "corvex/Corvex.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/TextField.h"

#include <cmath>

namespace zezuvuro {

namespace {

/// Of the stage's height. A longer message gets smaller letters, so that the buttons stay within reach.
constexpr double maxMessageShare = 0.4;

void moveBy(const Ref<DisplayObject>& item, double right, double down)
{
    if (!item)
        return;
    item->setX(item->x() + right);
    item->setY(item->y() + down);
}

double middleOf(const Ref<DisplayObject>& item)
{
    const Rectangle bounds = item->getBounds(item->parent());
    return bounds.x + bounds.width / 2;
}

} // namespace

void GenericDialog::init()
{
    _background = requireLayoutItem<NineSliceBorder>("background");
    _contentBackground = findLayoutItem<NineSliceBorder>("contentBackground");
    _spotsLeft = getLayoutItem("spotsLeft");
    _spotsRight = getLayoutItem("spotsRight");
    _btnClose = findLayoutItem<ButtonBase>("btnClose");
    if (_btnClose)
        onTap(*_btnClose, method<&GenericDialog::close>(this));
    requireLayoutItem<TextField>("title");
    requireLayoutItem<TextField>("content");
    // A derived class may have set its own button before this, which is then kept.
    if (!_btnYes)
        _btnYes = requireLayoutItem<ButtonBase>("btnYes");
    KitScreen::init();
}

void GenericDialog::setDataToDisplay()
{
    showHeading();
    if (const Ref<DisplayObject> ornament = getLayoutItem("noTitle"))
        ornament->setVisible(_setup.titleStringId.empty());
    setupButton(_btnYes, _setup.btnYesStringId.value_or(""));
    setupButton(_btnNo, _setup.btnNoStringId.value_or(""));
    showWayToDecline();
    enableBackButton();
    _content->setTextId(_setup.contentStringId, _setup.contentData);
    checkResize();
}

// Answers

void GenericDialog::showWayToDecline()
{
    if (!_btnClose || !_btnNo)
        return;
    const bool isYesAlone = _setup.btnNoStringId.value_or("").empty();
    _btnNo->setVisible(!isYesAlone);
    _btnClose->setVisible(isYesAlone);
    // Takes back the shift of the last setup, so that the middle is measured from the button's
    // place in the layout. With the panel's middle at 300 and the button's at 420, the shift is
    // -120. Without this step, a later setup with two answers would leave the button in the
    // middle.
    moveBy(_btnYes, -_yesShift, 0);
    _yesShift = isYesAlone ? std::round(middleOf(_background) - middleOf(_btnYes)) : 0;
    moveBy(_btnYes, _yesShift, 0);
}

void GenericDialog::onClick(Event& event)
{
    // Whatever is not the yes button counts as a no.
    if (canAnswer())
        event.target() == _btnYes ? okay() : close();
}

void GenericDialog::enableBackButton()
{
    onBackKey(method<&GenericDialog::onBackPressed>(this));
}

void GenericDialog::onBackPressed()
{
    // Asks whether there is a no button, not whether it is visible. One that "btnClose" stands in
    // for still makes the back key answer no.
    _btnNo ? close() : okay();
}

// Size

void GenericDialog::checkResize()
{
    if (!_contentBackground)
        return;
    // The larger difference wins. With a panel of 300, a message that needs 80 less and a least
    // height of 250, it is -50, and the panel ends at 250.
    applyHeightResize(std::max(fitContent(), _leastHeight - _background->height()));
    recenter();
}

double GenericDialog::fitContent()
{
    const double room = Corvex::properties().stageHeight() * maxMessageShare;
    // The field gets all the room before measuring, since its height from an earlier message would
    // limit the layout of this one.
    _content->setHeight(room);
    const Rectangle text = _content->textBounds();
    // The box counts for the dialog's size. It keeps room for the tails of the last line.
    _content->setHeight(std::min(room, text.bottom() + _content->fontSize()));
    const double margin = _content->y() + text.y - _contentBackground->y();
    // The margin above the text is wanted below it, too. With a margin of 30, a text of 100 and a
    // panel of 140, the result is 60 + 100 - 140 = 20. It is negative if the panel has to shrink.
    return std::round(2 * margin + text.height - _contentBackground->height());
}

void GenericDialog::applyHeightResize(double difference)
{
    _background->setHeight(_background->height() + difference);
    _contentBackground->setHeight(_contentBackground->height() + difference);
    moveBy(_spotsLeft, 0, difference);
    moveBy(_spotsRight, 0, difference);
    moveBy(_btnYes, 0, difference);
    // In some layouts the no button is not below the message, and then it stays where it is.
    if (isBelowMessage(_btnNo))
        moveBy(_btnNo, 0, difference);
}

void GenericDialog::setHeight(double height)
{
    _leastHeight = height;
    checkResize();
}

void GenericDialog::setWidth(double width)
{
    const double difference = width - _background->width();
    _background->setWidth(width);
    _contentBackground->setWidth(_contentBackground->width() + difference);
    _content->setWidth(_content->width() + difference);
    moveBy(_spotsRight, difference, 0);
    moveBy(_btnClose, difference, 0);
    // Below the message it moves with the middle, like the yes button. Elsewhere it keeps its
    // distance from the right edge, so it moves by the whole difference.
    moveBy(_btnNo, isBelowMessage(_btnNo) ? difference / 2 : difference, 0);
    moveBy(_btnYes, difference / 2, 0);
    for (std::string_view centered : {"title", "noTitle", "banner", "picture", "rays"})
        moveBy(getLayoutItem(centered), difference / 2, 0);
    // The new width can break the message into other lines, so the height has to be fitted again.
    checkResize();
}

bool GenericDialog::isBelowMessage(const Ref<DisplayObject>& item) const
{
    return item && item->y() > _content->y();
}

void GenericDialog::recenter()
{
    // The percentages stay the same, but the size that they refer to has changed, so they are
    // applied again before the layout is refreshed.
    setPivotXPercent(pivotXPercent());
    setPivotYPercent(pivotYPercent());
    refreshLayout();
}

} // namespace zezuvuro

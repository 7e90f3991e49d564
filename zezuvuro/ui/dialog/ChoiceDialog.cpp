/*
 * Places the visible ones of two buttons side by side on a background panel. The layout's spacing
 * values are read in setupFromLayout(), init() looks up the panel and the buttons, and
 * setDataToDisplay() then sets the positions. These are computed from the current widths and
 * visibility, so they have to be adjusted again when either changes later.
 */
#include "zezuvuro/ui/dialog/ChoiceDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/NineSliceBorder.h"

#include <algorithm>

namespace zezuvuro {

void ChoiceDialog::setupFromLayout(const Value& itemDescriptor)
{
    _buttonPadding = LayoutUtil::getNumberValue(itemDescriptor, "buttonPadding", 10);
    _autoButtonPadding = LayoutUtil::getBooleanValue(itemDescriptor, "autoButtonPadding", false);
    _buttonPaddingLeft = LayoutUtil::getNumberValue(itemDescriptor, "buttonPaddingLeft", 10);
    _buttonPaddingRight = LayoutUtil::getNumberValue(itemDescriptor, "buttonPaddingRight", 10);
    _padLeftRight = LayoutUtil::getBooleanValue(itemDescriptor, "padLeftRight", false);
    DialogBase::setupFromLayout(itemDescriptor);
}

void ChoiceDialog::init()
{
    _background = requireLayoutItem<NineSliceBorder>("bg");
    _btnYes = requireLayoutItem<ButtonBase>("btnYes");
    _btnNo = requireLayoutItem<ButtonBase>("btnNo");
    DialogBase::init();
}

void ChoiceDialog::setDataToDisplay()
{
    DialogBase::setDataToDisplay();
    adjustButtonPositions();
}

void ChoiceDialog::adjustButtonPositions()
{
    std::vector<Ref<ButtonBase>> buttons{_btnYes, _btnNo};
    std::erase_if(buttons, [](const auto& button) { return !button->visible(); });
    // Keeps the order from left to right that the buttons have now, whichever of them is yes. At
    // the same x, yes stays first.
    std::ranges::stable_sort(buttons, {}, [](const auto& button) { return button->x(); });
    const auto count = static_cast<double>(buttons.size());

    double spare = _background->width() - _buttonPadding * (count - 1);
    for (const Ref<ButtonBase>& button : buttons)
        spare -= button->width();
    // The row is centered with fixed gaps. Two buttons of 150 on a panel of 500 with a padding of
    // 10 leave 190, so the first starts at 95 and the second at 255.
    double left = spare / 2, gap = _buttonPadding;
    if (_autoButtonPadding) {
        spare -= _buttonPaddingLeft + _buttonPaddingRight;
        // A lone button has no gap beside another one, and count - 1 would divide by zero, so it
        // gets gaps at its ends whatever the layout says.
        const bool hasOuterGaps = _padLeftRight || count == 1;
        gap = spare / (hasOuterGaps ? count + 1 : count - 1);
        left = _buttonPaddingLeft + (hasOuterGaps ? gap : 0);
    }
    for (const Ref<ButtonBase>& button : buttons) {
        button->setX(_background->x() + left + button->width() / 2);
        left += button->width() + gap;
    }
}

} // namespace zezuvuro

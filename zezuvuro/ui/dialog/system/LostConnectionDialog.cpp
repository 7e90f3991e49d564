#include "zezuvuro/ui/dialog/system/LostConnectionDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/NineSliceBorder.h"

namespace zezuvuro {

void LostConnectionDialog::setupFromLayout(const Value& itemDescriptor)
{
    _cableChewedPadding = LayoutUtil::getIntValue(itemDescriptor, "cableChewedPadding", 40);
    GenericDialog::setupFromLayout(itemDescriptor);
}

void LostConnectionDialog::init()
{
    _cableChewed = requireLayoutItem<DisplayObject>("cableChewed");
    _buttonContainer = requireLayoutItem<DisplayObject>("buttonContainer");
    _btnYes = requireLayoutItem<ButtonBase>("buttonContainer.reloadButton");
    _btnNo = requireLayoutItem<ButtonBase>("buttonContainer.reconnectButton");
    GenericDialog::init();
}

void LostConnectionDialog::checkResize()
{
    applyHeightResize(fitContent() + _cableChewed->height() + _cableChewedPadding);
    recenter();
}

void LostConnectionDialog::applyHeightResize(double difference)
{
    _background->setHeight(_background->height() + difference);
    _contentBackground->setHeight(_contentBackground->height() + difference);
    for (const Ref<DisplayObject>& item : {_cableChewed, _buttonContainer, _spotsLeft, _spotsRight})
        item->setY(item->y() + difference);
}

} // namespace zezuvuro

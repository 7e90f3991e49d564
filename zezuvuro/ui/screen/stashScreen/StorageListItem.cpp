#include "zezuvuro/ui/screen/stashScreen/StorageListItem.h"

#include "corvex/ui/widget/TextField.h"
#include "stage/Animatable.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/tooltips/TooltipDataSourceAwardDisplay.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

void StorageListItem::init()
{
    SpriteBase::init();
    if (getLayoutItem("trashButton"))
        onTap(*this, "trashButton", method<&StorageListItem::onTrashClick>(this));
}

void StorageListItem::show(RewardType type, std::string_view key, const std::string& name, int quantity)
{
    _type = type;
    _key = key;
    _quantity = quantity;
    setName(_key);
    requireLayoutItem<TextField>("itemName")->setText(name);
    if (const auto text = findLayoutItem<TextField>("itemQuantity"))
        text->setText(concat({"*", quantity}));
    requireLayoutItem<TooltipOrigin>("itemImage.tooltipOrigin")
        ->setupDataSource(make<TooltipDataSourceAwardDisplay>(type, key, quantity));
}

void StorageListItem::startImageLoad(double delayMillis)
{
    if (_imageDelay)
        removeAnimatable(std::exchange(_imageDelay, nullptr));
    if (!_hasImage && delayMillis > 0)
        _imageDelay = own(delayCall(delayMillis / 1000, method<&StorageListItem::showImage>(this)));
}

void StorageListItem::showImage()
{
    _hasImage = true;
    requireLayoutItem<AwardIcon>("itemImage.icon")->show(_type, _key);
}

} // namespace zezuvuro

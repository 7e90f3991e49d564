#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeItem.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/Portrait.h"
#include "zezuvuro/ui/widget/typedText.h"

namespace zezuvuro {

void DeruvaDazeItem::setup(const Value& advert)
{
    _advert = advert;
    const Ref<ItemData> item = ItemData::getItemData(toText(advert["item"]));
    requireLayoutItem<AwardIcon>("icon")->show(item->type, item->key());
    requireLayoutItem<TextField>("amountText")
        ->setTextId("ZEZIRI_LIST_ITEM_AMOUNT", Value::record({{"amount", toInt(advert["quantity"])}}));
    requireLayoutItem<MarkedText>("costText")
        ->setText(NumberUtils::formatNumber(Trade::priceWithTax(*item, toInt(advert["cost"]))));
    showTypedText(*requireLayoutItem<TextField>("nameText"), toText(advert["name"]));
    requireLayoutItem<Portrait>("portrait")
        ->load(toText(advert["portrait"]),
            {.showCrown = truthy(advert["hasCrown"]), .hideRedorovAvatar = truthy(advert["hideRedorovAvatar"])});
    requireLayoutItem<SpriteBase>("viewedOverlay")->setVisible(truthy(advert["viewed"]));
}

void DeruvaDazeItem::markViewed()
{
    _advert.set("viewed", true);
    flagForSave();
    requireLayoutItem<SpriteBase>("viewedOverlay")->setVisible(true);
}

} // namespace zezuvuro

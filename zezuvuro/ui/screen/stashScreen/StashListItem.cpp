#include "zezuvuro/ui/screen/stashScreen/StashListItem.h"

#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/ui/dialog/sell/TrashItemDialog.h"

namespace zezuvuro {

void StashListItem::setItemInfo(const Ref<ItemData>& item, int quantity)
{
    _item = item;
    show(item->type, item->key(), item->getTranslatedName(false), quantity);
    showImage();
}

void StashListItem::onTrashClick()
{
    TrashItemDialog::open(_item, _quantity);
}

} // namespace zezuvuro

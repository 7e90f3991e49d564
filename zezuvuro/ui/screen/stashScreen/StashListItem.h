#pragma once

#include "zezuvuro/ui/screen/stashScreen/StorageListItem.h"

namespace zezuvuro {

struct ItemData;

/// The row of a product or a material, which can be thrown away. Layouts "stashListItem" and
/// "materialsStorageListItem".
class StashListItem : public StorageListItem {
public:
    void setItemInfo(const Ref<ItemData>& item, int quantity);

protected:
    void onTrashClick() override;

private:
    Ref<ItemData> _item;
};

} // namespace zezuvuro

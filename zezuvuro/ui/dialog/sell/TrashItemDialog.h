#pragma once

#include "zezuvuro/ui/dialog/GenericDialog.h"

namespace zezuvuro {

struct ItemData;
class ValueSelector;

/// Asks how many of a product or material to throw away, and does it. Dispatches the global TRASHED_ITEM.
///
/// Layout "trashItemDialog", which keeps its size. Items: "itemImage" (an AwardIcon), "trashItemValueSelector".
class TrashItemDialog : public GenericDialog {
public:
    /// `quantity` is what the player holds.
    static void open(const Ref<ItemData>& item, int quantity);

    void init() override;

private:
    void setItemInfo(const Ref<ItemData>& item, int quantity);
    void onTrashConfirm();

    Ref<ItemData> _item;
    Ref<ValueSelector> _amount;
};

} // namespace zezuvuro

#pragma once

#include "zezuvuro/ui/widget/FlowGroup.h"

namespace zezuvuro {

/// One element of the store's contents: a ribbon and its cards. The element's "look" names the colour: "Purple",
/// "Orange", "Blue", "Green" or "Teal". Layouts "storeGroup", "storeRibbon", "storeNote" and "storeSaleFooter".
class StoreGroup : public FlowGroup {
public:
    /// Null if the element has nothing to show.
    static Ref<StoreGroup> create(const Value& element);

    /// That of the first card that shows one, or null. For tutorials.
    Ref<DisplayObject> freeButton() const;

    void onUpdateBeforeChildren(double millis) override;

private:
    void addShelf(const Value& element, Color stageColor);
    void addSale(const Value& element, Color stageColor);

    Ref<SpriteBase> _saleFooter;
};

} // namespace zezuvuro

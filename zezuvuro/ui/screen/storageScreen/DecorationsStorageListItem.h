#pragma once

#include "zezuvuro/ui/screen/stashScreen/StorageListItem.h"

namespace zezuvuro {

struct DecorationData;

/// The row of a stored decoration, which can be placed on the map or sold.
///
/// Layout "decorationsStorageListItem", with "placeButton".
class DecorationsStorageListItem : public StorageListItem {
public:
    void init() override;
    void setDecorationInfo(const Ref<DecorationData>& decoration, int quantity);

protected:
    void onTrashClick() override;

private:
    void onPlaceClick();

    Ref<DecorationData> _decoration;
};

} // namespace zezuvuro

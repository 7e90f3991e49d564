#include "zezuvuro/ui/screen/storageScreen/DecorationsStorageListItem.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/ui/dialog/sell/SellDecorationDialog.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"

namespace zezuvuro {

void DecorationsStorageListItem::init()
{
    StorageListItem::init();
    onTap(*this, "placeButton", method<&DecorationsStorageListItem::onPlaceClick>(this));
}

void DecorationsStorageListItem::setDecorationInfo(const Ref<DecorationData>& decoration, int quantity)
{
    _decoration = decoration;
    show("decoration", decoration->key(), decoration->translatedName(), quantity);
}

void DecorationsStorageListItem::onPlaceClick()
{
    const std::string id = _decoration->decorationId();
    const auto decorationPlaced = [id](bool isPlaced) {
        if (isPlaced)
            CoreEngine::playerInfo()->removeDecorationFromStorage(id, 1);
    };
    StorageScreen::dismissCurrent();
    CoreEngine::playerInfo()->homeIsometricGridInfo()->placeMapItem(id, "storage", nullptr, unowned(decorationPlaced));
}

void DecorationsStorageListItem::onTrashClick()
{
    SellDecorationDialog::open({.decoration = _decoration, .totalQuantity = _quantity});
}

} // namespace zezuvuro

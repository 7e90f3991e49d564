#include "tests/support/gallery/Shot.h"

#include "corvex/purchases/ProductData.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"

namespace zezuvuro::tours {

Start startsWith(const std::string& farm)
{
    return [=] { return ScreenWorld::Options{.farm = farm}; };
}

Ref<PurchasableItemData> priced(std::string_view product)
{
    return make<PurchasableItemData>(PurchasableItemManager::instance()->getItemByProductKey(product)->clientData,
        make<ProductData>(Value::record({{"id", product}, {"price", 4.99}, {"currencyCode", "USD"}})));
}

void closeScreens(ScreenWorld& world)
{
    for (const auto& layers :
        {std::vector<std::string_view>{SCREEN_LAYER_CONFIRMATION, ScreenManager::SCREEN_LAYER_DIALOG},
            {SCREEN_LAYER_SCREENS_OVERLAY, SCREEN_LAYER_SCREENS, ScreenManager::SCREEN_LAYER_TUTORIAL}}) {
        for (const std::string_view layer : layers)
            ScreenManager::instance()->popAllScreens(layer);
        world.pass(ScreenWorld::settleSeconds);
    }
}

void leaveTheRoom(ScreenWorld& world)
{
    if (GrowOpScreen::current())
        world.pressBack();
}

} // namespace zezuvuro::tours

#include "tests/support/gallery/tours.h"

#include "tests/support/gallery/Shot.h"
#include "tests/support/PhoneStore.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/ui/dialog/offers/BundleDialogs.h"
#include "zezuvuro/ui/dialog/offers/CrossPromoDialog.h"
#include "zezuvuro/ui/dialog/offers/PotbuckPipePurchaseDialog.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"

namespace zezuvuro::tours {

namespace {

/// A phone, which has prices in real money.
ScreenWorld::Options onPhone(const std::string& farm)
{
    const auto phone = std::make_shared<PhoneStore>();
    ScreenWorld::Options options = phone->options(farm);
    options.beforeStart = [phone, start = options.beforeStart](ScreenWorld& world) { start(world); };
    return options;
}

} // namespace

Tour store()
{
    const auto opensAt = [](const char* element) {
        return [=](auto& world) {
            CornerStore::openStore(element);
            world.template waitFor<CornerStore>();
        };
    };
    return tour<MapWorld>("store",
        [] { return onPhone("level 12\ngive currency coins 9980\ngive currency zizazuvi 90"); },
        {
            {"store_bundles", opensAt("STORE_ELEMENT_BUNDLES")},
            {"store_prices", opensAt("STORE_ELEMENT_ZIZAZUVI")},
            {"store_chests", opensAt("STORE_ELEMENT_GACHA_CHESTS")},
            {"store_decorations", opensAt("STORE_ELEMENT_DECORATIONS")},
            {"store_sale", opensAt("STORE_ELEMENT_LIMITED_TIME")},
            {"store_confirm",
                [=](auto& world) {
                    opensAt("STORE_ELEMENT_DECORATIONS")(world);
                    world.tap("buy_gnome/buyButton");
                }},
            {"offers", opens<OfferScreen>()},
            {"promotion",
                [](auto& world) {
                    world.template open<PromoDialog>(
                        PurchasableItemManager::instance()->getItemByProductKey("promo_builder"), Callback<>());
                }},
            {"starter_pack",
                [](auto& world) {
                    world.template open<StarterPackPopup>(priced("starter_pack"), Callback<void(bool)>());
                }},
            {"zizazuvi_pipe",
                [](auto& world) {
                    for (int i = 0; i < 7; ++i)
                        world.player()->addPotbuckPipeAccumulation("resupplyWorker", concat({i}), 1, 1000);
                    world.template open<PotbuckPipePurchaseDialog>(priced("potbuck_pipe"), Callback<void(bool)>());
                }},
            {"other_game", opens<CrossPromoDialog>()},
            {"no_zizazuvi", [](auto&) { DialogUtil::instance()->notEnoughZizazuvi(1234, false); }},
            {"no_coins", [](auto&) { DialogUtil::instance()->notEnoughCoins(123456); }},
            {"no_guano", [](auto&) { DialogUtil::instance()->notEnoughGuano(false); }},
        });
}

} // namespace zezuvuro::tours

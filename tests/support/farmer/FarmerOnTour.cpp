// How the Farmer comes to what no work leads to.

#include "tests/support/farmer/Farmer.h"

namespace zezuvuro {

namespace {

constexpr int firstLevel = 6; // Before that, the lessons show enough.
constexpr double secondsBetweenTries = 3600;

/// A screen, and what is touched on the way there from the map: a layout id, "@key" for what stands on the map, or
/// "^key" to lift it. What is not there at the moment is left out; they come back until they have seen the screen.
struct Sight {
    std::string_view screen;
    std::vector<std::string_view> way;
};

const std::vector<Sight>& sights()
{
    static const std::vector<Sight> all{
        // The phone
        {"NewsDialog", {"smartPhoneIcon", "newsButton"}},
        {"DeruvaDazeScreen", {"smartPhoneIcon", "deruvaDazeButton"}},
        {"SettingsDialog", {"smartPhoneIcon", "settingsButton"}},
        {"LanguagePopup", {"smartPhoneIcon", "settingsButton", "languageButton"}},
        {"AccountDeleteConfirmDialog", {"smartPhoneIcon", "settingsButton", "deleteAccountButton"}},
        {"RemoteUserProfileScreen", {"smartPhoneIcon", "redOrovButton", "friendCard/openProfileButton"}},
        {"SearchOverlay", {"smartPhoneIcon", "redOrovButton", "followingToggle", "searchButton"}},
        // The store
        {"CornerStore", {"cornerStoreButton"}},
        {"MysteryBoxInfoDialog", {"cornerStoreButton", "buy_crate/infoButton"}},
        {"OddsListDialog", {"cornerStoreButton", "buy_crate/infoButton", "oddsButton"}},
        {"SlackerInfoDialog", {"cornerStoreButton", "buy_slacker/infoButton"}},
        {"PromoDialog", {"cornerStoreButton", "promo_builder/infoButton"}},
        {"RewardDialog", {"cornerStoreButton", "promo_builder/buyButton", "btnYes", "rewardDialog/btnYes"}},
        {"MysteryBoxRewardDialog", {"cornerStoreButton", "buy_crate/premiumButton", "btnYes"}},
        {"PurchaseSlackerCapacityDialog", {"cornerStoreButton", "buy_slacker/premiumButton", "btnYes"}},
        // Buildings
        {"StorageScreen", {"@storage"}},
        {"WorkshopScreen", {"@workshop"}},
        {"OfferScreen", {"@offerTile"}},
        {"KarmaScreen", {"@karmaTrailer"}},
        {"VehicleRentalScreen", {"@garage"}},
        {"DispensaryScreen", {"@dispensary"}},
        {"CancelSaleDialog", {"@dispensary", "slot0"}},
        {"SpeedBuyDialog", {"@mill"}},
        {"NoUpgradeAvailableDialog", {"stashButton/stashIcon", "upgradeButton"}},
        {"NoUpgradeAvailableDialog", {"@storage", "materialsTabButton", "upgradeButton"}},
        {"NoUpgradeAvailableDialog", {"@dispensary", "upgradeButton"}},
        // What else is on the map
        {"PopulationSignScreen", {"@populationSign"}},
        {"GizmoRepeaterDialog", {"@brochizmo"}},
        {"DynamicSpeedBuyDialog", {"@compost_o_matic", "instantRunButton", "@nail_printer", "instantRunButton"}},
        {"RemoveMapItemDialog", {"^apple_tree", "moveHud/sellButton"}},
        {"SellDecorationDialog",
            {"^apple_tree", "moveHud/storageButton", "btnYes", "@storage", "decorationsTabButton",
                "apple_tree/trashButton"}},
    };
    return all;
}

} // namespace

bool Farmer::lookAround()
{
    if (player()->level() < firstLevel)
        return false;
    for (const auto& [screen, way] : sights())
        if (isCuriousAbout(screen) && isTimeFor(concat({screen, way.front()}), secondsBetweenTries)) {
            goToMap();
            follow(way);
            return true;
        }
    return false;
}

void Farmer::follow(const std::vector<std::string_view>& way)
{
    for (const std::string_view step : way) {
        if (step.front() != '@' && step.front() != '^') {
            if (_world.isShown(step))
                tapInList(std::string(step));
            continue;
        }
        const std::vector<Ref<ZeIsometricTile>> tiles = _world.grid()->tiles();
        const auto tile = std::ranges::find(tiles, step.substr(1), [](const auto& each) { return each->key(); });
        if (tile != tiles.end())
            step.front() == '@' ? _world.tapTile(*tile) : _world.holdTile(*tile);
    }
    for (int screens = 0; screens < 5 && !isFree();
        ++screens) // With the back key: the main button might sell the farm.
        _world.pressBack();
}

} // namespace zezuvuro

#include "stage/Image.h"
#include "tests/support/MapWorld.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

/// A tap on a locked building tells its level.
constexpr const char* tapAnswer = "Unlocks at level";
constexpr const char* unmovableAnswer = "stays where it is";

bool shows(const Ref<ZeIsometricTile>& tile, std::string_view item)
{
    return tile->button()->getLayoutItem(item)->visible();
}

void startUpgrade(MapWorld& world, std::string_view subtype)
{
    const auto building = make<UpgradeBuildingIdentifier>(subtype);
    world.player()->upgradeInfo()->upgrade(*building->nextLevelData(), building);
    world.pass(0.1);
}

/// The pictures that make up the building.
std::vector<Ref<Texture>> looksOf(const Ref<ZeIsometricTile>& tile)
{
    std::vector<Ref<Texture>> textures;
    forEachShown(tile->button()->getLayoutItem("picture"), [&](const Ref<DisplayObject>& object) {
        if (const auto image = as<Image>(object))
            textures.push_back(image->texture());
    });
    return textures;
}

} // namespace

TEST(MapTile, tellsTapsFromLongPressesAndScrolls)
{
    enum Outcome { nothing, tapped, lifted, refused };
    struct Case {
        const char* tile;
        double seconds;
        double travel;
        Outcome outcome;
    };
    MapWorld world;
    for (const Case& each : {Case{"dairy", 0.5, 25, tapped}, {"dairy", 0.9, 0, nothing}, {"dairy", 1.4, 0, lifted},
             {"dairy", 0.2, 40, nothing}, {"dairy", 1.4, 40, nothing}, {"dispensary", 0.9, 0, tapped},
             {"dispensary", 1.4, 0, refused}, {"dispensary", 1.4, 80, nothing}}) {
        SCOPED_TRACE(concat({each.tile, " for ", each.seconds, " s over ", each.travel}));
        const Point start = world.lookAt(world.tile(each.tile));
        world.hand().press(start);
        world.hand().moveTo(start + Point{each.travel, 0});
        world.pass(each.seconds);
        world.hand().release();
        world.pass(0.5);
        EXPECT_EQ(world.showsText(tapAnswer), each.outcome == tapped);
        EXPECT_EQ(world.showsText(unmovableAnswer), each.outcome == refused);
        EXPECT_EQ(world.moveMode()->isActive(), each.outcome == lifted);
        if (each.outcome == tapped)
            world.picture("map_level_bubble");
        world.moveMode()->cancelMove();
        world.tap({400, 420});
    }
}

TEST(MapTile, takesAShortTapForOneOnASlowDevice)
{
    MapWorld world;
    const Point place = world.lookAt(world.tile("dairy"));
    world.device.frameMillis = 450;
    world.hand().press(place); // The next update brings the time before it, too.
    world.pass(0.45);
    world.hand().release();
    world.pass(0.5);
    EXPECT_TRUE(world.showsText(tapAnswer));
}

TEST(MapTile, theTouchThatClosesItsBubbleOpensNothing)
{
    MapWorld world;
    world.tapTile(world.tile("dairy"));
    ASSERT_TRUE(world.showsText(tapAnswer));
    world.tapTile(world.tile("dairy"));
    EXPECT_FALSE(world.showsText(tapAnswer));
}

TEST(MapTile, neitherAScriptedTapNorAPinchBecomesALongPress)
{
    MapWorld world;
    HomeScreen::current()->simulateTap("dairy");
    world.pass(1.4);
    EXPECT_TRUE(world.showsText(tapAnswer));
    EXPECT_FALSE(world.moveMode()->isActive());

    const Point start = world.lookAt(world.tile("mill"));
    world.hand().press(start);
    world.hand().press(start + Point{200, 0}, 2);
    world.pass(1.4);
    EXPECT_FALSE(world.moveMode()->isActive());
}

TEST(BuildingTile, goesFromItsSiteOverItsTimerToItsRevealedLevel)
{
    MapWorld world("level 3");
    const auto mill = as<BuildingTile>(world.tile("mill"));
    const Ref<ZeIsometricTile> dairy = world.tile("dairy");
    world.picture("map_new_farm");
    world.lookAt(mill);
    EXPECT_TRUE(shows(dairy, "site") && shows(dairy, "lockBadge") && !shows(dairy, "buildBubble"));
    EXPECT_TRUE(shows(mill, "site") && !shows(mill, "lockBadge") && shows(mill, "buildBubble"));

    startUpgrade(world, "mill");
    EXPECT_EQ(world.allShown<ProgressTimer>().size(), 1);
    EXPECT_FALSE(shows(mill, "buildBubble"));
    world.picture("map_upgrade_timer");

    world.lookAt(world.tile("garage"));
    const Rectangle screen = ScreenManager::instance()->bounds();
    EXPECT_FALSE(screen.contains(mill->localToGlobal({})));
    world.hand().press({400, 500});
    world.player()->upgradeInfo()->completeUpgrade();
    world.pass(2);
    EXPECT_FALSE(world.shown<ProgressTimer>() || world.isShown("btnYes")) << "A finger is on the map.";
    world.hand().release();
    world.pass(2);
    EXPECT_TRUE(mill->pendingUpgrade() && shows(mill, "site")) << "The notice still covers the map.";
    world.hand().tap(world.pointOf("btnYes"));
    world.hand().press({400, 500});
    world.pass(2);
    EXPECT_TRUE(mill->pendingUpgrade()) << "The map does not scroll away under the finger.";
    world.hand().release();
    world.pass(0.7);
    EXPECT_TRUE(mill->upgradeSequenceRunning() && shows(mill, "site"));
    world.pass(1.5);
    EXPECT_TRUE(screen.contains(mill->localToGlobal({}))) << "The map shows what is finished.";
    world.picture("map_upgrade_reveal");
    world.pass(1.5);
    EXPECT_FALSE(mill->upgradeSequenceRunning() || mill->pendingUpgrade() || shows(mill, "site"));
    EXPECT_EQ(world.text("mill/levelBadge"), "1");
}

TEST(BuildingTile, growsWhenItsNewLevelIsRevealedAndNoSooner)
{
    for (const char* key : {"dispensary", "bakery", "storage"}) {
        SCOPED_TRACE(key);
        MapWorld world("level 14\nbuild dispensary\nbuild bakery");
        const auto isRevealed = [&] {
            const auto building = as<BuildingTile>(world.tile(key));
            return !building->pendingUpgrade() && !building->upgradeSequenceRunning();
        };
        world.pass(8); // The new buildings are revealed.
        ASSERT_TRUE(isRevealed());
        const auto before = looksOf(world.tile(key));
        startUpgrade(world, key);
        EXPECT_EQ(looksOf(world.tile(key)), before) << "It is being built.";
        world.player()->upgradeInfo()->completeUpgrade();
        world.pass(2);
        EXPECT_EQ(looksOf(world.tile(key)), before) << "The stars have not burst yet.";
        world.tap("btnYes");
        world.waitUntil(isRevealed);
        EXPECT_NE(looksOf(world.tile(key)), before);
    }
}

TEST(BuildingTile, looksAnotherWayAtEachLevelAlsoOnANeighboursFarm)
{
    MapWorld world("level 20");
    std::map<std::string_view, std::vector<Ref<Texture>>> before;
    for (int level = 1; level <= 5; ++level) {
        for (const std::string_view key : {"dispensary", "mill", "bakery", "dairy", "pasture", "storage"})
            if (UpgradeBuildingIdentifier building(key);
                building.currentLevelData()->level < level && building.canUpgrade(false))
                building.doUpgrade();
        world.visit();
        for (const std::string_view key : {"dispensary", "mill", "bakery", "dairy", "pasture", "storage"})
            if (UpgradeBuildingIdentifier::levelOn(*world.player(), key) == level) {
                const auto looks = looksOf(world.tile(key));
                EXPECT_NE(looks, std::exchange(before[key], looks)) << key << " " << level;
            }
    }
}

TEST(BuildingTile, showsOnlyItsMostUrgentSign)
{
    MapWorld world(ScreenWorld::Options{.playedFarm = "level20"});
    for (const char* key : {"bakery", "dairy", "mill"})
        EXPECT_FALSE(shows(world.tile(key), "levelBadge") || shows(world.tile(key), "upgradeIcon"))
            << key << " has a timer.";
    EXPECT_TRUE(shows(world.tile("growOp"), "notification"));
    EXPECT_FALSE(world.isShown("upgradeTimer")) << "The bubble is more urgent.";
    EXPECT_TRUE(shows(world.tile("dispensary"), "levelBadge"));
}

TEST(BuildingTile, standsForAllItsUpgradesAndOnlyAtHome)
{
    MapWorld world("level 20\ngive currency coins 100000\ngive storage plank 10\ngive storage nail 10");
    EXPECT_TRUE(shows(world.tile("storage"), "upgradeIcon"));
    startUpgrade(world, "workerStorage");
    EXPECT_TRUE(world.shown<ProgressTimer>());
    EXPECT_FALSE(shows(world.tile("storage"), "upgradeIcon"));

    world.visit();
    EXPECT_FALSE(world.shown<ProgressTimer>());
    EXPECT_FALSE(shows(world.tile("mill"), "buildBubble"));
    world.holdTile(world.tile("mill"));
    EXPECT_FALSE(world.moveMode()->isActive());
    world.goHome();
    EXPECT_EQ(world.allShown<ProgressTimer>().size(), 1);
}

TEST(BuildingTile, aRevealEndsWhenAnotherFarmComesOnScreen)
{
    MapWorld world("level 6");
    const Value friendsFarm = world.player()->serialize();
    world.player()->upgradeInfo()->instantUpgrade(make<UpgradeBuildingIdentifier>("dispensary"));
    world.pass(world.settleSeconds);
    world.tap("btnYes");
    world.visit(friendsFarm);
    world.pass(3);
    EXPECT_TRUE(shows(world.tile("dispensary"), "site"));
    world.goHome();
    EXPECT_FALSE(shows(world.tile("dispensary"), "site"));
    EXPECT_FALSE(as<BuildingTile>(world.tile("dispensary"))->upgradeSequenceRunning());
}

#include "zezuvuro/core/PlantManager.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/data/puppet/PuppetData.h"
#include "device/Image.h"
#include "tests/support/PuppetFile.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(PlantManager, thePuppetsOfAllThatGrowsAreLoaded)
{
    constexpr std::string_view mintPuppet = "assets/animations/shared/plants/mint.pup", leaves = "assets/leaves.png";
    SmallWorld world;
    PuppetData::registerFiles();
    Ref<AssetManager> assets = AssetManager::instance();
    assets->initialize();
    const PuppetFile puppet{.key = "mint", .animations = {{"Seed"}}, .requiredFiles = {std::string(leaves)}};
    world.machine().resources->write(std::string(mintPuppet), puppet.bytes());
    world.machine().resources->write(std::string(leaves), device::encodePng({1, 1, {0, 0, 0, 0}}));

    Ref<PlotInfo> first = world.player->getPlotInfo(FloorIndex(0), 0);
    Ref<PlotInfo> second = world.player->getGrowOpFloor(FloorNumber(1))->appendPlot();
    Ref<PlantData> mint = PlantData::getPlantDataById("mint");
    world.player->plant(*mint, first);
    PlantManager::instance()->init();
    world.machine().runUntil([&] { return assets->isAssetLoaded(mintPuppet) && assets->isAssetLoaded(leaves); });

    world.player->plant(*mint, second);
    world.player->harvestPlant(first);
    EXPECT_TRUE(assets->isAssetLoaded(mintPuppet));
    world.player->harvestPlant(second);
    EXPECT_FALSE(assets->isAssetLoaded(mintPuppet));

    // Harvested before its puppet was there.
    world.player->plant(*mint, first);
    world.player->harvestPlant(first);
    world.machine().run(200);
    EXPECT_FALSE(assets->isAssetLoaded(mintPuppet));
}

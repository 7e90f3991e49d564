#include "tests/support/SmallWorld.h"

using namespace zezuvuro;

TEST(SaveManager, aBlockFromBeforeARestartReleasesNothing)
{
    SmallWorld world;
    Ref<SaveManager> saves = SaveManager::instance();
    SaveManager::Block old = saves->blockSaving();
    saves->init("player-1", "android");
    EXPECT_FALSE(saves->areSavesBlocked());

    SaveManager::Block block = saves->blockSaving();
    old.release();
    EXPECT_TRUE(saves->areSavesBlocked());
    SaveManager::Block moved = std::move(block);
    block.release();
    EXPECT_TRUE(saves->areSavesBlocked());
    moved.release();
    EXPECT_FALSE(saves->areSavesBlocked());
}

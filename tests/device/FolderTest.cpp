#include "device/KeyValueStore.h"

#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

#include <filesystem>

namespace device {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::ThrowsMessage;

struct FolderTest : testing::Test {
    TestDevice device;
    Folder& folder = *device.storage;

    /// Writing this file finds no room.
    void fillDiskFor(const std::string& name)
    {
        fs::create_directories(fs::path(folder.address(name)).parent_path());
        fs::create_symlink("/dev/full", folder.address(name) + ".unfinished");
    }
};

TEST_F(FolderTest, keepsFilesInFoldersOfTheirOwn)
{
    folder.write("textures/ui/icon.png", std::string("a\0b", 3));
    EXPECT_EQ(folder.read("textures/ui/icon.png"), std::string("a\0b", 3));
    EXPECT_EQ(folder.size("textures/ui/icon.png"), 3);

    device.cache->write("new.png", "new");
    device.cache->move("new.png", folder, "textures/ui/icon.png");
    EXPECT_EQ(folder.read("textures/ui/icon.png"), "new");
    EXPECT_FALSE(device.cache->has("new.png"));

    folder.remove("textures");
    EXPECT_FALSE(folder.has("textures/ui/icon.png"));
    folder.remove("textures");
}

TEST_F(FolderTest, refusesNamesThatLeadOut)
{
    for (const std::string name : {"", "/etc/passwd", "../records/x", "a/../../x", "a/.."}) {
        EXPECT_THAT([&] { folder.write(name, "x"); }, ThrowsMessage<Error>(HasSubstr("is no name of a file"))) << name;
        EXPECT_THROW(folder.remove(name), Error) << name;
    }
}

TEST_F(FolderTest, aFullDiskLeavesTheOldFileWhole)
{
    folder.write("save.json", "old");
    fillDiskFor("save.json");
    EXPECT_THAT([&] { folder.write("save.json", "new"); }, ThrowsMessage<DiskFullError>(HasSubstr("save.json")));
    EXPECT_EQ(folder.read("save.json"), "old");
    EXPECT_EQ(std::distance(fs::directory_iterator(folder.path()), {}), 1);
}

TEST_F(FolderTest, failuresNameTheFile)
{
    folder.write("file", "x");
    EXPECT_THAT([&] { folder.read("missing"); }, ThrowsMessage<Error>(HasSubstr("storage/missing\": No such file")));
    EXPECT_THAT([&] { folder.read("."); }, ThrowsMessage<Error>(HasSubstr("storage/.\": Is a directory")));
    EXPECT_THAT([&] { folder.write("file/below", "x"); }, ThrowsMessage<Error>(HasSubstr("storage/file/below\"")));
}

TEST_F(FolderTest, storedRecordsSurvive)
{
    const Ref<StoredRecord> record = device.keyValues->open("SETTINGS");
    EXPECT_TRUE(record->isEmpty());
    record->set("volume", 0.5);
    record->set("names", Value::list({"a", nullptr}));
    EXPECT_EQ(record->flush(), StoredRecord::Flush::done);

    const Ref<StoredRecord> again = device.keyValues->open("SETTINGS");
    EXPECT_EQ((*again)["volume"], 0.5);
    EXPECT_EQ((*again)["names"].size(), 2);
}

TEST_F(FolderTest, aFullDiskKeepsARecordWaiting)
{
    KeyValueStore store(device.storage);
    const Ref<StoredRecord> record = store.open("SETTINGS");
    record->set("volume", 1);
    fillDiskFor("SETTINGS.json");
    EXPECT_EQ(record->flush(), StoredRecord::Flush::waitsForSpace);
    EXPECT_EQ(record->flush(), StoredRecord::Flush::done); // There is room again.
}

TEST_F(FolderTest, aDamagedRecordFailsOnce)
{
    KeyValueStore store(device.storage);
    folder.write("SETTINGS.json", "{\"volume\":");
    EXPECT_THAT([&] { store.open("SETTINGS"); }, ThrowsMessage<Error>(HasSubstr("SETTINGS.json")));
    EXPECT_TRUE(store.open("SETTINGS")->isEmpty());
}

} // namespace
} // namespace device

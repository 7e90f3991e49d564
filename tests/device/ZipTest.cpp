#include "device/Zip.h"

#include "base/Error.h"
#include "device/Crypto.h"

#include <gmock/gmock.h>

namespace device {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

/// "b.json", "icons/ä.txt" (1000 times "x") and the folder "icons/", in this order.
const std::string bytes =
    *fromBase64("UEsDBBQAAAAAAAAAIQCvrBtWBwAAAAcAAAAGAAAAYi5qc29ueyJhIjoxfVBLAwQUAAAICACMSZpd5slBOwsAAADoAwAADAAAAGlj"
                "b25zL8OkLnR4dKuoGAWjYBQMdwAAUEsDBBQAAAAAAAAAIQAAAAAAAAAAAAAAAAAGAAAAaWNvbnMvUEsBAhQDFAAAAAAAAAAhAK+s"
                "G1YHAAAABwAAAAYAAAAAAAAAAAAAAIABAAAAAGIuanNvblBLAQIUAxQAAAgIAIxJml3myUE7CwAAAOgDAAAMAAAAAAAAAAAAAACA"
                "ASsAAABpY29ucy/DpC50eHRQSwECFAMUAAAAAAAAACEAAAAAAAAAAAAAAAAABgAAAAAAAAAAAAAAgAFgAAAAaWNvbnMvUEsFBgAA"
                "AAADAAMAogAAAIQAAAAAAA==");

TEST(Zip, givesItsFilesInTheirOrder)
{
    const ZipArchive archive(bytes, "layouts.zip");
    EXPECT_THAT(archive.fileNames(), testing::ElementsAre("b.json", "icons/ä.txt"));
    EXPECT_EQ(archive.read("b.json"), "{\"a\":1}");
    EXPECT_EQ(archive.read("icons/ä.txt"), std::string(1000, 'x'));
    EXPECT_FALSE(archive.has("c.json"));
    EXPECT_THAT([&] { archive.read("c.json"); }, ThrowsMessage<Error>(HasSubstr("layouts.zip\" has no file \"c.json")));
}

TEST(Zip, damagedArchivesFailWithTheirName)
{
    for (const std::string& damaged : {std::string(), std::string("no archive"), bytes.substr(0, bytes.size() / 2)})
        EXPECT_THAT([&] { ZipArchive(damaged, "layouts.zip"); }, ThrowsMessage<Error>(HasSubstr("layouts.zip")));

    std::string changed = bytes;
    changed[changed.find("{\"a\":1}") + 5] = '2';
    const ZipArchive archive(changed, "layouts.zip");
    EXPECT_THAT(
        [&] { archive.read("b.json"); }, ThrowsMessage<Error>(HasSubstr("\"b.json\" of the archive \"layouts.zip\"")));
}

} // namespace
} // namespace device

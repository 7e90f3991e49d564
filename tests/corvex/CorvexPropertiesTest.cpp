#include "corvex/CorvexProperties.h"

#include "base/Error.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct ContentScaleCase {
    std::string name;
    double width;
    double height;
    Value quality;
    std::string path;
    double factor;
};
class ContentScale : public testing::TestWithParam<ContentScaleCase> {};

void addScales(CorvexProperties& properties)
{
    properties.addContentScale(0.5, 480, "mobileSD", "sd");
    properties.addContentScale(1, 800, "mobile", "hd");
}

} // namespace

TEST_P(ContentScale, isTheSmallestThatCoversTheViewport)
{
    CorvexProperties properties;
    addScales(properties);
    properties.setStageSize(800, 1280, GetParam().width, GetParam().height);
    properties.gameSettings.set("contentQuality", GetParam().quality);
    properties.updateContentScale();
    EXPECT_EQ(properties.assetPlatformPath(), GetParam().path);
    EXPECT_EQ(properties.scaleFactor(), GetParam().factor);
}

INSTANTIATE_TEST_SUITE_P(Viewports, ContentScale,
    testing::Values(ContentScaleCase{"exactlyTheSmaller", 480, 800, {}, "mobileSD", 0.5},
        ContentScaleCase{"justAbove", 481, 800, {}, "mobile", 1},
        ContentScaleCase{"aboveAll", 1080, 1906, nullptr, "mobile", 1},
        ContentScaleCase{"forced", 1080, 1906, "sd", "mobileSD", 0.5},
        ContentScaleCase{"unknownQuality", 480, 800, "uhd", "mobileSD", 0.5}),
    [](const auto& scale) { return scale.param.name; });

TEST(ContentScale, staysWhileDownloadsRelyOnIt)
{
    CorvexProperties properties;
    EXPECT_THROW(properties.updateContentScale(), Error);
    addScales(properties);
    properties.setStageSize(800, 1280, 1080, 1906);
    properties.updateContentScale();
    properties.keepContentScale();

    properties.setStageSize(800, 1280, 300, 500);
    properties.updateContentScale();
    EXPECT_EQ(properties.assetPlatformPath(), "mobile");

    properties.releaseContentScale();
    properties.updateContentScale();
    EXPECT_EQ(properties.assetPlatformPath(), "mobileSD");
}

#include "corvex/data/puppet/PuppetData.h"

#include "corvex/data/StaticDataManager.h"
#include "tests/support/PuppetFile.h"
#include "tests/support/TestDevice.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct PuppetDataTest : testing::Test {
    /// What reading these bytes complains about.
    std::string errorOf(const std::string& bytes)
    {
        try {
            make<PuppetData>(bytes, "frog.pup");
        } catch (const Error& error) {
            return error.message();
        }
        return "";
    }
    /// Whether the file or any part of it is known.
    bool isAnythingFiled()
    {
        const Ref<StaticDataManager> records = StaticDataManager::instance();
        return !records->getAll<AnimationSet>().empty() || !records->getAll<AnimationComponentMap>().empty();
    }

    device::TestDevice device;
    Runtime runtime{&device};

    const PuppetFile frog{
        .key = "frog",
        .animations = {{.name = "sit",
                           .frameCount = 12,
                           .tracks = {{"eye", {{.frame = 5, .layer = 2}, {.frame = 8, .layer = 3}}}}},
            {.name = "jump",
                .frameCount = 30,
                .tracks = {{"body", {{}, {.frame = 10, .matrix = {1, 0, 0, 1, 0, -20}}, {.frame = 20}}}},
                .markers = {{3, "@hold:12"}, {9, "land"}},
                .loopStart = 4,
                .loopEnd = 20}},
        .components = {{"body"}, {"eye", PuppetFile::pixel}, {"fly", PuppetFile::slavePuppet, "fly"}},
        .requiredFiles = {"frog.png"},
    };
};

} // namespace

TEST_F(PuppetDataTest, readsAFileAndFilesItsPartsUnderTheirKeys)
{
    auto data = make<PuppetData>(frog.bytes(), "frog.pup");
    EXPECT_EQ(data->key(), "frog");
    EXPECT_EQ(StaticDataManager::instance()->getStaticData<AnimationSet>("frog"), data->animationSet());
    EXPECT_EQ(StaticDataManager::instance()->getStaticData<AnimationComponentMap>("frog"), data->componentMap());
    EXPECT_TRUE(data->hasAnimation("jump"));
    EXPECT_FALSE(data->hasAnimation("swim"));

    const Animation& sit = *data->animations().at(0);
    EXPECT_EQ(sit.loopStart(), 0);
    EXPECT_EQ(sit.loopEnd(), 11);
    const Animation& jump = *data->animations().at(1);
    EXPECT_EQ(jump.loopStart(), 4);
    EXPECT_EQ(jump.loopEnd(), 20);

    const Ref<const ComponentData> eye = data->componentMap()->getComponentForKey("eye");
    EXPECT_EQ(eye->color, 0x80FF0000);
    EXPECT_EQ(eye->scale, 0.25);

    EXPECT_EQ(
        make<PuppetData>(frog.componentBytes() + frog.animationBytes() + '\0', "frog.pup", "toad")->key(), "toad");
}

TEST_F(PuppetDataTest, aKeyframeHoldsUntilTheNext)
{
    auto data = make<PuppetData>(frog.bytes());
    const auto keyframeAt = [&](int animation, int frame) {
        return data->animations()
            .at(static_cast<std::size_t>(animation))
            ->getFrameForComponentIndex(frame, 0)
            ->frameIndex;
    };
    EXPECT_EQ(keyframeAt(1, 5), 0);
    EXPECT_EQ(keyframeAt(1, 10), 10);
    EXPECT_EQ(keyframeAt(1, 25), 20);
    EXPECT_EQ(keyframeAt(1, 3), 0);
    EXPECT_EQ(keyframeAt(0, 0), 5) << "Before the first keyframe it is the first.";
    EXPECT_EQ(keyframeAt(0, 7), 5);
}

TEST_F(PuppetDataTest, equalMatricesAreOneForAsLongAsTheyAreInUse)
{
    ObjectWatch watch;
    {
        auto data = make<PuppetData>(frog.bytes());
        const auto& frames = data->animations().at(1)->tracks().at(0).frames;
        EXPECT_EQ(frames[0].matrix, frames[2].matrix);
        EXPECT_NE(frames[0].matrix, frames[1].matrix);
        EXPECT_EQ(
            make<PuppetData>(frog.bytes())->animations().at(0)->tracks().at(0).frames[0].matrix, frames[0].matrix);
    }
    StaticDataManager::instance()->dispose();
    EXPECT_EQ(watch.report().find("SharedMatrix "), std::string::npos) << watch.report();
    EXPECT_EQ(watch.report().find("SharedMatrix,"), std::string::npos) << watch.report();
}

TEST_F(PuppetDataTest, aFileThatEndsTooSoonIsRefusedAsAWhole)
{
    const std::string whole = frog.bytes();
    const std::size_t firstPart = frog.animationBytes().size() + 1;
    for (std::size_t length = 1; length < whole.size(); ++length) {
        if (length == firstPart)
            continue; // Animations alone are a file as well.
        const std::string error = errorOf(whole.substr(0, length));
        ASSERT_TRUE(error.starts_with("frog.pup: ")) << length << ": " << error;
        ASSERT_NE(error.find("byte "), error.npos) << error;
        ASSERT_FALSE(isAnythingFiled()) << length;
    }
    EXPECT_EQ(errorOf(whole.substr(0, 60)),
        "frog.pup: animation \"sit\": component \"eye\": byte 58: 4 more are needed, but the file ends at 60.");
}

TEST_F(PuppetDataTest, anyDamageIsAnErrorOrAnotherPuppetButNeverACrash)
{
    const std::string whole = frog.bytes();
    for (std::size_t place = 0; place < whole.size(); ++place)
        for (const char damage : {'\0', '\x7F', '\xFF'}) {
            std::string damaged = whole;
            damaged[place] = damage;
            const std::string error = errorOf(damaged);
            ASSERT_TRUE(error.empty() || error.starts_with("frog.pup: ")) << error;
        }
}

struct DamageCase {
    std::string name;
    std::string from, to; // In the file's bytes.
    std::string error;
};
class PuppetDamage : public PuppetDataTest, public testing::WithParamInterface<DamageCase> {};

TEST_P(PuppetDamage, isSaidWithItsPlace)
{
    std::string bytes = frog.bytes();
    const std::size_t at = bytes.find(GetParam().from);
    ASSERT_NE(at, bytes.npos);
    bytes.replace(at, GetParam().from.size(), GetParam().to);
    EXPECT_EQ(errorOf(bytes), GetParam().error);
    EXPECT_FALSE(isAnythingFiled());
}

INSTANTIATE_TEST_SUITE_P(Files, PuppetDamage,
    testing::Values(
        DamageCase{"unknownPart", "crvCompsV1", "crvCompsV9", "frog.pup: \"crvCompsV9\" are no animations."},
        DamageCase{"unknownComponent", std::string("eye\x02", 4), "eye\x07",
            "frog.pup: components \"frog\": Unknown component type: 7"},
        DamageCase{"noNumber", std::string("\x3F\x80\0\0", 4), std::string("\x7F\xC0\0\0", 4),
            "frog.pup: animation \"sit\": component \"eye\": byte 46: This is no number."},
        DamageCase{"itself",
            std::string("\x01\0\x03"
                        "fly",
                6),
            std::string("\x01\0\x04"
                        "frog",
                7),
            "frog.pup: component \"fly\": The puppet \"frog\" cannot hold itself."}),
    [](const auto& each) { return each.param.name; });

struct MarkerCase {
    std::string name, text, meaning;
};
class MarkerText : public testing::TestWithParam<MarkerCase> {};

TEST_P(MarkerText, isAHoldOrAnEvent)
{
    const std::optional<AnimationMarker> marker = AnimationMarker::parse(GetParam().text);
    std::string meaning = "nothing";
    if (marker)
        meaning = marker->type == AnimationMarker::MARKER_HOLD ? concat({"hold ", marker->length}) : marker->name;
    EXPECT_EQ(meaning, GetParam().meaning);
}

INSTANTIATE_TEST_SUITE_P(Markers, MarkerText,
    testing::Values(MarkerCase{"frames", "@hold:12", "hold 12"}, MarkerCase{"forEver", "@hold", "hold -1"},
        MarkerCase{"withoutSign", "hold:3", "hold 3"}, MarkerCase{"noNumber", "@hold:abc", "hold 0"},
        MarkerCase{"event", "@walk:5", "walk"}, MarkerCase{"sign", "@", "nothing"}, MarkerCase{"empty", "", "nothing"}),
    [](const auto& each) { return each.param.name; });

TEST_F(PuppetDataTest, componentsOfAnotherMapTakeTheirKeys)
{
    const Ref<AnimationComponentMap> map = make<PuppetData>(frog.bytes())->componentMap()->copy();
    const PuppetFile party{
        .key = "party", .animations = {}, .components = {{"hat"}, {"eye"}}, .requiredFiles = {"hats.png"}};
    const auto overlay = make<AnimationComponentMap>(party.componentBytes(), "party.cmp");
    map->merge(*overlay);
    map->merge(*overlay);
    EXPECT_EQ(map->getComponentForKey("eye"), overlay->getComponentForKey("eye"));
    EXPECT_TRUE(map->getComponentForKey("hat"));
    EXPECT_EQ(map->requiredFiles(), (std::vector<std::string>{"frog.png", "hats.png"}));
    EXPECT_EQ(map->getComponentForKey("body")->name, "body");
}

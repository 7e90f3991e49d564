#include "device/Video.h"
#include "base/Json.h"
#include "corvex/core/action/VideoAction.h"
#include "corvex/Corvex.h"
#include "corvex/events/CuePointEvent.h"
#include "corvex/ui/widget/IntegratedVideoPlayer.h"
#include "stage/Display.h"
#include "stage/FrameClock.h"
#include "stage/Image.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/UiTest.h"

#include <bit>
#include <gmock/gmock.h>

using namespace corvex;
using testing::Each;
using testing::ElementsAre;
using testing::Ge;

namespace {

/// Numbers in their order on the disk, the largest byte first.
std::string bytesOf(std::uint64_t number, int count)
{
    std::string bytes;
    for (int i = count - 1; i >= 0; --i)
        bytes += static_cast<char>(number >> 8 * i & 255);
    return bytes;
}

std::string textOf(std::string_view text)
{
    return bytesOf(text.size(), 2) + std::string(text);
}

/// The film with one more place marked in it.
std::string withCuePoint(std::string film, int millis, const std::string& name)
{
    const std::string script = "\x02" + textOf("onCuePoint") + "\x08" + bytesOf(3, 4) //
        + textOf("name") + "\x02" + textOf(name)                                      //
        + textOf("type") + "\x02" + textOf("event")                                   //
        + textOf("parameters") + "\x03" + textOf("speed") + std::string(1, 0)
        + bytesOf(std::bit_cast<std::uint64_t>(1.5), 8) + textOf("") + "\x09" //
        + textOf("") + "\x09";
    const std::string tag = "\x12" + bytesOf(script.size(), 3) + bytesOf(static_cast<std::uint64_t>(millis), 3)
        + std::string(4, 0) + script + bytesOf(script.size() + 11, 4);

    const auto numberAt = [&](std::size_t at) {
        return static_cast<std::size_t>(static_cast<std::uint8_t>(film[at]) << 16
            | static_cast<std::uint8_t>(film[at + 1]) << 8 | static_cast<std::uint8_t>(film[at + 2]));
    };
    std::size_t place = 13;
    while (place + 11 < film.size() && numberAt(place + 4) <= static_cast<std::size_t>(millis))
        place += numberAt(place + 1) + 15;
    return film.insert(std::min(place, film.size()), tag);
}

/// A clock of one second, with a tone. It is 160 × 120 large.
struct VideoTest : testing::Test {
    VideoTest()
    {
        const device::Folder films(projectFile("tests/corvex/ui/widget/films"));
        std::string film = films.read("clock.flv");
        film = withCuePoint(withCuePoint(film, 800, "late"), 300, "early");
        ui.device.resources = make<device::Folder>(ui.device.folder + "/films");
        ui.device.resources->write("clock.flv", film);
        ui.device.resources->write("text.flv", "This is no film.");
    }
    void watch(const Ref<NativeVideoPlayer>& player)
    {
        for (const std::string_view type : {Events::VIDEO_STARTED, Events::VIDEO_ERROR})
            player->listen(type, unowned([this, type] { heard.emplace_back(type); }));
        player->listen(Events::CUE_POINT_EVENT, unowned([this](Event& event) {
            const auto& cue = static_cast<CuePointEvent&>(event);
            heard.push_back(concat({cue.cueName(), " ", cue.videoTime(), " ", toNumber(cue.parameters()["speed"])}));
        }));
        player->setOnComplete(unowned([this] { heard.emplace_back("complete"); }));
    }
    /// Frames pass until this has been heard.
    void runUntil(std::string_view event)
    {
        ui.device.runUntil([&] {
            pass(0.02);
            return std::ranges::count(heard, event) > 0;
        });
    }
    static void pass(double seconds) { Corvex::current()->display()->frameClock()->advanceTime(seconds); }

    TestUi ui{HeadlessGame::Graphics::real};
    std::vector<std::string> heard;
};

} // namespace

TEST_F(VideoTest, playsWithItsCuePointsAndKeepsTheLastPicture)
{
    auto player = make<IntegratedVideoPlayer>("clock.flv");
    player->setWidth(320);
    player->setHeight(240);
    ui.stage->addChild(player);
    watch(player);
    player->play();
    runUntil("complete");
    EXPECT_THAT(heard, ElementsAre("VIDEO_STARTED", "early 0.3 1.5", "late 0.8 1.5", "complete"));
    EXPECT_EQ(player->bounds(), (Rectangle{0, 0, 320, 240}));
    EXPECT_NE(ui.colorAt(100, 100), ui.colorAt(600, 600));
    if (const char* pictures = std::getenv("PICTURES"))
        ui.savePicture(concat({pictures, "/video.png"}));

    heard.clear();
    player->play();
    player->play();
    runUntil("VIDEO_STARTED");
    EXPECT_EQ(player->numChildren(), 2) << "One picture, however often it is started.";
    player->stop();
    EXPECT_TRUE(player->isDisposed());
    EXPECT_EQ(heard.back(), "complete");
}

TEST_F(VideoTest, standsStillWhilePaused)
{
    auto player = make<NativeVideoPlayer>("clock.flv");
    ui.stage->addChild(player);
    player->setX(100);
    watch(player);
    player->pause();
    player->play();
    runUntil("VIDEO_STARTED");
    const Ref<Stage> overlay = Corvex::current()->display()->overlay();
    EXPECT_EQ(overlay->getChildAt(0)->x(), 100) << "Above everything else.";
    player->pause();
    pass(5);
    EXPECT_EQ(heard.size(), 1u);
    player->resume();
    runUntil("complete");
    player->dispose();
    EXPECT_EQ(overlay->numChildren(), 0);
}

TEST_F(VideoTest, tellsWhenThereIsNothingToShow)
{
    for (const char* path : {"nowhere.flv", "text.flv"}) {
        LogRecorder log;
        heard.clear();
        auto player = make<IntegratedVideoPlayer>(path);
        watch(player);
        player->play();
        runUntil("VIDEO_ERROR");
        EXPECT_THAT(heard, ElementsAre("VIDEO_ERROR"));
        EXPECT_TRUE(log.has("Video stream not found") && log.has(path)) << log.text();
    }
    EXPECT_THROW(ui.build(R"({"classType": "IntegratedVideoPlayer", "id": "video"})"), Error);
}

TEST_F(VideoTest, asAStepRunsOthersAtItsCuePoints)
{
    const Value cues = parseJson(R"([{"name": "early", "actions": [
        {"classType": "com.zezuzudedodoruvazu.corvex.core.action.SendEventAction", "args": ["DOOR_OPENS"]}]}])");
    for (const std::string event : {"DOOR_OPENS", "ACTION_COMPLETE"})
        globalEvents()->listen(event, unowned([this, event] { heard.push_back(event); }));
    auto action = make<VideoAction>("clock.flv", 320, 240, cues);
    action->listen(Events::ACTION_COMPLETE, unowned([this] { heard.emplace_back("complete"); }));
    action->start();
    const Ref<ScreenBase> screen = ui.screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG);
    EXPECT_EQ(screen->position(), (Point{240, 520}));
    runUntil("complete");
    EXPECT_THAT(heard, ElementsAre("DOOR_OPENS", "complete"));
    EXPECT_FALSE(ui.screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG));

    LogRecorder log;
    heard.clear();
    auto lost = make<VideoAction>("nowhere.flv", 320, 240);
    lost->listen(Events::ACTION_COMPLETE, unowned([this] { heard.emplace_back("complete"); }));
    lost->start();
    runUntil("complete");
    EXPECT_FALSE(ui.screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG)) << "The game goes on.";

    auto stopped = make<VideoAction>("clock.flv", 320, 240);
    stopped->start();
    stopped->dispose();
    EXPECT_FALSE(ui.screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG)) << "The film goes with its step.";
}

TEST(VideoReader, fillsPicturesOfAnyWidth)
{
    device::VideoPicture picture; // White.
    ASSERT_TRUE(device::openVideo(projectFile("tests/corvex/ui/widget/films/narrow.flv"))->read(picture));
    EXPECT_EQ(picture.image.pixels.size(), 50u * 20 * 4);
    EXPECT_THAT(picture.image.pixels, Each(Ge(250)));
}

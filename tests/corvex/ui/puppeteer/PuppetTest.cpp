#include "corvex/ui/puppeteer/Puppet.h"

#include "corvex/core/ObjectConstructor.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/events/Events.h"
#include "corvex/ui/puppeteer/components/ContainerComponent.h"
#include "corvex/ui/puppeteer/components/PixelComponent.h"
#include "corvex/ui/puppeteer/components/SlavePuppetComponent.h"
#include "corvex/ui/puppeteer/components/SpriteComponent.h"
#include "corvex/ui/widget/PuppetSprite.h"
#include "tests/support/PuppetFile.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

constexpr double frame = 1000 / 30.0;

struct PuppetTest : UiTest {
    Ref<PuppetData> load(const PuppetFile& file) { return load(file.bytes()); }
    Ref<PuppetData> load(const std::string& bytes)
    {
        auto data = make<PuppetData>(bytes, "test.pup");
        StaticDataManager::instance()->addParsedStaticData(data);
        return data;
    }
    /// Writes down what the puppet says, in short words.
    void record(const Ref<Puppet>& puppet)
    {
        const auto write = [&](std::string_view type, std::string_view word, std::string_view key) {
            puppet->listen(type, unowned([this, word, key](Event& event) {
                story += concat({word, " ", toText(event.data()[key]), "; "});
            }));
        };
        write(Events::PUPPET_STARTED_ANIMATION, "started", "animationName");
        write(Events::PUPPET_COMPLETED_ANIMATION, "completed", "animationName");
        write(Events::PUPPET_COMPLETED_ANIMATION_LOOP, "looped", "animationName");
        write(Events::PUPPET_MARKER, "passed", "name");
    }
    PuppetCallbacks callbacks()
    {
        return {.onStart = unowned([this] { story += "onStart; "; }),
            .onLoop = unowned([this] { story += "onLoop; "; }),
            .onHold = unowned([this] { story += "onHold; "; }),
            .onComplete = unowned([this] { story += "onComplete; "; })};
    }
    std::string takeStory() { return std::exchange(story, ""); }

    std::string story;

    /// Walks in place, and can wave: then its hand stands still at 50, 60.
    const PuppetFile figure{
        .key = "figure",
        .animations = {{.name = "walk",
                           .frameCount = 10,
                           .tracks = {{"foot", {{.layer = 2}, {.frame = 5, .layer = 0}}}, {"hat", {{.layer = 1}}}},
                           .markers = {{0, "never"}, {4, "step"}, {9, "step"}}},
            {.name = "wave", .frameCount = 20, .tracks = {{"hand", {{.matrix = {1, 0, 0, 1, 50, 60}}}}, {"hat"}}},
            {.name = "wait",
                .frameCount = 40,
                .tracks = {{"hat"}},
                .markers = {{3, "@hold:5"}},
                .loopStart = 5,
                .loopEnd = 9},
            {.name = "still", .frameCount = 1, .tracks = {{"hat"}}}},
        .components = {{"hat"}, {"foot", PuppetFile::pixel}, {"hand"}},
    };
};

} // namespace

TEST_F(PuppetTest, playsALoopUntilSomethingIsQueuedAndThenRunsToTheEnd)
{
    auto puppet = make<Puppet>(load(figure));
    record(puppet);
    puppet->play("walk", callbacks());
    EXPECT_EQ(takeStory(), "completed ; onStart; started walk; ");
    puppet->update(100);
    EXPECT_EQ(puppet->frame(), 3);
    puppet->update(8 * frame);
    EXPECT_EQ(puppet->frame(), 1) << "A tick that goes back to the start passes no markers.";
    EXPECT_EQ(takeStory(), "onLoop; looped walk; ");

    puppet->queue("wave", callbacks());
    puppet->update(8.5 * frame);
    EXPECT_EQ(takeStory(), "passed step; passed step; ");
    puppet->update(frame);
    EXPECT_EQ(takeStory(), "onComplete; completed walk; onStart; started wave; ");
    EXPECT_EQ(puppet->currentAnimation(), "wave");
    EXPECT_EQ(puppet->frame(), 0);
}

TEST_F(PuppetTest, movesBetweenKeyframesUnlessAPartRestsJumpsOrTurnsOver)
{
    using Keyframes = std::vector<PuppetFile::Keyframe>;
    const auto at = [](int number, double x, double size = 1) {
        return PuppetFile::Keyframe{.frame = number, .matrix = {size, 0, 0, 1, x, 0}};
    };
    struct Case {
        const char* what;
        Keyframes keys;
        double x; // One and a half frames after the start.
    };
    const Case cases[] = {
        {"each frame", {at(0, 0), at(1, 10), at(2, 30)}, 20},
        {"every third frame", {at(0, 0), at(3, 60)}, 30},
        {"after a rest", {at(0, 0), at(4, 40)}, 0},
        {"a jump", {at(0, 0), at(1, 0), at(2, 500)}, 0},
        {"turned over", {at(0, 0), at(1, 10), at(2, 30, -1)}, 10},
        {"hidden", {at(0, 0), at(1, 10), {.frame = 2, .hidden = true}}, 10},
        {"from the loop's end to its start", {at(0, 40), at(1, 10)}, 25},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        const int frames = each.keys.size() == 2 && each.keys[1].frame == 1 ? 2 : 10;
        auto puppet = make<Puppet>(load(PuppetFile{.key = each.what,
            .animations = {{.name = "move", .frameCount = frames, .tracks = {{"ball", each.keys}}}},
            .components = {{"ball"}}}));
        puppet->update(1.5 * frame);
        EXPECT_NEAR(puppet->getComponent("ball")->x(), each.x, 1e-3);
    }
}

TEST_F(PuppetTest, whatPlaysOnceKeepsItsLastFrameAndGoesOnSayingSo)
{
    auto puppet = make<Puppet>(load(figure));
    puppet->play("still", callbacks(), Puppet::Play::once);
    record(puppet);
    takeStory();
    puppet->update(frame);
    puppet->update(frame);
    EXPECT_EQ(takeStory(), "onComplete; completed still; onComplete; completed still; ");
}

TEST_F(PuppetTest, aListenerMayAnswerTheEndWithAnotherAnimation)
{
    auto puppet = make<Puppet>(load(figure));
    puppet->play("walk", {}, Puppet::Play::once);
    record(puppet);
    puppet->listen(Events::PUPPET_COMPLETED_ANIMATION, unowned([&] { puppet->play("wave"); }));
    puppet->update(1000);
    EXPECT_EQ(takeStory(), "completed walk; started wave; ");
    EXPECT_EQ(puppet->currentAnimation(), "wave");
}

TEST_F(PuppetTest, loopsOnlyTheFramesOfItsLoopAndHoldsAtMarkers)
{
    auto puppet = make<Puppet>(load(figure), Callback<>(), "", 24);
    puppet->play("wait", callbacks());
    takeStory();
    puppet->update(150);
    EXPECT_EQ(puppet->frame(), 3);
    puppet->update(200);
    EXPECT_EQ(puppet->frame(), 3);
    EXPECT_EQ(takeStory(), "onHold; ");
    puppet->update(100);
    takeStory();
    puppet->update(250);
    EXPECT_EQ(puppet->frame(), 9);
    puppet->setFrame(1000);
    puppet->update(0);
    EXPECT_EQ(puppet->frame(), 5);
    EXPECT_EQ(puppet->loopStart(), 5);
}

TEST_F(PuppetTest, aLoopWithoutALengthEndsWell)
{
    PuppetFile odd{.key = "odd", .animations = {{.name = "backwards", .loopStart = 8, .loopEnd = 3}, {"empty", 0}}};
    auto puppet = make<Puppet>(load(odd));
    puppet->setFrame(40);
    puppet->update(0);
    EXPECT_EQ(puppet->frame(), 8);
    puppet->play("empty");
    puppet->update(1e6);
    EXPECT_EQ(puppet->frame(), 0);
}

TEST_F(PuppetTest, mayBeDisposedByAnyoneItTells)
{
    const auto events = {Events::PUPPET_STARTED_ANIMATION, Events::PUPPET_COMPLETED_ANIMATION,
        Events::PUPPET_COMPLETED_ANIMATION_LOOP, Events::PUPPET_MARKER};
    const Ref<PuppetData> data = load(figure);
    for (const std::string_view type : events) {
        auto puppet = make<Puppet>(data);
        int told = 0;
        puppet->listen(type, unowned([&](Event&) {
            ++told;
            puppet->dispose();
        }));
        puppet->play("walk");
        for (int i = 0; i < 15; ++i)
            puppet->update(frame);
        EXPECT_EQ(told, 1) << type;
        EXPECT_FALSE(puppet->puppetReady());
    }
    for (const auto member :
        {&PuppetCallbacks::onStart, &PuppetCallbacks::onLoop, &PuppetCallbacks::onHold, &PuppetCallbacks::onComplete}) {
        auto puppet = make<Puppet>(data);
        int told = 0;
        PuppetCallbacks callbacks;
        callbacks.*member = unowned([&] {
            ++told;
            puppet->dispose();
        });
        puppet->play("wait", callbacks);
        for (int i = 0; i < 20; ++i)
            puppet->update(frame);
        puppet->queue("walk");
        for (int i = 0; i < 50; ++i)
            puppet->update(frame);
        EXPECT_EQ(told, 1);
        EXPECT_EQ(puppet->getComponent("hat"), nullptr);
    }
}

TEST_F(PuppetTest, partsKeepWhatTheGamePutIntoThemWhateverPlays)
{
    auto puppet = make<Puppet>(load(figure), Callback<>(), "wave");
    puppet->play("wave");
    const auto hand = puppet->getComponent<ContainerComponent>("hand");
    auto bread = make<SpriteBase>();
    hand->addChild(bread);
    EXPECT_EQ(hand->position(), (Point{50, 60}));

    puppet->play("walk");
    EXPECT_FALSE(hand->parent());
    EXPECT_TRUE(puppet->getComponent("foot")) << "Built when it is needed.";
    puppet->play("wave");
    EXPECT_EQ(puppet->getComponent("hand"), hand);
    EXPECT_EQ(bread->parent(), hand);
    EXPECT_TRUE(hand->visible());

    puppet->play("walk");
    puppet->finalize();
    EXPECT_TRUE(hand->isDisposed());
    puppet->play("wave");
    EXPECT_NE(puppet->getComponent("hand"), hand);
    EXPECT_TRUE(puppet->getComponent("hand")->visible());

    const Ref<DisplayObject> hidden = puppet->getComponent("foot");
    puppet->dispose();
    EXPECT_TRUE(hidden->isDisposed()) << "Also those that are not shown.";
}

TEST_F(PuppetTest, startsWithThePartsOfTheAnimationsItIsPreparedFor)
{
    const Ref<PuppetData> data = load(figure);
    data->optimizeComponentsBasedOnAnimationFrame("still");
    auto puppet = make<Puppet>(data);
    EXPECT_TRUE(puppet->getComponent("foot")) << "Of the first animation.";
    EXPECT_FALSE(puppet->getComponent("hand"));
    puppet->play("wave");
    EXPECT_TRUE(puppet->getComponent("hand")) << "Built when it is needed.";
    EXPECT_TRUE(make<Puppet>(data)->getComponent("hand")) << "Only the next puppet is built so.";
}

TEST_F(PuppetTest, takesItsLooksFromAnotherMap)
{
    auto puppet = make<Puppet>(load(figure));
    const PuppetFile disguise{.key = "disguise",
        .components = {{"hat", PuppetFile::pixel}, {"foot", PuppetFile::container}, {"beard", PuppetFile::pixel}}};
    const Ref<AnimationComponentMap> looks = load(disguise)->componentMap();
    OrderedMap<std::string> onlyTheHat;
    onlyTheHat.set("on the head", "hat");
    puppet->applyComponentMapByMap(*looks, onlyTheHat);
    EXPECT_TRUE(puppet->getComponent<PixelComponent>("hat"));
    EXPECT_TRUE(puppet->getComponent<PixelComponent>("foot"));
    puppet->applyComponentMap(*looks);
    EXPECT_TRUE(puppet->getComponent<ContainerComponent>("foot"));
    EXPECT_FALSE(puppet->getComponent("beard")->parent()) << "No animation has one.";
}

TEST_F(PuppetTest, showsDevelopersOneFrameOfOneAnimation)
{
    auto puppet = make<Puppet>(load(figure));
    puppet->setDebugAnimation("walk");
    puppet->setDebugFrame(5);
    puppet->play("wave");
    EXPECT_EQ(puppet->currentAnimation(), "walk");
    EXPECT_EQ(puppet->getComponent<PixelComponent>("foot")->layer(), 0);
    puppet->setDebugFrame(-1);
    puppet->update(frame);
    EXPECT_EQ(puppet->getComponent<PixelComponent>("foot")->layer(), 2);
}

TEST_F(PuppetTest, drawsHigherLayersInFrontAndTheGamesOwnOnTop)
{
    auto puppet = make<Puppet>(load(figure));
    auto own = make<SpriteBase>();
    puppet->addChild(own);
    const auto order = [&] {
        return concat({puppet->getChildIndex(*puppet->getComponent("hat")),
            puppet->getChildIndex(*puppet->getComponent("foot")), puppet->getChildIndex(*own)});
    };
    EXPECT_EQ(order(), "012");
    puppet->update(6 * frame);
    EXPECT_EQ(order(), "102");
}

TEST_F(PuppetTest, replacedPartsShowEvenInAStillPicture)
{
    auto puppet = make<Puppet>(load(figure));
    puppet->play("still");
    puppet->update(frame);
    const Ref<DisplayObject> old = puppet->getComponent("hat");
    auto cap = make<ContainerComponent>();
    puppet->replaceComponent("hat", cap);
    EXPECT_TRUE(old->isDisposed());
    EXPECT_FALSE(cap->visible());
    puppet->update(frame);
    EXPECT_TRUE(cap->visible());
    puppet->removeComponent("hat");
    EXPECT_TRUE(cap->isDisposed());
    puppet->update(frame);
}

TEST_F(PuppetTest, aPuppetInAPuppetShowsTheFrameItIsTold)
{
    load(figure);
    const PuppetFile bus{.key = "bus",
        .animations = {{.name = "drive",
            .tracks = {{"driver", {{.colorMultiplier = 0x80FFFFFF, .userData = 7}, {.frame = 5, .hidden = true}}}}}},
        .components = {{"driver", PuppetFile::slavePuppet, "figure"}}};
    auto puppet = make<Puppet>(load(bus));
    const auto driver = puppet->getComponent<SlavePuppetComponent>("driver");
    EXPECT_EQ(driver->frame(), 7);
    EXPECT_NEAR(driver->alpha(), 0.5, 0.01);
    puppet->update(frame);
    EXPECT_EQ(driver->frame(), 7);
    puppet->update(5 * frame);
    EXPECT_FALSE(driver->visible());
}

TEST_F(PuppetTest, aRingOfPuppetsEndsWithAnEmptyPart)
{
    const auto holding = [](const std::string& key, const std::string& other) {
        return PuppetFile{.key = key,
            .animations = {{.name = "be", .tracks = {{"inner"}}}},
            .components = {{"inner", PuppetFile::slavePuppet, other}}};
    };
    load(holding("egg", "hen"));
    LogRecorder log;
    auto puppet = make<Puppet>(load(holding("hen", "egg")));
    EXPECT_TRUE(log.has("The puppet \"hen\" cannot hold itself: left out in \"egg\"."));
    EXPECT_TRUE(puppet->getComponent<Puppet>("inner")->getComponent<ContainerComponent>("inner"));
}

TEST_F(PuppetTest, framesPlaceAndColourAPictureAndLeaveItsTint)
{
    addTexture("coin", 100, 40);
    auto sprite = make<SpriteComponent>(AssetManager::instance()->getTexture("coin"), Point{0.5, 0.5});
    AnimationFrame keyframe{.layer = 3, .hidden = false, .matrix = SharedMatrix::of({1, 0, 0, 1, 10, 20})};
    keyframe.colorMultiplier = 0x80FF0000;
    keyframe.colorOffset = 0x00102030;
    sprite->setColor(0x00FF00);
    sprite->applyFrame(&keyframe);
    EXPECT_EQ(sprite->bounds(), (Rectangle{-40, 0, 100, 40}));
    EXPECT_EQ(sprite->color(), 0x00FF00u);
    EXPECT_EQ(sprite->colorMultiplier(), 0x80FF0000);
    EXPECT_EQ(sprite->colorOffset(), 0x102030u);

    keyframe.hidden = true;
    keyframe.layer = 9;
    sprite->applyFrame(&keyframe);
    EXPECT_FALSE(sprite->visible());
    EXPECT_EQ(sprite->layer(), 3);
}

TEST_F(PuppetTest, picturesCanBeMadeByTheirClassName)
{
    addTexture("coin", 100, 40);
    const Value texture = AssetManager::instance()->getTexture("coin").get();
    const Value arguments = Value::list({texture, Value::record({{"x", 1}, {"y", 0.5}}), "money"});
    const auto sprite = ObjectConstructor::instance()->createFromName<SpriteComponent>(
        "com.zezuzudedodoruvazu.corvex.ui.puppeteer.components.SpriteComponent", arguments);
    EXPECT_EQ(sprite->tag(), "money");
    const AnimationFrame keyframe{.hidden = false};
    sprite->applyFrame(&keyframe);
    EXPECT_EQ(sprite->bounds(), (Rectangle{-100, -20, 100, 40}));
}

TEST_F(PuppetTest, tintsTheWholeScreenWhereverItStands)
{
    const PuppetFile flash{.key = "flash",
        .animations = {{.name = "red", .tracks = {{"tint", {{.colorMultiplier = 0, .colorOffset = 0x80FF0000}}}}}},
        .components = {{"tint", PuppetFile::screenTint}}};
    auto puppet = make<Puppet>(load(flash));
    puppet->setX(300);
    puppet->setScale(0.5);
    stage->addChild(puppet);
    puppet->update(frame);
    EXPECT_EQ(puppet->getBounds(nullptr), (Rectangle{0, 0, 800, 1280}));
}

TEST_F(PuppetTest, aLayoutShowsAFrameOfAnAnimation)
{
    load(figure);
    const Ref<SpriteBase> root = build(
        R"({"id": "root", "classType": "Sprite", "items": [{"id": "walker", "puppetDataName": "figure", "anim": "wave", "frame": 7,
            "classType": "PuppetSprite"}]})");
    const Ref<Puppet> puppet = root->requireLayoutItem<PuppetSprite>("walker")->puppet();
    EXPECT_EQ(puppet->currentAnimation(), "wave");
    EXPECT_EQ(puppet->frame(), 7);
}

// Loading

namespace {

struct PuppetLoadTest : PuppetTest {
    PuppetLoadTest()
    {
        device.resources->write("parts.png", device::encodePng({64, 32, std::vector<std::uint8_t>(8192)}));
        device.resources->write("parts.xml",
            "<TextureAtlas imagePath='parts.png'><SubTexture name='hat' x='0' y='0' width='8' height='8'/>"
            "</TextureAtlas>");
        pictured.components[0] = {"hat", PuppetFile::sprite, "hat"};
        pictured.requiredFiles = {"parts.xml", "parts.png"};
    }

    PuppetFile pictured = figure;
};

} // namespace

TEST_F(PuppetLoadTest, startsWhatWasAskedForWhenItsPicturesAreThere)
{
    bool isTold = false;
    auto puppet = make<Puppet>(load(pictured), Callback<>(unowned([&] { isTold = true; })));
    auto other = make<Puppet>(PuppetData::getPuppetData("figure"));
    record(puppet);
    EXPECT_EQ(puppet->currentAnimation(), "walk");
    puppet->play("wave");
    EXPECT_EQ(puppet->currentAnimation(), "wave");
    EXPECT_FALSE(puppet->puppetReady());
    EXPECT_EQ(takeStory(), "");

    other->dispose(); // Its load is not that of the first one.
    device.runUntil([&] { return isTold; });
    EXPECT_EQ(takeStory(), "started wave; ");
    EXPECT_EQ(puppet->getComponent<SpriteComponent>("hat")->texture()->width(), 8);

    EXPECT_TRUE(AssetManager::instance()->hasAtlas("parts.png"));
    puppet->dispose();
    EXPECT_FALSE(AssetManager::instance()->hasAtlas("parts.png")) << "The last puppet takes its pictures with it.";
}

TEST_F(PuppetLoadTest, aFileThatIsUnloadedTakesAllItsRecordsWithIt)
{
    device.resources->write("frog.pup", pictured.bytes());
    bool isLoaded = false;
    AssetManager::instance()->load(stage, {"frog.pup"}, {.onLoaded = unowned([&] { isLoaded = true; })});
    device.runUntil([&] { return isLoaded; });
    EXPECT_TRUE(PuppetData::getPuppetData("figure"));
    EXPECT_TRUE(StaticDataManager::instance()->hasStaticData<AnimationSet>("figure"));

    AssetManager::instance()->unloadAssets({"frog.pup"});
    EXPECT_FALSE(PuppetData::getPuppetData("figure"));
    EXPECT_FALSE(StaticDataManager::instance()->hasStaticData<AnimationSet>("figure"));
    EXPECT_FALSE(StaticDataManager::instance()->hasStaticData<AnimationComponentMap>("figure"));
}

TEST_F(PuppetLoadTest, saysWhenItsFilesCannotBeLoaded)
{
    pictured.requiredFiles = {"lost.png"};
    LogRecorder log;
    auto puppet = make<Puppet>(load(pictured));
    std::string error;
    puppet->listen(Events::PUPPET_LOAD_FAILED, unowned([&](Event& event) { error = toText(event.data()["error"]); }));
    device.runUntil([&] { return !error.empty(); });
    EXPECT_TRUE(error.starts_with("The puppet \"figure\" cannot be shown. lost.png: ")) << error;
    EXPECT_EQ(puppet->loadError(), error);
    EXPECT_TRUE(log.has(error));
}

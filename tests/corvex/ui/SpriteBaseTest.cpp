/*
 * Checks how a sprite takes its picture, finds its place from layout keys, and passes ticks and
 * culling on to its children. Most layout tests build a small tree from JSON, show it on a stage
 * of 800 × 1280 and compare positions worked out from two textures of known size. The later tests
 * call update() by hand, so time passes only as they say. After resize() the layout has to be
 * refreshed before positions are read.
 */
#include "corvex/ui/SpriteBase.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/layout/LayoutConstraints.h"
#include "stage/Image.h"
#include "stage/Tween.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct SpriteBaseTest : UiTest {
    SpriteBaseTest()
    {
        addTexture("small", 100, 50);
        addTexture("wide", 400, 60);
    }
    /// Puts it where screens are: on a container that is no sprite.
    Ref<SpriteBase> show(const Ref<SpriteBase>& sprite)
    {
        stage->addChild(sprite);
        return sprite;
    }
};

} // namespace

TEST_F(SpriteBaseTest, standsOnWholePointsUnlessToldOtherwise)
{
    SpriteBase sprite;
    sprite.setX(2.5);
    sprite.setY(-2.5);
    // Halves round upwards, so 2.5 becomes 3 and -2.5 becomes -2.
    EXPECT_EQ(sprite.position(), (Point{3, -2}));
    sprite.setSnapToPixels(false);
    sprite.setX(2.5);
    EXPECT_EQ(sprite.x(), 2.5);
    // Switching snapping on again also rounds the position that is already set.
    sprite.setSnapToPixels(true);
    EXPECT_EQ(sprite.x(), 3);
}

TEST_F(SpriteBaseTest, sizesItsPictureAndNotItsChildren)
{
    auto sprite = make<SpriteBase>("small");
    auto child = make<SpriteBase>("small");
    sprite->addChild(child);
    // With a picture, the width goes to the picture and the scale stays 1, so children keep their
    // size.
    sprite->setWidth(300);
    EXPECT_EQ(sprite->scaleX(), 1);
    EXPECT_EQ(sprite->image()->width(), 300);
    EXPECT_EQ(child->width(), 100);

    child->clearImage();
    child->addChild(make<SpriteBase>("small"));
    // A width of 0 makes the scale 0. The next width must be worked out from the unscaled 100,
    // giving 50 / 100 = 0.5, because the scaled width is 0 by then.
    child->setWidth(0);
    child->setWidth(50);
    EXPECT_EQ(child->scaleX(), 0.5) << "Without a picture of its own it scales, and comes back from nothing.";
}

TEST_F(SpriteBaseTest, keepsFlipsAndThePivotWithANewPicture)
{
    auto sprite = make<SpriteBase>("small");
    sprite->setHFlip(true);
    sprite->setPivotXPercent(0.5);
    sprite->setImage("wide");
    // The pivot is kept as a share and worked out again for the new picture: half of 400 is 200.
    EXPECT_EQ(sprite->pivotX(), 200);
    EXPECT_EQ(sprite->image()->scaleX(), -1);
    // A flip is a scale of -1, which alone would put the picture to the left of 0. The bounds show
    // that it is moved back by its width.
    EXPECT_EQ(sprite->image()->bounds(), (Rectangle{0, 0, 400, 60}));
    sprite->setHFlip(false);
    EXPECT_EQ(sprite->image()->bounds(), (Rectangle{0, 0, 400, 60}));
}

TEST_F(SpriteBaseTest, hasAPivotWhileItGrowsFromNothing)
{
    auto sprite = make<SpriteBase>("small");
    // The pivot must come from the unscaled width, 100 × 0.5 = 50. The scaled width would give 0.
    sprite->setScale(0);
    sprite->setPivotXPercent(0.5);
    EXPECT_EQ(sprite->pivotX(), 50);
}

TEST_F(SpriteBaseTest, holdsOneReferenceToItsPicture)
{
    Ref<AssetReference> reference = AssetManager::instance()->getAssetReference("small");
    auto sprite = make<SpriteBase>("small");
    // One count belongs to the test's own reference and one to the sprite. Changing the picture or
    // disposing the sprite must give the sprite's count back.
    EXPECT_EQ(reference->count(), 2);
    sprite->setImage("wide");
    EXPECT_EQ(reference->count(), 1);
    sprite->setImage("small");
    sprite->dispose();
    EXPECT_EQ(reference->count(), 1);
    try {
        make<SpriteBase>()->setImage("missing");
        FAIL();
    } catch (const Error& error) {
        EXPECT_EQ(error.number(), 10000);
    }
}

TEST_F(SpriteBaseTest, findsItsLayoutItemsByPaths)
{
    Ref<SpriteBase> root = build(R"({"classType": "Sprite", "id": "root", "items": [
        {"classType": "Sprite", "id": "panel", "items": [{"classType": "Sprite", "id": "icon"}]}]})");
    // A path starts below the root and names each level, so "icon" alone finds nothing. The item's
    // name is its id with "widget_" in front.
    EXPECT_EQ(root->getLayoutItem("panel.icon")->name(), "widget_icon");
    EXPECT_FALSE(root->getLayoutItem("icon"));
    try {
        // Unlike getLayoutItem(), which returns an empty reference, this throws when the item is
        // missing.
        root->requireLayoutItem<SpriteBase>("panel.button");
        FAIL();
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), "The item \"panel.button\" is missing in \"widget_root\" of layout \"test\".");
    }
}

// The keys are a piece of JSON that is pasted into the item's record, so they need commas between
// them but none at the ends.
struct PlaceCase {
    const char* name;
    const char* keys;
    Point place;
};
class ItemOnStage : public SpriteBaseTest, public testing::WithParamInterface<PlaceCase> {};

/// A root with a picture of 400 × 60 at 0, 0, and in it an item with one of 100 × 50.
TEST_P(ItemOnStage, isPlacedByItsKeys)
{
    Ref<SpriteBase> root = show(build(concat(
        {R"({"classType": "Sprite", "id": "root", "asset": "wide", "items": [{"classType": "Sprite", "id": "item",
        "asset": "small", )",
            GetParam().keys, "}]}"})));
    EXPECT_EQ(root->findLayoutItem<SpriteBase>("item")->position(), GetParam().place);
}

// Plain positions are rounded down: 7.9 gives 7 and -0.5 gives -1. Centring gives (400 - 100) / 2
// = 150, and a pivot of 50 moves the right edge's 300 to 350. Offsets lose their fraction before
// they are added: 50% of 60 is 30, and -2.7 counts as -2, which makes 28. On the stage, 800 - 100
// = 700 and 40.078125% of 1280 is 513. An offset without a constraint is added to y in each of two
// passes, hence 120.
INSTANTIATE_TEST_SUITE_P(Keys, ItemOnStage,
    testing::Values(                                         //
        PlaceCase{"own", R"("x": 7.9, "y": -0.5)", {7, -1}}, //
        PlaceCase{"centered", R"("hAlign": "center", "vAlign": "bottom")", {150, 10}},
        PlaceCase{"alignedInCapitals", R"("hAlign": "Center")", {0, 0}},
        PlaceCase{"withAPivot", R"("pivotXPercent": 0.5, "hAlign": "right")", {350, 0}},
        PlaceCase{"byPercent", R"("percentX": 50, "percentY": 50, "offsetX": 2.7, "offsetY": -2.7)", {202, 28}},
        PlaceCase{"alignmentBeatsPercent", R"("percentX": 50, "hAlign": "left")", {0, 0}},
        PlaceCase{"zeroIsNoConstraint", R"("x": 5, "percentX": 0, "hAlign": "", "offsetX": 0)", {5, 0}},
        PlaceCase{"onTheStage", R"("useScreenSpace": true, "hAlign": "right", "percentY": 40.078125)", {700, 513}},
        PlaceCase{"offsetAlone", R"("y": 100, "offsetY": 10)", {0, 120}}),
    [](const auto& test) { return test.param.name; });

TEST_F(SpriteBaseTest, addsALoneOffsetWithEachRefresh)
{
    Ref<SpriteBase> root = show(build(R"({"classType": "Sprite", "id": "root", "items": [
        {"classType": "Sprite", "id": "item", "y": 100, "offsetY": 10}]})"));
    // The item stands at 120 once it is shown, and this refresh adds another 10.
    root->refreshLayout();
    EXPECT_EQ(root->getLayoutItem("item")->y(), 130);
}

TEST_F(SpriteBaseTest, measuresOnlyWhatIsFixed)
{
    Ref<SpriteBase> root = show(build(R"({"classType": "Sprite", "id": "root", "asset": "wide", "items": [
        {"classType": "Sprite", "id": "item", "asset": "small", "percentX": 100}]})"));
    // 100% of the root's fixed width puts the item at 400, so it reaches to 500. It is left out of
    // the fixed bounds, or its own place would change the width that the place is worked out from.
    EXPECT_EQ(root->getLayoutItem("item")->x(), 400);
    EXPECT_EQ(root->fixedBounds().width, 400);
    EXPECT_EQ(root->width(), 500);
    root->setScaleX(0.5);
    EXPECT_EQ(root->fixedWidth(), 200);
}

TEST_F(SpriteBaseTest, placesWhatMeasuresTheStageBeforeWhatMeasuresTheParent)
{
    Ref<SpriteBase> root = show(build(R"({"classType": "Sprite", "id": "root", "items": [
        {"classType": "Sprite", "id": "first", "asset": "small", "useScreenSpace": true, "percentX": 50},
        {"classType": "Sprite", "id": "second", "asset": "small", "width": 50, "hAlign": "right"}]})"));
    // Half the stage is 400, so the first item ends at 500, and the second, 50 wide, is aligned to
    // that edge at 450. On a stage of 1000 the first ends at 600 and the second moves to 550.
    // Placed in the other order, the second would still use the old edge.
    EXPECT_EQ(root->getLayoutItem("first")->x(), 400);
    EXPECT_EQ(root->getLayoutItem("second")->x(), 450);
    resize(1000, 1280);
    root->refreshLayout();
    EXPECT_EQ(root->getLayoutItem("second")->x(), 550);
}

TEST_F(SpriteBaseTest, shrinksByWhatALowStageLacks)
{
    Ref<SpriteBase> root = show(build(R"({"classType": "Sprite", "id": "root", "items": [
        {"classType": "Sprite", "id": "item", "asset": "small", "shrinkingHeight": 400}]})"));
    // A height of 1200 lacks 80 of 1280, so 320 of the 400 remain, a scale of 0.8. A higher stage
    // does not enlarge the item, and the scale returns to 1 because it is worked out afresh each
    // time.
    for (const auto& [height, scale] : {std::pair{1280, 1.0}, {1200, 0.8}, {1412, 1.0}}) {
        resize(800, height);
        root->refreshLayout();
        EXPECT_DOUBLE_EQ(root->getLayoutItem("item")->scaleY(), scale) << height;
    }
}

TEST_F(SpriteBaseTest, saysWhichKeyIsMissing)
{
    struct Needy : SpriteBase {
        // Adds a key that the record below lacks, so setupFromLayout() must throw and name both
        // the sprite's id and the key.
        void getRequiredProps(std::vector<std::string>& props) const override { props.push_back("rows"); }
    };
    try {
        make<Needy>()->setupFromLayout(Value::record({{"id", "grid"}}));
        FAIL();
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), "Sprite grid is missing required paramater: rows");
    }
}

namespace {

/// Writes down when it is updated.
struct Teller : SpriteBase {
    // All tellers of a test write into one string held by reference, so it has to outlive them.
    Teller(std::string l, std::string& s) : label(std::move(l)), story(s) {}
    void onUpdateBeforeChildren(double millis) override
    {
        // Writes the label and an opening mark before the children are ticked, and the closing
        // mark follows after them, so the story shows the nesting.
        story += label + "<";
        SpriteBase::onUpdateBeforeChildren(millis);
        if (onUpdate)
            onUpdate();
    }
    void onUpdateAfterChildren(double millis) override
    {
        SpriteBase::onUpdateAfterChildren(millis);
        story += ">";
    }
    std::string label;
    std::string& story;
    std::function<void()> onUpdate;
};

} // namespace

TEST_F(SpriteBaseTest, ticksItsChildrenAlsoWhenTheyLeaveMeanwhile)
{
    std::string story;
    auto root = make<Teller>("r", story);
    auto plain = make<SpriteBase>();
    std::vector<Ref<Teller>> children;
    for (const char* name : {"a", "b", "c"})
        root->addChild(children.emplace_back(make<Teller>(name, story)));
    // The first child leaves during its own tick, while its parent is going through the children.
    // It must still get its closing mark, and "b" must not be skipped.
    children[0]->onUpdate = [&] { children[0]->removeFromParent(); };
    children[1]->addChild(make<Teller>("i", story));
    root->update(20);
    EXPECT_EQ(story, "r<a<>b<i<>>c<>>");

    story.clear();
    // A paused sprite holds back its whole branch, so "i" is silent along with "b".
    children[1]->setPaused(true);
    root->update(20);
    EXPECT_EQ(story, "r<c<>>");
}

TEST_F(SpriteBaseTest, callsLaterOnlyWhileItIsTicked)
{
    auto sprite = make<SpriteBase>();
    int calls = 0;
    // The delay is in seconds but update() counts milliseconds: 60 is too little for 0.1 s, and
    // 120 is enough. The 1000 that pass during the pause do not count.
    sprite->delayCall(0.1, unowned([&] { ++calls; }));
    sprite->setPaused(true);
    sprite->update(1000);
    sprite->setPaused(false);
    sprite->update(60);
    EXPECT_EQ(calls, 0);
    sprite->update(60);
    EXPECT_EQ(calls, 1);

    // Even a delay of 0 waits for the next tick, so disposing the sprite before that drops the
    // call.
    sprite->delayCall(0, unowned([&] { ++calls; }));
    sprite->dispose();
    sprite->update(1000);
    EXPECT_EQ(calls, 1);
}

TEST_F(SpriteBaseTest, cullsWhatLiesOutsideWithAllThatIsInIt)
{
    auto root = make<SpriteBase>();
    auto item = make<SpriteBase>("small");
    auto child = make<SpriteBase>();
    item->addChild(child);
    root->addChild(item);
    stage->addChild(root);
    item->setDoCull(true);
    // Touching the edge still counts as inside: at 800 the left side meets the stage's right edge,
    // and at -100 the right side of the 100 wide item meets 0. One point further it is culled. The
    // last step shows that it comes back.
    for (auto [x, isCulled] : {std::pair{800, false}, {801, true}, {-100, false}, {-101, true}, {0, false}}) {
        item->setX(x);
        // Culling is decided during the tick, so moving the item alone changes nothing yet.
        root->update(20);
        EXPECT_EQ(item->isCulled(), isCulled) << x;
        EXPECT_EQ(child->hasVisibleArea(), !isCulled) << x;
    }
}

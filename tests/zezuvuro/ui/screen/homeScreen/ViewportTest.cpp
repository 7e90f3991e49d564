#include "stage/WheelEvent.h"
#include "tests/support/MapWorld.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/TileBubble.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"
#include "zezuvuro/ui/widget/ProductReward.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

constexpr Point grass{560, 1000};

void turnWheel(MapWorld& world, double lines, Point pointer)
{
    stage::WheelEvent wheel(lines, pointer);
    world.stage()->hitTest(pointer)->dispatch(wheel);
}

} // namespace

TEST(FarmView, followsTheFingerAndGlidesOn)
{
    MapWorld world;
    const Ref<ZeIsometricTile> bakery = world.tile("bakery");
    const Point start = world.lookAt(bakery);
    const Point onTile = bakery->globalToLocal(start);
    world.hand().drag(start, start + Point{-100, 0}, 100);
    const double dragged = bakery->localToGlobal(onTile).x;
    EXPECT_NEAR(dragged, start.x - 100, 25);
    world.pass(0.1);
    EXPECT_LT(bakery->localToGlobal(onTile).x, dragged - 20);
}

TEST(FarmView, isDraggedAlsoFromWhereATapHasJustCollectedSomething)
{
    MapWorld world("level 7\nbuild mill\ngive stash wheatever 8\nstart mill 0\nwait 1h");
    world.pass(5); // The building's new level is revealed.
    const Point mill = world.lookAt(world.tile("mill"));
    world.hand().tap(mill);
    ASSERT_FALSE(world.player()->getContraption("mill")->isCompleted());
    world.pass(0.2);
    const double before = world.scroller()->panel()->y();
    world.hand().drag(mill, mill + Point{0, -150});
    EXPECT_LT(world.scroller()->panel()->y(), before - 100);
}

TEST(FarmView, zoomsAboutTheFingersAndThePointer)
{
    MapWorld world;
    const Ref<HomeScreenScrollingContainer> view = world.scroller();
    const Point onMap = view->globalToLocal(grass);
    const auto expectZoom = [&](double scale) {
        EXPECT_NEAR(view->zoom(), scale, 1e-6);
        EXPECT_LT(view->localToGlobal(onMap).distanceTo(grass), 6) << "at " << scale;
    };
    for (const double scale : {1.25, 1.5, 1.0}) {
        world.hand().doubleTap(grass);
        world.pass(0.6);
        expectZoom(scale);
    }
    turnWheel(world, 6, grass);
    expectZoom(1.15);
    turnWheel(world, 60, grass);
    expectZoom(1.5);
    world.picture("map_zoomed");
    turnWheel(world, -60, grass);
    expectZoom(1);
    {
        const Ref<Hold> noZoom = view->holdZoom();
        turnWheel(world, 6, grass);
        world.hand().doubleTap(grass);
        world.pass(0.6);
        expectZoom(1);
    }

    world.hand().pinch(world.lookAt(world.tile("bakery")), 60, 400, 400);
    EXPECT_NEAR(view->zoom(), 1.49, 1e-6) << "Both fingers began on a building.";
    EXPECT_FALSE(world.showsText("Unlocks at level"));
    world.pass(0.6);
    world.hand().doubleTap({400, 1100});
    world.pass(0.6);
    EXPECT_EQ(view->zoom(), 1);
}

TEST(FarmView, zoomsAlsoAtADoubleTapOnADecoration)
{
    MapWorld world("level 5\nplace bench -16 55");
    world.hand().doubleTap(world.lookAt(world.tile("bench")));
    world.pass(0.6);
    EXPECT_NEAR(world.scroller()->zoom(), 1.25, 1e-6);
}

TEST(FarmView, aPinchOpensNothingUnderTheFingerThatRests)
{
    MapWorld world;
    const Point thumb = world.lookAt(world.tile("jobBoard"));
    world.hand().press(thumb);
    world.hand().press(grass, 2);
    world.hand().moveTo(grass + Point{0, 60}, 2);
    world.hand().release(2);
    world.hand().release();
    world.pass(1);
    EXPECT_GT(world.scroller()->zoom(), 1);
    EXPECT_FALSE(world.shown<JobsScreen>());
}

TEST(FarmView, fitsPointsIntoABox)
{
    MapWorld world;
    const Ref<ZeIsometricTile> pasture = world.tile("pasture");
    const Point points[] = {{0, -50}, {300, 50}};
    world.scroller()->zoomToFit(points, pasture, Rectangle{100, 200, 600, 400});
    EXPECT_EQ(world.scroller()->zoom(), 2);
    EXPECT_EQ(pasture->localToGlobal({150, 0}), (Point{400, 400}));
}

TEST(FarmView, scrollsOnlyWhileItsSwitchIsOnAndNobodyHoldsIt)
{
    MapWorld world;
    const Ref<HomeScreenScrollingContainer> view = world.scroller();
    const auto scrolls = [&] {
        const Rectangle before = view->view();
        world.drag(grass, grass + Point{0, -60}, 0.5);
        return view->view() != before;
    };
    Ref<Hold> first = view->holdScrolling(), second = view->holdScrolling();
    first = nullptr;
    EXPECT_FALSE(scrolls());
    view->setScrollingEnabled(false);
    second = nullptr;
    EXPECT_FALSE(scrolls());
    view->setScrollingEnabled(true);
    EXPECT_TRUE(scrolls());
}

TEST(FarmView, fillsEveryWindowWithGroundAndReachesAllTheLand)
{
    MapWorld world;
    const Ref<HomeScreenScrollingContainer> scroller = world.scroller();
    const Ref<SpriteBase> map = scroller->panel();
    const Rectangle ground = scroller->getLayoutItem("bg")->getBounds(map);
    for (const auto& [width, height, zoom] : {std::tuple(1920, 1080, 1.0), {500, 1400, 1.5}, {800, 1280, 1}}) {
        SCOPED_TRACE(concat({width, " by ", height}));
        as<device::TestWindow>(world.device.window)->resize(width, height);
        world.pass(0.05);
        scroller->zoomAtOnce(zoom, {});
        const Ref<Stage> stage = world.stage();
        EXPECT_EQ(
            scroller->getBounds(stage), (Rectangle{0, 0, double(stage->stageWidth()), double(stage->stageHeight())}));
        EXPECT_TRUE(ground.contains(scroller->view()));

        for (const Ref<LandSegmentData>& land : allDefinitions<LandSegmentData>())
            for (const LandSegmentData::Area& area : land->coordinates)
                for (const int row : {area.row, area.row + area.rows})
                    for (const int column : {area.column, area.column + area.columns}) {
                        const Point corner{(row + column) * 50.0, (column - row) * 25.0};
                        scroller->centerOnPoint(corner, map, false);
                        EXPECT_TRUE(scroller->view().contains(corner)) << row << ", " << column;
                    }
        for (const double x : {-9000, 1500, 9000})
            for (const double y : {-9000, 1500, 9000}) {
                scroller->centerOnPoint({x, y}, map, false);
                EXPECT_TRUE(ground.contains(scroller->view())) << x << ", " << y;
            }
        EXPECT_LT(scroller->view().right() + scroller->view().bottom(), ground.right() + ground.bottom() - 300)
            << "The far corner has nothing but woods.";
    }
}

TEST(FarmView, opensWithNoBubbleBehindTheHud)
{
    for (const auto& [width, height] : {std::pair{800, 1280}, {1100, 1280}, {720, 1280}, {720, 1560}}) {
        SCOPED_TRACE(concat({width, " x ", height}));
        MapWorld world({.farm = R"(
            level 20
            give currency coins 5000
            give stash cow_muesli 1
            build pasture
            hire 4 pasture 0
            start pasture 0
            wait 3h)",
            .width = width,
            .height = height});
        world.pass(5); // The new pasture is revealed, and the map has scrolled there.
        world.restart();
        world.pass(1);
        std::vector<Ref<DisplayObject>> bubbles;
        for (const Ref<TileBubble>& bubble : world.allShown<TileBubble>())
            bubbles.push_back(bubble);
        bubbles.push_back(world.shown<ProductReward>()->getLayoutItem("bubble"));
        int seenPoints = 0;
        for (const Ref<DisplayObject>& bubble : bubbles) {
            const Rectangle place = bubble->getBounds(world.stage());
            for (const Point edge : {Point{0.5, 0.05}, {0.1, 0.4}, {0.9, 0.4}, {0.5, 0.9}}) {
                const Point point{place.x + edge.x * place.width, place.y + edge.y * place.height};
                if (!ScreenManager::instance()->bounds().contains(point))
                    continue;
                ++seenPoints;
                EXPECT_FALSE(Hud::current()->contains(*world.stage()->hitTest(point)))
                    << bubble->parent()->name() << " at " << point.x << ", " << point.y;
            }
        }
        EXPECT_GT(seenPoints, 8);
    }
}

TEST(TileBubble, shrinksAwayAfterItWasHidden)
{
    MapWorld world;
    const Ref<TileBubble> bubble = world.shown<TileBubble>();
    ASSERT_TRUE(bubble);
    const Ref<Container> parent = bubble->parent();
    const int children = parent->numChildren();
    bubble->setVisible(false);
    EXPECT_EQ(parent->numChildren(), children + 1);
    world.pass(0.2);
    EXPECT_EQ(parent->numChildren(), children);

    bubble->setVisible(true);
    bubble->setVisible(false);
    bubble->setVisible(true);
    EXPECT_EQ(parent->numChildren(), children) << "It is there again.";
}

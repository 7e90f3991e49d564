#include "stage/DragDrop.h"

#include "base/Error.h"
#include "base/Text.h"
#include "stage/Quad.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

using namespace stage;

namespace {

/// A pot at 0, 0 and a shelf at 200, 0, both 100 by 100. A touch on the pot drags a seed that the shelf takes.
struct Garden : Object {
    void onConstruct() override
    {
        shelf->setX(200);
        stage->addChild(pot);
        stage->addChild(shelf);
        pot->listen(TouchEvent::touched, {this, [this](Event& event) {
                                              auto touch = static_cast<TouchEvent&>(event).touch(*pot);
                                              if (touch->phase() == TouchPhase::began)
                                                  stage->dragDrop()->start(pot, touch, seed, icon, {-5, 0});
                                              else if (touch->phase() == TouchPhase::ended)
                                                  log += touch->isCancelled() ? "released " : "tapped ";
                                          }});
        for (const char* type : {DragEvent::dragStart, DragEvent::dragComplete})
            pot->listen(type, method<&Garden::onDrag>(this));
        for (const char* type : {DragEvent::dragEnter, DragEvent::dragExit, DragEvent::dragDrop})
            shelf->listen(type, method<&Garden::onDrag>(this));
    }
    void onDrag(Event& event)
    {
        auto& drag = static_cast<DragEvent&>(event);
        EXPECT_EQ(drag.data()["seed"], Value("basil"));
        log += concat({event.type().text(), drag.isDropped() ? "! " : " "});
        if (event.type() == DragEvent::dragEnter && takesSeeds)
            drag.accept();
    }

    void finger(TouchInput::Kind kind, double x, double y = 50)
    {
        stage->addInput({kind, 0, {x, y}, 0});
        stage->deliverTouches();
        stage->announceFrame(0.02);
    }
    void press() { finger(TouchInput::Kind::down, 50); }
    void moveTo(double x) { finger(TouchInput::Kind::move, x); }
    void liftAt(double x) { finger(TouchInput::Kind::up, x); }

    Ref<Stage> stage = make<Stage>(400, 400);
    Ref<Quad> pot = make<Quad>(100, 100);
    Ref<Quad> shelf = make<Quad>(100, 100);
    Ref<Quad> icon = make<Quad>(20, 20);
    Value seed = Value::record({{"seed", "basil"}});
    bool takesSeeds = true;
    std::string log;
};

} // namespace

TEST(DragDrop, dropsOnATargetThatAccepts)
{
    auto garden = make<Garden>();
    garden->press();
    garden->moveTo(52);
    EXPECT_EQ(garden->log, "") << "a finger that trembles drags nothing";
    EXPECT_TRUE(garden->stage->dragDrop()->isDragging());
    garden->moveTo(80);
    EXPECT_EQ(garden->log, "released dragStart ");
    EXPECT_EQ(garden->icon->localToGlobal({}), (Point{75, 50}));
    garden->moveTo(250);
    garden->liftAt(260);
    EXPECT_EQ(garden->log, "released dragStart dragEnter dragDrop! dragComplete! ");
    EXPECT_FALSE(garden->stage->dragDrop()->isDragging());
    EXPECT_FALSE(garden->icon->parent());
}

TEST(DragDrop, leavesATapAlone)
{
    auto garden = make<Garden>();
    garden->press();
    garden->liftAt(51);
    EXPECT_EQ(garden->log, "tapped dragComplete ");
}

struct MissedDrop {
    std::string name;
    void (*act)(Garden& garden);
    std::string log;
};
class DragDropMissed : public testing::TestWithParam<MissedDrop> {};

TEST_P(DragDropMissed, endsAsNotDropped)
{
    auto garden = make<Garden>();
    garden->press();
    garden->moveTo(250);
    garden->log.clear();
    GetParam().act(*garden);
    EXPECT_EQ(garden->log, GetParam().log);
    EXPECT_FALSE(garden->stage->dragDrop()->isDragging());
    EXPECT_EQ(garden->stage->numChildren(), 2) << "nothing stays above the others";
}

INSTANTIATE_TEST_SUITE_P(Ways, DragDropMissed,
    testing::Values(MissedDrop{"besideTheTarget", [](Garden& garden) { garden.liftAt(150); }, "dragExit dragComplete "},
        MissedDrop{"cancelled", [](Garden& garden) { garden.stage->dragDrop()->cancel(); }, "dragExit dragComplete "},
        MissedDrop{"touchCancelled", [](Garden& garden) { garden.stage->cancelTouches(); }, "dragExit dragComplete "},
        MissedDrop{"refused",
            [](Garden& garden) {
                garden.takesSeeds = false;
                garden.moveTo(150);
                garden.moveTo(250);
                garden.liftAt(250);
            },
            "dragExit dragEnter dragExit dragComplete "}),
    [](const auto& test) { return test.param.name; });

TEST(DragDrop, endsWithItsSource)
{
    auto garden = make<Garden>();
    garden->press();
    garden->moveTo(250);
    garden->log.clear();
    garden->pot->dispose();
    garden->stage->announceFrame(0.02);
    EXPECT_EQ(garden->log, "dragExit ");
    garden->liftAt(250);
    EXPECT_EQ(garden->log, "dragExit ");
}

TEST(DragDrop, givesTheAvatarBackToItsParentWhereItWasLetGo)
{
    auto garden = make<Garden>();
    auto basket = make<Container>();
    basket->setX(30);
    basket->setScale(2);
    garden->stage->addChildAt(basket, 0);
    basket->addChild(garden->icon);
    basket->addChild(make<Quad>(5, 5));

    garden->press();
    garden->moveTo(155);
    EXPECT_NE(garden->icon->parent(), basket);
    garden->liftAt(155);
    EXPECT_EQ(basket->getChildIndex(*garden->icon), 0);
    EXPECT_EQ(garden->icon->localToGlobal({}), (Point{150, 50}));
    EXPECT_TRUE(garden->icon->touchable());
}

TEST(DragDrop, mayBeCancelledByWhoeverHearsOfIt)
{
    for (const char* type : {DragEvent::dragStart, DragEvent::dragEnter, DragEvent::dragExit, DragEvent::dragDrop}) {
        auto garden = make<Garden>();
        auto cancel = [&] { garden->stage->dragDrop()->cancel(); };
        garden->pot->listen(type, {garden, cancel});
        garden->shelf->listen(type, {garden, cancel});
        garden->press();
        garden->moveTo(250);
        garden->moveTo(150);
        garden->moveTo(250);
        garden->liftAt(250);
        std::size_t first = garden->log.find("dragComplete");
        EXPECT_NE(first, std::string::npos) << type;
        EXPECT_EQ(garden->log.find("dragComplete", first + 1), std::string::npos) << type;
    }
}

TEST(DragDrop, endsForItsSourceWhenATargetFails)
{
    struct Reporter : FailureReporter {
        void onFailure(const Error& error) override { message = error.message(); }
        std::string message;
    } reporter;
    auto garden = make<Garden>();
    garden->shelf->listen(DragEvent::dragDrop, unowned([] { throw Error("The shelf is full."); }));
    garden->press();
    garden->moveTo(250);
    garden->liftAt(250);
    EXPECT_EQ(reporter.message, "The shelf is full.");
    EXPECT_TRUE(garden->log.ends_with("dragComplete! "));
}

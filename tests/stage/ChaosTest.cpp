#include "stage/Quad.h"
#include "stage/Stage.h"
#include "tests/support/FailureRecorder.h"

#include <gtest/gtest.h>
#include <random>

namespace stage {
namespace {

/// Objects whose listeners do the worst that a game can do while it is being told something: they remove, dispose and
/// move each other, end and capture touches, or fail.
class Chaos {
public:
    explicit Chaos(unsigned seed) : _random(seed) { fill(); }

    void fill()
    {
        while (objects.size() < 12)
            guard([&] { addObject(); });
    }

    void addObject()
    {
        const Ref<DisplayObject> object = chance(3) ? Ref<DisplayObject>(make<Container>()) : make<Quad>(60, 60);
        object->setX(double(pick(200)));
        object->setY(double(pick(200)));
        for (const char* type : {TouchEvent::touched, DisplayObject::addedToStage, DisplayObject::enterFrame})
            object->listen(type, unowned([this](Event& event) { misbehave(event); }));
        const Ref<Container> place = parent();
        objects.push_back(object);
        place->addChild(object);
    }

    void misbehave(Event& event)
    {
        const Ref<DisplayObject> victim = chance(2) ? as<DisplayObject>(event.target()) : objects[pick(objects.size())];
        switch (pick(12)) {
        case 0: victim->removeFromParent(); break;
        case 1: victim->removeFromParent(Then::dispose); break;
        case 2: victim->dispose(); break;
        case 3: moveTo(parent(), victim); break;
        case 4: victim->unlistenAll(); break;
        case 5: stage->cancelTouches(); break;
        case 6:
            if (auto* touches = dynamic_cast<TouchEvent*>(&event); touches && !touches->touches().empty())
                stage->captureTouch(*touches->touches()[pick(touches->touches().size())], *victim);
            break;
        case 7:
            if (auto* touches = dynamic_cast<TouchEvent*>(&event); touches && !touches->touches().empty() && chance(3))
                stage->passTouch(*touches->touches()[0], *victim);
            break;
        case 8: throw Error("A listener fails.");
        case 9: event.stopPropagation(); break;
        default: break;
        }
    }

    void act()
    {
        millis += 16;
        for (int finger = 1; finger <= 3; ++finger)
            stage->addInput(
                {static_cast<TouchInput::Kind>(pick(4)), finger, {double(pick(250)), double(pick(250))}, millis});
        stage->deliverTouches();
        stage->announceFrame(0.016);
        std::erase_if(objects, [](const auto& object) { return object->isDisposed(); });
        fill();
    }

    /// Every child knows its parent, and every object on the stage is found from the top.
    void check(const Ref<Container>& container)
    {
        for (int i = 0; i < container->numChildren(); ++i) {
            const Ref<DisplayObject> child = container->getChildAt(i);
            ASSERT_EQ(child->parent(), container);
            if (const auto inner = as<Container>(child))
                check(inner);
        }
    }

    const Ref<Stage> stage = make<Stage>();
    std::vector<Ref<DisplayObject>> objects;
    double millis = 0;

private:
    std::size_t pick(std::size_t count) { return std::uniform_int_distribution<std::size_t>(0, count - 1)(_random); }
    bool chance(std::size_t oneIn) { return pick(oneIn) == 0; }
    Ref<Container> parent()
    {
        const Ref<Container> found = objects.empty() ? nullptr : as<Container>(objects[pick(objects.size())]);
        return found && !found->isDisposed() ? found : stage;
    }
    void moveTo(const Ref<Container>& container, const Ref<DisplayObject>& object)
    {
        if (const auto group = as<Container>(object); !group || !group->contains(*container))
            container->addChild(object);
    }

    std::mt19937 _random;
};

TEST(Chaos, leavesTheTreeWhole)
{
    FailureRecorder failures; // There are many, and they are meant.
    ObjectWatch watch;
    for (unsigned seed = 1; seed <= 40; ++seed) {
        Chaos chaos(seed);
        for (int step = 0; step < 100; ++step) {
            chaos.act();
            chaos.check(chaos.stage);
        }
        chaos.stage->cancelTouches();
        EXPECT_EQ(chaos.stage->numTouches(), 0);
        for (const auto& object : chaos.objects)
            object->unlistenAll();
        chaos.stage->dispose();
    }
    EXPECT_EQ(watch.report(), "");
    EXPECT_GT(failures.messages.size(), 100u);
}

} // namespace
} // namespace stage

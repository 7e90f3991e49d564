#include "stage/Image.h"
#include "stage/Mesh.h"
#include "stage/Stage.h"

#include "base/Error.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <numbers>

namespace stage {
namespace {

using testing::ElementsAre;

constexpr double pi = std::numbers::pi;

void expectNear(const Rectangle& actual, const Rectangle& expected)
{
    EXPECT_NEAR(actual.x, expected.x, 1e-9);
    EXPECT_NEAR(actual.y, expected.y, 1e-9);
    EXPECT_NEAR(actual.width, expected.width, 1e-9);
    EXPECT_NEAR(actual.height, expected.height, 1e-9);
}

struct PlaceCase {
    std::string name;
    std::function<void(Quad&)> change;
    Rectangle bounds;
};

class Placing : public testing::TestWithParam<PlaceCase> {};

TEST_P(Placing, givesTheBoundsInTheParent)
{
    auto quad = make<Quad>(100, 40);
    GetParam().change(*quad);
    expectNear(quad->bounds(), GetParam().bounds);

    // The matrix says the same, and taking it over changes nothing that is seen.
    const Matrix matrix = quad->transformationMatrix();
    auto twin = make<Quad>(100, 40);
    twin->setTransformationMatrix(matrix);
    expectNear(twin->bounds(), GetParam().bounds);
    twin->setX(twin->x()); // Computes the matrix anew from its parts.
    const Matrix again = twin->transformationMatrix();
    expectNear({again.a, again.b, again.c, again.d}, {matrix.a, matrix.b, matrix.c, matrix.d});
}

INSTANTIATE_TEST_SUITE_P(Ways, Placing,
    testing::Values(PlaceCase{"untouched", [](Quad&) {}, {0, 0, 100, 40}},
        PlaceCase{"movedAndScaled",
            [](Quad& quad) {
                quad.setX(10);
                quad.setScaleX(2);
                quad.setScaleY(0.5);
            },
            {10, 0, 200, 20}},
        PlaceCase{"aboutItsPivot",
            [](Quad& quad) {
                quad.alignPivot();
                quad.setX(50);
                quad.setScale(2);
            },
            {-50, -40, 200, 80}},
        PlaceCase{"aQuarterTurn", [](Quad& quad) { quad.setRotation(pi / 2); }, {-40, 0, 40, 100}},
        PlaceCase{"mirrored", [](Quad& quad) { quad.setScaleX(-1); }, {-100, 0, 100, 40}},
        PlaceCase{"upsideDown", [](Quad& quad) { quad.setScaleY(-1); }, {0, -40, 100, 40}},
        PlaceCase{"skewed", [](Quad& quad) { quad.setSkewX(-pi / 4); },
            {0, 0, 100 + 40 * std::sin(pi / 4), 40 * std::cos(pi / 4)}}),
    [](const auto& given) { return given.param.name; });

TEST(DisplayObject, takesTheSizeItIsGivenAlsoAfterNone)
{
    auto panel = make<Container>();
    auto quad = make<Quad>(100, 40);
    panel->addChild(quad);
    panel->setScaleX(-1);

    panel->setWidth(0);
    EXPECT_EQ(panel->width(), 0);
    panel->setWidth(50);
    EXPECT_EQ(panel->width(), 50);
    EXPECT_EQ(panel->scaleX(), -0.5) << "It stays mirrored.";

    panel->setRotation(pi / 6);
    panel->setWidth(80);
    EXPECT_NEAR(panel->width(), 80, 1e-9);
    panel->setHeight(70);
    EXPECT_NEAR(panel->height(), 70, 1e-9);
}

TEST(DisplayObject, convertsBetweenAnyTwoObjects)
{
    auto top = make<Container>();
    auto left = make<Container>();
    auto right = make<Container>();
    auto quad = make<Quad>(10, 10);
    top->addChild(left);
    top->addChild(right);
    right->addChild(quad);
    left->setX(100);
    right->setX(30);
    right->setScale(2);
    quad->setY(5);

    expectNear(quad->getBounds(left), {-70, 10, 20, 20});
    expectNear(quad->getBounds(quad), {0, 0, 10, 10});
    EXPECT_EQ(quad->localToGlobal({1, 1}), (Point{32, 12}));
    EXPECT_EQ(quad->globalToLocal({32, 12}), (Point{1, 1}));
    expectNear(make<Quad>(1, 1)->getBounds(left), {-100, 0, 1, 1}); // Not in the tree: as if it lay at its top.
}

TEST(Container, countsAnEmptyOneAsAPoint)
{
    auto panel = make<Container>();
    panel->addChild(make<Quad>(10, 10));
    auto empty = make<Container>();
    empty->setX(50);
    empty->setY(-5);
    panel->addChild(empty);
    panel->getChildAt(0)->setVisible(false);
    expectNear(panel->bounds(), {0, -5, 50, 15});
}

/// Notes what reaches the operations that every change of children has to pass.
class WatchfulPanel : public Container {
public:
    Ref<DisplayObject> addChildAt(const Ref<DisplayObject>& child, int index) override
    {
        seen.push_back("+" + child->name());
        return Container::addChildAt(child, index);
    }
    Ref<DisplayObject> removeChildAt(int index, Then then = Then::keep) override
    {
        seen.push_back("-" + getChildAt(index)->name());
        return Container::removeChildAt(index, then);
    }
    std::vector<std::string> seen;
};

Ref<Quad> named(const std::string& name)
{
    auto quad = make<Quad>(10, 10);
    quad->setName(name);
    return quad;
}

std::string names(const Container& panel)
{
    std::string all;
    for (int i = 0; i < panel.numChildren(); ++i)
        all += panel.getChildAt(i)->name();
    return all;
}

TEST(Container, letsOneOperationSeeAllAdditionsAndOneAllRemovals)
{
    auto panel = make<WatchfulPanel>();
    auto other = make<Container>();
    auto a = named("a"), b = named("b"), c = named("c");
    panel->addChild(a);
    panel->addChild(b);
    panel->addChildAt(c, 0);
    EXPECT_EQ(names(*panel), "cab");
    panel->addChild(c); // Moves.
    EXPECT_EQ(names(*panel), "abc");
    other->addChild(a); // Leaves its parent first.
    b->removeFromParent(Then::dispose);
    panel->removeChildren();
    EXPECT_THAT(panel->seen, ElementsAre("+a", "+b", "+c", "+c", "-a", "-b", "-c"));
    EXPECT_TRUE(b->isDisposed());
    EXPECT_EQ(panel->removeChild(*a), nullptr);
    EXPECT_EQ(a->parent(), other);
    EXPECT_THROW(panel->getChildAt(0), Error);
    EXPECT_THROW(panel->addChildAt(a, 1), Error);
    EXPECT_THROW(panel->addChild(panel), Error);
}

/// Like a scroller: what is added goes to a panel inside.
class Wrapper : public Container {
public:
    Ref<DisplayObject> addChildAt(const Ref<DisplayObject>& child, int index) override
    {
        return inner->addChildAt(child, index);
    }
    Ref<DisplayObject> removeChild(DisplayObject& child, Then then = Then::keep) override
    {
        return inner->removeChild(child, then);
    }
    Ref<DisplayObject> removeChildAt(int index, Then then = Then::keep) override
    {
        return inner->removeChildAt(index, then);
    }
    int numChildren() const override { return inner->numChildren(); }

    const Ref<Container> inner = make<Container>();

protected:
    void onConstruct() override { Container::addChildAt(inner, 0); }
};

TEST(Container, canSendItsChildrenElsewhere)
{
    auto wrapper = make<Wrapper>();
    auto quad = make<Quad>(10, 10);
    wrapper->addChild(quad);
    EXPECT_EQ(quad->parent(), wrapper->inner);
    EXPECT_EQ(wrapper->bounds().width, 10);
    EXPECT_EQ(wrapper->hitTest({5, 5}), quad);

    wrapper->inner->removeFromParent();
    EXPECT_EQ(wrapper->inner->parent(), nullptr);
    wrapper->addChild(quad);
    wrapper->dispose();
    EXPECT_FALSE(quad->isDisposed()) << "The panel was no longer part of it.";
}

TEST(Container, keepsTheOrderOfEqualsAndLosesNobodyToABadOrder)
{
    auto panel = make<Container>();
    for (const char* name : {"d", "a", "c", "b", "A"})
        panel->addChild(named(name));
    const auto byLetter = [](DisplayObject& a, DisplayObject& b) {
        // "*" equals all others, though they differ among each other.
        return a.name() == "*" || b.name() == "*" ? 0 : (a.name()[0] | 32) - (b.name()[0] | 32);
    };
    panel->sortChildren(byLetter);
    EXPECT_EQ(names(*panel), "aAbcd");
    panel->addChildAt(named("*"), 2);
    panel->addChildAt(named("e"), 0);
    panel->sortChildren(byLetter);
    std::string all = names(*panel);
    std::ranges::sort(all);
    EXPECT_EQ(all, "*Aabcde");
}

TEST(Container, announcesTheArrivalOnTheStageFromTheTopDown)
{
    auto stage = make<Stage>();
    auto panel = make<Container>(), inner = make<Container>();
    auto first = named("first"), second = named("second"), late = named("late");
    std::vector<std::string> arrived;
    const auto listen = [&](const Ref<DisplayObject>& object, const std::string& name) {
        object->listen(DisplayObject::addedToStage, unowned([&arrived, name] { arrived.push_back(name); }));
    };
    listen(panel, "panel");
    listen(inner, "inner");
    listen(first, "first");
    listen(second, "second");
    listen(late, "late");
    inner->listen(DisplayObject::addedToStage, unowned([&] { inner->addChild(late); }));
    first->listen(DisplayObject::addedToStage, unowned([&] { second->removeFromParent(); }));

    panel->addChild(inner);
    inner->addChild(first);
    panel->addChild(second);
    EXPECT_TRUE(arrived.empty());
    stage->addChild(panel);
    EXPECT_THAT(arrived, ElementsAre("panel", "inner", "late", "first"));
    EXPECT_EQ(first->stage(), stage);
    EXPECT_EQ(second->stage(), nullptr);
}

TEST(Container, survivesWhateverItsChildrenDoWhenItEnds)
{
    ObjectWatch watch;
    {
        auto panel = make<Container>();
        auto a = named("a"), b = named("b"), c = named("c");
        for (const auto& child : {a, b, c})
            panel->addChild(child);
        struct Ender : Container {
            void onDispose() override
            {
                callback();
                Container::onDispose();
            }
            std::function<void()> callback;
        };
        auto ender = make<Ender>();
        ender->callback = [&] {
            b->removeFromParent();
            panel->addChild(named("new"));
            panel->dispose();
        };
        panel->addChild(ender);
        panel->dispose();
        EXPECT_TRUE(a->isDisposed() && c->isDisposed() && !b->isDisposed());
        EXPECT_EQ(panel->numChildren(), 0);
    }
    EXPECT_EQ(watch.report(), "");
}

TEST(HitTest, findsTheTopmostThatTakesTouches)
{
    auto panel = make<Container>();
    auto below = make<Quad>(100, 100), above = make<Quad>(50, 50);
    auto group = make<Container>();
    panel->addChild(below);
    panel->addChild(group);
    group->addChild(above);
    group->setX(20);

    EXPECT_EQ(panel->hitTest({30, 10}), above);
    EXPECT_EQ(panel->hitTest({10, 10}), below);
    EXPECT_EQ(panel->hitTest({100, 10}), nullptr) << "The right edge is outside.";
    above->setAlpha(0);
    EXPECT_EQ(panel->hitTest({30, 10}), above) << "What is only transparent shields.";
    EXPECT_EQ(panel->hitTestWithout(*group, {30, 10}), below);
    EXPECT_EQ(panel->hitTest({30, 10}), above);
    group->setTouchable(false);
    EXPECT_EQ(panel->hitTest({30, 10}), below);
    group->setTouchable(true);
    group->setMask(make<Quad>(10, 10));
    EXPECT_EQ(panel->hitTest({25, 5}), above);
    EXPECT_EQ(panel->hitTest({35, 5}), below);
    group->setVisible(false);
    EXPECT_EQ(panel->hitTest({25, 5}), below);
}

TEST(HitTest, followsTheTrianglesOfAMesh)
{
    auto mesh = make<Mesh>();
    mesh->addTriangle({0, 0}, {100, 0}, {0, 100});
    EXPECT_EQ(mesh->hitTest({10, 10}), mesh);
    EXPECT_EQ(mesh->hitTest({90, 90}), nullptr);
    mesh->clear();
    EXPECT_EQ(mesh->hitTest({10, 10}), nullptr);
    EXPECT_EQ(mesh->bounds(), Rectangle());
}

TEST(DisplayObject, holdsItsAdditiveColourPerChannel)
{
    auto quad = make<Quad>(1, 1);
    quad->setAddColorR(300);
    quad->setAddColorB(99.6);
    EXPECT_EQ(quad->addColor(), 0xFF0064u);
    quad->setAddColor(0x010203);
    EXPECT_EQ(quad->addColorR(), 1);
    EXPECT_EQ(quad->addColorG(), 2);
    EXPECT_EQ(quad->addColorB(), 3);
}

} // namespace
} // namespace stage

#include "corvex/ui/puppeteer/components/SpriteComponent.h"
#include "tests/zezuvuro/ui/widget/FigureSheet.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/HarvestSweep.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/figures/MysteryBoxSprite.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"
#include "zezuvuro/ui/widget/figures/WorkerIcon.h"

#include <gtest/gtest.h>

#include <set>

using namespace zezuvuro;

namespace {

/// Around the images that are drawn, in the coordinates of the root.
Rectangle drawnBounds(const Ref<DisplayObject>& root)
{
    std::optional<Rectangle> all;
    forEachShown(root, [&](const Ref<DisplayObject>& object) {
        if (as<Image>(object))
            all = all ? all->united(object->getBounds(root)) : object->getBounds(root);
    });
    return all.value_or(Rectangle());
}

void setUpAndWait(FigureSheet& sheet, const Ref<WorkerSprite>& figure, std::string_view id, WorkerSprite::Setup setup)
{
    bool isReady = false;
    setup.onReady = unowned([&] { isReady = true; });
    figure->setupWithWorker(WorkerData::getWorkerById(id), setup);
    sheet.waitUntil([&] { return isReady; });
}

Ref<PuppetView> avatarPart(const Ref<WorkerSprite>& figure, std::string_view name)
{
    const Ref<SpriteBase> node = figure->view()->part(name);
    return node->numChildren() > 0 ? as<PuppetView>(node->getChildAt(0)) : nullptr;
}

} // namespace

/// To look at them: PICTURES=folder ./test Figures
TEST(Figures, everyAwardOfTheContentFillsItsIcon)
{
    FigureSheet sheet;
    constexpr double size = 92;
    std::vector<std::pair<std::string, Ref<AwardIcon>>> icons;
    const auto add = [&](std::string_view type, std::string_view item) {
        const auto place = static_cast<int>(icons.size());
        icons.emplace_back(concat({type, " ", item}),
            sheet.put(makeAwardIcon(type, item, size), 4 + place % 8 * 100, 4 + place / 8 * 100));
    };
    const auto addAll = [&]<class Data>(std::string_view type, const std::vector<Ref<Data>>& definitions) {
        for (const Ref<Data>& definition : definitions)
            add(type, definition->key());
    };
    addAll("slacker", allDefinitions<WorkerData>());
    addAll("gizmo", allDefinitions<GizmoData>());
    addAll("card", allDefinitions<GizmoData>());
    addAll("gachaChest", allDefinitions<GachaChestData>());
    addAll("mysteryBox", allDefinitions<MysteryBoxPoolData>());
    addAll("decoration", allDefinitions<DecorationData>());
    for (const auto& [type, item] : {std::pair{"currency", "coins"}, {"currency", "zizazuvi"}, {"guano", "guano"},
             {"experience", "xp"}, {"mysterySeed", "mysterySeed"}, {"stash", "bread"}, {"", "plank"}, {"vehicle", "3"},
             {"potUpgrade", "gold"}, {"raccoonContraption", "31"}})
        add(type, item);
    for (const auto& [name, icon] : icons)
        EXPECT_EQ(icon->width(), size) << name << " has to have its size before its art is there";

    sheet.pass(0.2);
    sheet.picture("award_icons");
    for (const auto& [name, icon] : icons) {
        const Rectangle drawn = drawnBounds(icon);
        EXPECT_NEAR(std::max(drawn.width, drawn.height), size, size * 0.15) << name;
        EXPECT_NEAR(drawn.center().x, size / 2, size * 0.15) << name; // Gizmos have a badge at one side.
        EXPECT_NEAR(drawn.center().y, size / 2, size * 0.1) << name;
    }
}

TEST(Figures, plantsCarryTheirSmallHeadsAllOverAndNotInAHeap)
{
    FigureSheet sheet;
    constexpr std::pair<const char*, int> harvests[] = {{"SmallStatic", 3}, {"SmallStatic", 10}, {"LargeStatic", 30}};
    int place = 0;
    for (const Ref<PlantData>& data : allDefinitions<PlantData>())
        for (const auto& [animation, amount] : harvests) {
            SCOPED_TRACE(concat({data->key(), " ", amount}));
            const auto plant = sheet.put(make<PuppetView>(concat({"plants/", data->nameLocId()}), animation),
                70 + place % 6 * 132, 190 + place / 6 * 175);
            ++place;
            plant->setScale(0.42);
            sheet.waitUntil([&] { return plant->isReady(); });
            std::vector<Rectangle> heads;
            for (int number = 1; number <= HarvestSweep::MAX_BUDS; ++number) {
                const auto head = plant->part<DisplayObject>(concat({"bud", number}));
                ASSERT_TRUE(head);
                head->setAlpha(number <= amount ? 1 : 0);
                if (number <= 3)
                    heads.push_back(head->getBounds(plant));
            }
            EXPECT_FALSE(
                heads[0].intersects(heads[1]) || heads[1].intersects(heads[2]) || heads[2].intersects(heads[0]));
        }
    sheet.picture("plants");
}

TEST(Figures, anIdThatTheContentLacksLeavesTheIconEmpty)
{
    FigureSheet sheet;
    const auto icon = sheet.put(make<AwardIcon>());
    for (const char* type : {"slacker", "decoration", "gizmo", "card", "gachaChest", "mysteryBox", "stash", "what"}) {
        icon->show("currency", "coins");
        icon->show(type, "removed");
        EXPECT_EQ(icon->numChildren(), 0) << type;
    }
}

TEST(Figures, everyWorkerIsAPersonOfTheirOwnWithAllAnimationsAndNodes)
{
    FigureSheet sheet;
    std::set<std::string> looks;
    int place = 0;
    for (const Ref<WorkerData>& worker : allDefinitions<WorkerData>()) {
        if (worker->workerId() == "raccoon") // The other name of worker 31.
            continue;
        SCOPED_TRACE(worker->workerId());
        EXPECT_TRUE(looks.insert(worker->artData).second);
        const auto figure = sheet.put(make<WorkerSprite>(), 70 + place % 6 * 130, 240 + place / 6 * 250);
        ++place;
        for (const std::string_view animation : {"head", "active", "idle"})
            setUpAndWait(sheet, figure, worker->workerId(), {.animation = animation, .scale = 0.9});
        EXPECT_TRUE(figure->footLocationExists());
        EXPECT_LT(figure->xpLocation().y, figure->headLocation().y);
        EXPECT_LT(figure->headLocation().y, figure->dragLocation().y);
        EXPECT_LT(figure->dragLocation().y, figure->footLocation().y);
    }
    sheet.pass(0.3);
    sheet.picture("workers");
}

TEST(Figures, aWorkerFinishesOneAnimationBeforeTheNextAndDezoWaves)
{
    FigureSheet sheet;
    const auto figure = sheet.put(make<WorkerSprite>());
    setUpAndWait(sheet, figure, "1", {});
    const Ref<Puppet> puppet = figure->puppet();
    const Point head = figure->headLocation();

    setUpAndWait(sheet, figure, WorkerData::dezoId, {.scale = 2});
    EXPECT_EQ(figure->puppet(), puppet);
    EXPECT_NEAR(figure->headLocation().y, 2 * head.y, 4) << "Each breathes in its own time.";
    figure->play("active");
    EXPECT_EQ(puppet->currentAnimation(), "Dezo_Idle");
    sheet.waitUntil([&] { return puppet->currentAnimation() == "Dezo_Wave"; });
}

TEST(Figures, anAvatarShowsTheFramesOfItsMapAndPooledPartsAreUsedAgain)
{
    FigureSheet sheet;
    const auto first = sheet.put(make<WorkerSprite>());
    setUpAndWait(sheet, first, "22", {.pooled = true});
    const Ref<PuppetView> head = avatarPart(first, "head");
    EXPECT_EQ(head->animation(), "1");
    first->play("active");
    EXPECT_EQ(head->animation(), "2");
    first->removeFromParent(Then::dispose);

    const auto second = sheet.put(make<WorkerSprite>());
    setUpAndWait(sheet, second, "22", {.animation = "head", .pooled = true});
    EXPECT_EQ(avatarPart(second, "head"), head);
    EXPECT_EQ(head->animation(), "1");
    second->play("active");
    EXPECT_EQ(avatarPart(second, "torso"), nullptr);
}

TEST(Figures, aCrateTakesItsPoolAndRewardWhileItLoads)
{
    FigureSheet sheet;
    const auto crate = sheet.put(make<MysteryBoxSprite>("raccoon_sack"), 80, 400);
    const auto reward = makeAwardIcon("decoration", "gnome", 62);
    crate->changePoolId("dailyReward_7");
    crate->setupReward(reward);
    crate->view()->show(MysteryBoxSprite::ANIM_GIFT_JACKPOT);
    int place = 0;
    for (const Ref<GachaChestData>& chest : allDefinitions<GachaChestData>()) {
        const auto icon = sheet.put(getIcon(*chest, "OPENED"), 20 + 260 * place++, 800);
        icon->setScale(1.8);
    }

    sheet.waitUntil([&] { return crate->puppet() && crate->puppet()->frame() >= crate->puppet()->loopStart(); });
    sheet.picture("crate_and_chests");
    EXPECT_GT(crate->puppet()->loopStart(), 0);
    EXPECT_EQ(crate->view()->part<SpriteComponent>("crate_front")->color(), 0xFFCB45u);
    EXPECT_LT(reward->getBounds(crate).center().y, 0) << "The reward has risen above the crate.";
}

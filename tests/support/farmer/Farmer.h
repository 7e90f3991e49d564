#pragma once

#include "corvex/ui/dialog/DialogBase.h"
#include "tests/support/Beginner.h"
#include "tests/support/farmer/Needs.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/data/serialization/jobs/JobInfo.h"
#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

/// A player who knows the game and plays it well, by touches alone. They look at the farm's records to decide what to
/// do, and follow the tutorials like a Beginner.
///
///     RoomWorld world(ScreenWorld::Options{.hasTutorials = true});
///     Farmer(world).playUntil([&] { return world.player()->level() == 5; });
class Farmer {
public:
    explicit Farmer(RoomWorld& world);

    /// The clock jumps while there is nothing to do. Throws when the farmer goes round in circles, or waits for a day.
    void playUntil(const std::function<bool()>& isDone);
    /// Does the most useful thing that can be done now, and returns its name; "" when there is nothing.
    std::string_view doSomething();

    /// Runs after each thing that was done, and after each jump of the clock with "".
    std::function<void(std::string_view done)> afterStep;
    /// Gets what has kept the farmer from ending something: a lesson, a message, or a fault that is thrown on.
    std::function<void(std::string_view wanted, const Error& error)> onInterruption;
    /// Whether the farmer has yet to see a screen of this class. They go and look when there is nothing better to do.
    /// Without it they are not curious.
    std::function<bool(std::string_view screen)> wantsToSee;

private:
    /// Something that the farmer can do. Returns false if there is no need for it now.
    struct Skill {
        std::string_view name;
        bool (Farmer::*use)();
    };
    static const Skill skills[];

    // Ways through the game
    /// Answers what lies over the farm, as a Beginner does.
    bool answerScreens();
    bool listenToLesson();
    bool isLessonUnderWay() const;
    /// Nothing lies over the map or the grow room.
    static bool isFree();
    void enterRoom();
    void goToMap();
    void goToPanel(int panel);
    void tapBuilding(std::string_view key);
    void openStash();
    /// Scrolls to the item first.
    void tapInList(const std::string& path);
    /// Of something new for the map. It starts on a free place if there is one.
    void confirmPlace();
    /// Repeats `open`, and answers what comes in between, until a T is on top.
    template <class T> Ref<T> reach(const std::function<void()>& open);
    /// False if the farmer has tried this a short while ago.
    bool isTimeFor(std::string_view errand, double secondsBetweenTries);
    bool isCuriousAbout(std::string_view screen) const { return wantsToSee && wantsToSee(screen); }

    // The grow room
    bool tendPlants();
    bool lookAtPlant();
    bool harvest();
    bool plant();
    bool plantMysterySeed();
    bool sendRaccoon();
    Ref<PlotInfo> findPlot(bool (*fits)(const PlotInfo&)) const;

    // Orders and production
    bool collectDelivery();
    bool deliverOrder();
    bool trashOrder();
    void openOrder(const Ref<JobInfo>& job);
    bool collectGoods();
    bool resupply();
    bool startProduction();
    bool makeRoom();
    bool hurryBuilder();

    // People, and what else makes something on the map
    bool feedRaccoonBehindDoor();
    bool serveVisitor();
    bool dismissVisitor();
    bool placeVisitor();
    bool employSlacker();
    bool serveDezo();
    bool attendProducers();

    // The shop and what is given away
    bool tradeInShop();
    bool claimGift();
    bool claimAchievement();
    bool openFreeChest();
    bool improveCards();

    // What only quests ask for
    bool workForQuests();
    bool moveMill();
    bool trashGoods();
    bool trashAnyOrder();
    bool chooseName();
    bool buyFromZodav();
    bool helpZodav();
    bool rentVehicle();
    void openFriends();
    void visitZodav();
    void returnFromVisit();

    // What no work leads to
    bool lookAround();
    void follow(const std::vector<std::string_view>& way);

    // Quests and upgrades
    bool clearLand();
    bool unlockLand();
    bool finishQuest();
    bool build();
    void openUpgrade(const IUpgradeIdentifier& upgrade);

    Ref<PlayerInfo> player() const { return _world.player(); }

    RoomWorld& _world;
    Beginner _beginner;
    std::map<std::string, double, std::less<>> _lastTries; ///< Of errands, in seconds.
    std::string_view _lastFailure;                         ///< The skill that failed last, until it works again.
};

template <class T> Ref<T> Farmer::reach(const std::function<void()>& open)
{
    Ref<ScreenBase> start;
    for (int tries = 0; tries < 15 && !isLessonUnderWay(); ++tries) {
        const Ref<ScreenBase> top = topScreen();
        const bool isMessage = top && (top->layerName() == SCREEN_LAYER_CONFIRMATION || as<DialogBase>(top));
        if (!start && !isMessage) // One that has just come.
            start = top;
        if (const Ref<T> reached = as<T>(top))
            return reached;
        if (top && top == start)
            open();
        else
            answerScreens();
    }
    throw Error("There is no way to the ", typeName(typeid(T)), ".\n", _world.describe(), _world.log.tail());
}

} // namespace zezuvuro

#pragma once

#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"

#include <map>

namespace zezuvuro {

/// A Farmer without screens: takes the same decisions and acts by the game's own rules, so that a game of many hours
/// takes seconds. Each thing that is done takes the time that its touches would.
///
/// Left out is what needs luck, friends or a look around: chests and gizmos, adverts, idlers on the map, gems.
///
///     SmallWorld world(GameContent::read().settings);
///     QuickFarmer farmer(world);
///     farmer.playTo(5);
class QuickFarmer {
public:
    enum class Care {
        keen,    ///< Looks in all the time, waters everything, and plants what is asked for.
        careless ///< Looks in now and then, never waters, and plants whatever comes to hand.
    };
    /// Begins the farm of a new player.
    explicit QuickFarmer(SmallWorld& world, Care care = Care::keen);
    /// Goes on with what save() returned, at the same moment.
    QuickFarmer(SmallWorld& world, const Value& saved);
    Value save() const;

    /// Returns false if that takes longer than two months.
    bool playTo(int level);
    void playFor(double seconds);
    /// Buys one piece of everything in Zodav's shop, and waters a plant of his.
    void visitZodav();
    void rest(double seconds);

    /// What was done since the last call.
    struct Account {
        double seconds = 0;
        std::map<std::string, double> coinsFrom; ///< By the source that the game names: "job", "plantHarvest", …
        double coinsSpent = 0;
        std::map<std::string, double> experienceFrom;
        std::map<std::string_view, int> deeds; ///< By their names in the table of skills.

        double coinsEarned() const;
        /// Of all coins that were earned, without gifts.
        double shareOfOrders() const;
    };
    Account takeAccount();

private:
    struct Skill {
        std::string_view name;
        bool (QuickFarmer::*use)();
        double seconds; ///< That the touches take.
    };
    static const Skill skills[];

    void begin(const Value& record);
    /// What is most useful now, or a look at the farm.
    void act();
    bool doSomething();
    void takeNotes();
    Ref<PlotInfo> freePlot() const;
    Ref<PlayerInfo> player() const { return _world.player; }

    bool finishQuest();
    bool collectDelivery();
    bool deliverOrder();
    bool trashOrder();
    bool collectGoods();
    bool resupply();
    bool startProduction();
    bool sendRaccoon();
    bool serveVisitors();
    bool employVisitor();
    bool trade();
    bool makeRoom();
    bool harvest();
    bool plantMysterySeed();
    bool plant();
    bool tend();
    bool build();
    bool clearLand();
    bool unlockLand();

    SmallWorld& _world;
    const Care _care;
    int _rewardedLevel = 1;
    Ref<IUpgradeIdentifier> _lastUpgrade, _nextUpgrade;
    Account _account;
};

} // namespace zezuvuro

#pragma once

#include "corvex/analytics/QuentaEvent.h"
#include "zezuvuro/data/serialization/player/PlayerBuildings.h"
#include "zezuvuro/data/serialization/player/PlayerBusStop.h"
#include "zezuvuro/data/serialization/player/PlayerDailyRewards.h"
#include "zezuvuro/data/serialization/player/PlayerEmeraldPots.h"
#include "zezuvuro/data/serialization/player/PlayerGrowRoom.h"
#include "zezuvuro/data/serialization/player/PlayerHistory.h"
#include "zezuvuro/data/serialization/player/PlayerInventory.h"
#include "zezuvuro/data/serialization/player/PlayerProfile.h"
#include "zezuvuro/data/serialization/player/PlayerProgress.h"
#include "zezuvuro/data/serialization/player/PlayerRewards.h"
#include "zezuvuro/data/serialization/player/PlayerRollovers.h"
#include "zezuvuro/data/serialization/player/PlayerWallet.h"
#include "zezuvuro/data/serialization/player/PlayerWorkers.h"
#include "zezuvuro/data/static/PlayerView.h"

namespace zezuvuro {

class ConversationInfo;
class DeruvaDazeInfo;
class DezoInfo;
class DispensaryInfo;
class GachaChestInfo;
class HomeScreenIsometricGridInfo;
class JobList;
class MysteryBoxInfo;
class SettingsInfo;
class SocialActionInfo;
class TransformManager;
class UpgradeInfo;
class VehicleInfo;
class WorkshopInfo;
class ZeziriDispensary;

/// The whole state of one player: either the own player, who is saved, or the owner of a visited farm.
///
/// Most operations come from the base classes in player/, one for each topic. Larger pieces of state are records of
/// their own, returned by the getters below. Every change flags a save and dispatches "PLAYER_INFO_UPDATED".
class PlayerInfo final : public Object,
                         public PlayerView,
                         public IAnalyticsUser,
                         public PlayerProfile,
                         public PlayerHistory,
                         public PlayerProgress,
                         public PlayerWallet,
                         public PlayerInventory,
                         public PlayerRewards,
                         public PlayerGrowRoom,
                         public PlayerEmeraldPots,
                         public PlayerBuildings,
                         public PlayerWorkers,
                         public PlayerBusStop,
                         public PlayerDailyRewards,
                         public PlayerRollovers {
public:
    PlayerInfo();

    /// False for a visited farm. Rewards, prices and saves always concern the own player.
    bool isOwn() const;

    // Records, in the order of their folders
    const Ref<UpgradeInfo>& upgradeInfo() const { return _upgradeInfo; }
    const Ref<HomeScreenIsometricGridInfo>& homeIsometricGridInfo() const { return _homeIsometricGridInfo; }
    /// On Zodav's farm, returns Zodav's shop.
    Ref<DispensaryInfo> dispensary() const;
    static Ref<DispensaryInfo> zeziriDispensary();
    static Ref<Countdown> zeziriDispensaryRefresh();
    static bool zeziriDispensaryVisited();
    static void setZeziriDispensaryVisited(bool isVisited);
    const Ref<WorkshopInfo>& workshop() const { return _workshop; }
    const Ref<VehicleInfo>& vehicles() const { return _vehicles; }
    const Ref<DezoInfo>& dezoInfo() const { return _dezoInfo; }
    const Ref<MysteryBoxInfo>& mysteryBox() const { return _mysteryBox; }
    const Ref<GachaChestInfo>& gachaChest() const { return _gachaChest; }
    const Ref<SettingsInfo>& settings() const { return _settings; }
    const Ref<JobList>& jobList() const { return _jobList; }
    const Ref<SocialActionInfo>& socialActions() const { return _socialActions; }
    const Ref<ConversationInfo>& conversations() const { return _conversations; }
    const Ref<DeruvaDazeInfo>& deruvaDazeInfo() const { return _deruvaDazeInfo; }

    // PlayerView, which definitions use
    int level() const override { return PlayerProgress::level(); }
    bool hasCurrency(std::string_view type, double amount) const override
    {
        return PlayerWallet::hasCurrency(type, amount);
    }
    int getNumOfStashItem(std::string_view itemId) const override { return PlayerInventory::getNumOfStashItem(itemId); }
    int getNumOfStorageItem(std::string_view itemId) const override
    {
        return PlayerInventory::getNumOfStorageItem(itemId);
    }
    bool hasCards(std::string_view gizmoId, int quantity) const override
    {
        return PlayerWallet::hasCards(gizmoId, quantity);
    }
    Ref<AwardData> getGizmoOutput(std::string_view gizmoId) const override;

    /// For analytics: a few numbers about the player.
    Value userStats() const override;

    /// The whole saved record. Nothing in it is shared with the player.
    Value serialize() const;
    /// Migrates the record in place, then reads it. After an Error the player must not be saved.
    void deserialize(const Value& saved);
    /// True if a newer version of the game wrote the record. It must then not be saved.
    bool isFromNewerGame() const;
    /// Empties the record before it is loaded again. Dispatches nothing, so all screens must be closed first.
    void reset();

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    void setUp();
    void release();
    void onCurrentFarmChanged();
    static Ref<ZeziriDispensary> zeziri();

    bool areUnsignedAllowed() const;
    void restoreFarm(const Value& saved, RestoreContext& context);
    void restoreRecords(const Value& saved, RestoreContext& context);
    void restoreOwnRecords(const Value& saved, RestoreContext& context);
    void completeFarm();

    Ref<TransformManager> _transformManager;
    Ref<UpgradeInfo> _upgradeInfo;
    Ref<HomeScreenIsometricGridInfo> _homeIsometricGridInfo;
    Ref<DispensaryInfo> _dispensary;
    Ref<ZeziriDispensary> _zeziriDispensary; // Only the own player's record has one.
    Ref<WorkshopInfo> _workshop;
    Ref<VehicleInfo> _vehicles;
    Ref<DezoInfo> _dezoInfo;
    Ref<MysteryBoxInfo> _mysteryBox;
    Ref<GachaChestInfo> _gachaChest;
    Ref<SettingsInfo> _settings;
    Ref<JobList> _jobList;
    Ref<SocialActionInfo> _socialActions;
    Ref<ConversationInfo> _conversations;
    Ref<DeruvaDazeInfo> _deruvaDazeInfo;
};

} // namespace zezuvuro

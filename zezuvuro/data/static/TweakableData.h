#pragma once

#include "zezuvuro/data/static/CrossPromoData.h"
#include "zezuvuro/data/static/Definition.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace zezuvuro {

/// One tunable: a value that the game's operators change without a new version. Its `data` is the value itself.
/// An override that was fetched for its name holds over it.
struct TweakableData : StaticData {
    using StaticData::StaticData;

    static bool hasTweakable(std::string_view name);
    // One that is missing is off: 0, false or "".
    static int getTweakableAsInt(std::string_view name);
    /// In the settings any text but "" is true, also "false"; in an override "false" and "0" are false.
    static bool getTweakableAsBoolean(std::string_view name);
    static double getTweakableAsNumber(std::string_view name);
    static std::string getTweakableAsString(std::string_view name);

    // The others have a default, for settings that lack them and for the time before there are any.

    // Saving, start-up and errors.
    static int getNumServiceCallRetries() { return intOr("numServiceCallRetries", 2); }
    static int getSecondsPerSaveCheck() { return intOr("secondsPerSaveCheck", 5); }
    static bool getNewReconnectFlowEnabled() { return flagOr("newReconnectFlowEnabled", true); }
    static bool getSettingsDialogClearCacheEnabled() { return flagOr("settingsDialogClearCacheEnabled", false); }
    static bool getEnablePlayerScreenCaching() { return flagOr("enablePlayerScreenCaching", true); }
    static bool getLocalizationEnabled() { return flagOr("localizationEnabled", false); }
    static bool getSplitWorkerFilesEnabled() { return flagOr("splitWorkerFilesEnabled", false); }
    static bool getSplitDecorationFilesEnabled() { return flagOr("splitDecorationFilesEnabled", false); }

    // Daily rewards and offers.
    static bool getDailyRewardsIsAvailable() { return flagOr("showDailyRewards", false); }
    static double getGiftBoxItemExpiryInDays() { return numberOr("giftBoxItemExpiryInDays", 30); }
    static int getStarterPackDailyEnabled() { return intOr("starterPackDailyEnabled", 0); }
    static int getStarterPackRaccoonEnabled() { return intOr("starterPackRaccoonEnabled", 0); }
    static int getStarterPackLevelUpEnabled() { return intOr("starterPackLevelUpEnabled", 0); }
    static bool getMailListEnabled() { return flagOr("mailListEnabled", false); }
    static double getMailListCooldownDays() { return numberOr("mailListCooldown", 0); }

    // News and links.
    static std::string getAmazonImageBasePath() { return textOr("amazonImageBasePath", ""); }
    static std::string getMotdImageRelativePath() { return textOr("motdImageRelativePath", ""); }
    static std::string getMotdMessageDefaultImage() { return textOr("motdMessageDefaultImage", ""); }
    static std::string getMotdMailImage() { return textOr("motdMailImage", ""); }
    static std::string getMailListReward() { return textOr("mailListReward", ""); }
    static std::string getMailListUrl() { return textOr("mailListUrl", ""); }
    static std::string getTwitterUrl() { return textOr("twitterUrl", ""); }
    static std::string getFacebookUrl() { return textOr("facebookUrl", ""); }
    static std::string getInstagramUrl() { return textOr("instagramUrl", ""); }
    static std::string getPrivacyPolicyUrl() { return textOr("privacyPolicyUrl", ""); }
    static bool isRatingsPromptEnabled() { return flagOr("ratingsPromptEnabled", false); }
    static std::string getTermsOfServicUrl() { return textOr("termsOfServiceUrl", ""); }

    // Prices, in zizazuvi where nothing else is said.
    static int getCoinsPerPotbuck() { return intOr("coinsPerPotbuck", 100); }
    static int getGuanoCostInZizazuvi() { return intOr("guanoCostInZizazuvi", 3); }
    static bool isCoinsForRealMoneyActive() { return flagOr("coinsForRealMoneyActive", false); }
    static double getUpgradeSpeedUpCostPerSecond() { return numberOr("upgradeSpeedUpCostPerSecond", 0.0055); }
    static double getInstantUpgradeMultiplier() { return numberOr("instantUpgradeMultiplier", 1); }
    /// 0 for no limit.
    static int getInstantUpgradeMaxCost() { return intOr("instantUpgradeMaxCost", 0); }
    /// 0 for no limit.
    static int getRegularUpgradeMaxCost() { return intOr("regularUpgradeMaxCost", 0); }

    // Grow room; times in seconds where nothing else is said.
    static int getMaxGrowOpFloors() { return intOrBeforeLoading("maxGrowOpFloors", 2); }
    static bool getEmeraldPotEnabled() { return flagOr("emeraldPotsEnabled", false); }
    static double getEmeraldPotTimeMultiplier() { return numberOr("emeraldPotMultiplier", 0.5); }
    static int getEmeraldPotQuantity() { return intOr("emeraldPotQuantity", 3); }
    static int getEmeraldPotAdTimeIncrease() { return intOr("emeraldPotAdWatchTimeIncrease", 600); }
    static int getEmeraldPotAdTimeMax() { return intOr("emeraldPotAdWatchTimeMax", 7200); }
    static int getEmeraldPotUnlockLevel() { return intOr("emeraldPotUnlockLevel", 10); }
    /// Minutes.
    static int getEmeraldPotHudMinDisplayTime() { return intOr("emeraldPotsHudMinDisplayTime", 5); }
    static std::string getEmeraldPotAnimName() { return textOr("emeraldPotAnimName", "emerald"); }
    static int getMysterySeedTutorialActiveLevel() { return intOr("mysterySeedTutorialActiveLevel", 9); }

    // Bus stop, vehicles and dispensary.
    /// Zizazuvi for each second left.
    static double getBusStopSpeedupCost() { return numberOr("busStopSpeedupCost", 0.0055); }
    static bool getBusStopEffectAnimationEnabled() { return flagOr("animateBusStopEffect", false); }
    static bool getGarageEnabled() { return flagOr("garageEnabled", false); }
    static int getStartingDispensarySlots() { return intOr("startingDispensarySlots", 2); }
    static int getMaxDispensarySlots() { return intOr("maxDispensarySlots", 10); }
    static int getDispensaryAdCooldownSeconds() { return intOr("dispensaryAdCooldownInSeconds", 180); }
    static int getDispensaryRemoveCost() { return intOr("dispensaryRemoveCost", 3); }
    static int getZeziriDispensarySlots() { return intOr("zodavDispensarySlots", 6); }

    // Jobs, quests, karma and cards.
    static bool getHotJobsActive() { return flagOr("hotJobsActive", false); }
    static int getHotJobsAmount() { return intOr("hotJobsAmount", 1); }
    static int getHotJobsMaxItems() { return intOr("hotJobsMax", 3); }
    static bool getEventSlotEnabled() { return flagOr("eventSlotEnabled", false); }
    static int getEventSlotMaxItems() { return intOr("eventSlotMaxItems", 3); }
    static int getMysterySeedJobsBaseAmount() { return intOr("mysterySeedJobsBaseAmount", 1); }
    static int getTrashedJobLengthInSeconds() { return intOr("trashedJobLengthInSeconds", 600); }
    static int getEventSlotTrashedJobLengthInSeconds() { return intOr("eventSlotTrashedJobLengthInSeconds", 1); }
    static int getJobTimerSpeedupCost() { return intOr("jobTimerSpeedupCost", 1); }
    static int getEventSlotSpeedupCost() { return intOr("eventSlotTimerSpeedupCost", 1); }
    /// Seconds.
    static int getLeaderboardUpdateFrequency() { return intOr("leaderboardUpdateFrequency", 0); }
    static bool getKarmaDisabled() { return flagOr("disableKarma", false); }
    /// Seconds.
    static int getKarmaWidgetAlarmTime() { return intOr("karmaWidgetAlarmTime", 7200); }
    /// Seconds.
    static int getLimitedTimeQuestAlarmTime() { return intOrBeforeLoading("limitedTimeQuestAlarmTime", 3600); }

    // Friends.
    static int getMessagingDefaultPermission() { return intOr("redorovDefaultMessagingPermission", 2); }
    static bool getRedorovMessagingDisabled() { return flagOr("disableRedorovMessaging", false); }
    static bool getDisableRedOrovStatus() { return flagOr("disableRedOrovStatus", false); }
    static int getRedorovFriendsLimit() { return intOr("redorovFriendsLimit", 100); }
    /// -1 for no limit.
    static int getFollowingLimit() { return intOr("redorovFollowingLimit", -1); }
    /// Seconds; 0 for never.
    static int getRedorovMessageRefreshTime() { return intOr("redorovMessageRefreshTimer", 0); }
    /// A day.
    static int getMaxFriendActions() { return intOr("maxFriendActions", 5); }
    static int getMaxActionsPerFriend() { return intOr("maxActionsPerFriend", 1); }
    static int getHelpRequestCooldownInSeconds() { return intOr("helpRequestCooldownInSeconds", 900); }
    static int getDeruvaDazeRefreshTimeInSeconds() { return intOr("deruvaDazeRefreshSeconds", 600); }
    static bool getDisableTownName() { return flagOr("disableTownName", false); }

    // Lists.
    /// Item ids; cards whose gizmos make them come in this order.
    static std::vector<std::string> getCollectionCardsOutputPriority();
    /// Names that no player may take; nothing when the settings have none.
    static std::optional<std::vector<std::string>> getRedorovReservedNames();
    /// Coins for the first refresh, the second and so on.
    static std::vector<int> getDeruvaDazeRefreshCost();

    // By platform.
    static std::string getRatingsUrl();
    static CrossPromoButtonData getCrossPromoButtonSettings();
    static CrossPromoDialogData getCrossPromoDialogSettings();

private:
    static Value valueOf(std::string_view name);
    static int intOr(std::string_view name, int otherwise);
    /// Without the tunable, settings that are loaded switch the feature off.
    static int intOrBeforeLoading(std::string_view name, int otherwise);
    static double numberOr(std::string_view name, double otherwise);
    static bool flagOr(std::string_view name, bool otherwise);
    static std::string textOr(std::string_view name, std::string_view otherwise);
};

/// Values that operators give to single groups of players, fetched as texts beside the settings. That is done once, so
/// they outlast every restart.
class TweakableDataOverrides : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<TweakableDataOverrides> instance() { return Runtime::current().service<TweakableDataOverrides>(); }

    /// A record of texts by tunable.
    void setOverrides(const Value& texts) { _texts = texts; }
    std::optional<std::string> find(std::string_view name) const;
    /// The text of the name and the suffix, parted by "_".
    std::optional<std::string> getAccountDeletionString(std::string_view name, std::string_view suffix = "") const;

private:
    Value _texts = Value::record();
};

} // namespace zezuvuro

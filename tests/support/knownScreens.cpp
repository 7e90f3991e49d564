#include "tests/support/knownScreens.h"

#include "device/Folder.h"
#include "tests/support/ProjectFiles.h"

#include <filesystem>
#include <regex>

namespace {

using Matches = std::regex_iterator<std::string_view::const_iterator>;

/// Bases from which others derive; nobody opens them.
const std::set<std::string> bases{"AbstractSupplyDialog", "Dialog", "GachaChestBaseInfoDialog", "ProducerDialog"};

} // namespace

std::set<std::string> registeredScreens()
{
    std::map<std::string, std::string> baseOf;
    static const std::regex registration(R"(add<(\w+), (\w+)>)");
    for (const auto& entry : std::filesystem::recursive_directory_iterator(projectFile("zezuvuro/ui")))
        if (entry.path().filename() == "classes.cpp") {
            const std::string source = device::readFile(entry.path());
            const std::string_view text = source;
            for (Matches match(text.begin(), text.end(), registration); match != Matches(); ++match)
                baseOf[(*match)[1]] = (*match)[2];
        }
    std::set<std::string> screens;
    for (const auto& [name, base] : baseOf) {
        std::string ancestor = base;
        while (baseOf.contains(ancestor))
            ancestor = baseOf[ancestor];
        if ((ancestor == "ScreenBase" || ancestor == "DialogBase" || ancestor == "FullScreen") && !bases.contains(name))
            screens.insert(name);
    }
    return screens;
}

std::set<std::string> screensIn(std::string_view log)
{
    std::set<std::string> screens;
    static const std::regex opening(R"(ing screen: (\w+)(?: with (\w+))?)");
    for (Matches match(log.begin(), log.end(), opening); match != Matches(); ++match)
        screens.insert({(*match)[1], (*match)[2]}); // The second may be empty.
    return screens;
}

const std::map<std::string, std::string> screensOfOtherTests{
    // For money
    {"PotbuckPipePurchaseDialog", "EveryScreenTest"},
    {"PurchasePotUpgradeDialog", "GrowOpScreenTest"},
    {"StarterPackPopup", "StoreStory"},
    // On phones, with their videos, ratings and social platforms
    {"CrossPromoDialog", "EveryScreenTest"},
    {"EmeraldPotDialog", "SpeedUpOfferTest"},
    {"FancySocialConnectDialog", "EveryScreenTest"},
    {"FeedbackDialog", "SettingsDialogTest"},
    {"MailListDialog", "NewsDialogTest"},
    {"PortraitPopup", "EveryScreenTest"},
    {"RatingsDialog", "SettingsDialogTest"},
    {"SocialConnectDialog", "BudBookTest"},
    // Among players
    {"BlockReasonPopup", "EveryScreenTest"},
    {"MessageBox", "EveryScreenTest"},
    {"MessageScreen", "TwoPlayers"},
    // Where luck decides whether the play-through meets them
    {"GizmoSupplyDialog", "ProducerTilesTest"},
    {"HelpRewardDialog", "HelpStory"},
    {"PlantUnlockDialog", "LevelUpTest"},
    {"PurchaseSlackerCapacityDialog", "PayingDialogsTest"},
    {"SlackerQuestInfoScreen", "JobCardTest"},
    {"VodiSpeedUpDialog", "SpeedUpOfferTest"},
    {"WorkerSupplyDialog", "ProducerTilesTest"},
    // With presents from the game's makers
    {"GachaChestClaimInfoDialog", "RewardsStory"},
    {"GizmoInfoDialog", "ProducerTilesTest"},
    {"SuitcaseDialog", "RewardShowsTest"},
    // At the start, in trouble, and at the very end
    {"AccountDeleteDoneDialog", "EveryScreenTest"},
    {"AccountDeleteInProgressDialog", "EveryScreenTest"},
    {"LoginScreen", "StartScreensTest"},
    {"LogoScreen", "StartScreensTest"},
    {"LostConnectionDialog", "DialogUtilTest"},
    {"ReconnectDialog", "DialogUtilTest"},
    // For developers, and for scripts that the content does not have
    {"AnimationDialog", "StoryOverlaysTest"},
    {"CheatDialog", "CheatDialogTest"},
    {"CheatSelectorDialog", "CheatDialogTest"},
    {"ChoiceDialog", "ChoiceDialogTest"},
    {"UpdateStatusScreen", "BudBookTest"},
};

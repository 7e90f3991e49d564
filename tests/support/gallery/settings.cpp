#include "tests/support/gallery/tours.h"

#include "tests/support/gallery/Shot.h"
#include "tests/support/Phone.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteConfirmDialog.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteDoneDialog.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteInProgressDialog.h"
#include "zezuvuro/ui/dialog/news/MailListDialog.h"
#include "zezuvuro/ui/dialog/settings/LanguagePopup.h"
#include "zezuvuro/ui/dialog/settings/PrivacyDialog.h"
#include "zezuvuro/ui/dialog/settings/RatingsDialog.h"
#include "zezuvuro/ui/dialog/settings/SettingsDialog.h"

namespace zezuvuro::tours {

Tour settings()
{
    const auto linked = [] {
        return ScreenWorld::Options{.farm = "level 5", .beforeStart = [](ScreenWorld& starting) {
                                        starting.backend->amend("service/getGameSettings", Phone::addOffers);
                                    }};
    };
    const auto settingsAnd = [](const char* button) {
        return [=](auto& world) {
            world.template open<SettingsDialog>();
            world.tap(button);
        };
    };
    return tour<MapWorld>("settings", linked,
        {
            {"settings", opens<SettingsDialog>()},
            {"settings_graphics", settingsAnd("graphicsToggle")},
            {"settings_cache", settingsAnd("clearCacheButton")},
            {"languages", opens<LanguagePopup>()},
            {"language",
                [](auto& world) {
                    world.template open<LanguagePopup>();
                    world.tap("languagePopup/de");
                }},
            {"delete_account", opens<AccountDeleteConfirmDialog>()},
            {"privacy", opens<PrivacyDialog>(Callback<>())},
            {"ratings",
                [](auto& world) {
                    world.template open<RatingsDialog>("RATINGS_DIALOG_CONTENT", Callback<>());
                    world.tap("star4");
                }},
            {"ratings_later",
                [](auto& world) {
                    world.template open<RatingsDialog>("RATINGS_DIALOG_CONTENT", Callback<>());
                    world.pressBack();
                }},
            {"mail_list", opens<MailListDialog>(Callback<>())},
            {"deletion_runs", opens<AccountDeleteInProgressDialog>(Callback<>())},
            {"deletion_done", opens<AccountDeleteDoneDialog>(Callback<>())},
            {"quit", [](auto& world) { world.pressBack(); }},
            {"which_farm",
                [](auto&) {
                    PopupDialogs::instance()->chooseAccountDialog(
                        Value::record({{"deviceLevel", 12}, {"remoteLevel", 9},
                            {"deviceLastPlayed", Localization::translate("DIALOG_CHOOSE_ACCOUNT_NOW")},
                            {"remoteLastPlayed", Localization::translate("DIALOG_CHOOSE_ACCOUNT_UNKNOWN")}}),
                        {}, {});
                }},
            {"full_stash", [](auto&) { DialogUtil::instance()->showGiftBoxOverflowDialog("stash"); }},
        });
}

} // namespace zezuvuro::tours

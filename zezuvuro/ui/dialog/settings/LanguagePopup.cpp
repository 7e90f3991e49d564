#include "zezuvuro/ui/dialog/settings/LanguagePopup.h"

#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"
#include "zezuvuro/ui/flow/restartAfterSaving.h"

namespace zezuvuro {

void LanguagePopup::open()
{
    openScreen<LanguagePopup>("languagePopup", ScreenManager::SCREEN_LAYER_DIALOG);
}

void LanguageButton::setupFromLayout(const Value& itemDescriptor)
{
    _language = LayoutUtil::getStringValue(itemDescriptor, "localeId", "");
    AnimatedButton::setupFromLayout(itemDescriptor);
}

void LanguageButton::init()
{
    AnimatedButton::init();
    const bool isCurrent = _language == Corvex::properties().language;
    requireLayoutItem<DisplayObject>("current")->setVisible(isCurrent);
    requireLayoutItem<DisplayObject>("tick")->setVisible(isCurrent);
    if (isCurrent)
        return setTouchable(false);
    listen(triggered, method<&LanguageButton::onLanguageClick>(this));
    setButtonAvailable();
}

void LanguageButton::setButtonAvailable()
{
    if (!CoreEngine::instance()->allowedLanguages.empty())
        setEnabled(CoreEngine::isAllowedLanguage(_language));
}

void LanguageButton::onLanguageClick()
{
    openScreen<GenericDialog>(
        "languageChangeConfirmationDialog", SCREEN_LAYER_CONFIRMATION, [language = _language](GenericDialog& dialog) {
            dialog.setup({.titleStringId = "SETTINGS_CONFIRM_LANGUAGE_CHANGE_TITLE_" + language,
                .contentStringId = "SETTINGS_CONFIRM_LANGUAGE_CHANGE_CONTENT_" + language,
                .btnYesStringId = "SETTINGS_LANGUAGE_CHANGE_CONFIRM_" + language,
                .yesCallback = unowned([language] {
                    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
                    if (player->farmName() == Localization::translate("DEFAULT_FARM_NAME"))
                        player->setFarmName(""); // The next load gives it the name in the new language.
                    for (const char* member : {"language", "chosenLanguage"})
                        CachedGameSettings::change(member, language);
                    restartAfterSaving();
                })});
        });
}

} // namespace zezuvuro

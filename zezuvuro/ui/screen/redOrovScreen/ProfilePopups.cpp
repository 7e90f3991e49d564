#include "zezuvuro/ui/screen/redOrovScreen/ProfilePopups.h"

#include "corvex/utils/Localization.h"
#include "stage/text/InputField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/widget/Portrait.h"

namespace zezuvuro {

void PortraitPopup::open()
{
    openScreen<PortraitPopup>(
        "portraitPopup", ScreenManager::SCREEN_LAYER_DIALOG, [](PortraitPopup& popup) { popup.fill(); });
}

void PortraitPopup::fill()
{
    onTap("defaultPortrait", {this, [this] { choose(true); }});
    onTap<Portrait>("facebookPortrait", {this, [this] { choose(false); }})
        ->loadPictureForFacebookId(CoreEngine::playerInfo()->socialPlatformId(), {.bypassHideRedorovAvatar = true});
}

void PortraitPopup::choose(bool hidesAvatar)
{
    CoreEngine::playerInfo()->hideRedorovAvatar = hidesAvatar;
    SaveManager::instance()->save(true);
    dismiss();
    globalEvents()->dispatch(Events::PORTRAIT_CHANGED);
}

// UpdateStatusScreen

void UpdateStatusScreen::open()
{
    openScreen<UpdateStatusScreen>("updateStatusScreen", ScreenManager::SCREEN_LAYER_DIALOG,
        [](UpdateStatusScreen& dialog) { dialog._statusInput->textInput()->setFocus(); });
}

void UpdateStatusScreen::init()
{
    Dialog::init();
    _statusInput = requireLayoutItem<TextInput>("statusInput");
    onTap("postButton", method<&UpdateStatusScreen::post>(this));
}

void UpdateStatusScreen::post()
{
    const std::string status = _statusInput->getText();
    if (status == Localization::translate(_statusInput->prompt()))
        return;
    std::string bannedWords;
    for (const std::string& word : Localization::getFilteredWordsFromString(status))
        bannedWords += (bannedWords.empty() ? "" : ", ") + word;
    if (!bannedWords.empty())
        return DialogUtil::instance()->oneButtonConfirmation({.title = "REDOROV_BANNED_WORDS_TITLE",
            .message = "REDOROV_BANNED_WORDS_MESSAGE",
            .inserts = Value::record({{"bannedWords", bannedWords}})});
    CoreEngine::playerInfo()->setRedOrovStatus(status);
    dismiss();
}

} // namespace zezuvuro

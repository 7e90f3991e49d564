#include "zezuvuro/ui/screen/redOrovScreen/LocalUserProfileScreen.h"

#include "base/Words.h"
#include "corvex/core/GameLoop.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/TimeUtils.h"
#include "stage/text/InputField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"

namespace zezuvuro {

void InPlaceEdit::onConstruct()
{
    const Ref<InputField> field = _parts.input->textInput();
    field->listen(InputField::focusIn, method<&InPlaceEdit::start>(this));
    field->listen(InputField::focusOut, method<&InPlaceEdit::accept>(this));
    field->listen(InputField::entered, method<&InPlaceEdit::accept>(this));
}

void InPlaceEdit::start()
{
    if (std::exchange(_isEditing, true))
        return;
    _parts.text->setVisible(false);
    _parts.input->setTextString(_parts.read());
    _parts.input->textInput()->setFocus();
    _parts.input->textInput()->selectAll();
}

void InPlaceEdit::accept()
{
    if (!std::exchange(_isEditing, false))
        return;
    const std::string typed = _parts.input->getText();
    const bool isBlank = typed.find_first_not_of(' ') == typed.npos;
    if (!isBlank || !_parts.promptId.empty()) {
        _parts.store(typed);
        _parts.text->setText(typed.empty() ? Localization::translate(_parts.promptId) : Localization::filter(typed));
    }
    _parts.input->setTextString("");
    _parts.text->setVisible(true);
    const auto clearFocus = [this] {
        if (!_isEditing)
            _parts.input->textInput()->clearFocus();
    };
    GameLoop::instance()->queueForNextRunLoop({this, clearFocus});
}

// LocalUserProfileScreen

void LocalUserProfileScreen::open()
{
    openScreen<LocalUserProfileScreen>(
        "userProfileScreenLocal", SCREEN_LAYER_SCREENS, [](LocalUserProfileScreen& screen) { screen.fill(); });
}

void LocalUserProfileScreen::fill()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    setUpStatus();
    _farmNameText->setText(Localization::filter(player->farmName()));
    setUpEdit({.text = _farmNameText,
                  .input = requireLayoutItem<TextInput>("farmNameInput"),
                  .read = [] { return CoreEngine::playerInfo()->farmName(); },
                  .store = [](const std::string& name) { CoreEngine::playerInfo()->renameFarm(name); }},
        "editFarmNameButton");
    for (const std::string_view id : {"editUsernameButton", "profileNameTouch"})
        onTap(id, [] { NameEntryScreen::open(); });

    updateUsername();
    showPortrait();
    showWatersLeft();
    showCount("population", numberToText(player->population()));
    showCount("friends", concat({SocialManager::instance()->facebookFriends().size()}));
    showCount("followers", concat({SocialManager::instance()->followers().size()}));
    globalEvents()->listen(Events::USERNAME_SET, method<&LocalUserProfileScreen::updateUsername>(this));
    globalEvents()->listen(Events::PORTRAIT_CHANGED, method<&LocalUserProfileScreen::showPortrait>(this));
}

void LocalUserProfileScreen::setUpEdit(InPlaceEdit::Parts parts, std::string_view buttonId)
{
    _edits.push_back(own(make<InPlaceEdit>(std::move(parts))));
    onTap(buttonId, method<&InPlaceEdit::start>(_edits.back()));
}

void LocalUserProfileScreen::setUpStatus()
{
    constexpr std::string_view buttonId = "statusSpeechBubble.editStatusButton";
    const auto input = requireLayoutItem<TextInput>("statusSpeechBubble.statusInput");
    if (TweakableData::getDisableRedOrovStatus()) {
        requireLayoutItem<SpriteBase>(buttonId)->setVisible(false);
        input->setVisible(false);
        return _statusText->setTextId("BUD_BOOK_NO_GENERATED_CONTENT_STATUS");
    }
    constexpr const char* promptId = "BUD_BOOK_STATUS_PROMPT";
    const std::string& status = CoreEngine::playerInfo()->redOrovStatus();
    _statusText->setText(status.empty() ? Localization::translate(promptId) : status);
    const auto readShown = [shown = _statusText] {
        return CoreEngine::playerInfo()->redOrovStatus().empty() ? "" : shown->text();
    };
    setUpEdit({.text = _statusText,
                  .input = input,
                  .read = readShown,
                  .store = [](const std::string& typed) { CoreEngine::playerInfo()->setRedOrovStatus(typed); },
                  .promptId = promptId},
        buttonId);
}

void LocalUserProfileScreen::updateUsername()
{
    const std::string& name = CoreEngine::playerInfo()->profileName;
    _usernameText->setText(name.empty() ? Localization::translate("PROFILE_NAME_NEEDED") : capitalizeWords(name));
    for (const std::string_view id : {"editUsernameButton", "profileNameTouch"})
        requireLayoutItem<SpriteBase>(id)->setVisible(name.empty());
}

void LocalUserProfileScreen::showPortrait()
{
    showOwnPlayer(*_player, isConnected()); // Only then is there a picture to choose.
    _player->setTouchable(isConnected());
}

void LocalUserProfileScreen::showWatersLeft()
{
    const Ref<SocialActionInfo> actions = CoreEngine::playerInfo()->socialActions();
    const int max = TweakableData::getMaxFriendActions();
    const int left = max - actions->friendHelpActions();
    requireLayoutItem<TextField>("watersLeftLabel")
        ->setTextId(left > 0 ? "REDOROV_WATERS_LEFT" : "REDOROV_MORE_WATERS");
    requireLayoutItem<TextField>("watersLeftCount")
        ->setText(left > 0 ? concat({left, "/", max}) : TimeUtils::countdownText(actions->friendActionsResetTime()));
}

void LocalUserProfileScreen::onCloseClick()
{
    for (const Ref<InPlaceEdit>& edit : _edits)
        edit->accept();
    BaseUserProfileScreen::onCloseClick();
}

} // namespace zezuvuro

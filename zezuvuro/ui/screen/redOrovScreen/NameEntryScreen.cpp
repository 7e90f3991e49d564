#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"

#include "base/Words.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/GameLoop.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "stage/text/InputField.h"
#include "zezuvuro/core/backend/requestAsPlayer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/redOrovScreen/playerDisplay.h"
#include "zezuvuro/ui/widget/PuppetView.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr std::size_t minLength = 4;
constexpr std::size_t maxLength = 20;
constexpr std::string_view allowedCharacters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789 ";
constexpr std::string_view neutralGesture = "regular_gesture";
constexpr std::string_view refusingGesture = "serious_gesture";

/// The ending of the text ids that say why the name is refused, or empty if it is fine.
std::string faultOf(const std::string& name, bool isTaken)
{
    const auto reserved = TweakableData::getRedorovReservedNames();
    if (isTaken || (reserved && std::ranges::count(*reserved, name) > 0))
        return "TAKEN";
    if (name.size() < minLength || name.size() > maxLength)
        return "LENGTH";
    return Localization::filterCheck(name) ? "PROFANITY" : "";
}

} // namespace

void NameEntryScreen::open(const std::string& source, Callback<> onNamed)
{
    openScreen<NameEntryScreen>("nameEntryScreen", SCREEN_LAYER_SCREENS, [source, onNamed](NameEntryScreen& screen) {
        screen._source = source;
        screen._onNamed = onNamed;
        showOwnPlayer(*screen.requireLayoutItem<SpriteBase>("player"), false);
    });
}

void NameEntryScreen::askForName(const std::string& reasonTextId, Callback<> onNamed, const std::string& source)
{
    DialogUtil::instance()->twoButtonDialog({.title = "USERNAME_NEEDED_TITLE",
        .message = reasonTextId,
        .accept = "USERNAME_NEEDED_CONFIRM",
        .onAccept = unowned([source, onNamed = std::move(onNamed)] { open(source, onNamed); })});
}

void NameEntryScreen::init()
{
    FullScreen::init();
    _input = requireLayoutItem<TextInput>("nameInputBox.nameInput");
    _input->textInput()->setRestrict(allowedCharacters);
    _input->textInput()->listen(InputField::focusIn, method<&NameEntryScreen::startTyping>(this));
    _input->textInput()->listen(InputField::entered, method<&NameEntryScreen::check>(this));
    onTap("typing.sendButton", method<&NameEntryScreen::check>(this));
    onTap("typing.cancelButton", method<&NameEntryScreen::requestClose>(this));
    onTap("accepted.confirmButton", method<&NameEntryScreen::claim>(this));
    _waiting = requireLayoutItem<WaitingOverlay>("waitingOverlay");
    addChild(_closeButton); // Above the waiting overlay.
}

void NameEntryScreen::onOutComplete(Then then)
{
    Callback<> onNamed = _isNamed ? std::exchange(_onNamed, {}) : nullptr;
    FullScreen::onOutComplete(then);
    onNamed.callOnce();
}

void NameEntryScreen::onDispose()
{
    _onNamed = {};
    FullScreen::onDispose();
}

void NameEntryScreen::showGroup(std::string_view id)
{
    for (const std::string_view group : {"typing", "refused", "accepted"})
        requireLayoutItem<SpriteBase>(group)->setVisible(group == id);
}

void NameEntryScreen::say(std::string_view textId, std::string_view gesture)
{
    requireLayoutItem<SpriteBase>("zodavSpeechBubble")->setVisible(true);
    requireLayoutItem<TextField>("zodavSpeechBubble.speechBubbleText")->setTextId(textId);
    requireLayoutItem<PuppetView>("characterContainer.zodav")->show(gesture);
}

void NameEntryScreen::startTyping()
{
    requireLayoutItem<SpriteBase>("zodavSpeechBubble")->setVisible(false);
    requireLayoutItem<SpriteBase>("nameInputBox.nameHint")->setVisible(false);
    showGroup("typing");
}

void NameEntryScreen::check()
{
    GameLoop::instance()->queueForNextRunLoop(method<&InputField::clearFocus>(_input->textInput()));
    if (_input->getText().empty()) {
        requireLayoutItem<SpriteBase>("nameInputBox.nameHint")->setVisible(true);
        return say("NAME_ENTRY_HINT_START", neutralGesture);
    }
    _name = normalizeWords(_input->getText());
    _waiting->show(WaitingOverlay::usualDelaySeconds);
    // The player's own record is found when the reply to an earlier claim was lost.
    const auto onFound = [this, name = _name](const Ref<FriendObject>& holder) {
        validate(name, holder->uid() != CoreEngine::playerInfo()->internalId());
    };
    SocialManager::instance()->getUserByName(_name, {this, onFound},
        {this, [this, name = _name] { validate(name, false); }}, method<&NameEntryScreen::onRequestFailed>(this));
}

void NameEntryScreen::validate(const std::string& name, bool isTaken)
{
    if (!isOpen() || name != _name)
        return;
    _waiting->hide();
    if (const std::string fault = faultOf(name, isTaken); !fault.empty()) {
        showGroup("refused");
        requireLayoutItem<TextField>("refused.warningText")->setTextId("NAME_ENTRY_WARNING_" + fault);
        return say("NAME_ENTRY_HINT_" + fault, refusingGesture);
    }
    showGroup("accepted");
    requireLayoutItem<TextField>("accepted.confirmText")
        ->setTextId("NAME_ENTRY_CONFIRM_TEXT", Value::record({{"name", capitalizeWords(name)}}));
    say("NAME_ENTRY_HINT_CONFIRM", neutralGesture);
}

void NameEntryScreen::claim()
{
    if (std::exchange(_isClaiming, true))
        return;
    _waiting->show(WaitingOverlay::usualDelaySeconds);
    const auto onReply = [screen = Ref<NameEntryScreen>(this), name = _name](const Response& response) {
        screen->onClaimAnswered(name, truthy(asMap(response.params())["profileNameAdded"]));
    };
    requestAsPlayer("service/addProfileName", Value::record({{"profileName", _name}}), unowned(onReply),
        method<&NameEntryScreen::onRequestFailed>(this));
}

void NameEntryScreen::onClaimAnswered(const std::string& name, bool isAdded)
{
    _isClaiming = false;
    _waiting->hide();
    if (!isAdded)
        return validate(name, true);
    CoreEngine::playerInfo()->profileName = name;
    KarmaManager::instance()->setBusy(true); // Until the next save's reply brings the contest.
    if ((_isNamed = isOpen()))
        dismiss();
    globalEvents()->dispatch(Events::USERNAME_SET);
    sendAnalytic(make<QuentaActionEvent>("setUserName", _source));
    flagForSave();
}

void NameEntryScreen::onRequestFailed()
{
    _isClaiming = false;
    _waiting->hide();
    if (isOpen())
        say("NAME_ENTRY_HINT_NO_ANSWER", refusingGesture);
}

} // namespace zezuvuro

#include "zezuvuro/core/messages/MessageManager.h"

#include "base/Convert.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace zezuvuro {

namespace {

constexpr std::string_view messageTitle = "DIALOG_GLOBAL_MESSAGE_TITLE";

/// NaN if the id is no number. Such messages are never remembered as viewed.
double numericId(const Value& messageId)
{
    const bool canBeNumber = messageId.isNumber() || (messageId.isText() && !messageId.text().empty());
    return canBeNumber ? toNumber(messageId) : std::numeric_limits<double>::quiet_NaN();
}

bool contains(const std::vector<double>& ids, const Value& messageId)
{
    return std::ranges::find(ids, numericId(messageId)) != ids.end();
}

double priorityOf(const Value& message)
{
    const double priority = toNumber(message["priority"]);
    return std::isnan(priority) ? std::numeric_limits<double>::infinity() : priority;
}

/// A single reward may come without a list.
Value rewardsOf(const Value& message)
{
    const Value rewards = message["rewards"];
    return rewards.isRecord() ? Value::list({rewards}) : rewards;
}

} // namespace

void MessageManager::appendMessages(const Value& messages, bool displayMessage, bool showTutorialMessage)
{
    for (const auto& [id, message] : messages.entries()) {
        const bool isQueued = std::ranges::any_of(
            _queue, [key = Value(id)](const Value& queued) { return looseEquals(queued["messageId"], key); });
        if (message.isRecord() && !isQueued)
            _queue.push_back(message);
    }
    if (displayMessage && _isActive && !isDisplaying())
        displayMessages(showTutorialMessage);
}

void MessageManager::activate()
{
    _isActive = true;
    displayMessages();
}

void MessageManager::reset()
{
    _isActive = _isRestarting = false;
    _dialog = {};
    _afterStarterPack = {};
    _queue.clear();
    _sessionViewedIds = std::exchange(_idsOfRestart, {});
}

void MessageManager::displayMessages(bool showTutorialMessage)
{
    const Ref<TutorialManager> tutorials = TutorialManager::instance();
    if (isDisplaying() || (tutorials->hasRunningTutorials() && !showTutorialMessage)
        || looseEquals(getTutorialFlag(TUTORIAL_FLAG_BLOCK_MESSAGES), true))
        return;
    std::ranges::stable_sort(_queue, {}, priorityOf);
    while (!_queue.empty()) {
        const Value message = _queue.front();
        _queue.erase(_queue.begin());
        if (!isViewed(message["messageId"]) && show(message) == Outcome::ended)
            return;
    }
}

MessageManager::Outcome MessageManager::show(const Value& message)
{
    const std::string type = toText(message["type"]);
    const auto isAnyOf = [&](auto... types) { return ((type == types) || ...); };
    const Ref<PopupDialogs> popups = PopupDialogs::instance();

    const bool isForFarm = isAnyOf(CREDIT, GIZMO_DATA_TRANSFORM);
    const bool isFromPartner = isAnyOf(TAPJOY, VUNGLE, CHARTBOOST, IRONSOURCE);
    if (isForFarm || isFromPartner || type == FUSE) {
        const bool canShow = type == FUSE || (popups->isHomeScreenOpen() && !(isForFarm && CoreEngine::isVisiting()));
        if (canShow)
            popups->rewardDialog(giftOf(message, "MESSAGE_BUTTON_OKAY"));
    } else if (type == GLOBAL) {
        return showGlobalMessage(message);
    } else if (type == PURCHASE) {
        return showPurchase(message);
    } else if (type == MAILLISTREWARD) {
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        if (player->mailListStatus() == PlayerInfo::MAIL_STATUS_SUBSCRIBED) {
            markViewed(message);
            return Outcome::ended;
        }
        PopupDialogs::Gift gift = giftOf(message, "OK");
        gift.onGranted = {this, [this, message, player] {
                              player->setMailListStatus(PlayerInfo::MAIL_STATUS_SUBSCRIBED);
                              markViewed(message);
                          }};
        gift.title = "";
        gift.message = "MAIL_LIST_REWARD_CONTENT";
        popups->suitcaseDialog(gift);
    } else if (type == MAILLIST) {
        popups->open("mailListDialog", whenViewed(message));
    } else if (type == DAILYREWARD) {
        popups->open("dailyRewardDialog", afterDialog({}));
    } else if (type == STARTERPACK) {
        return showStarterPack();
    } else if (type == MESSAGE_OF_THE_DAY) {
        popups->open("newsDialog", whenViewed(message));
    } else if (type == TERMS_OF_SERVICE) {
        popups->open(
            "privacyDialog", whenViewed(message, [] { TutorialManager::instance()->checkForInactiveTutorials(); }));
    } else if (type == INFO_TEXT) {
        const std::string trigger = toText(message["oneTimeTrigger"]), button = toText(message["closeButton"]);
        const auto removeTrigger = [trigger] { OneTimeTriggerManager::instance()->removeTrigger(trigger); };
        DialogUtil::instance()->oneButtonDialog(
            {.title = truthy(message["title"]) ? toText(message["messageTitle"]) : std::string(messageTitle),
                .message = toText(message["messageText"]),
                .inserts = message["messageData"],
                .button = button.empty() ? "OK" : button,
                .onDone = whenViewed(message, {this, removeTrigger})});
    } else {
        return Outcome::skipped;
    }
    return Outcome::ended;
}

MessageManager::Outcome MessageManager::showGlobalMessage(const Value& message)
{
    const bool isPersistent = truthy(message["persistent"]);
    if (isPersistent && isSessionViewed(message["messageId"]))
        return Outcome::ended;
    if (rewardsOf(message).size() > 0) {
        PopupDialogs::instance()->rewardDialog(giftOf(message, "MESSAGE_BUTTON_CLAIM"));
        return Outcome::ended;
    }
    const bool restarts = truthy(message["refresh"]);
    const auto onRead = [this, message, isPersistent, restarts] {
        if (isPersistent)
            addSessionViewedMessage(message["messageId"]);
        else
            markViewed(message);
        if (restarts)
            restartAfter(message);
    };
    DialogUtil::instance()->oneButtonDialog({.title = std::string(messageTitle),
        .message = toText(message["messageText"]),
        .button = restarts ? "MESSAGE_BUTTON_RESTART" : "OK",
        .onDone = afterDialog({this, onRead})});
    return Outcome::ended;
}

MessageManager::Outcome MessageManager::showPurchase(const Value& message)
{
    const Value order = message["extraData"].isRecord() ? message["extraData"] : Value::record();
    PopupDialogs::Gift gift = giftOf(message, "OK");
    gift.subSource = toText(order["identifier"]);
    gift.productKey = toText(order["productSku"]);

    const Value first = gift.rewards.size() == 1 ? gift.rewards[0] : Value();
    if (first.isRecord() && toText(first["item"]) == PlayerInfo::CURRENCY_ZIZAZUVI) {
        gift.title = "";
        gift.message = "PURCHASE_RECEIVED_PB_DIALOGUE";
        PopupDialogs::instance()->suitcaseDialog(gift);
        return Outcome::ended;
    }
    const bool isNew = message.has("initialClaim");
    gift.title = isNew ? "PURCHASE_SUCCESS_TITLE" : "PURCHASE_RESTORE_TITLE";
    gift.message = isNew ? "PURCHASE_ITEM_DELIVERED" : "PURCHASE_RESTORE_CONTENT";
    PopupDialogs::instance()->rewardDialog(gift);
    return Outcome::ended;
}

MessageManager::Outcome MessageManager::showStarterPack()
{
    const Ref<PurchasableItemManager> store = PurchasableItemManager::instance();
    if (store->isStarterPackBought())
        return Outcome::ended;
    _afterStarterPack = afterDialog({}); // Others wait for its price, too.
    store->listen(PurchasableItemManager::storeInitComplete, method<&MessageManager::onStoreLoaded>(this));
    store->loadItems();
    return Outcome::ended;
}

void MessageManager::onStoreLoaded()
{
    const Ref<PurchasableItemManager> store = PurchasableItemManager::instance();
    store->unlisten(PurchasableItemManager::storeInitComplete, method<&MessageManager::onStoreLoaded>(this));
    Callback<> next = std::exchange(_afterStarterPack, {});
    const Ref<PurchasableItemData> pack = store->getStarterPack();
    if (next && pack && pack->vendorData)
        PopupDialogs::instance()->starterPackPopup(pack, {this, [next](bool) { next(); }});
    else
        next.callOnce();
}

// After a dialog

Callback<> MessageManager::afterDialog(Callback<> onClose)
{
    const auto dialog = make<Object>();
    _dialog = dialog;
    return {this, [this, dialog, onClose]() mutable {
                if (_dialog != dialog)
                    return; // From before a restart.
                _dialog = {};
                onClose.callOnce();
                displayMessages();
            }};
}

Callback<> MessageManager::whenViewed(const Value& message, Callback<> also)
{
    return afterDialog({this, [this, message, also]() mutable {
                            also.callOnce();
                            markViewed(message);
                        }});
}

PopupDialogs::Gift MessageManager::giftOf(const Value& message, std::string_view button)
{
    return {.title = std::string(messageTitle),
        .message = toText(message["messageText"]),
        .button = std::string(button),
        .rewards = rewardsOf(message),
        .source = toText(message["type"]),
        .onGranted = {this, [this, message] { markViewed(message); }},
        .onClose = afterDialog({})};
}

void MessageManager::markViewed(const Value& message)
{
    addViewedMessage(message["messageId"]);
    Callback<> onViewed;
    readValue(message["onViewed"], onViewed);
    onViewed.callOnce();
}

/// Restarts when the viewed mark is saved. Otherwise the message would come again after the restart, and restart again.
void MessageManager::restartAfter(const Value& message)
{
    _isRestarting = true;
    if (isSessionViewed(message["messageId"]))
        _idsOfRestart.push_back(numericId(message["messageId"]));
    SaveManager::instance()->saveThen([] { CoreEngine::requestRestart(); });
}

// Viewed messages

void MessageManager::addViewedMessage(const Value& messageId)
{
    if (const double id = numericId(messageId); !std::isnan(id))
        _viewedIds.push_back(id);
    flagForSave();
}

bool MessageManager::isViewed(const Value& messageId) const
{
    return contains(_viewedIds, messageId);
}

void MessageManager::addSessionViewedMessage(const Value& messageId)
{
    _sessionViewedIds.push_back(numericId(messageId));
}

bool MessageManager::isSessionViewed(const Value& messageId) const
{
    return contains(_sessionViewedIds, messageId);
}

Value MessageManager::serialize() const
{
    return toValue(_viewedIds);
}

void MessageManager::deserialize(const Value& saved)
{
    readValue(saved, _viewedIds);
}

} // namespace zezuvuro

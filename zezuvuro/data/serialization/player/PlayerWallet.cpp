#include "zezuvuro/data/serialization/player/PlayerWallet.h"

#include "base/Doubtful.h"
#include "base/Error.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

/// Where a currency is kept, and which fields of the update event describe its changes.
struct PlayerWallet::Balance {
    SecureNumber& amount;
    bool PlayerInfoUpdateEventData::* isChanged;
    int PlayerInfoUpdateEventData::* changedAmount;

    void describe(PlayerInfoUpdateEventData& update, double change) const
    {
        update.*isChanged = true;
        update.*changedAmount = toInt32(change);
        update.currencyBalance = toInt32(amount.value());
    }
};

namespace {

/// Operators may give the premium currency another name in their analytics.
std::string nameForAnalytics(std::string_view type)
{
    return type == PlayerWallet::CURRENCY_ZIZAZUVI ? textOr(Corvex::properties().gameSettings, "premiumBucks", type)
                                                   : std::string(type);
}

Ref<PlayerInfoUpdateEventData> makeUpdate(const Reason& reason)
{
    auto update = make<PlayerInfoUpdateEventData>();
    update->currencyChangeSource = reason.source;
    update->currencyChangeSubSource = reason.subSource;
    return update;
}

/// `addEntry` is QuentaEvent::addCurrencyIn or addCurrencyOut.
void reportChange(void (QuentaEvent::*addEntry)(const QuentaEvent::CurrencyEntry&), std::string_view type,
    double amount, double balance, const Reason& reason)
{
    const std::string currency = nameForAnalytics(type);
    const auto event = make<QuentaCurrencyEvent>();
    (*event.*addEntry)({.currency = currency,
        .amount = amount,
        .source = reason.source,
        .subSource = reason.subSource,
        .itemType = reason.itemType,
        .itemName = reason.itemName,
        .itemAmount = reason.itemAmount,
        .balance = balance});
    sendAnalytic(event);
}

void reportShortfall(const Error& error, const Reason& reason)
{
    sendAnalytic(make<QuentaErrorEvent>(error.message(), error.trace(), reason.source, reason.subSource));
}

} // namespace

PlayerWallet::PlayerWallet(PlayerInfo& player)
    : PlayerPart(player)
    , _cardCollection(make<CardCollectionInfo>())
    , _pendingAccumulations(make<PotbuckPipeAccumulationInfo>())
{
}

PlayerWallet::Balance PlayerWallet::balanceOf(std::string_view type)
{
    using Update = PlayerInfoUpdateEventData;
    if (type == CURRENCY_COINS)
        return {_coins, &Update::coinsChanged, &Update::coinsChangedAmount};
    if (type == CURRENCY_ZIZAZUVI)
        return {_zizazuvi, &Update::zizazuviChanged, &Update::zizazuviChangedAmount};
    if (type == CURRENCY_GUANO)
        return {_guano, &Update::guanoChanged, &Update::guanoChangedAmount};
    if (type == CURRENCY_KARMA)
        return {_karma, &Update::karmaChanged, &Update::karmaChangedAmount};
    if (type == CURRENCY_MYSTERY_SEED)
        return {_mysterySeeds, &Update::mysterySeedCountChanged, &Update::mysterySeedCountChangedAmount};
    throw Error("Invalid currency type: ", type);
}

void PlayerWallet::addCurrency(std::string_view type, int amount, const Reason& reason)
{
    if (amount < 0)
        throw Error("Cannot add a negative currency value");
    const Balance balance = balanceOf(type);
    balance.amount.add(amount);
    if (type == CURRENCY_COINS && reason.source != SOURCE_STORE)
        _deltaCoins += amount;
    Ref<PlayerInfoUpdateEventData> update = makeUpdate(reason);
    balance.describe(*update, amount);

    reportChange(&QuentaEvent::addCurrencyIn, type, amount, balance.amount.value(), reason);
    flagForSave();
    announce(update);
}

void PlayerWallet::removeCurrency(std::string_view type, double amount, const Reason& reason)
{
    if (amount < 0)
        throw Error("Cannot remove a zero or negative currency value");
    if (!hasCurrency(type, amount))
        reportShortfall(Error("Failed to remove ", amount, " ", type), reason);
    const Balance balance = balanceOf(type);
    const double taken = std::min(amount, balance.amount.value());
    balance.amount.subtract(taken);
    Ref<PlayerInfoUpdateEventData> update = makeUpdate(reason);
    balance.describe(*update, -taken);

    reportChange(&QuentaEvent::addCurrencyOut, type, taken, balance.amount.value(), reason);
    if (type == CURRENCY_ZIZAZUVI)
        sendAnalytic(make<QuentaSoftCurrencySpendEvent>(toInt32(taken), reason.source, reason.subSource));
    flagForSave();
    announce(update);
}

bool PlayerWallet::hasCurrency(std::string_view type, double amount) const
{
    if (amount < 0)
        throw Error("Cannot check for a negative currency value");
    if (type == CURRENCY_COINS)
        return coins() >= amount;
    if (type == CURRENCY_ZIZAZUVI)
        return zizazuvi() >= amount;
    if (type == CURRENCY_GUANO)
        return guano() >= amount;
    throw Error("Invalid currency type");
}

void PlayerWallet::takeMysterySeed()
{
    _mysterySeeds.setValue(std::max(0, mysterySeedCount() - 1));
}

// Cards

void PlayerWallet::addCards(std::string_view cardId, int quantity, const Reason& reason)
{
    if (quantity < 0)
        throw Error("Cannot add negative cards");
    if (_cardCollection->inCollection(cardId))
        _cardCollection->addCards(cardId, quantity);
    else
        _cardCollection->setupNewCard(cardId, quantity);
    announceCards(cardId, quantity, reason);
}

void PlayerWallet::removeCards(std::string_view cardId, int quantity, const Reason& reason)
{
    if (quantity <= 0)
        throw Error("Cannot remove zero or negative cards");
    if (!hasCards(cardId, quantity))
        reportShortfall(Error("Failed to remove ", quantity, " ", cardId, " cards"), reason);
    _cardCollection->subtractCards(cardId, quantity);
    announceCards(cardId, -quantity, reason);
}

void PlayerWallet::announceCards(std::string_view cardId, int change, const Reason& reason)
{
    const int count = _cardCollection->getCardQuantityById(cardId);
    auto event = make<QuentaCurrencyEvent>();
    const QuentaEvent::CurrencyEntry entry{.currency = CURRENCY_CARD,
        .amount = static_cast<double>(std::abs(change)),
        .source = reason.source,
        .subSource = reason.subSource,
        .itemType = CURRENCY_CARD,
        .itemName = cardId,
        .balance = static_cast<double>(count)};
    change < 0 ? event->addCurrencyOut(entry) : event->addCurrencyIn(entry);
    sendAnalytic(event);
    flagForSave();

    Ref<PlayerInfoUpdateEventData> update = makeUpdate(reason);
    update->collectionChanged = true;
    update->currencyBalance = count;
    announce(update);
}

bool PlayerWallet::hasCards(std::string_view cardId, int quantity) const
{
    if (quantity < 0)
        throw Error("Cannot check for a negative number of cards");
    return _cardCollection->hasCards(cardId, quantity);
}

// The potbuck pipe

double PlayerWallet::getPotbuckPipeBalance() const
{
    const bool isPaidOut = _pendingAccumulations->isPurchasePending();
    return (isPaidOut ? 0 : CoreEngine::instance()->potbuckPipeBalance.value())
        + _pendingAccumulations->getPendingAccumulationCount();
}

std::string PlayerWallet::getPotbuckPipeBalanceText() const
{
    const double balance = getPotbuckPipeBalance();
    return balance > POTBUCK_PIPE_MAX_DISPLAY_VALUE ? NumberUtils::formatNumber(POTBUCK_PIPE_MAX_DISPLAY_VALUE) + "+"
                                                    : NumberUtils::formatNumber(balance);
}

void PlayerWallet::addPotbuckPipeAccumulation(
    std::string_view type, std::string_view sourceId, int amount, double actionTime)
{
    _pendingAccumulations->addAccumulation(type, sourceId, amount, actionTime);
    if (type != POTBUCK_PIPE_ACTION_PURCHASE)
        globalEvents()->dispatch(Events::POTBUCK_PIPE_ACCUMULATION);
}

// The saved record

void PlayerWallet::save(Value& record) const
{
    record.set("coins", coins());
    record.set("zizazuvi", zizazuvi());
    record.set("guano", guano());
    record.set("karma", karma());
    record.set("mysterySeedCount", mysterySeedCount());
    record.set("upgradeCards", _cardCollection->serialize());
}

void PlayerWallet::restore(const Value& saved, const RestoreContext& context)
{
    _karma.setValue(finiteNumber(saved["karma"]));
    _mysterySeeds.setValue(toInt(saved["mysterySeedCount"]));
    _cardCollection->deserialize(saved["upgradeCards"]);
    if (!context.isOwn)
        return;
    _coins.setValue(finiteNumber(saved["coins"]));
    _zizazuvi.setValue(finiteNumber(saved["zizazuvi"]));
    _guano.setValue(toInt(saved["guano"]));
    _pendingAccumulations = make<PotbuckPipeAccumulationInfo>(); // This state has none that the backend does not know.
}

} // namespace zezuvuro

#pragma once

#include "base/Text.h"
#include "corvex/data/encryption/SecureNumber.h"
#include "zezuvuro/data/serialization/cards/CardCollectionInfo.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"
#include "zezuvuro/data/serialization/player/Reason.h"
#include "zezuvuro/data/serialization/PotbuckPipeAccumulationInfo.h"

#include <string>

namespace zezuvuro {

/// Coins, zizazuvi, guano, karma, mystery seeds and cards. Everything that the player earns or spends goes through
/// here, with its Reason. No balance falls below 0.
class PlayerWallet : protected PlayerPart {
public:
    static constexpr std::string_view CURRENCY_COINS = "coins";
    static constexpr std::string_view CURRENCY_ZIZAZUVI = "zizazuvi";
    static constexpr std::string_view CURRENCY_GUANO = "guano";
    static constexpr std::string_view CURRENCY_KARMA = "karma";
    static constexpr std::string_view CURRENCY_MYSTERY_SEED = "mysteryseeds"; ///< As an award it is "mysterySeed".
    static constexpr std::string_view CURRENCY_CARD = "cards";                ///< For analytics.
    static constexpr std::string_view SOURCE_STORE = "storeScreen";

    static constexpr std::string_view POTBUCK_PIPE_ACTION_RESPUPPLY_CONTRAPTION = "resupplyContraption";
    static constexpr std::string_view POTBUCK_PIPE_ACTION_RESPUPPLY_GIZMO = "resupplyGizmo";
    static constexpr std::string_view POTBUCK_PIPE_ACTION_RESPUPPLY_WORKER = "resupplyWorker";
    static constexpr std::string_view POTBUCK_PIPE_ACTION_WATCH_AD = "watchAd";
    static constexpr std::string_view POTBUCK_PIPE_ACTION_PURCHASE = "purchase";
    static constexpr int POTBUCK_PIPE_MAX_DISPLAY_VALUE = 999999;

    double coins() const { return _coins.value(); }
    double zizazuvi() const { return _zizazuvi.value(); }
    int guano() const { return toInt32(_guano.value()); }
    double karma() const { return _karma.value(); }
    int mysterySeedCount() const { return toInt32(_mysterySeeds.value()); }
    int mysterySeeds() const { return mysterySeedCount(); }
    /// Coins earned in this session, not counting purchased ones.
    int deltaCoins() const { return _deltaCoins; }

    /// Throws for a negative amount or an unknown currency.
    void addCurrency(std::string_view type, int amount, const Reason& reason);
    /// For coins, zizazuvi or guano. Check hasCurrency() first: a shortfall empties the balance and is reported.
    void removeCurrency(std::string_view type, double amount, const Reason& reason);
    /// For coins, zizazuvi or guano; throws for other currencies.
    bool hasCurrency(std::string_view type, double amount) const;
    /// Does not dispatch PLAYER_INFO_UPDATED.
    void resetKarma() { _karma.setValue(0); }
    /// Does not dispatch PLAYER_INFO_UPDATED; plantMysterySeed() does.
    void takeMysterySeed();

    // Cards. A card's id is that of its gizmo.
    const Ref<CardCollectionInfo>& cardCollection() const { return _cardCollection; }
    void addCards(std::string_view cardId, int quantity, const Reason& reason = {});
    void removeCards(std::string_view cardId, int quantity, const Reason& reason = {});
    bool hasCards(std::string_view cardId, int quantity) const;

    // The potbuck pipe: zizazuvi that the backend collects for the player until they buy them out
    double getPotbuckPipeBalance() const;
    std::string getPotbuckPipeBalanceText() const;
    /// `actionTime` is in milliseconds of the game clock.
    void addPotbuckPipeAccumulation(std::string_view type, std::string_view sourceId, int amount, double actionTime);
    const Ref<PotbuckPipeAccumulationInfo>& pendingAccumulations() const { return _pendingAccumulations; }

protected:
    explicit PlayerWallet(PlayerInfo& player);
    void setUp() { _deltaCoins = 0; }
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    struct Balance;
    Balance balanceOf(std::string_view type);
    void announceCards(std::string_view cardId, int change, const Reason& reason);

    SecureNumber _coins;
    SecureNumber _zizazuvi;
    SecureNumber _guano;
    SecureNumber _karma;
    SecureNumber _mysterySeeds;
    int _deltaCoins = 0;
    Ref<CardCollectionInfo> _cardCollection;
    Ref<PotbuckPipeAccumulationInfo> _pendingAccumulations;
};

} // namespace zezuvuro

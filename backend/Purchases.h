#pragma once

#include "backend/Database.h"
#include "backend/StoreKey.h"
#include "base/Value.h"

namespace backend {

/// What players have paid for with real money.
///
/// A purchase is a row of `purchases`, whose goods are sent to their owner as a message until a save lists it as
/// viewed. The potbuck pipe is an exception: players fill it by resupplying, and buy what is in it. Their game pays
/// that out, since it alone knows the latest drops.
class Purchases {
public:
    Purchases(Database& database, double nowMillis) : _database(database), _nowMillis(nowMillis) {}

    /// Credits an order the first time. Returns false if it brings this player nothing: the store has not confirmed it,
    /// it belongs to another player, or `products`, the definitions of what is sold for real money, lack its product.
    bool credit(int uid, const base::Value& order, const StoreKey& key, const base::Value& products);
    /// By id: the messages that bring the goods.
    base::Value messagesFor(int uid);

    /// Describes the pipe to games: {"version", "accumulationData"}.
    static base::Value pipeRules();
    /// {"potbuckBalance", "lastAccumulationTime"}
    base::Value pipeOf(int uid);

    /// At each save. `pipeActions` lists what the player has done for the pipe, in order. A game numbers its actions
    /// from 1 on after each load: `lastAction` is the last one's number, or 0 if the game is too old to say. So those
    /// of a save whose reply was lost count once, although the next save lists them again.
    void noteSave(int uid, const base::Value& record, const base::Value& pipeActions, int lastAction);

private:
    Database& _database;
    double _nowMillis;
};

} // namespace backend

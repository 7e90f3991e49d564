#pragma once

#include "backend/social/Profiles.h"
#include "backend/social/Rules.h"

namespace backend {

/// Goods in a dispensary's slot. The sale's end time distinguishes them from earlier goods in the slot.
struct Batch {
    /// From a saved slot or a sale: {"itemId", "quantity", "price", "saleEndTime"}.
    static Batch read(const Value& record);
    Value record() const;
    /// Equal for equal batches.
    std::string key() const;

    std::string itemId;
    int quantity = 0;
    int price = 0;
    double endMillis = 0; ///< A whole number.
};

/// What players do on each other's farms: buying a batch, and helping a plant.
///
/// Each is a row of `actions`, which stays open, and is sent to the farm's owner, until their save lists its id. The
/// first answer to whoever did it may have been lost, and with it the goods or the thanks. So until their save lists
/// the id, too, a purchase is also sent to its buyer, and a helper may help again on that day, which only repeats the
/// answer. A row is kept for as long as it can stop a second buyer or count against a limit. The table `offers` has the
/// unsold batches of the saved records.
class PendingActions {
public:
    PendingActions(Database& database, double nowMillis) : _database(database), _nowMillis(nowMillis) {}

    /// At each save: closes the handled actions, and takes the offers from the record.
    void noteSave(int uid, const Value& record, const Value& handledIds);
    /// What others have done on this farm, by id: {"actionIdentifier"}. Leaves out help for which this visitor has not
    /// been thanked yet.
    Value openOn(int farm, int visitor);
    /// The same, and the player's own purchases, as actions of the type "purchase".
    Value openFor(int player);

    /// Returns {"actionId", "actionIdentifier"}. The id is null if another player was faster, and the same as before if
    /// this buyer asks again. Returns nothing if the batch is not for sale.
    std::optional<Value> buy(int buyer, int seller, const Value& sale);
    /// The seller takes the batch, unless a buyer has it.
    void withdraw(int seller, const Value& sale);

    /// Returns {"actionId", "actionIdentifier"}, the same as before if this helper asks again. Throws to refuse.
    Value help(int helper, int farm, const Value& farmRecord, const Value& request, const Rules& rules);

private:
    struct Row {
        int id;
        int actor; // 0 if they were deleted.
        std::string details;
    };
    /// When everything about the batch can be forgotten.
    double endOf(const Batch& batch) const;
    static std::optional<Row> firstRow(Database::Query query);
    /// Help of today whose answer has not reached the helper.
    std::optional<Row> findUnthankedHelp(int helper, int farm);
    std::optional<Row> findSale(int seller, const Value& sale);
    void addSale(int seller, int taker, const Value& sale);
    Value identifierOf(const Row& row);
    Value replyTo(int asker, const Row& row);

    Database& _database;
    double _nowMillis;
};

} // namespace backend

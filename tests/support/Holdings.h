#pragma once

#include "base/Value.h"

#include <map>
#include <string>

namespace zezuvuro {

using namespace base;

struct AwardData;

/// What a player has, by name: {"item flour", 12}.
using Amounts = std::map<std::string, double>;

/// The wealth in a saved record, to see that nothing of it is lost. What waits for the player counts as what it will
/// be: a gift, a sale that is paid, the rewards of a contest.
class Holdings {
public:
    explicit Holdings(const Value& record);
    /// Those of the one who plays.
    static Holdings now();

    static std::string nameOf(const AwardData& award);
    /// Of a saved slot of the shop that is not empty.
    static std::string nameOfSale(const Value& slot);

    double operator[](const std::string& name) const;
    /// A line for each thing of which there is less than before, without what was spent and with what was earned since.
    /// Things may have turned into their due: a plant that lost its pot into its harvest.
    std::string lossesSince(const Holdings& before, const Amounts& spent = {}, const Amounts& earned = {}) const;
    /// A line for each thing of which there is more or less than before, for one of so many times.
    std::string changesSince(const Holdings& before, double times = 1) const;

private:
    void addRewards(const Value& rewards);
    void addStores(const Value& record);
    void addPeople(const Value& record);
    void addGrowRoom(const Value& record);
    void addBuildings(const Value& record);
    void addProgress(const Value& record);
    void addPlant(const Value& plot);

    Amounts _amounts;
    std::map<std::string, Amounts> _dues; // Of one piece.
};

} // namespace zezuvuro

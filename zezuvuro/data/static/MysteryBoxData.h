#pragma once

#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/data/static/GamePoolData.h"

namespace zezuvuro {

/// One thing that can be in a mystery box.
struct MysteryBoxRewardData : Definition {
    using Definition::Definition;

    const RewardType type = textOrThrow("type");
    const std::string item = textOrThrow("item");
    const int minQuantity = intOrThrow("minQuantity");
    const int maxQuantity = intOrThrow("maxQuantity");
    /// Times the player's level; 0 for the same at all levels.
    const double levelModifier = numberOr("levelModifier", 0);
    const bool showInPrizeList = flagOr("showInPrizeList", true);

    /// Another roll at each call.
    int rollQuantity() const;
    /// What the player can get at most at their level.
    int mostQuantity() const { return atPlayersLevel(maxQuantity); }

    static Ref<MysteryBoxRewardData> getMysteryBoxRewardData(std::string_view id)
    {
        return findDefinition<MysteryBoxRewardData>(id);
    }

private:
    int atPlayersLevel(double quantity) const;
};

/// Prizes of which one is drawn.
struct MysteryBoxRewardPoolData : GamePoolData {
    using GamePoolData::GamePoolData;

    /// The prize to cheer at; "" for none.
    const std::string jackpot = textOr("jackpot", "");

    static Ref<MysteryBoxRewardPoolData> getPoolDataById(std::string_view id)
    {
        return findDefinition<MysteryBoxRewardPoolData>(id);
    }
};

/// A mystery box: first one of its reward pools is drawn, then a prize from that. Boxes that can be
/// made or found are also items, with the same key.
struct MysteryBoxPoolData : GamePoolData {
    using GamePoolData::GamePoolData;

    const std::string titleId = textOrThrow("title");
    const std::string icon = textOr("icon", "");
    /// Colour of the box: six hexadecimal digits.
    const std::string style = textOrThrow("style");

    std::string title() const { return Localization::translate(titleId); }

    static Ref<MysteryBoxPoolData> getPoolDataById(std::string_view id)
    {
        return findDefinition<MysteryBoxPoolData>(id);
    }
    static bool hasPoolDataById(std::string_view id) { return !!getPoolDataById(id); }
};

/// Draws among the prizes that still exist.
class MysteryBoxRewardPool : public Pool {
public:
    explicit MysteryBoxRewardPool(Ref<MysteryBoxRewardPoolData> data) : Pool(std::move(data)) {}

protected:
    bool areConditionsMet(const PoolEntry& entry) const override;
};

/// Draws among the reward pools that have a prize to give.
class MysteryBoxPool : public Pool {
public:
    explicit MysteryBoxPool(Ref<MysteryBoxPoolData> data) : Pool(std::move(data)) {}

    /// "" when the entry has none.
    std::string getIconForID(std::string_view entryId) const;

    // For the list of prizes, which also shows what a higher level brings.
    /// The lowest level that any entry asks for, whatever the id; 1 when none does.
    int getMinLevelForId(std::string_view entryId) const;
    /// What a player of this level could get, however seldom.
    std::vector<PoolEntry> getAllEntriesWithMiniumLevel(int level) const;

protected:
    bool areConditionsMet(const PoolEntry& entry) const override;
};

} // namespace zezuvuro

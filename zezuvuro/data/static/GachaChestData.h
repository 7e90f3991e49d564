#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/static/Definition.h"

namespace corvex {
class Response;
}

namespace zezuvuro {

/// A chest of surprises that the store sells. The backend knows what can be in it.
struct GachaChestData : Definition {
    using Definition::Definition;

    const int unlockLevel = intOr("unlockLevel", 0);
    /// Start of the names of its animations.
    const std::string art = textOrThrow("art");
    /// Text ids of the headings above what can be in it, by kind of prize.
    const Value teaserTitleLocId = recordOrNothing("showTeaser");
    const bool showMoreItems = flagOr("showMoreItems", false);

    const std::string& chestId() const { return key(); }
    std::string translatedName() const { return translated({"GACHA_CHEST_", key(), "_NAME"}); }
    std::string translatedDescription() const { return translated({"GACHA_CHEST_", key(), "_DESC"}); }
    std::string puppetName() const { return "gachaChestPuppets"; }
    /// For the states "CLOSED", "ATTRACT" and "OPENED", and for opening.
    std::string getAnimationName(std::string_view state) const;

    static Ref<GachaChestData> getGachaChestData(std::string_view id) { return findDefinition<GachaChestData>(id); }

    using Reply = Callback<void(const corvex::Response&)>;
    /// Asks the backend what a chest can hold at the player's level.
    static void getGachaChestSummary(std::string_view id, Reply onSuccess, Reply onFailure);
};

/// How one kind of prize is listed. One without a category is not shown: it goes to the gift box.
struct GachaChestTeaserCategoryData : Definition {
    using Definition::Definition;

    /// "coins", "zizazuvi", an award's type, or "card_0" to "card_4" by rarity.
    const std::string type = textOrThrow("type");
    const int order = intOr("order", 0);
    const std::string layout = textOrThrow("layout");
    const std::string icon = textOr("icon", "");

    static std::vector<Ref<GachaChestTeaserCategoryData>> getSortedCategoryTypes();
};

} // namespace zezuvuro

#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/static/AwardData.h"

#include <vector>

namespace corvex {
class IsometricTileInfo;
}

namespace zezuvuro {

struct DecorationData;

/// Something of the farm that can be sold for experience and coins. Screens let the awards fly before they call
/// complete(), since the HUD's counters wait for what is on its way.
class FarmSale {
public:
    /// So many of a decoration from storage, or as many as there are.
    static FarmSale ofStoredDecorations(const Ref<DecorationData>& decoration, int amount);
    /// `key` is for analytics.
    static FarmSale ofMapItem(const Ref<corvex::IsometricTileInfo>& item, std::string key, int experience, int coins);

    /// Those above 0.
    const std::vector<Ref<AwardData>>& awards() const { return _awards; }
    /// Takes the thing away and pays.
    void complete() const;

private:
    FarmSale(std::string_view source, std::string subSource, int experience, int coins, Callback<> takeAway);

    std::string_view _source;
    std::string _subSource;
    std::vector<Ref<AwardData>> _awards;
    Callback<> _takeAway;
};

} // namespace zezuvuro

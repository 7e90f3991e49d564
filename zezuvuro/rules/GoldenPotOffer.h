#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

class PlotInfo;
struct PurchasableItemData;

/// Whether a plot's golden pot is for sale. Pots are sold in order: the next one can be bought, the one after it is
/// shown as blocked. Without a store, as on a desktop, none is for sale.
struct GoldenPotOffer {
    static GoldenPotOffer forPlot(const PlotInfo& plot);

    /// Null if nothing is shown for this plot.
    Ref<PurchasableItemData> product = {};
    /// Id of the text that says why it cannot be bought now; empty if it can.
    std::string obstacle = {};
    Value inserts = {};
    /// The pot is paid for, but the backend has not granted it yet.
    bool isAwaited = false;
};

} // namespace zezuvuro

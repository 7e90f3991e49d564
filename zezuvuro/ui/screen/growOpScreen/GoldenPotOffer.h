#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

class PlotInfo;
struct PurchasableItemData;

/// Whether a plot's golden pot is on offer. Pots are sold in order, and the one after the next is shown as blocked.
/// Where the platform has no store, as on a desktop, none is.
struct GoldenPotOffer {
    static GoldenPotOffer forPlot(const PlotInfo& plot);

    /// Null if nothing is shown for this plot.
    Ref<PurchasableItemData> product = {};
    /// Id of the text that says why it cannot be bought now; empty if it can.
    std::string obstacle = {};
    Value inserts = {};
    /// It is paid for and has not arrived.
    bool isAwaited = false;
};

} // namespace zezuvuro

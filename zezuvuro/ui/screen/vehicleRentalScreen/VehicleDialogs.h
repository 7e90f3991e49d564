#pragma once

#include "zezuvuro/rules/RentalOffer.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Reports that a rental is over, and what its jobs have paid in the rewards that it multiplied.
///
/// Layout "vehicleExpiryDialog". Items: "vehicleIcon", "description", "btnYes", and "tallyContainer" with the
/// MarkedTexts "coins" and "experience", or "noTally" if there were no jobs. Key: "tallySpacing", by which two tallies
/// move apart.
class VehicleExpiryDialog : public Dialog {
public:
    struct Request {
        Ref<VehicleData> vehicle;
        int coinTally = 0;
        int expTally = 0;
    };
    static void open(Request request);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

private:
    void setup(const Request& request);

    double _tallySpacing = 0;
};

/// Offers the first rental for free, beside its usual price. Closing it leaves the vehicle in the stock.
///
/// Layout "vehicleFTUEDialog". Items: "vehicleIcon", "description", "multipliers", the MarkedTexts "time" and "cost",
/// "btnYes".
class VehicleFTUEDialog : public Dialog {
public:
    /// The offer needs a product.
    static void open(RentalOffer offer, Callback<> onAccept);

    void init() override;

private:
    void setup(const RentalOffer& offer);
};

} // namespace zezuvuro

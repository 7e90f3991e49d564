#pragma once

#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// Offers a land segment: what there is to find, one row for each of its prices, and a button that pays them all.
///
/// Layout "landUnlockDialog". Items: "landName", "finds" for the cells of the layout "landFindItem", and
/// "contentBackground.currencyItems" for the rows. Keys "findDistance" and "rowDistance".
class LandUnlockDialog : public Dialog {
public:
    /// `onClose` is called whatever the player chooses, and before the land is bought.
    static void open(const Ref<LandSegmentData>& segment, Callback<> onClose = {});

    void setupFromLayout(const Value& itemDescriptor) override;

private:
    void setLandSegmentData(const Ref<LandSegmentData>& segment, const Callback<>& onClose);

    void showFinds(const LandSegmentData& segment);

    double _rowDistance = 0;
    double _findDistance = 0;
};

/// One price, and how much of it the player holds.
///
/// Layout "landUnlockCurrencyItem". Items: the AwardIcon "icon", "amount", "checkmark". Keys "enoughColor" and
/// "missingColor" for the amount.
class LandUnlockCurrencyItem : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void setup(const InputResourceData& price);

private:
    Color _enoughColor = 0;
    Color _missingColor = 0;
};

} // namespace zezuvuro

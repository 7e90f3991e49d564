#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

using namespace corvex;

class PlotInfo;
class TapBubble;

/// Sells the golden pot of a plot, or is grey and says why it cannot be bought. GoldenPotOffer has the rules.
///
/// Items: "animationPanel" with the "button". Key: "bubbleSettings".
class GoldenPotButton : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setup(const Ref<PlotInfo>& plot) { _plot = plot; }
    /// It pops in while it is wanted and there is an offer.
    void setWanted(bool isWanted);
    void refresh();

private:
    void setShown(bool isShown);
    void explain(std::string_view textId, const Value& inserts = {});
    void onClick();
    void onStorePurchasableReady();
    void onOfferEnded();

    Ref<SpriteBase> _panel;
    Ref<TapBubble> _bubble;
    Value _bubbleSettings;
    Motion _pop;
    Ref<PlotInfo> _plot;
    bool _isWanted = false;
    bool _isShown = false;
    bool _isOffering = false; // From the tap until the dialog or the purchase has ended.
};

} // namespace zezuvuro

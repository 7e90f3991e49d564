#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace corvex {
class Response;
}

namespace zezuvuro {

struct GachaChestData;
class WaitingOverlay;

/// Shows a chest and what it may hold, by the backend's summary. It waits while any chest is being opened, and leaves
/// when that has succeeded. Layout "gachaChestBaseInfoDialog".
///
/// Items: "gachaChestIcon", "titleText", "descriptionText", "guarnateeContainer" (the grid of teasers),
/// "morePrizesContainer", "oddsButton", "waitingOverlay".
class GachaChestBaseInfoDialog : public Dialog {
public:
    static void open(std::string_view chestId);

    void init() override;
    void onInComplete() override;

protected:
    void setupBase(std::string_view chestId);
    /// The reply has come, usable or not: the chest may be bought or claimed from now on.
    virtual void enableButtons() {}
    void onCloseClick() override;

private:
    void onGetGachaChestSummarySuccess(const Response& response);
    void onGetGachaChestSummaryFailure();
    void showTeasers(const Value& summary);
    void markForRemoval();
    void onOddsButtonPressed();
    void onClaimStarted();
    void onClaimComplete(Event& event);

    Ref<GachaChestData> _chest;
    Ref<WaitingOverlay> _waitingOverlay;
    bool _isMarkedForRemoval = false;
};

} // namespace zezuvuro

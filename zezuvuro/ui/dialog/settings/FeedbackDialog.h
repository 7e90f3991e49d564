#pragma once

#include "corvex/ui/widget/TextButtonBase.h"
#include "zezuvuro/ui/flow/KitScreen.h"

namespace zezuvuro {

/// A popup with one button, to report another player or to withdraw the report. After a tap it hides, and stays on its
/// layer until its owner dismisses it. Layout "feedbackDialog". No screen opens it today.
class FeedbackDialog : public KitScreen<ScreenBase> {
public:
    // Also the ids of the button's texts.
    static constexpr std::string_view STATE_REPORT = "REPORT";
    static constexpr std::string_view STATE_CANCEL = "CANCEL";

    void init() override;
    void setReportState(bool isBlocked);
    /// At most one of the callbacks runs, once.
    void setCallBacks(Callback<> onReport, Callback<> onWithdraw);

private:
    void onReportClick();
    void finish(Callback<> callback);

    Ref<TextButtonBase> _btnReport;
    std::string_view _btnReportState;
    Callback<> _onReport;
    Callback<> _onWithdraw;
};

} // namespace zezuvuro

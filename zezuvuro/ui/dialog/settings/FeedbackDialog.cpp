#include "zezuvuro/ui/dialog/settings/FeedbackDialog.h"

#include "zezuvuro/core/dialogs/DialogUtil.h"

namespace zezuvuro {

void FeedbackDialog::init()
{
    KitScreen::init();
    _btnReport = onTap<TextButtonBase>("btnReport", method<&FeedbackDialog::onReportClick>(this));
}

void FeedbackDialog::setReportState(bool isBlocked)
{
    _btnReportState = isBlocked ? STATE_CANCEL : STATE_REPORT;
    _btnReport->setTextId(_btnReportState);
}

void FeedbackDialog::setCallBacks(Callback<> onReport, Callback<> onWithdraw)
{
    _onReport = std::move(onReport);
    _onWithdraw = std::move(onWithdraw);
}

void FeedbackDialog::onReportClick()
{
    setVisible(false);
    if (_btnReportState == STATE_CANCEL)
        finish(_onWithdraw);
    else if (_btnReportState == STATE_REPORT)
        DialogUtil::instance()->decisionDialog({.title = "DIALOG_REPORT_USER_TITLE",
            .message = "DIALOG_REPORT_USER",
            .accept = "YES",
            .cancel = "NO",
            .onAccept = {this, [this] { finish(_onReport); }}});
}

void FeedbackDialog::finish(Callback<> callback)
{
    setCallBacks({}, {});
    callback.callOnce();
}

} // namespace zezuvuro

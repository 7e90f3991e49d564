#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

class NewsItemInfo;

/// The news of the day, one page for each item, and a last page that invites the player to the mailing list. Opening it
/// marks the news as read. Layouts "newsDialog" and "newsPageDot".
class NewsDialog : public Dialog {
public:
    /// Calls `onClose` after the dialog is dismissed.
    static void open(Callback<> onClose = {});

    void init() override;

protected:
    void onCloseClick() override;

private:
    static int pageCount();
    Ref<NewsItemInfo> currentItem() const;

    void start();
    void showPage(int page);
    void showImage();
    void buildDots();
    void onMailingListAnswered();

    Ref<SpriteBase> _page;
    std::vector<Ref<ButtonBase>> _dots;
    int _currentItem = 0;
    Callback<> _callbackOnClose;
};

} // namespace zezuvuro

#include "zezuvuro/ui/dialog/news/NewsDialog.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/assets/AssetManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/NewsItemInfo.h"
#include "zezuvuro/core/messages/NewsItemManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/fitInBox.h"
#include "zezuvuro/ui/widget/FlowGroup.h"

namespace zezuvuro {

void NewsDialog::open(Callback<> onClose)
{
    openScreen<NewsDialog>("newsDialog", ScreenManager::SCREEN_LAYER_DIALOG, [onClose](NewsDialog& dialog) {
        dialog._callbackOnClose = onClose;
        dialog.start();
    });
}

void NewsDialog::init()
{
    Dialog::init();
    _page = requireLayoutItem<SpriteBase>("page");
    const auto answered = [this] { return Callback<>(method<&NewsDialog::onMailingListAnswered>(this)); };
    onTap("btnNewsConfirm", method<&NewsDialog::onCloseClick>(this));
    onTap("page.buttonPrevious", {this, [this] { showPage(_currentItem - 1); }});
    onTap("page.buttonNext", {this, [this] { showPage(_currentItem + 1); }});
    onTap("mailListButtons.btnYes", {this, [answered] { NewsItemManager::instance()->mailListSubscribe(answered()); }});
    onTap("mailListButtons.btnNo", {this, [answered] { NewsItemManager::instance()->mailListHide(answered()); }});
}

int NewsDialog::pageCount()
{
    const Ref<NewsItemManager> news = NewsItemManager::instance();
    return news->getNewsItemCount() + (news->isMailingListHidden() ? 0 : 1);
}

Ref<NewsItemInfo> NewsDialog::currentItem() const
{
    const Ref<NewsItemManager> news = NewsItemManager::instance();
    const Ref<NewsItemInfo> item = news->getItemAtIndex(_currentItem);
    return item ? item : news->mailingListItem();
}

void NewsDialog::start()
{
    const Ref<NewsItemManager> news = NewsItemManager::instance();
    if (pageCount() == 0)
        news->createEmptyNewsItem();
    news->listen(NewsItemManager::IMAGES_LOADED, method<&NewsDialog::showImage>(this));
    if (!news->isImageLoadingComplete())
        news->loadImages();
    CoreEngine::playerInfo()->setLastReadNews(news->messageId());
    flagForSave();
    buildDots();
    showPage(0);
}

void NewsDialog::showPage(int page)
{
    _currentItem = std::clamp(page, 0, pageCount() - 1);
    const bool isInvitation = _currentItem == NewsItemManager::instance()->getNewsItemCount();
    if (isInvitation)
        sendAnalytic(make<QuentaActionEvent>("showEmailPopup", "homeScreen"));
    requireLayoutItem<DisplayObject>("mailListButtons")->setVisible(isInvitation);
    requireLayoutItem<DisplayObject>("btnNewsConfirm")->setVisible(!isInvitation);

    // Our own news are text ids, so that they follow the language. Finished texts pass through.
    _page->requireLayoutItem<TextField>("itemTitle")->setTextId(currentItem()->title());
    _page->requireLayoutItem<TextField>("itemText")->setTextId(currentItem()->message());
    _page->requireLayoutItem<DisplayObject>("buttonPrevious")->setVisible(_currentItem > 0);
    _page->requireLayoutItem<DisplayObject>("buttonNext")->setVisible(_currentItem < pageCount() - 1);
    for (std::size_t dot = 0; dot < _dots.size(); ++dot)
        _dots[dot]->requireLayoutItem<DisplayObject>("marker")->setVisible(int(dot) == _currentItem);
    showImage();
}

void NewsDialog::showImage()
{
    const Ref<NewsItemManager> news = NewsItemManager::instance();
    const std::string address = currentItem()->getImageUrl();
    const bool isLoaded = AssetManager::instance()->hasTexture(address);
    const bool hasFailed = !isLoaded && (address.empty() || news->isImageLoadingFailed(address));

    const auto image = _page->requireLayoutItem<SpriteBase>("itemImage");
    image->setVisible(isLoaded);
    _page->requireLayoutItem<DisplayObject>("loadingErrorText")->setVisible(hasFailed);
    _page->requireLayoutItem<DisplayObject>("loadingAnim")->setVisible(!isLoaded && !hasFailed);
    if (isLoaded) {
        image->setImage(address);
        fitInBox(image, _page->requireLayoutItem<DisplayObject>("imageFrame")->bounds());
    } else if (!hasFailed) {
        news->loadImage(address);
    }
}

void NewsDialog::buildDots()
{
    for (const Ref<ButtonBase>& dot : std::exchange(_dots, {}))
        dot->removeFromParent(Then::dispose);
    const auto container = _page->requireLayoutItem<FlowGroup>("paginationDotsContainer");
    for (int page = 0; page < pageCount() && pageCount() > 1; ++page) {
        const Ref<ButtonBase> dot = _dots.emplace_back(buildLayout<ButtonBase>("newsPageDot"));
        container->addChild(dot);
        onTap(*dot, {this, [this, page] { showPage(page); }});
    }
    container->arrange();
}

void NewsDialog::onMailingListAnswered()
{
    if (pageCount() == 0)
        return onCloseClick();
    buildDots();
    showPage(_currentItem);
}

void NewsDialog::onCloseClick()
{
    Callback<> onClose = std::move(_callbackOnClose);
    dismiss();
    onClose.callOnce();
}

} // namespace zezuvuro

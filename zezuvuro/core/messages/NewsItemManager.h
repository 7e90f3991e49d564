#pragma once

#include "base/Events.h"
#include "corvex/core/assets/AssetBundle.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/messages/NewsItemInfo.h"

#include <set>
#include <vector>

namespace zezuvuro {

using namespace corvex;

/// The news of the day, as the load reply brings it, and the invitation to the newsletter. Nothing of it is saved.
class NewsItemManager : public EventDispatcher {
public:
    static constexpr Life life = Life::process;
    static Ref<NewsItemManager> instance() { return Runtime::current().service<NewsItemManager>(); }

    /// Dispatched on the manager whenever pictures have loaded, or failed to.
    static constexpr std::string_view IMAGES_LOADED = "IMAGES_LOADED";
    static constexpr int MAX_NEWS_ITEMS = 7;

    /// The reply's "messageOfTheDay".
    void deserialize(const Value& news);
    void reset();

    /// "" for no news.
    const std::string& messageId() const { return _messageId; }
    int getNewsItemCount() const { return static_cast<int>(_items.size()); }
    /// Null for an index outside the list.
    Ref<NewsItemInfo> getItemAtIndex(int index) const;
    /// -1 for none.
    int getFirstValidItemIndex() const { return _items.empty() ? -1 : 0; }
    void createEmptyNewsItem();

    void loadImages();
    void loadImage(std::string_view path);
    bool isImageLoadingComplete() const { return _isImageLoadingComplete; }
    bool isImageLoadingFailed(std::string_view path) const;

    // The newsletter
    const Ref<NewsItemInfo>& mailingListItem() const { return _mailingListItem; }
    bool isMailingListHidden() const;
    bool isMailingListSignupDone = false;
    /// Opens the link, which carries the player's id, and changes nothing in the record.
    static void openSignUpPage(std::string_view analyticSource);
    void mailListSubscribe(Callback<> onComplete = {});
    void mailListHide(Callback<> onComplete = {});

private:
    void load(const AssetBundle& images, Callback<> onLoaded = {});

    std::string _messageId;
    std::vector<Ref<NewsItemInfo>> _items;
    Ref<NewsItemInfo> _mailingListItem;
    std::set<std::string, std::less<>> _failedImages;
    bool _isImageLoadingComplete = false;
};

} // namespace zezuvuro

#pragma once

#include "base/Value.h"

#include <string>

namespace corvex {
class AssetReference;
}

namespace zezuvuro {

using namespace base;

/// One piece of news: a title, a text and a picture from our image server.
class NewsItemInfo : public Object {
public:
    /// Has the default picture.
    NewsItemInfo();
    /// The invitation to the newsletter.
    static Ref<NewsItemInfo> generateMailingListItem();
    /// For when there is no news.
    static Ref<NewsItemInfo> generateDummyItem();

    const std::string& title() const { return _title; }
    const std::string& message() const { return _message; }
    std::string getImageUrl() const;
    /// The loaded picture. Null if it is not loaded or not from our image server.
    Ref<corvex::AssetReference> getAsset() const;
    /// Sets the default picture if the path is not on our image server.
    void setImage(std::string_view path);

    /// {"title", "message", "img"}
    void deserialize(const Value& saved);

private:
    std::string _title;
    std::string _message;
    std::string _imagePath;
};

} // namespace zezuvuro

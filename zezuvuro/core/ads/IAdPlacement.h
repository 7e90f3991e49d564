#pragma once

#include <string_view>

namespace zezuvuro {

/// A tile, dialog or screen that offers a rewarded video.
class IAdPlacement {
public:
    /// The name under which VideoAdManager plays the video. Empty while there is nothing to offer one for.
    virtual std::string_view placement() const = 0;

protected:
    ~IAdPlacement() = default;
};

} // namespace zezuvuro

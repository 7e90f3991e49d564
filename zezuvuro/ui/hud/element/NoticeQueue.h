#pragma once

#include <string>
#include <vector>

namespace zezuvuro {

/// A short message that slides out of the slider button. Its texts are ready ones, not ids.
struct SliderNotice {
    int priority = 0;
    std::string buttonId; ///< The button panel that shows meanwhile.
    std::string sliderId; ///< The panel that slides out.
    double sliderSeconds = 1.25;
    // An empty one leaves what the panel showed before.
    std::string primaryTextBefore = {};
    std::string primaryTextAfter = {}; ///< Replaces the first text half a second after the panel is out.
    std::string secondaryText = {};
    std::string icon = {};

    bool isSameKind(const SliderNotice& other) const
    {
        return buttonId == other.buttonId && sliderId == other.sliderId;
    }
};

/// The notices that wait, the highest priority first and else the oldest. It has at most one of each kind.
class NoticeQueue {
public:
    /// Merges it into a waiting one of its kind, which keeps its place.
    void add(const SliderNotice& notice);
    void remove(const SliderNotice& kind);
    void removeAllOf(std::string_view buttonId);

    bool isEmpty() const { return _notices.empty(); }
    SliderNotice first() const { return _notices.at(0); }
    /// With what has been merged into it; `kind` itself if none of its kind waits.
    SliderNotice latestOf(const SliderNotice& kind) const;

private:
    std::vector<SliderNotice> _notices;
};

} // namespace zezuvuro

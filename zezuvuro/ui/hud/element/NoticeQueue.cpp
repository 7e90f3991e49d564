/*
 * Sorts newcomers in by priority, and merges a notice into a waiting one with the same button and
 * panel.
 */
#include "zezuvuro/ui/hud/element/NoticeQueue.h"

#include <algorithm>

namespace zezuvuro {

void NoticeQueue::add(const SliderNotice& notice)
{
    const auto waiting =
        std::ranges::find_if(_notices, [&](const SliderNotice& each) { return each.isSameKind(notice); });
    if (waiting == _notices.end()) {
        _notices.push_back(notice);
        // Only a newcomer leads to a sort. Being stable, it puts equal priorities in order of
        // arrival: 5, 3, 3 and a new 5 give 5, new 5, 3, 3.
        std::ranges::stable_sort(_notices, std::greater(), &SliderNotice::priority);
    } else if (notice.priority > waiting->priority) {
        *waiting = notice;
    } else if (notice.priority == waiting->priority) {
        // At equal priority the first text, icon and duration stay those of the waiting notice.
        waiting->primaryTextAfter = notice.primaryTextAfter;
        waiting->secondaryText = notice.secondaryText;
    }
}

void NoticeQueue::remove(const SliderNotice& kind)
{
    std::erase_if(_notices, [&](const SliderNotice& each) { return each.isSameKind(kind); });
}

void NoticeQueue::removeAllOf(std::string_view buttonId)
{
    std::erase_if(_notices, [&](const SliderNotice& each) { return each.buttonId == buttonId; });
}

SliderNotice NoticeQueue::latestOf(const SliderNotice& kind) const
{
    const auto waiting =
        std::ranges::find_if(_notices, [&](const SliderNotice& each) { return each.isSameKind(kind); });
    return waiting == _notices.end() ? kind : *waiting;
}

} // namespace zezuvuro

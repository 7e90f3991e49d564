#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// Keeps the page of an empty or short list from looking bare: a host with a friendly line stands in the room that the
/// rows leave, as long as there is enough of it. Start from the layout "listHint".
///
///     {"id": "hint", "layout": "listHint", "list": "scroller", "emptyTextId": "STASH_EMPTY", "shortTextId":
///     "STASH_SHORT"}
///
/// Items: "host", whose feet are at y = 0, and "text" below it. Keys: "list", a sibling; "emptyTextId" and
/// "shortTextId", each of which may be left out or set by code; "leastRoom", which the host needs below the rows;
/// "largestHost", up to which scale the host grows where there is more.
///
/// Where the rows do not scroll, "list" is the lowest of them, and the room ends with the sibling that "page" names
/// ("page"), or "coveredPage" above its lower edge. Layout "rowsHint" is for that.
class ListHint : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    /// An empty id shows nothing, for example while the list is loading. The inserts are for both texts.
    void setTexts(std::string_view whenEmpty, std::string_view whenShort, const Value& inserts = {});

private:
    void stand();

    std::string _listId;
    std::string _emptyTextId;
    std::string _shortTextId;
    Value _inserts;
    std::string _shownTextId;
    std::string _pageId;
    double _leastRoom = 0;
    double _coveredPage = 0;
    double _largestHost = 0;
};

} // namespace zezuvuro

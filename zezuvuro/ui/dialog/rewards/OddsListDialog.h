#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace corvex {
class Response;
}

namespace zezuvuro {

/// Lists the chances of what is in a chest or a mystery box, as the backend computes them. Layout "oddsListDialog".
///
/// Items: "title", "explanation", "oddsList", "confirmButton", and "errorText", which also says that the list is on its
/// way.
class OddsListDialog : public Dialog {
public:
    static constexpr std::string_view TYPE_GACHA_CHEST = "chest";
    static constexpr std::string_view TYPE_MYSTERY_BOX = "box";

    /// Pass the layer of the calling dialog, which is hidden until this one closes.
    static void open(std::string_view oddsType, std::string_view id, std::string_view layer);

private:
    void setupOdds(std::string_view oddsType, std::string_view id);
    void onGachaOddsRetrieved(const Response& response);
    void showNoOdds();

    bool _isChest = false;
};

/// One prize and its chance. Layout "oddsListItem", with "icon", "itemText" and "oddsText".
class OddsListItem : public SpriteBase {
public:
    /// From {"name", "odds"}. With a "type" the name is an award's item, else a text id or a finished text.
    void setOddsData(const Value& prize);
};

} // namespace zezuvuro

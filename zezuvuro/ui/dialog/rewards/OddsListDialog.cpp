#include "zezuvuro/ui/dialog/rewards/OddsListDialog.h"

#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

void OddsListDialog::open(std::string_view oddsType, std::string_view id, std::string_view layer)
{
    openScreen<OddsListDialog>("oddsListDialog", layer,
        [type = std::string(oddsType), id = std::string(id)](OddsListDialog& dialog) { dialog.setupOdds(type, id); });
}

void OddsListDialog::setupOdds(std::string_view oddsType, std::string_view id)
{
    _isChest = oddsType == TYPE_GACHA_CHEST;
    onBackKey(method<&OddsListDialog::onCloseClick>(this));
    requireLayoutItem<TextField>("title")->setTextId(
        _isChest ? "DIALOG_GACHA_ODDS_TITLE" : "DIALOG_MYSTERY_BOX_ODDS_TITLE");
    requireLayoutItem<TextField>("explanation")
        ->setTextId(_isChest ? "DIALOG_ODDS_EXPLANATION" : "DIALOG_ODDS_BOX_EXPLANATION");
    const Ref<SaveManager> saves = SaveManager::instance();
    Backend::instance()->request("service/getOddsCalculations",
        Value::record({{"platformId", saves->userId()}, {"platform", saves->platform()},
            {"userLevel", CoreEngine::playerInfo()->level()}, {"oddsType", oddsType}, {"id", id}}),
        method<&OddsListDialog::onGachaOddsRetrieved>(this), method<&OddsListDialog::showNoOdds>(this));
}

void OddsListDialog::onGachaOddsRetrieved(const Response& response)
{
    const Value odds = response.params().isRecord() ? response.params()["odds"] : Value();
    if (isDisposed() || !odds.isList() || odds.size() == 0)
        return showNoOdds();
    requireLayoutItem<TextField>("errorText")->setVisible(false);
    const auto list = requireLayoutItem<ScrollingGridContainer>("oddsList");
    for (const Value& prize : odds.items()) {
        const auto row = buildLayout<OddsListItem>("oddsListItem");
        row->setOddsData(prize);
        list->addChild(row);
    }
    list->invalidate();
}

void OddsListDialog::showNoOdds()
{
    if (!isDisposed())
        requireLayoutItem<TextField>("errorText")
            ->setTextId(_isChest ? "ERROR_DIALOG_GACHA_ODDS_DATA" : "ERROR_DIALOG_MYSTERY_BOX_ODDS_DATA");
}

void OddsListItem::setOddsData(const Value& prize)
{
    const std::string type = toText(prize["type"]), item = toText(prize["name"]);
    std::string name;
    if (!type.empty()) {
        requireLayoutItem<AwardIcon>("icon")->show(type, item);
        name = AwardableData::getNameForAward(type, item, 1);
    }
    requireLayoutItem<TextField>("itemText")->setTextString(name.empty() ? Localization::translate(item) : name);
    const std::string odds = NumberUtils::formatNumber(toNumber(prize["odds"]), NumberUtils::decimalSeparator(), 2);
    requireLayoutItem<TextField>("oddsText")->setTextId("DIALOG_GACHA_ODDS_PERCENT", Value::record({{"odds", odds}}));
}

} // namespace zezuvuro

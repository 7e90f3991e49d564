#include "zezuvuro/ui/dialog/cheatDialog/cheatSelectors.h"

#include "corvex/data/StaticDataManager.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/ui/dialog/cheatDialog/CheatSelectorDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerInfoDialog.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"

namespace zezuvuro {

namespace {

using Selector = CheatSelectorDialog;
using Row = Selector::Row;

constexpr std::string_view source = "cheatScreen";

template <class Data> std::vector<Row> rowsOf(RewardType type, std::function<bool(const Data&)> isListed = {})
{
    std::vector<Row> rows;
    for (const Ref<Data>& data : StaticDataManager::instance()->getAll<Data>())
        if (!isListed || isListed(*data))
            rows.push_back({type, data->key(), data->translatedName()});
    return rows;
}

/// Closes the layer first: the home map starts placing things as soon as they are granted.
Selector::Action addSelected(void (*add)(const Row&))
{
    return {"ADD SELECTED", [add](Selector& dialog) {
                const std::vector<Row> selected = dialog.selectedRows();
                dialog.closeLayer();
                for (const Row& row : selected)
                    add(row);
            }};
}

/// A negative amount takes away what is there, and no more.
Ref<AwardData> grantGoods(const Row& row, int amount)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int owned = row.type == "stash" ? player->getNumOfStashItem(row.item) : player->getNumOfStorageItem(row.item);
    const auto award = make<AwardData>(row.type, row.item, std::max(amount, -owned));
    player->award(award, {.source = source});
    return award;
}

void openGoodsSelector(const char* title, RewardType type, const std::vector<Ref<ItemData>>& goods)
{
    std::vector<Row> rows;
    for (const Ref<ItemData>& item : goods)
        rows.push_back({type, item->key(), AwardableData::getNameForAward(type, item->key(), 1)});
    const auto addOne = [](Selector& dialog, const Row& row) {
        flyReward(flightOf(*grantGoods(row, dialog.amount()), stageCenter()));
        dialog.updateCounts();
    };
    const auto addAll = [](Selector& dialog) {
        for (const Row& row : dialog.rows())
            grantGoods(row, dialog.amount());
        dialog.updateCounts();
    };
    Selector::open({.title = title,
        .rows = rows,
        .input = Selector::Input::amount,
        .onRowTap = addOne,
        .actions = {{"ADD ALL", addAll}}});
}

void sendToBusStop(Selector& dialog)
{
    for (const Row& row : dialog.selectedRows())
        try {
            CoreEngine::playerInfo()->setBusStopWorker(
                StaticDataManager::instance()->getStaticData<WorkerData>(row.item));
            return dialog.closeLayer();
        } catch (const Error& refusal) {
            DialogUtil::instance()->oneButtonDialog({.message = refusal.message()});
        }
}

bool isGizmoOwned(std::string_view key)
{
    return CoreEngine::playerInfo()->gizmos()->getByDataId(key) != nullptr;
}

void previewError(const Row& row)
{
    DialogUtil::instance()->errorDialog(row.item, DialogUtil::Purpose::cheatScreenOverride);
}

} // namespace

void openCheatStashSelector()
{
    openGoodsSelector("Stash", "stash", ItemData::getAllProductData());
}

void openCheatStorageSelector()
{
    openGoodsSelector("Storage", "storage", ItemData::getAllMaterialData());
}

void openCheatDecorSelector()
{
    const auto place = [](const Row& row) {
        CoreEngine::playerInfo()->homeIsometricGridInfo()->placeMapItem(row.item, source, nullptr);
    };
    Selector::open({.title = "Decor",
        .rows = rowsOf<DecorationData>("decoration"),
        .input = Selector::Input::search,
        .actions = {addSelected(place)}});
}

void openCheatWorkerSelector()
{
    std::vector<Row> rows = rowsOf<WorkerData>("slacker");
    for (Row& row : rows) {
        const auto worker = StaticDataManager::instance()->getStaticData<WorkerData>(row.item);
        row.subLabel = concat({worker->rarity + 1, " stars ",
            worker->contraption.empty() ? "" : Localization::translate(worker->contraption), " ",
            Localization::translate("SLACKER_TYPE_" + toUpperCase(worker->slackerData.slackerType))});
    }
    const auto grant = [](const Row& row) {
        CoreEngine::playerInfo()->award(
            make<AwardData>(row.type, row.item, 1), {.source = "cheat", .subSource = "cheat"});
    };
    Selector::open({.title = "Workers",
        .rows = rows,
        .input = Selector::Input::search,
        .onInfo = [](const Row& row) { SlackerInfoDialog::open(row.item); },
        .actions = {addSelected(grant), {"BUS STOP", sendToBusStop}}});
}

void openCheatGizmoSelector()
{
    const auto grant = [](const Row& row) {
        if (!isGizmoOwned(row.item))
            CoreEngine::playerInfo()->award(make<AwardData>(row.type, row.item, 1), {.source = source});
    };
    Selector::open({.title = "Gizmos",
        .rows = rowsOf<GizmoData>("gizmo", [](const GizmoData& gizmo) { return !isGizmoOwned(gizmo.key()); }),
        .input = Selector::Input::search,
        .actions = {addSelected(grant)}});
}

void openCheatVehicleSelector()
{
    const auto rentOrExtend = [](Selector& dialog, const Row& row) {
        const Ref<VehicleInfo> vehicles = CoreEngine::playerInfo()->vehicles();
        if (vehicles->currentVehicleId() == VehicleInfo::vanId)
            vehicles->rentVehicle(toInt32(textToNumber(row.item)));
        else
            vehicles->extendVehicleRental(vehicles->currentVehicleId(), vehicles->coinTally, vehicles->expTally);
        dialog.closeLayer();
    };
    const auto resetRental = [](Selector& dialog) {
        CoreEngine::playerInfo()->vehicles()->currentRental()->setCountdownInSeconds(3);
        dialog.closeLayer();
    };
    Selector::open({.title = "Vehicles",
        .rows = rowsOf<VehicleData>("vehicle", [](const VehicleData& vehicle) { return vehicle.available; }),
        .onRowTap = rentOrExtend,
        .actions = {{"RESET RENTAL", resetRental}}});
}

void openCheatErrorMessagesSelector()
{
    std::vector<Row> rows;
    for (const ErrorInfo& error : ErrorCodes::all())
        if (error.id != "DEFAULT_ERROR")
            rows.push_back({.item = std::string(error.id), .label = std::string(error.id)});
    Selector::open({.title = "Error Messages",
        .rows = rows,
        .onRowTap = [](Selector&, const Row& row) { previewError(row); },
        .actions = {{"QUEUE ALL", [](Selector& dialog) { std::ranges::for_each(dialog.rows(), previewError); }}}});
}

void openCheatMysterySeedSelector(const Ref<PlotInfo>& plot)
{
    std::vector<Row> rows;
    for (const Ref<PlantData>& plant : StaticDataManager::instance()->getAll<PlantData>())
        if (plant->isMysterySeed && plant->key() != "mystery_seed")
            rows.push_back({"stash", plant->key(), plant->translatedUnlockName()});
    Selector::open({.title = "Mystery Seed", .rows = rows, .onRowTap = [plot](Selector& dialog, const Row& row) {
                        plot->setMysterySeedOverride(row.item);
                        dialog.dismiss();
                    }});
}

} // namespace zezuvuro

#include "zezuvuro/ui/widget/figures/plantStandIn.h"

#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <set>

namespace zezuvuro {

namespace {

/// The plants for whose files the game has restarted already.
struct BrokenPlants : Object {
    static constexpr Life life = Life::process;
    std::set<std::string> ids;
};

} // namespace

bool restartOrShowStandIn(PuppetView& view, const std::string& plantId)
{
    if (Runtime::current().service<BrokenPlants>()->ids.insert(plantId).second) {
        DialogUtil::instance()->errorDialog("PLANT_PUPPET_LOAD_ERROR");
        return false;
    }
    view.load("sharedPlantAssets");
    view.show(PlotInfo::SEEDLING_STATE_SAPLING);
    return true;
}

} // namespace zezuvuro

#include "zezuvuro/ui/dialog/sell/RemoveMapItemDialog.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

void RemoveMapItemDialog::open(Request request)
{
    openScreen<RemoveMapItemDialog>("removeMapItemDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [request = std::move(request)](RemoveMapItemDialog& dialog) { dialog.setup(request); });
}

void RemoveMapItemDialog::init()
{
    Dialog::init();
    bindConfirmButton("sellButton");
}

void RemoveMapItemDialog::setup(const Request& request)
{
    _confirmCallback = request.onConfirm;
    requireLayoutItem<MarkedText>("rewardsBackground.sellValueText")->setText(NumberUtils::formatNumber(request.coins));
    requireLayoutItem<MarkedText>("rewardsBackground.expRewardText")
        ->setText(NumberUtils::formatNumber(request.experience));

    const auto title = requireLayoutItem<TextField>("title");
    const auto figure = requireLayoutItem<MapItemFigure>("stage.figure");
    if (const Ref<DecorationData> decoration = DecorationData::getData(request.key)) {
        title->setText(decoration->translatedName());
        figure->show(*decoration);
    } else if (const Ref<GizmoData> gizmo = GizmoData::getGizmoById(request.key)) {
        title->setText(gizmo->translatedName());
        figure->show(*gizmo);
    }
}

} // namespace zezuvuro

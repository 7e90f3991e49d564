#include "zezuvuro/ui/dialog/offers/CrossPromoDialog.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/links.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/hud/element/CrossPromoButton.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/widget/fitInBox.h"

namespace zezuvuro {

void CrossPromoDialog::open()
{
    openScreen<CrossPromoDialog>("crossPromoDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [](CrossPromoDialog& dialog) { dialog.setCrossPromo(); });
}

void CrossPromoDialog::setCrossPromo()
{
    _settings = TweakableData::getCrossPromoDialogSettings();
    onBackKey(method<&CrossPromoDialog::dismiss>(this));
    requireLayoutItem<TextField>("title")->setTextId(_settings.titleText);
    requireLayoutItem<TextField>("textBody")->setTextId(_settings.bodyText);
    onTap<TextButtonBase>("downloadButton", method<&CrossPromoDialog::download>(this))
        ->setTextId(_settings.downloadButtonText);
    constexpr const char* host = "dialog_farmer";
    if (_settings.dialogImage.empty())
        return showImage(host);
    const auto onError = [this](const std::vector<device::FailedFile>& failed) {
        for (const device::FailedFile& file : failed)
            Debugger::logWarning(this, "Failed image load: ", file.id);
        showImage(host);
    };
    own(AssetManager::instance()->load(this, {_settings.dialogImage},
        {.onLoaded = {this, [this] { showImage(_settings.dialogImage); }}, .onError = {this, onError}}));
}

void CrossPromoDialog::showImage(const std::string& name)
{
    const auto image = requireLayoutItem<SpriteBase>("promoImage");
    image->setImage(name);
    constexpr double lightEdge = 3;
    Rectangle box = requireLayoutItem<DisplayObject>("imageFrame")->bounds();
    box.height -= lightEdge;
    fitInBox(image, box);
    requireLayoutItem<DisplayObject>("loadingDisplay")->setVisible(false);
}

void CrossPromoDialog::download()
{
    sendAnalytic(make<UiEvent>("crossPromo", "storeLaunched"));
    openLink(_settings.downloadUrl);
    if (const Ref<Hud> hud = Hud::current(); hud && hud->crossPromoButton())
        hud->crossPromoButton()->onCrossPromoDownloadClicked();
    dismiss();
}

} // namespace zezuvuro

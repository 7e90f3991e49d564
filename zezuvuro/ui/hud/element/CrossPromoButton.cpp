#include "zezuvuro/ui/hud/element/CrossPromoButton.h"

#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

void CrossPromoButton::init()
{
    AnimatedButton::init();
    _settings = TweakableData::getCrossPromoButtonSettings();
    if (_settings.active) {
        const auto label = requireLayoutItem<TextField>("animationPanel.label");
        label->setTextId(_settings.buttonText);
        label->setColor(_settings.buttonTextColor);
        loadImage();

        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        if (!_settings.preserveCooldown && !player->isCrossPromoCountdownFinished())
            player->setCrossPromoTimeLeft(1);
        player->setCrossPromoFinishCallback(method<&CrossPromoButton::updateState>(this));
    }
    updateState();
}

/// The layout's own picture stays if this one cannot be loaded.
void CrossPromoButton::loadImage()
{
    if (_settings.buttonImage.empty())
        return;
    const auto logFailedLoad = [this] { Debugger::logWarning(this, "Failed image load: ", _settings.buttonImage); };
    own(AssetManager::instance()->load(this, {_settings.buttonImage},
        {.onLoaded = method<&CrossPromoButton::showImage>(this), .onError = {this, logFailedLoad}}));
}

void CrossPromoButton::showImage()
{
    const auto image = requireLayoutItem<SpriteBase>("animationPanel.buttonImage");
    const double width = image->width(), height = image->height();
    image->setImage(_settings.buttonImage);
    image->setWidth(width);
    image->setHeight(height);
}

void CrossPromoButton::setPersistantState(bool isPersistent)
{
    _isPersistent = isPersistent;
    updateState();
}

void CrossPromoButton::stayAway(int seconds)
{
    CoreEngine::playerInfo()->setCrossPromoTimeLeft(seconds);
    flagForSave();
    updateState();
}

void CrossPromoButton::updateState()
{
    setVisible(_isPersistent && _settings.active && CoreEngine::playerInfo()->isCrossPromoCountdownFinished());
}

} // namespace zezuvuro

#include "zezuvuro/ui/screen/growOpScreen/equipment/GrowLight.h"

#include "base/Text.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

int GrowLight::getUpgradeLevel() const
{
    return _plotInfo->growLightLevel();
}

void GrowLight::showState()
{
    const bool wasOn = std::exchange(_isOn, isGrowing(*_plotInfo));
    if (_isOn && !wasOn)
        playEffect(ZeZuvuroSounds::light, {.alreadyPlaying = AlreadyPlaying::ignore}); // A room's lamps go on at once.
    _puppet->show(concat({_look->animationPrefix, _isOn ? "On" : "Off"}));
    _lightPool->setColor(_look->lightPoolColor);
}

} // namespace zezuvuro

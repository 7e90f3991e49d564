#include "zezuvuro/ui/screen/growOpScreen/PlantPot.h"

#include "base/Text.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/screen/growOpScreen/Plant.h"
#include "zezuvuro/ui/screen/growOpScreen/sparkle.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void PlantPot::setupFromLayout(const Value& itemDescriptor)
{
    _goldenPotColor = LayoutUtil::getColorValue(itemDescriptor, "goldenPotNumber", 0xF31115);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void PlantPot::init()
{
    SpriteBase::init();
    _lightPool = requireLayoutItem<SpriteBase>("lightPool");
    _pot = requireLayoutItem<PuppetView>("potContainer");
    _potNumber = requireLayoutItem<TextField>("potNumber");
}

void PlantPot::setup(const Ref<Plant>& plant)
{
    _plant = plant;
    _potNumber->setTextString(concat({plant->plotInfo()->plotIndex() + 1}));
    refresh();
}

void PlantPot::refresh()
{
    const PlotInfo& plot = *_plant->plotInfo();
    _lightPool->setVisible(isGrowing(plot));

    std::string kind = plot.potData()->animName;
    if (plot.potData()->key() != PlotInfo::DEFAULT_POT_TYPE) {
        _component = "goldenPotComponent";
        _potNumber->setColor(_goldenPotColor);
    } else if (!CoreEngine::isVisiting() && CoreEngine::playerInfo()->isEmeraldPot(plot.plotIndex())) {
        _component = "emeraldPotComponent";
        kind = TweakableData::getEmeraldPotAnimName();
    } else {
        _component = "plantPotComponent";
    }
    _defaultAnimName = concat({ANIM_POT_DEFAULT, kind});
    _shineAnimName = concat({ANIM_POT_SHINE, kind});
    _pot->show(shouldShine() ? _shineAnimName : _defaultAnimName);
}

void PlantPot::upgradePot()
{
    refresh();
    celebrate();
}

void PlantPot::celebrate()
{
    playSparkle(*this, "DialogSparklesSmall", _potNumber->bounds().center());
}

bool PlantPot::shouldShine() const
{
    const PlotInfo& plot = *_plant->plotInfo();
    return !plot.hasPlant() && !CoreEngine::isVisiting() && !_plant->plantFading()
        && !isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_EMPTY_POT_GLOW) && !plot.isEquipmentUpgrading();
}

void PlantPot::onUpdateAfterChildren(double millis)
{
    if (_plant) {
        _pot->show(shouldShine() ? _shineAnimName : _defaultAnimName);
        if (const auto pot = _pot->part<DisplayObject>(_component); pot && pot->addColor() != _potNumber->addColor())
            _potNumber->setAddColor(pot->addColor());
    }
    SpriteBase::onUpdateAfterChildren(millis);
}

} // namespace zezuvuro

#include "zezuvuro/ui/screen/homeScreen/PopulationSign.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/screen/workers/population/population.h"
#include "zezuvuro/ui/screen/workers/population/PopulationSignScreen.h"
#include "zezuvuro/ui/widget/typedText.h"

namespace zezuvuro {

void PopulationSign::setupFromLayout(const Value& itemDescriptor)
{
    StaticTile::setupFromLayout(itemDescriptor);
    setTouchable(true);
}

void PopulationSign::init()
{
    _button = requireLayoutItem<ButtonBase>("sign");
    StaticTile::init();
}

void PopulationSign::refresh(bool needsDataReset)
{
    StaticTile::refresh(needsDataReset);
    showTypedText(*_button->requireLayoutItem<TextField>("farmName"), farmNameForSign(*shownFarm()));
    _button->requireLayoutItem<TextField>("population")
        ->setTextId(
            "POPULATION_SIGN", Value::record({{"count", NumberUtils::formatNumber(shownFarm()->population())}}));
}

Ref<Hold> PopulationSign::hide()
{
    _button->setVisible(false);
    return make<Hold>(WeakCallback<>{this, [this] { _button->setVisible(true); }});
}

void PopulationSign::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    if (change.farmNameChanged || change.populationChanged)
        refresh(false);
}

void PopulationSign::onButtonTouch()
{
    CoreEngine::logFirstActionAfterTutorial("PopulationSign");
    if (!isVisiting() && !TweakableData::getDisableTownName())
        PopulationSignScreen::open();
}

} // namespace zezuvuro

#include "zezuvuro/ui/screen/growOpScreen/planting/SeedItem.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Image.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/rules/sowing.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

void SeedItem::setup(const Ref<PlantData>& plantData)
{
    _plantData = plantData;
    icon()->showImage(plantData->icon);
    requireLayoutItem<TextField>("seedName")->setTextId(plantData->nameLocId());
    requireLayoutItem<TextField>("lock.level")
        ->setTextId("SEED_UNLOCK_LEVEL", Value::record({{"level", plantData->unlockLevel}}));
    own(addToTutorialScope(concat({"seedButton_", plantData->key()}), this));
    own(addToTutorialScope(concat({"seedIcon_", plantData->key()}), icon()));
    refresh();
}

Ref<AwardIcon> SeedItem::icon() const
{
    return requireLayoutItem<AwardIcon>("seedIcon");
}

Ref<Texture> SeedItem::picture() const
{
    return icon()->content()->image()->texture();
}

bool SeedItem::isUnlocked() const
{
    return _plantData->unlockLevel <= CoreEngine::playerInfo()->level();
}

void SeedItem::refresh()
{
    const bool isOutOfFocus = isTutorialFlagSet(TUTORIAL_FLAG_FOCUS_SEED)
        && toText(getTutorialFlag(TUTORIAL_FLAG_FOCUS_SEED)) != _plantData->key();
    const bool looksLocked = !isUnlocked() || isOutOfFocus;
    requireLayoutItem<SpriteBase>("whenLocked")->setVisible(looksLocked);
    requireLayoutItem<SpriteBase>("lock")->setVisible(!isUnlocked());
    icon()->setColorMultiplier(looksLocked ? 0x40000000 : 0xFFFFFFFF);

    const Price price = priceOfSeed(*_plantData);
    const auto priceText = requireLayoutItem<MarkedText>("price");
    priceText->setVisible(isUnlocked());
    priceText->setPrice(price.amount, price.currency);
}

void SeedItem::setPressed(bool isPressed)
{
    requireLayoutItem<SpriteBase>("whenPressed")->setVisible(isPressed && isUnlocked());
}

} // namespace zezuvuro

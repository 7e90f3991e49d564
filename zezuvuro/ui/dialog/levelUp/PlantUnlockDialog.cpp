#include "zezuvuro/ui/dialog/levelUp/PlantUnlockDialog.h"

#include "corvex/Corvex.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/ui/dialog/levelUp/afterLevelUp.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/widget/figures/plantStandIn.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void PlantUnlockDialog::open(const Ref<PlantData>& plant)
{
    openScreen<PlantUnlockDialog>("plantUnlockDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [plant](PlantUnlockDialog& dialog) { dialog.setPlantData(*plant); });
}

void PlantUnlockDialog::init()
{
    Dialog::init();
    _plant = requireLayoutItem<PuppetView>("puppetContainer");
    const bool canShare = SocialManager::instance()->isSharingSupported();
    _confirmButton->setVisible(canShare);
    onTap("okButton", method<&PlantUnlockDialog::onCloseClick>(this))->setVisible(!canShare);
}

void PlantUnlockDialog::setPlantData(const PlantData& plant)
{
    requireLayoutItem<TextField>("plantName")->setTextId(plant.nameLocId());
    _plantId = plant.key();
    _plant->load(concat({"plants/", plant.nameLocId()}));
    _plant->playOnce("Unlock", method<&PlantUnlockDialog::onPlantShown>(this));
}

void PlantUnlockDialog::onPlantShown()
{
    if (_plant->hasFailed())
        restartOrShowStandIn(*_plant, _plantId);
    else
        _plant->show("Unlocked");
}

void PlantUnlockDialog::onInComplete()
{
    requireLayoutItem<PuppetView>("rays.sparkles")->playOnce("DialogSparklesSmall");
    playEffect(RewardSounds::sparkle);
    Dialog::onInComplete();
}

void PlantUnlockDialog::onConfirmClick()
{
    SocialManager::instance()->shareContent(Corvex::platformProperties().newVersionUrl);
}

void PlantUnlockDialog::onCloseClick()
{
    Dialog::onCloseClick();
    makeOfferAfterUnlocks();
}

} // namespace zezuvuro

#include "zezuvuro/ui/dialog/cardCollection/CardUpgradeDialog.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/GridLayoutSprite.h"
#include "zezuvuro/data/serialization/gizmos/GizmoInfo.h"
#include "zezuvuro/rules/CardStep.h"
#include "zezuvuro/ui/dialog/cardCollection/CardFace.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/cards/GizmoCardLevelDisplay.h"
#include "zezuvuro/ui/widget/CelebrationBurst.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void CardUpgradeDialog::open(const Ref<GizmoData>& gizmo)
{
    openScreen<CardUpgradeDialog>(
        "cardUpgradeDialog", SCREEN_LAYER_CONFIRMATION, [gizmo](CardUpgradeDialog& dialog) { dialog.setup(gizmo); });
}

void CardUpgradeDialog::setupFromLayout(const Value& itemDescriptor)
{
    _unlockOffset = LayoutUtil::getNumberValue(itemDescriptor, "unlockOffset");
    Dialog::setupFromLayout(itemDescriptor);
}

void CardUpgradeDialog::init()
{
    Dialog::init();
    onTap("skipButton", method<&CardUpgradeDialog::onSkipButtonPressed>(this));
    onBackKey(method<&CardUpgradeDialog::onSkipButtonPressed>(this));
}

void CardUpgradeDialog::setup(const Ref<GizmoData>& gizmo)
{
    _gizmo = gizmo;
    const CardStep step(gizmo);
    requireLayoutItem<TextField>("titleText")->setTextId(step.owned() ? "CARD_LEVEL_UP_TITLE" : "CARD_UNLOCK_TITLE");
    requireLayoutItem<TextField>("picture.nameText")->setTextId(gizmo->nameId());
    requireLayoutItem<CardFace>("picture.card")->setGizmo(*gizmo);
    requireLayoutItem<GizmoCardLevelDisplay>("picture.levelDisplayContainer.gizmoLevelDisplay")
        ->setup(step.progressBefore());

    const auto grid = requireLayoutItem<GridLayoutSprite>("upgradeRowContainer");
    for (const LevelDataStatChange& change : step.statChanges()) {
        _statRows.push_back(buildLayout<CardInfoUpgradeRow>("statUpgradeRowAnimated"));
        _statRows.back()->setupWithData(change);
        grid->addChild(_statRows.back());
    }
    grid->invalidate();
    const Ref<DisplayObject> paper = getLayoutItem("paper");
    paper->setHeight(2 * (grid->y() - paper->y()) + grid->numChildren() * grid->rowHeight());
    paper->setVisible(!_statRows.empty());
    if (const Ref<DisplayObject> picture = getLayoutItem("picture"); _statRows.empty())
        picture->setY(picture->y() + _unlockOffset);
    _nextStep = delayCall(1, method<&CardUpgradeDialog::animateGizmoLevelDisplay>(this));
}

void CardUpgradeDialog::animateGizmoLevelDisplay()
{
    const CardProgress after = CardStep(_gizmo).progressAfter();
    requireLayoutItem<GizmoCardLevelDisplay>("picture.levelDisplayContainer.gizmoLevelDisplay")
        ->setCurrentLevel(after.level, after.cards, after.requiredCards);
    playSparkles(*requireLayoutItem<PuppetView>("picture.sparkles"));
    requireLayoutItem<CelebrationBurst>("picture.rays")->throwConfetti();
    playEffect(ZeZuvuroSounds::transition);
    if (_statRows.empty()) {
        playEffect(ZeZuvuroSounds::levelUp);
        complete();
    } else {
        _nextStep = delayCall(0.3, method<&CardUpgradeDialog::revealRows>(this));
    }
}

void CardUpgradeDialog::revealRows()
{
    playEffect(ZeZuvuroSounds::levelUp);
    double delay = 0;
    for (std::size_t i = 0; i < _statRows.size(); ++i) {
        delay = 0.2 * static_cast<double>(i);
        _statRows[i]->reveal(delay);
    }
    _nextStep = delayCall(delay + CardInfoUpgradeRow::REVEAL_SECONDS, method<&CardUpgradeDialog::complete>(this));
}

void CardUpgradeDialog::complete()
{
    _nextStep = nullptr;
    getLayoutItem("hint")->setVisible(true);
}

void CardUpgradeDialog::onSkipButtonPressed()
{
    if (_nextStep)
        fastForward();
    else
        answer(unowned([gizmo = _gizmo] { CardStep(gizmo).take(); }));
}

void CardUpgradeDialog::fastForward()
{
    removeAnimatable(_nextStep);
    for (const Ref<CardInfoUpgradeRow>& row : _statRows)
        row->fastForward();
    requireLayoutItem<GizmoCardLevelDisplay>("picture.levelDisplayContainer.gizmoLevelDisplay")
        ->setup(CardStep(_gizmo).progressAfter());
    complete();
}

void CardUpgradeDialog::onDispose()
{
    _nextStep = nullptr;
    Dialog::onDispose();
}

} // namespace zezuvuro

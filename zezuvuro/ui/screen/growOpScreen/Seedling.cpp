#include "zezuvuro/ui/screen/growOpScreen/Seedling.h"

#include "base/Text.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"

namespace zezuvuro {

namespace {

constexpr const char* partsOfCommonSapling[] = {
    "stem", "leaf1", "leaf2", "frond1", "frond2", "frond3", "frond4", "frond5", "frond6", "head"};

/// What the young plant does meanwhile.
std::string_view moodDuring(std::string_view animation)
{
    return animation.ends_with("Water")                                      ? "YoungWatered"
        : animation.ends_with("Guano") || animation.ends_with("SpiderMites") ? "YoungAlarmed"
                                                                             : "Young";
}

} // namespace

void Seedling::setPlant(std::string_view file)
{
    if (file == _plantFile)
        return;
    holdYoungPlant(false);
    _plantFile = file;
}

void Seedling::onDispose()
{
    _youngPlant = nullptr;
    PuppetView::onDispose();
}

void Seedling::holdYoungPlant(bool isWanted)
{
    if (isWanted == (_youngPlant != nullptr))
        return;
    if (isWanted) {
        _youngPlant = make<PuppetView>(concat({"plants/", _plantFile}), "Young", Parts::asNeeded);
        part<SpriteBase>("plant")->addChild(_youngPlant);
    } else {
        std::exchange(_youngPlant, nullptr)->removeFromParent(Then::dispose);
    }
}

void Seedling::updateYoungPlant()
{
    if (!isReady())
        return;
    const bool isSapling = visible() && animation().starts_with(PlotInfo::SEEDLING_STATE_SAPLING);
    const bool isSprout = visible() && animation().starts_with(PlotInfo::SEEDLING_STATE_SPROUT);
    holdYoungPlant((isSprout || isSapling) && !_plantFile.empty());
    if (_youngPlant) {
        _youngPlant->setVisible(isSapling);
        _youngPlant->setDoUpdate(isSapling || !_youngPlant->isReady()); // Behind a sprout it is only loaded.
        _youngPlant->show(moodDuring(animation()));
    }
    const bool isOfItsKind = isSapling && _youngPlant && _youngPlant->isReady();
    for (const char* name : partsOfCommonSapling)
        part<DisplayObject>(name)->setAlpha(isOfItsKind ? 0 : 1);
}

void Seedling::showStage(std::string_view animation)
{
    show(animation);
    updateYoungPlant();
}

void Seedling::onUpdateAfterChildren(double millis)
{
    updateYoungPlant();
    PuppetView::onUpdateAfterChildren(millis);
}

} // namespace zezuvuro

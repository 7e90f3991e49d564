#include "zezuvuro/ui/widget/AwardIcon.h"

#include "corvex/core/assets/AssetLoader.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/ui/flow/rewardLooks.h"
#include "zezuvuro/ui/widget/figures/MysteryBoxSprite.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"
#include "zezuvuro/ui/widget/fitInBox.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// Has the icons of vehicles, pots and buildings, and is not always loaded.
const AssetBundle upgradesAtlas{"assets/textures/<platform>/upgrades.xml", "assets/textures/<platform>/upgrades.png"};

} // namespace

AwardIcon::AwardIcon(double size) : _size(size) {}

void AwardIcon::setupFromLayout(const Value& itemDescriptor)
{
    _size = LayoutUtil::getNumberValue(itemDescriptor, "size", _size);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void AwardIcon::onDispose()
{
    clear();
    if (_crate)
        std::exchange(_crate, nullptr)->dispose();
    SpriteBase::onDispose();
}

void AwardIcon::setSize(double size)
{
    _size = size;
    if (_content)
        fitInBox(_content, {0, 0, _size, _size});
}

Rectangle AwardIcon::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{0, 0, _size, _size});
}

void AwardIcon::show(const AwardData& award)
{
    show(award.type(), award.item);
}

void AwardIcon::show(const IUnlockData& unlock)
{
    if (const Ref<SpriteBase> icon = puppetIcon(unlock))
        setContent(icon);
    else
        showImage(unlock.icon);
}

void AwardIcon::show(RewardType type, std::string_view item)
{
    clear();
    if (!lookOf(type).figure)
        showImage(AwardableData::getIconForReward(type, item));
    else if (const Ref<SpriteBase> figure = makeFigure(type, item))
        setContent(figure);
    else
        Debugger::logWarning(this, "There is no ", type.word(), " \"", item, "\" to show.");
}

Ref<SpriteBase> AwardIcon::makeFigure(RewardType type, std::string_view item)
{
    if (type != "mysteryBox")
        return lookOf(type).figure(item);
    if (const auto crate = as<MysteryBoxSprite>(_crate); crate && AwardableData::exists(type, item))
        crate->changePoolId(item);
    else
        _crate = lookOf(type).figure(item);
    return _crate;
}

void AwardIcon::showImage(const std::string& imageName)
{
    clear();
    if (imageName.empty())
        return;
    const auto showIfLoaded = [this, imageName] {
        if (AssetManager::instance()->hasTexture(imageName))
            setContent(make<SpriteBase>(imageName));
        else
            Debugger::logWarning(this, "There is no picture \"", imageName, "\".");
    };
    if (AssetManager::instance()->hasTexture(imageName))
        showIfLoaded();
    else
        _atlasLoad = AssetManager::instance()->load(
            this, upgradesAtlas, {.onLoaded = {this, showIfLoaded}, .onError = {this, showIfLoaded}});
}

void AwardIcon::clear()
{
    if (const Ref<Object> load = std::exchange(_atlasLoad, nullptr))
        load->dispose();
    if (const Ref<SpriteBase> content = std::exchange(_content, nullptr))
        content->removeFromParent(content == _crate ? Then::keep : Then::dispose);
}

void AwardIcon::setContent(const Ref<SpriteBase>& content)
{
    clear();
    _content = content;
    content->setSnapToPixels(false);
    addChild(content);
    fitInBox(content, {0, 0, _size, _size});
}

Ref<AwardIcon> makeAwardIcon(RewardType type, std::string_view item, double size)
{
    const auto icon = make<AwardIcon>(size);
    icon->show(type, item);
    return icon;
}

Ref<AwardIcon> makeAwardIcon(const AwardData& award, double size)
{
    return makeAwardIcon(award.type(), award.item, size);
}

Ref<SpriteBase> puppetIcon(const IUnlockData& unlock)
{
    const auto* gizmo = dynamic_cast<const GizmoData*>(&unlock);
    return gizmo ? getIcon(*gizmo) : nullptr;
}

} // namespace zezuvuro

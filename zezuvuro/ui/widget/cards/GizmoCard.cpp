#include "zezuvuro/ui/widget/cards/GizmoCard.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Quad.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/cards/CardCollectionInfo.h"
#include "zezuvuro/data/serialization/gizmos/GizmoInfoList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/cards/GizmoCardLevelDisplay.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"

namespace zezuvuro {

namespace {

constexpr int legendary = 4;

std::vector<Color> readRarityColors(const Value& itemDescriptor, std::string_view key)
{
    const Value texts = LayoutUtil::getArrayValue(itemDescriptor, key);
    if (texts.size() != legendary + 1)
        throw Error("\"", key, "\" needs one colour for each rarity, but has ", texts.size(), ".");
    std::vector<Color> colors;
    for (std::size_t i = 0; i < texts.size(); ++i)
        colors.push_back(LayoutUtil::readColor(toText(texts[i])));
    return colors;
}

} // namespace

void GizmoCard::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    requiredProps.insert(requiredProps.end(), {"rarityCardColors", "rarityTextColors"});
}

void GizmoCard::setupFromLayout(const Value& itemDescriptor)
{
    _padding = LayoutUtil::getIntValue(itemDescriptor, "padding");
    _rarityCardColors = readRarityColors(itemDescriptor, "rarityCardColors");
    _rarityTextColors = readRarityColors(itemDescriptor, "rarityTextColors");
    _backColor = LayoutUtil::getColorValue(itemDescriptor, "backColor");
    _lockedColor = LayoutUtil::getColorValue(itemDescriptor, "lockedColor");
    _backFillOffset = LayoutUtil::getIntValue(itemDescriptor, "backFillOffset");
    QuadSprite::setupFromLayout(itemDescriptor);
}

void GizmoCard::init()
{
    QuadSprite::init();
    _container = requireLayoutItem<SpriteBase>("container");
    _background = requireLayoutItem<SpriteBase>("container.background");
    _diamondBackground = requireLayoutItem<SpriteBase>("container.diamondBackground");
    _fill = requireLayoutItem<SpriteBase>("container.fill");
    _rarityText = requireLayoutItem<TextField>("container.rarityText");
    _gizmoIcon = requireLayoutItem<GizmoIcon>("container.gizmoIcon");
    _outputBackground = findLayoutItem<SpriteBase>("container.outputBackground");
    _outputIcon = findLayoutItem<AwardIcon>("container.outputBackground.outputIcon");
    _placedIcon = findLayoutItem<SpriteBase>("container.placedIcon");
    _levelDisplay = requireLayoutItem<GizmoCardLevelDisplay>("container.levelDisplay");
    _levelLockDisplay = requireLayoutItem<SpriteBase>("container.levelLockDisplay");
    _levelLockText = requireLayoutItem<TextField>("container.levelLockDisplay.levelLockText");
    _backIcon = requireLayoutItem<SpriteBase>("container.gizmoCardIcon");

    // The card flips about its middle.
    _contentBounds = _background->getBounds(_container);
    _container->setSnapToPixels(false);
    _container->setPivotX(_contentBounds.center().x);
    _container->setPivotY(_contentBounds.center().y);
    _rarityText->setText("");
    if (_placedIcon)
        _placedIcon->setVisible(false);
    showState();
}

Ref<GizmoCard> GizmoCard::getIconForCard(std::string_view gizmoId)
{
    const auto card = as<GizmoCard>(LayoutManager::instance()->createLayout("gizmoCardIcon"));
    card->setupWithId(gizmoId);
    return card;
}

// What it shows

void GizmoCard::setupWithId(std::string_view gizmoId)
{
    if (const Ref<GizmoData> gizmo = GizmoData::getGizmoById(gizmoId)) {
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        return setup(gizmo, player ? player->gizmos()->getByDataId(gizmoId) : nullptr);
    }
    _hasGizmo = false;
    _rarity = 0;
    _rarityText->setText(std::string(gizmoId));
    stopFlip();
}

void GizmoCard::setup(const Ref<GizmoData>& gizmo, const Ref<GizmoInfo>& owned)
{
    _hasGizmo = true;
    _rarity = static_cast<std::size_t>(std::clamp(gizmo->rarity, 0, legendary));
    _rarityText->setTextId(concat({"RARITY_", _rarity}));
    _gizmoIcon->setGizmo(*gizmo);
    if (_outputIcon) {
        const Ref<GizmoLevelData> levelData = owned ? owned->currentLevelData() : nullptr;
        _outputIcon->show(*(levelData ? levelData->output() : gizmo->baseOutput()));
    }
    if (_placedIcon)
        _placedIcon->setVisible(owned && owned->getIsPlaced());

    const int level = owned ? owned->gizmoLevel() : 0;
    const std::optional<RarityCostData> cost = gizmo->getUpgradeRequirementsForLevel(level);
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    _levelDisplay->setup({.level = level,
        .maxLevel = gizmo->getMaxLevel(),
        .cards = player ? player->cardCollection()->getCardQuantityById(gizmo->gizmoId()) : 0,
        .requiredCards = cost ? cost->cards : 0});
    stopFlip();
}

void GizmoCard::setLockedState(bool isLocked, int unlockLevel)
{
    _lock = !isLocked                                     ? Lock::open
        : CoreEngine::playerInfo()->level() < unlockLevel ? Lock::belowLevel
                                                          : Lock::notOwned;
    if (_lock == Lock::belowLevel)
        _levelLockText->setTextId("GIZMO_CARD_UNLOCK_LEVEL", Value::record({{"level", unlockLevel}}));
    showState();
}

void GizmoCard::showState()
{
    const bool showsGizmo = _showsFace && _hasGizmo;
    const bool isBelowLevel = _lock == Lock::belowLevel;

    const Color faceColor = isBelowLevel ? _lockedColor : _showsFace ? _rarityCardColors[_rarity] : _backColor;
    _background->setColor(faceColor);
    _diamondBackground->setColor(faceColor);
    _background->setVisible(_rarity != legendary);
    _diamondBackground->setVisible(_rarity == legendary);
    _fill->setColor(_showsFace ? white : 0x000000);
    _fill->setAlpha(_showsFace ? 0.7 : 0.3);
    _fill->setPivotY(_showsFace ? 0 : _backFillOffset);
    _backIcon->setVisible(!_showsFace);

    _rarityText->setVisible(_showsFace);
    _rarityText->setColor(_rarityTextColors[_rarity]);
    _rarityText->setDesaturated(isBelowLevel);
    _gizmoIcon->setVisible(showsGizmo);
    _gizmoIcon->setDesaturated(_lock != Lock::open);
    if (_outputBackground)
        _outputBackground->setVisible(showsGizmo);
    if (_outputIcon)
        _outputIcon->setDesaturated(_lock != Lock::open);
    if (_placedIcon)
        _placedIcon->setAlpha(showsGizmo ? 1 : 0);
    _levelDisplay->setVisible(showsGizmo && !isBelowLevel);
    _levelLockDisplay->setVisible(_showsFace && isBelowLevel);
}

// The flip

void GizmoCard::setRevealed(bool isRevealed)
{
    _isRevealed = isRevealed;
    stopFlip();
}

void GizmoCard::revealCard()
{
    _isRevealed = true;
    startFlipTween(0.5, "easeIn", 0);
    _flip->setOnComplete({this, [this] {
                              _showsFace = true;
                              showState();
                              startFlipTween(0.1, "easeOut", _container->scaleY());
                          }});
}

void GizmoCard::skipRevealAnimation()
{
    setRevealed(true);
}

void GizmoCard::startFlipTween(double seconds, std::string_view easing, double scaleX)
{
    if (_flip)
        _flip->dispose();
    _flip = own(make<Tween>(_container, seconds, easing));
    _flip->animate<&DisplayObject::scaleX, &DisplayObject::setScaleX>(scaleX);
    addAnimatable(_flip);
}

void GizmoCard::stopFlip()
{
    if (_flip)
        std::exchange(_flip, nullptr)->dispose();
    _container->setScaleX(_container->scaleY());
    _showsFace = _isRevealed;
    showState();
}

// Size

void GizmoCard::setWidth(double width)
{
    _quad->setUnscaledSize(width, _quad->height());
    fitContainer();
}

void GizmoCard::setHeight(double height)
{
    _quad->setUnscaledSize(_quad->width(), height);
    fitContainer();
}

Rectangle GizmoCard::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{0, 0, _quad->width(), _quad->height()});
}

void GizmoCard::fitContainer()
{
    if (!_container || _contentBounds.isEmpty())
        return;
    const auto inside = [this](double length) { return std::floor(std::max(0.0, length - 2 * _padding)); };
    _container->setScale(
        std::min(inside(_quad->width()) / _contentBounds.width, inside(_quad->height()) / _contentBounds.height));
    _container->setPosition({_quad->width() / 2, _quad->height() / 2});
}

} // namespace zezuvuro

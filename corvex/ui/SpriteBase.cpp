#include "corvex/ui/SpriteBase.h"

#include "base/Text.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/assets/AssetReference.h"
#include "corvex/Corvex.h"
#include "corvex/data/LayoutData.h"
#include "corvex/ui/layout/Layout.h"
#include "corvex/ui/layout/LayoutConstraints.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/tooltips/TooltipManager.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "stage/AnimatableList.h"
#include "stage/DelayedCall.h"
#include "stage/Filter.h"
#include "stage/Image.h"
#include "stage/Stage.h"

#include <algorithm>
#include <numbers>

namespace corvex {

namespace {

constexpr double degree = std::numbers::pi / 180;

bool isPlainImage(const DisplayObject& object)
{
    return typeid(object) == typeid(Image);
}

/// The child if it is a sprite. Most others are pictures: for them the slow question need not be asked.
Ref<SpriteBase> asSprite(const Ref<DisplayObject>& child)
{
    return isPlainImage(*child) ? nullptr : as<SpriteBase>(child);
}

/// Keeps a sprite's pivot in the middle of one of its items, whatever else sticks out around that item.
class PivotAtItemConstraint : public ILayoutConstraint {
public:
    explicit PivotAtItemConstraint(std::string id) : _id(std::move(id)) {}

    void apply(SpriteBase& sprite) override
    {
        const Ref<SpriteBase> child = sprite.requireLayoutItem<SpriteBase>(_id);
        child->setFixedBoundsDirty(true); // Its size may have been set since.
        const Rectangle item = child->getFixedBounds(&sprite);
        sprite.setPivotX(roundHalfUp(item.x + item.width / 2));
        sprite.setPivotY(roundHalfUp(item.y + item.height / 2));
    }

private:
    std::string _id;
};

} // namespace

struct SpriteBase::Updatables {
    Ref<AnimatableList> animatables = make<AnimatableList>();
    std::vector<Updatable> listed;
    std::vector<Updatable> joining;
    std::vector<Ref<Object>> leaving;

    static bool contains(const std::vector<Updatable>& list, const Ref<Object>& object)
    {
        return std::ranges::any_of(list, [&](const Updatable& updatable) { return updatable.object == object; });
    }
};

SpriteBase::SpriteBase(const std::string& imageName)
{
    if (!imageName.empty())
        SpriteBase::setImage(imageName);
}

SpriteBase::~SpriteBase() = default;

void SpriteBase::onDispose()
{
    if (_layout)
        std::exchange(_layout, nullptr)->dispose();
    if (Ref<Image> image = std::exchange(_image, nullptr))
        image->removeFromParent(Then::dispose);
    if (Ref<AssetReference> reference = std::exchange(_assetReference, nullptr))
        reference->decrementReference();
    if (_updatables) {
        _updatables->animatables->clear();
        _updatables->listed.clear();
        _updatables->joining.clear();
    }
    if (_desaturationFilter)
        setFilter(nullptr);
    Container::onDispose();
    _doUpdate = false;
    _initialized = false;
}

// The layout

void SpriteBase::setupFromLayout(const Value& itemDescriptor)
{
    std::vector<std::string> required;
    getRequiredProps(required);
    for (const std::string& key : required)
        if (!itemDescriptor.has(key))
            throw Error("Sprite ", toText(itemDescriptor["id"]), " is missing required paramater: ", key);

    auto number = [&](std::string_view key, double otherwise) {
        return LayoutUtil::getNumberValue(itemDescriptor, key, otherwise);
    };
    auto flag = [&](std::string_view key, bool otherwise) {
        return LayoutUtil::getBooleanValue(itemDescriptor, key, otherwise);
    };

    // The order counts: later keys work with what earlier ones have set.
    if (Value asset = _readsAsset ? LayoutUtil::getValue(itemDescriptor, "asset") : Value(); !_image && truthy(asset))
        showImage(make<Image>(takeTexture(toText(asset))));
    setTileUVs(flag("tileUVs", false));
    setX(std::floor(number("x", x())));
    setY(std::floor(number("y", y())));
    setPivotXPercent(number("pivotXPercent", notANumber));
    setPivotYPercent(number("pivotYPercent", notANumber));
    if (double pivot = number("pivotX", notANumber); !std::isnan(pivot)) {
        setPivotXPercent(notANumber);
        setPivotX(pivot);
    }
    if (double pivot = number("pivotY", notANumber); !std::isnan(pivot)) {
        setPivotYPercent(notANumber);
        setPivotY(pivot);
    }
    setScaleX(number("scaleX", scaleX()));
    setScaleY(number("scaleY", scaleY()));
    if (std::optional<Rectangle> clip = LayoutUtil::getRectValue(itemDescriptor, "clipRect")) {
        auto mask = make<Quad>(clip->width, clip->height);
        mask->setX(clip->x);
        mask->setY(clip->y);
        setMask(mask);
    }
    setRotation(number("rotation", rotation() / degree) * degree);
    setSkewX(number("skewX", 0) * degree);
    setSkewY(number("skewY", 0) * degree);
    setHAlignment(LayoutUtil::getStringValue(itemDescriptor, "hAlign"));
    setVAlignment(LayoutUtil::getStringValue(itemDescriptor, "vAlign"));
    setTouchable(flag("touchable", touchable()));
    setAlpha(number("alpha", 1));
    setVisible(flag("visible", visible()));
    setSnapToPixels(flag("snapToPixels", true));
    _hFlip = flag("hFlip", false);
    _vFlip = flag("vFlip", false);
    _showDebug = flag("showDebug", _showDebug);
    _doCull = flag("cull", _doCull);
    setCountsForBounds(flag("countsForBounds", countsForBounds()));
    _useScreenSpace = flag("useScreenSpace", false);
    _doUpdate = flag("doUpdate", true);
    if (_image)
        readImageKeys(itemDescriptor);
    readTooltip(itemDescriptor);
    init();
    buildConstraints(itemDescriptor);
    listen(addedToStage, method<&SpriteBase::receiveAddedToStage>(this));
}

void SpriteBase::readImageKeys(const Value& itemDescriptor)
{
    setWidth(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "width", _image->width())));
    setHeight(std::floor(LayoutUtil::getNumberValue(itemDescriptor, "height", _image->height())));
    _image->setColor(LayoutUtil::getColorValue(itemDescriptor, "color", _image->color()));
    _image->setAlpha(LayoutUtil::getNumberValue(itemDescriptor, "imageAlpha", _image->alpha()));
    _image->setTextureSmoothing(readSmoothing(itemDescriptor));
    mirrorImage(_hFlip, _vFlip);
}

Smoothing SpriteBase::readSmoothing(const Value& itemDescriptor)
{
    const std::string name = LayoutUtil::getStringValue(itemDescriptor, "textureSmoothing", "bilinear");
    const std::optional<Smoothing> smoothing = smoothingNamed(name);
    if (!smoothing)
        throw Error("Invalid property value \"textureSmoothing\" found for object ", toText(itemDescriptor["id"]),
            ". Got \"", name, "\". Expected \"none\", \"bilinear\" or \"trilinear\".");
    return *smoothing;
}

void SpriteBase::readTooltip(const Value& itemDescriptor)
{
    const std::string textId = LayoutUtil::getStringValue(itemDescriptor, "tooltip");
    const std::string mode = LayoutUtil::getStringValue(itemDescriptor, "tooltipMode");
    const std::string position = LayoutUtil::getStringValue(itemDescriptor, "tooltipPosition");
    if (textId.empty())
        return;
    TooltipData tooltip{.text = Localization::translate(textId), .followMouse = mode == LayoutUtil::TOOLTIP_MODE_MOUSE};
    if (LayoutUtil::isValidDirection(position))
        tooltip.position = position;
    TooltipManager::instance()->registerTooltip(this, tooltip);
}

void SpriteBase::buildConstraints(const Value& itemDescriptor)
{
    using Of = PercentConstraint::Of;
    Constraints& constraints = _useScreenSpace ? _fixedConstraints : _nonFixedConstraints;
    auto value = [&](std::string_view key) { return LayoutUtil::getValue(itemDescriptor, key); };

    // From the start of the parent or the stage: a part of its size.
    auto placeAt = [&](SpriteProperty property, double fraction) {
        const bool isHorizontal = property == SpriteProperty::x;
        constraints.push_back(make<FixedConstraint>(property, 0));
        if (!_useScreenSpace)
            constraints.push_back(make<PercentConstraint>(property, 1, isHorizontal ? Of::parentX : Of::parentY));
        Of size = _useScreenSpace ? (isHorizontal ? Of::stageWidth : Of::stageHeight)
                                  : (isHorizontal ? Of::parentWidth : Of::parentHeight);
        constraints.push_back(make<PercentConstraint>(property, fraction, size));
    };
    auto sizeTo = [&](SpriteProperty property, double fraction) {
        const bool isHorizontal = property == SpriteProperty::width;
        Of size = _useScreenSpace ? (isHorizontal ? Of::stageWidth : Of::stageHeight)
                                  : (isHorizontal ? Of::parentWidth : Of::parentHeight);
        constraints.push_back(make<PercentConstraint>(property, fraction, size));
    };
    auto align = [&](SpriteProperty property, const Value& alignment) {
        double fraction = 0; // One table for both directions; letters in another case align to the start.
        if (alignment == LayoutUtil::ALIGN_CENTER)
            fraction = 0.5;
        else if (alignment == LayoutUtil::ALIGN_RIGHT || alignment == LayoutUtil::ALIGN_BOTTOM)
            fraction = 1;
        placeAt(property, fraction);
        const bool usesFixedBounds = _useScreenSpace && truthy(value("alignUseFixedBounds"));
        constraints.push_back(make<PivotPercentOffsetConstraint>(property, -fraction,
            usesFixedBounds ? PivotPercentOffsetConstraint::Size::fixed : PivotPercentOffsetConstraint::Size::whole));
    };

    if (Value height = value("shrinkingHeight"); truthy(height))
        constraints.push_back(make<ShrinkingConstraint>(toNumber(height)));
    if (Value item = value("pivotAt"); truthy(item))
        constraints.push_back(make<PivotAtItemConstraint>(toText(item)));
    if (Value percent = value("percentX"); truthy(percent))
        placeAt(SpriteProperty::x, toNumber(percent) / 100);
    if (Value percent = value("percentY"); truthy(percent))
        placeAt(SpriteProperty::y, toNumber(percent) / 100);
    if (Value percent = value("percentWidth"); truthy(percent))
        sizeTo(SpriteProperty::width, toNumber(percent) / 100);
    if (Value percent = value("percentHeight"); truthy(percent))
        sizeTo(SpriteProperty::height, toNumber(percent) / 100);
    if (Value alignment = value("hAlign"); truthy(alignment))
        align(SpriteProperty::x, alignment);
    if (Value alignment = value("vAlign"); truthy(alignment))
        align(SpriteProperty::y, alignment);
    if (Value offset = value("offsetX"); truthy(offset))
        constraints.push_back(make<OffsetConstraint>(SpriteProperty::x, toNumber(offset)));
    if (Value offset = value("offsetY"); truthy(offset))
        constraints.push_back(make<OffsetConstraint>(SpriteProperty::y, toNumber(offset)));
    if (Value offset = value("offsetWidth"); truthy(offset))
        constraints.push_back(make<OffsetConstraint>(SpriteProperty::width, toNumber(offset)));
    if (Value offset = value("offsetHeight"); truthy(offset))
        constraints.push_back(make<OffsetConstraint>(SpriteProperty::height, toNumber(offset)));
}

void SpriteBase::init()
{
    _initialized = true;
}

Ref<DisplayObject> SpriteBase::getLayoutItem(std::string_view name) const
{
    std::size_t dot = name.find('.');
    Ref<DisplayObject> child = getChildByName(concat({"widget_", name.substr(0, dot)}));
    Ref<SpriteBase> sprite = as<SpriteBase>(child);
    if (dot == name.npos)
        return sprite ? sprite->layoutRetrievalOverride() : child;
    sprite = sprite ? as<SpriteBase>(sprite->layoutRetrievalOverride()) : nullptr;
    return sprite ? sprite->getLayoutItem(name.substr(dot + 1)) : nullptr;
}

void SpriteBase::throwMissingItem(
    std::string_view name, const Ref<DisplayObject>& found, const std::type_info& needed) const
{
    std::string layout = _topLayout ? concat({" of layout \"", _topLayout->data()->key(), "\""}) : "";
    if (found)
        throw Error("The item \"", name, "\" in \"", this->name(), "\"", layout, " has to be a ", typeName(needed),
            " but is a ", className(*found), ".");
    throw Error("The item \"", name, "\" is missing in \"", this->name(), "\"", layout, ".");
}

void SpriteBase::refreshLayout()
{
    _fixedBoundsDirty = true;
    applyConstraints(&SpriteBase::_fixedConstraints);
    applyConstraints(&SpriteBase::_nonFixedConstraints);
}

void SpriteBase::applyConstraints(Constraints SpriteBase::* constraints)
{
    for (int i = 0; i < numChildren(); ++i)
        if (Ref<SpriteBase> child = asSprite(getChildAt(i)))
            child->applyConstraints(constraints);
    for (std::size_t i = 0; i < (this->*constraints).size(); ++i) {
        Ref<ILayoutConstraint> constraint = (this->*constraints)[i];
        constraint->apply(*this);
    }
}

void SpriteBase::receiveAddedToStage()
{
    unlisten(addedToStage, method<&SpriteBase::receiveAddedToStage>(this));
    onAddedToStage();
}

void SpriteBase::onAddedToStage()
{
    refreshLayout();
}

Rectangle SpriteBase::getFixedBounds(const Space& targetSpace)
{
    if (_fixedBoundsDirty || _fixedBoundsTargetSpace.lock() != targetSpace) {
        _fixedBoundsTargetSpace = targetSpace;
        _fixedBoundsResultRect = computeFixedBounds(targetSpace);
        _fixedBoundsDirty = false;
    }
    return _fixedBoundsResultRect;
}

Rectangle SpriteBase::computeFixedBounds(const Space& targetSpace)
{
    std::optional<Rectangle> fixed;
    for (int i = 0; i < numChildren(); ++i) {
        Ref<DisplayObject> child = getChildAt(i);
        Ref<SpriteBase> sprite = asSprite(child);
        if (!child->countsForBounds() || (sprite && !sprite->isFixed()))
            continue;
        if (sprite)
            sprite->_fixedBoundsDirty = true;
        Rectangle part = sprite ? sprite->getFixedBounds(targetSpace) : child->getBounds(targetSpace);
        fixed = fixed ? fixed->united(part) : part;
    }
    return fixed ? *fixed : getBounds(targetSpace);
}

void SpriteBase::setHAlignment(std::string_view alignment)
{
    _hAlignment = LayoutUtil::isValidHorizontalAlignment(alignment) ? toLowerCase(alignment) : "";
}

void SpriteBase::setVAlignment(std::string_view alignment)
{
    _vAlignment = LayoutUtil::isValidVerticalAlignment(alignment) ? toLowerCase(alignment) : "";
}

// The sprite's own picture

void SpriteBase::setImage(const std::string& imageName)
{
    clearImage();
    if (imageName.empty())
        return;
    takeAssetReference(imageName);
    if (Ref<Texture> texture = _assetReference->getTexture(imageName)) {
        auto image = make<Image>(texture);
        _image = image;
        mirrorImage(_hFlip, _vFlip);
        showImage(image);
    } else {
        Debugger::logError(this, "Missing texture: ", imageName);
    }
    setPivotXPercent(_pivotXPercent);
    setPivotYPercent(_pivotYPercent);
}

void SpriteBase::takeAssetReference(const std::string& name)
{
    if (Ref<AssetReference> held = std::exchange(_assetReference, nullptr))
        held->decrementReference(AssetReference::Unused::keep);
    _assetReference = AssetManager::instance()->getAssetReference(name);
}

Ref<Texture> SpriteBase::takeTexture(const std::string& name)
{
    takeAssetReference(name);
    Ref<Texture> texture = _assetReference->getTexture(name);
    if (!texture)
        throw Error("The asset \"", name, "\" is no picture.");
    return texture;
}

void SpriteBase::showImage(const Ref<Image>& image)
{
    _image = image;
    addChildAt(image, 0); // Under the children.
}

void SpriteBase::clearImage()
{
    if (Ref<Image> image = std::exchange(_image, nullptr))
        image->removeFromParent(Then::dispose);
    if (Ref<AssetReference> reference = std::exchange(_assetReference, nullptr))
        reference->decrementReference(AssetReference::Unused::keep);
}

void SpriteBase::setColor(Color color)
{
    if (_image)
        _image->setColor(color);
}

void SpriteBase::mirrorImage(bool horizontally, bool vertically)
{
    if (horizontally) {
        _image->setScaleX(-_image->scaleX());
        _image->setX(_image->x() + _image->width());
    }
    if (vertically) {
        _image->setScaleY(-_image->scaleY());
        _image->setY(_image->y() + _image->height());
    }
}

void SpriteBase::setHFlip(bool isFlipped)
{
    if (isFlipped == _hFlip)
        return;
    _hFlip = isFlipped;
    if (!_image)
        return;
    _image->setScaleX(-_image->scaleX());
    _image->setX(_image->x() + (isFlipped ? _image->width() : -_image->width()));
}

void SpriteBase::setVFlip(bool isFlipped)
{
    if (isFlipped == _vFlip)
        return;
    _vFlip = isFlipped;
    if (!_image)
        return;
    _image->setScaleY(-_image->scaleY());
    _image->setY(_image->y() + (isFlipped ? _image->height() : -_image->height()));
}

bool SpriteBase::desaturated() const
{
    return _desaturationFilter && filter() == _desaturationFilter;
}

void SpriteBase::setDesaturated(bool isDesaturated)
{
    if (isDesaturated && !_desaturationFilter)
        _desaturationFilter = make<ColorFilter>(0);
    setFilter(isDesaturated ? _desaturationFilter : nullptr);
}

void SpriteBase::tileUV(double u, double v)
{
    if (_image && !_image->texture()->repeats())
        throw Error("Attempting to tile UVs on SpriteBase with non-repeating texture.");
    setTextureCoords({0, 0, u, v});
}

void SpriteBase::setTextureCoords(const Rectangle& coords)
{
    if (!_image)
        return;
    _image->setTextureCoords(0, {coords.x, coords.y});
    _image->setTextureCoords(1, {coords.right(), coords.y});
    _image->setTextureCoords(2, {coords.x, coords.bottom()});
    _image->setTextureCoords(3, {coords.right(), coords.bottom()});
}

// Place and size

void SpriteBase::setX(double x)
{
    Container::setX(_snapToPixels ? roundHalfUp(x) : x);
    _cullDirty = true;
}

void SpriteBase::setY(double y)
{
    Container::setY(_snapToPixels ? roundHalfUp(y) : y);
    _cullDirty = true;
}

void SpriteBase::setPosition(Point position)
{
    setX(position.x);
    setY(position.y);
}

void SpriteBase::setSnapToPixels(bool snapToPixels)
{
    _snapToPixels = snapToPixels;
    if (snapToPixels)
        setPosition(position());
}

void SpriteBase::setWidth(double width)
{
    if (!_image) {
        Container::setWidth(width);
    } else {
        _image->setWidth(width);
        if (_tileUVs)
            tileUV(width / _image->texture()->width(), height() / _image->texture()->height());
    }
    _cullDirty = true;
}

void SpriteBase::setHeight(double height)
{
    if (!_image) {
        Container::setHeight(height);
    } else {
        _image->setHeight(height);
        if (_tileUVs)
            tileUV(width() / _image->texture()->width(), this->height() / _image->texture()->height());
    }
    _cullDirty = true;
}

void SpriteBase::setPivotX(double x)
{
    Container::setPivotX(x);
    _cullDirty = true;
}

void SpriteBase::setPivotY(double y)
{
    Container::setPivotY(y);
    _cullDirty = true;
}

void SpriteBase::setPivotXPercent(double percent)
{
    _pivotXPercent = percent;
    if (!std::isnan(percent)) // A dialog that grows from nothing has no width to divide by its scale.
        setPivotX((scaleX() == 0 ? getBounds(this).width : width() / scaleX()) * percent);
}

void SpriteBase::setPivotYPercent(double percent)
{
    _pivotYPercent = percent;
    if (!std::isnan(percent))
        setPivotY((scaleY() == 0 ? getBounds(this).height : height() / scaleY()) * percent);
}

void SpriteBase::alignPivot(std::string_view horizontal, std::string_view vertical)
{
    Container::alignPivot(horizontal, vertical);
    _cullDirty = true;
}

void SpriteBase::setScaleX(double scale)
{
    Container::setScaleX(scale);
    _cullDirty = true;
}

void SpriteBase::setScaleY(double scale)
{
    Container::setScaleY(scale);
    _cullDirty = true;
}

void SpriteBase::setSkewX(double radians)
{
    Container::setSkewX(radians);
    _cullDirty = true;
}

void SpriteBase::setSkewY(double radians)
{
    Container::setSkewY(radians);
    _cullDirty = true;
}

void SpriteBase::setRotation(double radians)
{
    Container::setRotation(radians);
    _cullDirty = true;
}

void SpriteBase::setTransformationMatrix(const Matrix& matrix)
{
    Container::setTransformationMatrix(matrix);
    _cullDirty = true;
}

Point SpriteBase::getActualScale() const
{
    Point scale{scaleX(), scaleY()};
    for (Ref<Container> around = parent(); around; around = around->parent())
        scale = {scale.x * around->scaleX(), scale.y * around->scaleY()};
    return scale;
}

// Ticks

void SpriteBase::update(double millis)
{
    if (!_doUpdate || _paused)
        return;
    _cullTime += millis;
    if (_isCulled)
        return;
    onUpdateBeforeChildren(_cullTime);
    updateAllChildren(*this, _cullTime);
    onUpdateAfterChildren(_cullTime);
    _cullTime = 0;
}

void SpriteBase::updateAllChildren(Container& container, double millis)
{
    // Children may leave during their own hooks: the walk goes back by as many places.
    int count = container.numChildren();
    for (int i = 0; i < count; ++i) {
        Ref<DisplayObject> child = container.getChildAt(i);
        if (isPlainImage(*child))
            continue;
        Ref<SpriteBase> sprite = as<SpriteBase>(child);
        if (sprite && (!sprite->_doUpdate || sprite->_paused))
            continue;
        ISpriteUpdatable* hooks = sprite ? sprite.get() : dynamic_cast<ISpriteUpdatable*>(child.get());
        if (hooks)
            hooks->onUpdateBeforeChildren(millis);
        if (!sprite || sprite->_doUpdate) {
            if (Ref<Container> inner = sprite ? Ref<Container>(sprite) : as<Container>(child))
                updateAllChildren(*inner, millis);
        }
        if (hooks && (!sprite || sprite->_doUpdate))
            hooks->onUpdateAfterChildren(millis);
        int removed = std::max(count - container.numChildren(), 0);
        i = std::max(i - removed, -1);
        count -= removed;
    }
}

void SpriteBase::onUpdateBeforeChildren(double millis)
{
    checkCulling();
    if (!_updatables)
        return;
    for (std::size_t i = 0; i < _updatables->listed.size(); ++i) {
        Updatable updatable = _updatables->listed[i];
        updatable.hooks->onUpdateBeforeChildren(millis);
    }
}

void SpriteBase::onUpdateAfterChildren(double millis)
{
    if (!_updatables)
        return;
    auto& [animatables, listed, joining, leaving] = *_updatables;
    for (const Ref<Object>& object : std::exchange(leaving, {}))
        std::erase_if(listed, [&](const Updatable& updatable) { return updatable.object == object; });
    for (const Updatable& updatable : std::exchange(joining, {}))
        listed.push_back(updatable);
    animatables->applyChanges();

    for (std::size_t i = 0, count = listed.size(); i < std::min(count, listed.size()); ++i) {
        Updatable updatable = listed[i];
        updatable.hooks->onUpdateAfterChildren(millis);
    }
    animatables->advanceTime(millis / 1000);
}

void SpriteBase::setPaused(bool isPaused)
{
    _paused = isPaused;
    for (int i = 0; i < numChildren(); ++i)
        if (Ref<SpriteBase> child = asSprite(getChildAt(i)))
            child->setPaused(isPaused);
}

SpriteBase::Updatables& SpriteBase::updatables()
{
    if (!_updatables)
        _updatables = std::make_unique<Updatables>();
    return *_updatables;
}

void SpriteBase::addAnimatable(const Ref<Animatable>& animatable)
{
    updatables().animatables->add(animatable);
}

void SpriteBase::removeAnimatable(const Ref<Animatable>& animatable)
{
    if (_updatables)
        _updatables->animatables->remove(animatable);
}

Ref<Animatable> SpriteBase::delayCall(double seconds, Callback<> call)
{
    auto delayed = make<DelayedCall>(std::move(call), seconds);
    addAnimatable(delayed);
    return delayed;
}

void SpriteBase::addUpdateable(Updatable updatable)
{
    Updatables& all = updatables();
    if (!all.contains(all.listed, updatable.object) && !all.contains(all.joining, updatable.object))
        all.joining.push_back(updatable);
}

void SpriteBase::removeUpdateable(const Ref<Object>& updatable)
{
    if (_updatables && _updatables->contains(_updatables->listed, updatable)
        && !std::ranges::count(_updatables->leaving, updatable))
        _updatables->leaving.push_back(updatable);
}

// Culling

Rectangle SpriteBase::cullRect() const
{
    const CorvexProperties& properties = Corvex::properties();
    return {0, 0, static_cast<double>(properties.stageWidth()), static_cast<double>(properties.stageHeight())};
}

Ref<DisplayObject> SpriteBase::cullSpaceObject() const
{
    return stage();
}

void SpriteBase::checkCulling()
{
    if (!_cullDirty)
        return;
    for (int i = 0; i < numChildren(); ++i)
        if (Ref<SpriteBase> child = asSprite(getChildAt(i)))
            child->_cullDirty = true;
    if (_doCull) {
        _fastBounds = getBounds(cullSpaceObject());
        if (bool isOutside = isCullable(); isOutside != _isCulled)
            isOutside ? cull() : unCull();
    }
    _cullDirty = false;
}

bool SpriteBase::isCullable() const
{
    Rectangle visible = cullRect();
    return _fastBounds.x < -_fastBounds.width || _fastBounds.x > visible.right() || _fastBounds.y < -_fastBounds.height
        || _fastBounds.y > visible.bottom();
}

void SpriteBase::cull()
{
    _isCulled = true;
    _cullTime = 0;
    setHasVisibleArea(false);
    for (int i = 0; i < numChildren(); ++i)
        if (Ref<SpriteBase> child = asSprite(getChildAt(i)))
            child->cull();
}

void SpriteBase::unCull()
{
    _isCulled = false;
    setHasVisibleArea(true);
    for (int i = 0; i < numChildren(); ++i)
        if (Ref<SpriteBase> child = asSprite(getChildAt(i)))
            child->unCull();
}

// The display tree

Ref<DisplayObject> SpriteBase::addChildAt(const Ref<DisplayObject>& child, int index)
{
    _fixedBoundsDirty = true;
    Container::addChildAt(child, index);
    Ref<SpriteBase> sprite = asSprite(child);
    if (sprite && sprite->_isCulled != _isCulled)
        _isCulled ? sprite->cull() : sprite->unCull();
    _cullDirty = true;
    if (sprite)
        sprite->refreshLayout();
    return child;
}

Ref<DisplayObject> SpriteBase::removeChildAt(int index, Then then)
{
    _fixedBoundsDirty = true;
    return Container::removeChildAt(index, then);
}

void SpriteBase::render(Painter& painter)
{
    if (!_showDebug || _isCulled)
        return Container::render(painter);
    if (!_debugQuad) {
        _debugQuad = make<Quad>(1, 1, 0xFF0000);
        _debugQuad->setAlpha(0.2);
        _debugQuad->setTouchable(false);
    }
    Rectangle own = getBounds(this);
    _debugQuad->setUnscaledSize(own.width, own.height);
    _debugQuad->setX(own.x);
    _debugQuad->setY(own.y);
    Container::addChildAt(_debugQuad, 0);
    Container::render(painter);
    _debugQuad->removeFromParent();
}

} // namespace corvex

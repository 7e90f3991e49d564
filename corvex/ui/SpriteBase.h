#pragma once

#include "base/Error.h"
#include "corvex/core/Runtime.h"
#include "corvex/ui/ISpriteUpdatable.h"
#include "stage/Container.h"

#include <limits>
#include <memory>

namespace stage {
class Animatable;
class AnimatableList;
class ColorFilter;
class Image;
class Quad;
class Texture;
enum class Smoothing;
} // namespace stage

namespace corvex {

using namespace stage;

class AssetReference;
class ILayoutConstraint;
class Layout;

/// The base of everything that layouts describe: screens, widgets, tiles, icons. Used directly it is a plain container,
/// with a picture of its own if it is given one.
///
/// The life of a sprite in a layout: it is constructed, added to its parent, gets its children, and then
/// setupFromLayout() reads its keys and calls init(). Subclasses read their own keys in the first, mostly before they
/// call the base's, and find their children in the second:
///
///     void ProgressTimer::init()
///     {
///         SpriteBase::init();
///         _bar = requireLayoutItem<ThreeSliceProgressBar>("progressBar");
///         _text = findLayoutItem<TextField>("timerText");
///     }
///
/// While it is on the current screen of a layer it gets a tick 60 times a second, before and after its children. Tweens
/// given to addAnimatable() follow these ticks, so they pause with the sprite and end with it.
class SpriteBase : public Container, public ISpriteUpdatable {
public:
    /// A value for pivots that stands for "not in use".
    static constexpr double notANumber = std::numeric_limits<double>::quiet_NaN();

    explicit SpriteBase(const std::string& imageName = "");
    ~SpriteBase() override;

    // The layout

    /// Keys without which the sprite cannot be set up. An override adds its own.
    virtual void getRequiredProps(std::vector<std::string>& /*requiredProps*/) const {}
    /// Reads the keys that all sprites share, calls init(), and prepares what keeps the sprite in its place.
    virtual void setupFromLayout(const Value& itemDescriptor);
    /// Called once, when all children are there and set up.
    virtual void init();
    bool initialized() const { return _initialized; }
    /// False for a sprite that does not take "items".
    bool allowChildren() const { return _allowChildren; }

    /// A child built from the layout, by its id; a path such as "panel.icon" leads through sprites. None if it is not
    /// there.
    Ref<DisplayObject> getLayoutItem(std::string_view name) const;
    /// For a child that the layout may leave out or have as something else: then there is none.
    template <class T> Ref<T> findLayoutItem(std::string_view name) const { return as<T>(getLayoutItem(name)); }
    /// For a child that must be there. Throws an error that names the missing item.
    template <class T> Ref<T> requireLayoutItem(std::string_view name) const
    {
        Ref<DisplayObject> item = getLayoutItem(name);
        Ref<T> typed = as<T>(item);
        if (!typed)
            throwMissingItem(name, item, typeid(T));
        return typed;
    }
    /// What getLayoutItem() returns for this sprite: an override can return a child.
    virtual Ref<DisplayObject> layoutRetrievalOverride() { return this; }

    /// The builder of the tree that this sprite is the root of; disposed with it.
    const Ref<Layout>& layout() const { return _layout; }
    void setLayout(const Ref<Layout>& layout) { _layout = layout; }
    /// The builder that built this sprite.
    const Ref<Layout>& topLayout() const { return _topLayout; }
    void setTopLayout(const Ref<Layout>& layout) { _topLayout = layout; }

    /// Puts this sprite and those in it back to where their constraints want them. Constraints without a reset of
    /// their own add up with each call, so it is no harmless thing to do once more.
    virtual void refreshLayout();
    using Constraints = std::vector<Ref<ILayoutConstraint>>;
    /// Measured on the stage. Code may add some and then call refreshLayout(); the same goes for the others.
    Constraints& fixedConstraints() { return _fixedConstraints; }
    /// Measured on the parent.
    Constraints& nonFixedConstraints() { return _nonFixedConstraints; }
    /// Whether its place does not depend on its parent. Only then it counts for the parent's fixed bounds.
    bool isFixed() const { return _nonFixedConstraints.empty(); }
    /// The rectangle around what is fixed in the sprite: what the constraints of its children measure. Remembered until
    /// a child comes or goes, or the layout is refreshed; a child that only moves does not count.
    Rectangle getFixedBounds(const Space& targetSpace);
    Rectangle fixedBounds() { return getFixedBounds(this); }
    double fixedWidth() { return getFixedBounds(parent()).width; }
    double fixedHeight() { return getFixedBounds(parent()).height; }
    void setFixedBoundsDirty(bool isDirty) { _fixedBoundsDirty = isDirty; }
    /// "left", "center", "right" or "top", "center", "bottom"; empty when there is none.
    const std::string& hAlignment() const { return _hAlignment; }
    const std::string& vAlignment() const { return _vAlignment; }
    void setHAlignment(std::string_view alignment);
    void setVAlignment(std::string_view alignment);

    // The sprite's own picture

    const Ref<Image>& image() const { return _image; }
    /// Shows another picture; an empty name shows none. Throws number 10000 when it is not loaded.
    virtual void setImage(const std::string& imageName);
    void clearImage();
    /// Tints it.
    virtual void setColor(Color color);
    bool hFlip() const { return _hFlip; }
    bool vFlip() const { return _vFlip; }
    virtual void setHFlip(bool isFlipped);
    virtual void setVFlip(bool isFlipped);
    /// Grey, with all that is in the sprite.
    bool desaturated() const;
    void setDesaturated(bool isDesaturated);
    /// Repeat the texture instead of stretching it when the size is set.
    bool tileUVs() const { return _tileUVs; }
    void setTileUVs(bool tileUVs) { _tileUVs = tileUVs; }
    /// Repeats the texture so many times. Throws for a texture that cannot.
    virtual void tileUV(double u, double v);
    virtual void setTextureCoords(const Rectangle& coords);

    // Place and size. Whole points only, while snapToPixels is on; sizes are those of the own picture, if there is one.

    void setX(double x) override;
    void setY(double y) override;
    Point position() const { return {x(), y()}; }
    void setPosition(Point position);
    bool snapToPixels() const { return _snapToPixels; }
    void setSnapToPixels(bool snapToPixels);
    void setWidth(double width) override;
    void setHeight(double height) override;
    void setPivotX(double x) override;
    void setPivotY(double y) override;
    /// The pivot as a part of the size, 0 to 1; not-a-number when it is not set this way. It follows a new picture, not
    /// other changes of the size.
    double pivotXPercent() const { return _pivotXPercent; }
    double pivotYPercent() const { return _pivotYPercent; }
    virtual void setPivotXPercent(double percent);
    virtual void setPivotYPercent(double percent);
    void alignPivot(std::string_view horizontal = "center", std::string_view vertical = "center") override;
    void setScaleX(double scale) override;
    void setScaleY(double scale) override;
    void setSkewX(double radians) override;
    void setSkewY(double radians) override;
    void setRotation(double radians) override;
    void setTransformationMatrix(const Matrix& matrix) override;
    /// With the scales of everything around it.
    Point getActualScale() const;

    // Ticks

    /// One tick for this sprite and all that is in it. For the current screens of the layers.
    virtual void update(double millis);
    /// Overrides do their work of each tick here, and call the base's.
    void onUpdateBeforeChildren(double millis) override;
    void onUpdateAfterChildren(double millis) override;
    bool doUpdate() const { return _doUpdate; }
    void setDoUpdate(bool doUpdate) { _doUpdate = doUpdate; }
    /// Holds the ticks of this sprite and of the sprites in it.
    bool paused() const { return _paused; }
    virtual void setPaused(bool isPaused);

    /// Tweens and delayed calls join and leave with the next tick.
    void addAnimatable(const Ref<Animatable>& animatable);
    void removeAnimatable(const Ref<Animatable>& animatable);
    /// Calls once after so many seconds of this sprite's ticks. removeAnimatable() calls it off.
    Ref<Animatable> delayCall(double seconds, Callback<> call);
    /// Gives something that is no display object a part in the sprite's ticks.
    template <class T> void addUpdateable(const Ref<T>& updatable)
    {
        addUpdateable(Updatable{updatable, updatable.get()});
    }
    void removeUpdateable(const Ref<Object>& updatable);

    // Culling: what lies outside the visible rectangle is not drawn.

    bool doCull() const { return _doCull; }
    void setDoCull(bool doCull) { _doCull = doCull; }
    bool isCulled() const { return _isCulled; }
    bool isCullDirty() const { return _cullDirty; }
    /// Tests its visibility again with the next tick.
    void cullDirty() { _cullDirty = true; }
    virtual void cull();
    virtual void unCull();

    // The display tree

    using Container::addChildAt;
    Ref<DisplayObject> addChildAt(const Ref<DisplayObject>& child, int index) override;
    Ref<DisplayObject> removeChildAt(int index, Then then = Then::keep) override;
    void render(Painter& painter) override;
    /// Shows the sprite's bounds in red.
    bool showDebug() const { return _showDebug; }
    void setShowDebug(bool showDebug) { _showDebug = showDebug; }

protected:
    void onDispose() override;
    /// The sprite has come to the stage for the first time since it was set up.
    virtual void onAddedToStage();

    /// What is visible, in the coordinates of cullSpaceObject().
    virtual Rectangle cullRect() const;
    virtual Ref<DisplayObject> cullSpaceObject() const;
    void checkCulling();
    bool isCullable() const;

    /// What getFixedBounds() remembers.
    virtual Rectangle computeFixedBounds(const Space& targetSpace);

    /// A picture for the sprite to show, held in place of what it held so far. Throws number 10000 when it is not
    /// loaded.
    Ref<Texture> takeTexture(const std::string& name);
    /// The key "textureSmoothing". Throws for a value that it cannot have.
    static Smoothing readSmoothing(const Value& itemDescriptor);

    Ref<Image> _image;
    Ref<AssetReference> _assetReference; ///< Of the picture that the sprite holds.
    bool _readsAsset = true;             ///< False for a sprite whose picture does not come from the key "asset".
    bool _allowChildren = true;
    bool _snapToPixels = true;
    bool _initialized = false;
    bool _tileUVs = false;
    bool _hFlip = false;
    bool _vFlip = false;
    bool _doCull = false;
    bool _isCulled = false;
    bool _cullDirty = true;
    bool _showDebug = false;
    bool _useScreenSpace = false; ///< Constraints of the layout measure on the stage.
    bool _paused = false;
    bool _doUpdate = true;

private:
    /// What takes part in the ticks besides the children. Most sprites have none.
    struct Updatables;
    struct Updatable {
        Ref<Object> object;
        ISpriteUpdatable* hooks;
    };

    [[noreturn]] void throwMissingItem(
        std::string_view name, const Ref<DisplayObject>& found, const std::type_info& needed) const;
    void takeAssetReference(const std::string& name);
    void showImage(const Ref<Image>& image);
    void mirrorImage(bool horizontally, bool vertically);
    void readImageKeys(const Value& itemDescriptor);
    void readTooltip(const Value& itemDescriptor);
    void buildConstraints(const Value& itemDescriptor);
    void applyConstraints(Constraints SpriteBase::* constraints);
    void receiveAddedToStage();
    void updateAllChildren(Container& container, double millis);
    Updatables& updatables();
    void addUpdateable(Updatable updatable);

    std::string _hAlignment;
    std::string _vAlignment;
    double _pivotXPercent = notANumber;
    double _pivotYPercent = notANumber;
    Constraints _fixedConstraints;
    Constraints _nonFixedConstraints;
    Rectangle _fixedBoundsResultRect;
    WeakRef<const DisplayObject> _fixedBoundsTargetSpace;
    bool _fixedBoundsDirty = true;
    double _cullTime = 0; // Not yet handed to the hooks, while the sprite is the root of a tick.
    Rectangle _fastBounds;
    std::unique_ptr<Updatables> _updatables;
    Ref<Quad> _debugQuad;
    Ref<ColorFilter> _desaturationFilter;
    Ref<Layout> _layout;
    Ref<Layout> _topLayout;
};

} // namespace corvex

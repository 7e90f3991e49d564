#pragma once

#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

/// The base of icons that show a puppet: it is fitted into a box as soon as it is loaded. The icon has the size of that
/// box from the start.
///
/// Children: "iconBounds" (the box), "iconContainer" (receives the puppet).
/// Keys: "size" scales the whole icon so that the box is this wide; "maxScale" limits how much the puppet is enlarged.
class AbstractPuppetIcon : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Null until the icon is set up and its art is loaded.
    virtual Ref<Puppet> puppet() const { return _view ? _view->puppet() : nullptr; }

    /// The box, however far the animation swings out of it.
    Rectangle getBounds(const Space& space) const override;

protected:
    AbstractPuppetIcon() = default;

    /// Loops the animation, and fits the puppet by its first frame. Shows nothing if the file has no such animation.
    void setupPuppet(std::string_view file, std::string_view animation);
    /// Called when the puppet is ready.
    virtual void fitPuppet();
    void fitContainer();
    Rectangle computeFixedBounds(const Space& space) override { return getBounds(space); }

    Ref<SpriteBase> _iconContainer;
    Ref<PuppetView> _view;

private:
    Ref<SpriteBase> _iconBounds;
    double _maxScale = 0;
};

} // namespace zezuvuro

#pragma once

#include "corvex/data/puppet/AnimationSet.h"
#include "corvex/puppeteer/components/IComponent.h"

namespace corvex {

/// The animations of one puppet, and which of them it plays. There is always a current one.
class Puppeteer {
public:
    explicit Puppeteer(const AnimationSet::Animations& animations);

    /// The first animation, 0, for a name that is not there. Of several with one name the last one counts.
    int getAnimationIndex(std::string_view animationName) const;
    const Animation& getAnimation(int index) const { return *_animations.at(static_cast<std::size_t>(index)); }

    const Animation& currentAnimation() const { return *_current; }
    void setCurrentAnimationByIndex(int index) { _current = &getAnimation(index); }

    /// Puts each component where its track in the current animation has it. Gives whether any changed its layer.
    template <class Components> bool syncComponentsWithFrame(const Components& components, int frame) const
    {
        bool isLayerChanged = false;
        for (std::size_t i = 0; i < components.size(); ++i) {
            IComponent& component = *components[i].component;
            const int layer = component.layer();
            const int index = component.index();
            component.applyFrame(
                index == Animation::COMPONENT_INDEX_NONE ? nullptr : _current->getFrameForComponentIndex(frame, index));
            isLayerChanged |= component.layer() != layer;
        }
        return isLayerChanged;
    }

private:
    AnimationSet::Animations _animations;
    Ref<const Animation> _current;
};

} // namespace corvex

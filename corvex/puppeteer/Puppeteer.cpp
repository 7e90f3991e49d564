#include "corvex/puppeteer/Puppeteer.h"

namespace corvex {

Puppeteer::Puppeteer(const AnimationSet::Animations& animations)
    : _animations(animations), _current(animations.empty() ? nullptr : animations.front())
{
}

int Puppeteer::getAnimationIndex(std::string_view animationName) const
{
    for (std::size_t i = _animations.size(); i-- > 0;)
        if (_animations[i]->name() == animationName)
            return static_cast<int>(i);
    return 0;
}

} // namespace corvex

#include "corvex/data/puppet/AnimationSet.h"

#include "corvex/data/puppet/ByteReader.h"

#include <algorithm>

namespace corvex {

AnimationSet::AnimationSet(std::string_view bytes, const std::string& fileName)
    : AnimationSet(inside(fileName, [&] {
        ByteReader file(bytes);
        return read(file);
    }))
{
}

AnimationSet::AnimationSet(Content content)
    : StaticData(std::move(content.key), Value()), _animations(std::move(content.animations))
{
}

AnimationSet::Content AnimationSet::read(ByteReader& file)
{
    file.readByte();
    const std::string tag = file.readText();
    if (tag != BINARY_ANIMATION_FORMAT_V1 && tag != BINARY_ANIMATION_FORMAT_V2)
        throw Error("\"", tag, "\" are no animations.");
    const auto format = tag == BINARY_ANIMATION_FORMAT_V1 ? Animation::Format::v1 : Animation::Format::v2;

    Content content{.key = file.readText(), .animations = {}};
    for (int left = file.readShort(); left > 0; --left)
        content.animations.push_back(make<Animation>(file, format));
    return content;
}

Ref<const Animation> AnimationSet::getAnimation(std::string_view name) const
{
    const auto found = std::find_if(_animations.rbegin(), _animations.rend(),
        [&](const Ref<const Animation>& animation) { return animation->name() == name; });
    return found == _animations.rend() ? nullptr : *found;
}

} // namespace corvex

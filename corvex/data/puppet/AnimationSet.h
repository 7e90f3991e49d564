#pragma once

#include "corvex/data/StaticData.h"
#include "corvex/puppeteer/Animation.h"

namespace corvex {

/// The animations of a puppet, in the order of its file.
class AnimationSet : public StaticData {
public:
    static constexpr std::string_view BINARY_ANIMATION_FORMAT_V1 = "crvAnimV1";
    static constexpr std::string_view BINARY_ANIMATION_FORMAT_V2 = "crvAnimV2";

    using Animations = std::vector<Ref<const Animation>>;

    /// A file of its own.
    AnimationSet(std::string_view bytes, const std::string& fileName);
    /// A part of a puppet's file.
    explicit AnimationSet(ByteReader& file) : AnimationSet(read(file)) {}

    const Animations& animations() const { return _animations; }
    /// None when there is none of that name. Of several, the last one counts.
    Ref<const Animation> getAnimation(std::string_view name) const;

private:
    struct Content {
        std::string key;
        Animations animations;
    };
    static Content read(ByteReader& file);
    explicit AnimationSet(Content content);

    const Animations _animations;
};

} // namespace corvex

#pragma once

#include "corvex/data/puppet/AnimationComponentMap.h"
#include "corvex/data/puppet/AnimationSet.h"

namespace corvex {

/// A puppet as its ".pup" file describes it: what it is made of, and how that moves. `Puppet` plays it.
///
/// The file's parts are records of their own as well, filed under their own keys for as long as the file is loaded. A
/// file that cannot be read to its end leaves nothing behind.
class PuppetData : public StaticData {
public:
    /// Has the asset manager make puppets of the files ".pup", ".anm" and ".cmp".
    static void registerFiles();

    /// Without a key of its own it takes that of the first part in the file.
    explicit PuppetData(std::string_view bytes, const std::string& fileName = "", const std::string& key = "");
    static Ref<PuppetData> fromData(
        const std::string& key, const Ref<AnimationSet>& animationSet, const Ref<AnimationComponentMap>& componentMap);

    /// None when there is no such puppet, or its file is not loaded.
    static Ref<PuppetData> getPuppetData(std::string_view key);

    /// Either may be missing in a file.
    const Ref<AnimationSet>& animationSet() const { return _content.animationSet; }
    const Ref<AnimationComponentMap>& componentMap() const { return _content.componentMap; }
    const AnimationSet::Animations& animations() const;
    bool hasAnimation(std::string_view name) const;

    /// The next puppet made of this starts with the components of this animation and of the first one. Others are built
    /// when they are needed.
    void optimizeComponentsBasedOnAnimationFrame(std::string_view name) const;

    /// Takes the file's parts out of the StaticDataManager. Puppets that still play it keep it.
    void onUnloaded() const;

    /// For messages.
    const std::string& fileName() const { return _content.fileName; }

private:
    struct Content {
        std::string key;
        std::string fileName;
        Ref<AnimationSet> animationSet = nullptr;
        Ref<AnimationComponentMap> componentMap = nullptr;
        std::vector<Ref<StaticData>> parts = {}; ///< All that the file holds.
    };
    static Content read(std::string_view bytes, const std::string& fileName, const std::string& key);
    static void readPart(ByteReader& file, Content& content);
    template <class T, class... Args> friend Ref<T> base::make(Args&&... args);
    explicit PuppetData(Content content);

    Content _content;
};

} // namespace corvex

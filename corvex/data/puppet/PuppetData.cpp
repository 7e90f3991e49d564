#include "corvex/data/puppet/PuppetData.h"

#include "corvex/core/assets/AssetKinds.h"
#include "corvex/data/puppet/ByteReader.h"

namespace corvex {

namespace {

const StaticDataClass& classOf(const Ref<StaticData>& part)
{
    return as<AnimationSet>(part) ? staticDataClass<AnimationSet> : staticDataClass<AnimationComponentMap>;
}

} // namespace

void PuppetData::registerFiles()
{
    const Ref<AssetKinds> kinds = AssetKinds::instance();
    kinds->add<PuppetData>("pup");
    kinds->add<AnimationSet>("anm");
    kinds->add<AnimationComponentMap>("cmp");
}

PuppetData::PuppetData(std::string_view bytes, const std::string& fileName, const std::string& key)
    : PuppetData(read(bytes, fileName, key))
{
    for (const Ref<StaticData>& part : _content.parts)
        StaticDataManager::instance()->addParsedStaticData(classOf(part), part);
}

void PuppetData::onUnloaded() const
{
    const Ref<StaticDataManager> records = StaticDataManager::instance();
    for (const Ref<StaticData>& part : _content.parts) {
        const StaticDataClass& type = classOf(part);
        // Another file may have brought a part of this name since.
        if (records->hasStaticData(type, part->key()) && records->getStaticData(type, part->key()) == part)
            records->removeStaticData(type, *part);
    }
}

PuppetData::PuppetData(Content content) : StaticData(content.key, Value()), _content(std::move(content)) {}

Ref<PuppetData> PuppetData::fromData(
    const std::string& key, const Ref<AnimationSet>& animationSet, const Ref<AnimationComponentMap>& componentMap)
{
    return make<PuppetData>(
        Content{.key = key, .fileName = key, .animationSet = animationSet, .componentMap = componentMap});
}

PuppetData::Content PuppetData::read(std::string_view bytes, const std::string& fileName, const std::string& key)
{
    Content content{.key = key, .fileName = fileName};
    inside(fileName, [&] {
        for (ByteReader file(bytes); !file.isAtEnd();)
            readPart(file, content);
        if (!content.componentMap)
            return;
        for (const auto& [name, component] : content.componentMap->components().entries())
            if (component->kind == ComponentData::slavePuppet && component->puppetFileKey == content.key)
                throw Error("component \"", name.text(), "\": The puppet \"", content.key, "\" cannot hold itself.");
    });
    return content;
}

void PuppetData::readPart(ByteReader& file, Content& content)
{
    ByteReader ahead = file;
    ahead.readByte();
    const std::string tag = ahead.readText();
    if (tag == AnimationComponentMap::BINARY_COMPONENT_MAP_FORMAT_V1) {
        content.componentMap = make<AnimationComponentMap>(file);
        content.parts.push_back(content.componentMap);
    } else {
        content.animationSet = make<AnimationSet>(file);
        content.parts.push_back(content.animationSet);
        file.readFlag();
    }
    if (content.key.empty())
        content.key = content.parts.back()->key();
}

Ref<PuppetData> PuppetData::getPuppetData(std::string_view key)
{
    const Ref<StaticDataManager> records = StaticDataManager::instance();
    return records->hasStaticData<PuppetData>(key) ? records->getStaticData<PuppetData>(key) : nullptr;
}

const AnimationSet::Animations& PuppetData::animations() const
{
    static const AnimationSet::Animations none;
    return _content.animationSet ? _content.animationSet->animations() : none;
}

bool PuppetData::hasAnimation(std::string_view name) const
{
    return _content.animationSet && _content.animationSet->getAnimation(name);
}

void PuppetData::optimizeComponentsBasedOnAnimationFrame(std::string_view name) const
{
    if (!_content.componentMap || animations().empty())
        return;
    for (const Ref<const Animation>& animation : {animations().front(), _content.animationSet->getAnimation(name)})
        if (animation)
            for (const Animation::Track& track : animation->tracks())
                _content.componentMap->copyComponentToOptimizedComponentList(track.componentName);
}

} // namespace corvex

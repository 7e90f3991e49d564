#include "zezuvuro/ui/screen/homeScreen/isometric/character/QuestCharacterTile.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/widget/figures/CharacterSprite.h"

namespace zezuvuro {

namespace {

constexpr std::string_view raccoon = "31";

} // namespace

bool QuestCharacterTile::isAvailable()
{
    return !isVisiting() && QuestManager::instance()->enabled();
}

void QuestCharacterTile::setupFromLayout(const Value& itemDescriptor)
{
    _characterName = LayoutUtil::getStringValue(itemDescriptor, "characterName");
    _isWorkerNode = LayoutUtil::getBooleanValue(itemDescriptor, "isWorkerNode");
    CharacterTile::setupFromLayout(itemDescriptor);
}

void QuestCharacterTile::init()
{
    CharacterTile::init();
    if (!_isWorkerNode)
        setVisible(activeChain() != nullptr);
    setupPuppet();
    for (const std::string_view type : {Events::QUEST_STEP_COMPLETE, Events::QUEST_COMPLETE, Events::QUEST_UPDATED})
        globalEvents()->listen(type, method<&QuestCharacterTile::onQuestStepComplete>(this));
    globalEvents()->listen(Events::QUEST_PROGRESS, method<&QuestCharacterTile::onQuestDataChanged>(this));
}

void QuestCharacterTile::setCharacter(const std::string& characterName)
{
    _characterName = characterName;
    setupPuppet();
}

void QuestCharacterTile::setupPuppet()
{
    if (_character)
        std::exchange(_character, nullptr)->removeFromParent(Then::dispose);
    if (_characterName == raccoon) {
        _character = as<CharacterSprite>(LayoutManager::instance()->createLayout("raccoonSprite"));
        _figure->addChild(_character);
    }
    updateDialog(nullptr);
}

Ref<Puppet> QuestCharacterTile::characterPuppet() const
{
    return _character ? _character->puppet() : nullptr;
}

Ref<QuestInfo> QuestCharacterTile::activeChain() const
{
    return JobChainManager::instance()->getActiveJobChain(_characterName);
}

void QuestCharacterTile::onQuestStepComplete(Event& event)
{
    if (const auto chain = event.data()["questInfo"].as<QuestInfo>();
        chain && chain->questData()->character == _characterName)
        updateDialog(chain);
}

void QuestCharacterTile::onQuestDataChanged()
{
    if (const Ref<QuestInfo> chain = activeChain()) {
        chain->refreshCompletionStatus();
        updateDialog(chain);
    }
}

} // namespace zezuvuro

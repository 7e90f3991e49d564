#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonQuestCharacter.h"

#include "corvex/core/Runtime.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/TapBubble.h"
#include "zezuvuro/ui/screen/workers/RaccoonJobQuestInfoScreen.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr std::string_view CHARACTER = "31";

Ref<QuestInfo> activeChain()
{
    return JobChainManager::instance()->getActiveJobChain(CHARACTER);
}

std::string_view doorAtStep(int step)
{
    return step <= 0 ? "DoorClosed" : step <= 3 ? "DoorPeeking" : step <= 8 ? "DoorReaching" : "DoorOpen";
}

} // namespace

bool RaccoonQuestCharacter::hasActionReady()
{
    return JobChainManager::instance()->hasJobChainPendingCompletion(CHARACTER);
}

void RaccoonQuestCharacter::setupFromLayout(const Value& itemDescriptor)
{
    _levelUnlockBubbleSettings = LayoutUtil::getValue(itemDescriptor, "levelUnlockBubbleSettings");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void RaccoonQuestCharacter::init()
{
    SpriteBase::init();
    _levelUnlockBubble = own(make<TapBubble>());
    onTap(*this, "button", method<&RaccoonQuestCharacter::onButtonTouch>(this));
}

void RaccoonQuestCharacter::setPuppet(const Ref<PuppetView>& puppet)
{
    _puppet = puppet;
    const Ref<EventDispatcher> events = globalEvents();
    for (const std::string_view type : {Events::QUEST_STEP_COMPLETE, Events::QUEST_COMPLETE, Events::QUEST_UPDATED,
             Events::QUEST_PROGRESS, Events::TUTORIAL_COMPLETE, Events::GROW_OP_PLOTS_SETUP_COMPLETE})
        events->listen(type, method<&RaccoonQuestCharacter::setCurrentState>(this));
    events->listen(Events::EVENT_SINLGE_AWARD_DIALOG_CLOSED, {this, [this] { setKeepDialogHidden(false); }});
    events->listen(Events::PLAY_TEASER, {this, [this] { playTeaserAnim(false); }});
    if (const Ref<ContraptionInfo> record = CoreEngine::playerInfo()->getContraption("raccoon"))
        record->listen(ContraptionInfo::EVENT_WORKERS_CHANGED,
            {this, [this] { delayCall(0, method<&RaccoonQuestCharacter::onWorkersChanged>(this)); }});
    setCurrentState();
    _puppet->whenReady({this, [] { globalEvents()->dispatch(Events::PUPPET_LOADED); }});
}

bool RaccoonQuestCharacter::isPuppetLoaded() const
{
    return _puppet && _puppet->isReady();
}

void RaccoonQuestCharacter::setKeepDialogHidden(bool isHidden)
{
    _keepDialogHidden = isHidden;
    setCurrentState();
}

void RaccoonQuestCharacter::setCurrentState()
{
    const Ref<QuestInfo> chain = activeChain();
    const auto bubble = requireLayoutItem<SpriteBase>("questSpeechBubble");
    bubble->setVisible(chain && !_keepDialogHidden && touchable());
    bubble->requireLayoutItem<SpriteBase>("checkMark")->setVisible(hasActionReady());
    bubble->requireLayoutItem<SpriteBase>("exclamationMark")->setVisible(!hasActionReady());
    if (!_isRattling)
        _puppet->show(doorAtStep(chain ? chain->currentStepNum() : 0));
}

bool RaccoonQuestCharacter::rattleDoor(WeakCallback<> onEnd)
{
    if (std::exchange(_isRattling, true))
        return false;
    _puppet->playOnce("DoorBouncing", {this, [this, onEnd] {
                                           _isRattling = false;
                                           setCurrentState();
                                           onEnd();
                                       }});
    return true;
}

void RaccoonQuestCharacter::playTeaserAnim(bool showSpeechBubble)
{
    const auto onEnd = [this] {
        _levelUnlockBubble->hide();
        globalEvents()->dispatch(Events::UPDATE_TEASER);
    };
    if (rattleDoor({this, onEnd}) && showSpeechBubble)
        _levelUnlockBubble->show(this, _levelUnlockBubbleSettings);
}

void RaccoonQuestCharacter::onButtonTouch()
{
    if (!activeChain())
        return playTeaserAnim();
    RaccoonJobQuestInfoScreen::open({.chain = activeChain(),
        .head = localToGlobal(requireLayoutItem<SpriteBase>("questSpeechBubble")->position()),
        .onClaiming = {this, [this] { setKeepDialogHidden(true); }},
        .onClosed = method<&RaccoonQuestCharacter::setCurrentState>(this)});
    if (_puppet->animation() == "DoorClosed")
        rattleDoor({});
}

void RaccoonQuestCharacter::onWorkersChanged()
{
    if (CoreEngine::playerInfo()->getContraption("raccoon")->numWorkers() > 0)
        removeFromParent(Then::dispose);
}

} // namespace zezuvuro

/*
 * Tells a class registry about the action classes, giving each entry its C++ type, its base and a
 * name inside one package. The work is a single function, which a caller runs with the registry to
 * fill. Two entries also describe a member, and the last one is a sprite class rather than an
 * action. The entries share nothing but the package object.
 */
#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/action/AnalyticsActions.h"
#include "zezuvuro/ui/action/AnimationActions.h"
#include "zezuvuro/ui/action/GameStateActions.h"
#include "zezuvuro/ui/action/HighlightActions.h"
#include "zezuvuro/ui/action/HintAction.h"
#include "zezuvuro/ui/action/InputActions.h"
#include "zezuvuro/ui/action/JobActions.h"
#include "zezuvuro/ui/action/PuppetAction.h"
#include "zezuvuro/ui/action/ScopeActions.h"
#include "zezuvuro/ui/action/ScreenActions.h"
#include "zezuvuro/ui/action/ScrollActions.h"
#include "zezuvuro/ui/action/SpeechActions.h"
#include "zezuvuro/ui/action/WaitActions.h"

// A new class takes one more line here, with its header included above. The string is written
// separately from the type, so a class renamed in C++ keeps its registered name until the string
// is changed as well.
void zezuvuro::registerActionClasses(base::ClassRegistry& classes)
{
    // The package name is spelled out and not derived from the C++ namespace: it ends in
    // "core.action", while this function belongs to zezuvuro. Moving a class to another namespace
    // therefore leaves its package as it is.
    auto actions = classes.package("com.zezuzudedodoruvazu.zezuvuro.core.action");
    // The member is given as a getter and a setter, not as a field, so what is written through it
    // passes through setDescriptors().
    actions.add<BranchAction, Action>("BranchAction").member<&BranchAction::descriptors, &BranchAction::setDescriptors>("...");
    actions.add<LoadAssetsAction, Action>("LoadAssetsAction").member<&LoadAssetsAction::loadList>("...");
    // From here to WaitForVehicleReturnedAction the entries are in alphabetical order and list no
    // members. Keeping the order makes a missing or doubled name easy to spot.
    actions.add<AnalyticsPingAction, Action>("AnalyticsPingAction");
    actions.add<AnalyticsStateAction, Action>("AnalyticsStateAction");
    actions.add<AnimationAction, Action>("AnimationAction");
    actions.add<AnimationDialogAction, Action>("AnimationDialogAction");
    actions.add<BlockTapAction, Action>("BlockTapAction");
    actions.add<CharacterOverlayAction, Action>("CharacterOverlayAction");
    actions.add<CharacterOverlayActionReward, Action>("CharacterOverlayActionReward");
    actions.add<CharacterTileAction, Action>("CharacterTileAction");
    actions.add<CheckPrivacyPolicyAction, Action>("CheckPrivacyPolicyAction");
    actions.add<CornerStoreSetScrollableAction, Action>("CornerStoreSetScrollableAction");
    actions.add<CreateJobAction, Action>("CreateJobAction");
    actions.add<FakeJobAction, Action>("FakeJobAction");
    actions.add<FloatingArrowAction, Action>("FloatingArrowAction");
    actions.add<ForceExitScreenAction, Action>("ForceExitScreenAction");
    actions.add<ForceLevelUpAction, Action>("ForceLevelUpAction");
    actions.add<ForceScrollToPlotAction, Action>("ForceScrollToPlotAction");
    actions.add<GetDailyRewardActive, Action>("GetDailyRewardActive");
    actions.add<GetTutorialFlagAction, Action>("GetTutorialFlagAction");
    actions.add<GrantGizmoUpgradeCurrencyAction, Action>("GrantGizmoUpgradeCurrencyAction");
    actions.add<GrantItemAction, Action>("GrantItemAction");
    actions.add<HighlightAction, Action>("HighlightAction");
    actions.add<HintAction, Action>("HintAction");
    actions.add<HomeScreenScrollAction, Action>("HomeScreenScrollAction");
    actions.add<IsScreenOnLayerAction, Action>("IsScreenOnLayerAction");
    actions.add<LockPlotContainerScrollAction, Action>("LockPlotContainerScrollAction");
    actions.add<OffscreenSpeechBubbleAction, Action>("OffscreenSpeechBubbleAction");
    actions.add<PlantAction, Action>("PlantAction");
    actions.add<PlaySoundAction, Action>("PlaySoundAction");
    actions.add<PuppetAction, Action>("PuppetAction");
    actions.add<QuentaQuestAction, Action>("QuentaQuestAction");
    actions.add<RemoveHighlightAction, Action>("RemoveHighlightAction");
    actions.add<RemoveObjectAction, Action>("RemoveObjectAction");
    actions.add<ResetTutorialStateAction, Action>("ResetTutorialStateAction");
    actions.add<SaveAction, Action>("SaveAction");
    actions.add<ScrollToTileAction, Action>("ScrollToTileAction");
    actions.add<SetMysterySeedAction, Action>("SetMysterySeedAction");
    actions.add<SetPropertyAction, Action>("SetPropertyAction");
    actions.add<SetTutorialFlagAction, Action>("SetTutorialFlagAction");
    actions.add<StarterPackPopupAction, Action>("StarterPackPopupAction");
    actions.add<SubsequenceAction, Action>("SubsequenceAction");
    actions.add<SwitchScreenAction, Action>("SwitchScreenAction");
    actions.add<TouchHideAction, Action>("TouchHideAction");
    actions.add<TransformAction, Action>("TransformAction");
    actions.add<VisibilityAction, Action>("VisibilityAction");
    actions.add<WaitForDragAction, Action>("WaitForDragAction");
    actions.add<WaitForPrivacyPolicyAction, Action>("WaitForPrivacyPolicyAction");
    actions.add<WaitForScreenAction, Action>("WaitForScreenAction");
    // With no member listed, the entry says nothing about the object name that the constructor of
    // this class requires.
    actions.add<WaitForTapAction, Action>("WaitForTapAction");
    actions.add<WaitForVehicleReturnedAction, Action>("WaitForVehicleReturnedAction");
    // Its base is SpriteBase, so not everything in this package can be taken for an Action.
    actions.add<TutorialHint, SpriteBase>("TutorialHint");
}

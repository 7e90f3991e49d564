#include "zezuvuro/core/tutorial/TutorialManager.h"

#include "base/Convert.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/Tutorial.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SequenceData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// The last of the main tutorials. The introductions come before it.
constexpr std::string_view startTutorial = "startTutorial";
constexpr std::string_view introductions[] = {"introTutorial", "growOpTutorial", "jobsTutorial"};
constexpr int lastLevelOfIntroductions = 2;

bool isSecondary(std::string_view key)
{
    return key == "raccoonTeaser" || key == "mysterySeedTutorial" || key == "gachaChestTutorial"
        || key == "gizmoUpgradeTutorial";
}

bool areTutorialsEnabled()
{
    return TweakableData::getTweakableAsBoolean("tutorialActive");
}

bool isDisabled(std::string_view key)
{
    const std::string disabled = TweakableData::getTweakableAsString("disabledTutorialIds"); // With commas between.
    return concat({",", disabled, ","}).find(concat({",", key, ","})) != std::string::npos;
}

} // namespace

bool TutorialManager::isTutorialComplete(std::string_view key) const
{
    return std::ranges::count(_completedTutorialKeys, key) > 0;
}

bool TutorialManager::isTutorialRunning(std::string_view key) const
{
    const Ref<Tutorial>* tutorial = _activeTutorials.find(key);
    return tutorial && (*tutorial)->state() == Tutorial::STATE_RUNNING;
}

bool TutorialManager::hasActiveTutorials() const
{
    return std::ranges::any_of(
        _activeTutorials.entries(), [](const auto& entry) { return !isSecondary(entry.key.text()); });
}

bool TutorialManager::hasRunningTutorials() const
{
    return std::ranges::any_of(_activeTutorials.entries(), [](const auto& entry) {
        return !isSecondary(entry.key.text()) && entry.value->state() == Tutorial::STATE_RUNNING;
    });
}

std::vector<Ref<Tutorial>> TutorialManager::activeTutorials() const
{
    std::vector<Ref<Tutorial>> tutorials;
    for (const auto& [key, tutorial] : _activeTutorials.entries())
        tutorials.push_back(tutorial);
    return tutorials;
}

// Starting and completing

void TutorialManager::checkForInactiveTutorials()
{
    if (!areTutorialsEnabled())
        return;
    if (isTutorialComplete(startTutorial) || CoreEngine::playerInfo()->level() > lastLevelOfIntroductions)
        for (const std::string_view key : introductions)
            markComplete(key);

    for (const Ref<TutorialData>& data : allDefinitions<TutorialData>()) {
        const std::string key = data->key();
        if (!isTutorialComplete(key) && !_activeTutorials.find(key) && !isDisabled(key))
            logFailure(this, [&] { start(key, data->buildTutorial()); }); // A broken script must not stop the game.
    }
}

void TutorialManager::start(const std::string& key, const Ref<Tutorial>& tutorial)
{
    tutorial->tutorialCompleteCallback = {this, [this, key] { onTutorialComplete(key); }};
    for (const auto& [name, entry] : _currentScope.entries())
        tutorial->setObjectInScope(name.text(), entry.object.lock());
    _activeTutorials.set(key, tutorial);
    try {
        tutorial->startListening();
    } catch (const Error&) {
        tutorial->dispose();
        _activeTutorials.remove(key); // It would never run, and hide half the game while it waits.
        throw;
    }
}

void TutorialManager::onTutorialComplete(const std::string& key)
{
    if (!truthy(getTutorialFlag(TUTORIAL_FLAG_CLEANUP_TUTORIAL_FLAG_OVERRIDE)))
        _tutorialFlags = {};
    markComplete(key);
    _activeTutorials.remove(key)->dispose();
    globalEvents()->dispatch(Events::TUTORIAL_COMPLETE);
    SaveManager::instance()->save(true);
}

void TutorialManager::markComplete(std::string_view key)
{
    if (!isTutorialComplete(key))
        _completedTutorialKeys.emplace_back(key);
}

bool TutorialManager::checkPrivacyPolicy()
{
    if (CoreEngine::playerInfo()->hasAcceptedTermsOfService)
        return false;
    constexpr std::string_view terms = MessageManager::TERMS_OF_SERVICE;
    const Value message = Value::record({{"type", terms}, {"priority", 1}, {"messageId", terms}});
    constexpr bool showsAtOnce = true, showsDuringTutorials = true;
    MessageManager::instance()->appendMessages(Value::record({{terms, message}}), showsAtOnce, showsDuringTutorials);
    return true;
}

// Pausing

bool TutorialManager::canPause() const
{
    return std::ranges::all_of(activeTutorials(), [](const Ref<Tutorial>& tutorial) { return tutorial->canPause(); });
}

void TutorialManager::pauseAllActiveTutorials()
{
    _arePaused = true;
    for (const Ref<Tutorial>& tutorial : activeTutorials())
        tutorial->pause();
}

void TutorialManager::resumeAllActiveTutorials()
{
    _arePaused = false;
    for (const Ref<Tutorial>& tutorial : activeTutorials())
        tutorial->resume();
}

// The saved record

Value TutorialManager::serialize() const
{
    return Value::record({{"completedTutorialKeys", toValue(_completedTutorialKeys)}});
}

void TutorialManager::deserialize(const Value& saved)
{
    reset();
    if (saved.isNothing())
        return checkForInactiveTutorials();
    if (saved.isRecord()) // An empty record may come back as a list.
        readValue(saved["completedTutorialKeys"], _completedTutorialKeys);

    if (!areTutorialsEnabled() || isTutorialComplete(startTutorial)) {
        // Closing the terms starts the tutorials.
        if (!checkPrivacyPolicy())
            checkForInactiveTutorials();
    } else {
        // A running main tutorial shows the terms itself, when it suits the script.
        checkForInactiveTutorials();
        if (!hasRunningTutorials())
            checkPrivacyPolicy();
    }
}

void TutorialManager::endTutorials()
{
    const std::vector<Ref<Tutorial>> tutorials = activeTutorials();
    _activeTutorials = {};
    for (const Ref<Tutorial>& tutorial : tutorials)
        tutorial->dispose();
}

void TutorialManager::reset()
{
    endTutorials();
    _completedTutorialKeys.clear();
    _tutorialFlags = {};
    _arePaused = false;
}

void TutorialManager::onDispose()
{
    reset();
    Object::onDispose();
}

// Flags

Value TutorialManager::getTutorialFlag(std::string_view name) const
{
    const Value* value = _tutorialFlags.find(name);
    return value ? *value : nullptr;
}

void TutorialManager::setTutorialFlag(std::string_view name, Value value)
{
    _tutorialFlags.set(name, std::move(value));
    globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
}

Value getTutorialFlag(std::string_view name)
{
    return TutorialManager::instance()->getTutorialFlag(name);
}

bool isTutorialFlagSet(std::string_view name)
{
    return truthy(getTutorialFlag(name));
}

// Scope

Ref<Hold> TutorialManager::setObjectInTutorialScope(std::string_view name, const Ref<Object>& object)
{
    const int registration = ++_lastRegistration;
    _currentScope.set(name, {object, registration});
    for (const Ref<Tutorial>& tutorial : activeTutorials())
        tutorial->setObjectInScope(name, object);
    return make<Hold>(WeakCallback<>(
        this, [this, name = std::string(name), registration] { removeObjectInTutorialScope(name, registration); }));
}

Ref<Object> TutorialManager::getObjectInTutorialScope(std::string_view name) const
{
    const ScopeEntry* entry = _currentScope.find(name);
    return entry ? entry->object.lock() : nullptr;
}

void TutorialManager::removeObjectInTutorialScope(std::string_view name, int registration)
{
    if (const ScopeEntry* entry = _currentScope.find(name); !entry || entry->registration != registration)
        return;
    _currentScope.remove(name);
    for (const Ref<Tutorial>& tutorial : activeTutorials())
        tutorial->removeObjectInScope(name);
}

Ref<Hold> addToTutorialScope(std::string_view name, const Ref<Object>& object)
{
    return TutorialManager::instance()->setObjectInTutorialScope(name, object);
}

} // namespace zezuvuro

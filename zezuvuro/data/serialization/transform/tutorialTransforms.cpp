/*
 * Migrates tutorials that were running when the record was saved, mostly "startTutorial". Such a
 * tutorial is stored as a queue with a "currentAction" and a list of waiting "actions", so these
 * functions edit, insert or replace stored actions, and push flags that go with them.
 * endOrRestartStartTutorial() comes first in the table and may take the start tutorial out, after
 * which the others have no queue of it to change. The helpers at the top find the queues and build
 * new actions and flags.
 */
#include "zezuvuro/data/serialization/transform/RawRecord.h"
#include "zezuvuro/data/serialization/transform/transforms.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

// The first five names are compared with the "cls" of saved actions, and the last two are only
// written. They have to keep their exact spelling, with "::" in some and "." in others.
constexpr std::string_view setFlagAction = "com.zezuzudedodoruvazu.zezuvuro.core.action::SetTutorialFlagAction";
constexpr std::string_view waitForDragAction = "com.zezuzudedodoruvazu.zezuvuro.core.action::WaitForDragAction";
constexpr std::string_view waitForTapAction = "com.zezuzudedodoruvazu.zezuvuro.core.action::WaitForTapAction";
constexpr std::string_view waitForScreenAction = "com.zezuzudedodoruvazu.zezuvuro.core.action::WaitForScreenAction";
constexpr std::string_view switchScreenAction = "com.zezuzudedodoruvazu.zezuvuro.core.action::SwitchScreenAction";
constexpr std::string_view scrollAction = "com.zezuzudedodoruvazu.zezuvuro.core.action.HomeScreenScrollAction";
constexpr std::string_view waitForEventAction = "com.zezuzudedodoruvazu.corvex.core.action.WaitForEventAction";

Value action(std::string_view cls, const Value& data)
{
    return Value::record({{"cls", cls}, {"data", data}});
}

Value flag(std::string_view name, bool isSet)
{
    return Value::record({{"key", name}, {"value", isSet}});
}

Value runningTutorials(const Value& record)
{
    return listAt(recordAt(record, "tutorialInfo"), "activeTutorials");
}

Value queueOf(const Value& tutorial)
{
    return recordAt(recordAt(tutorial, "value"), "sequenceQueue");
}

/// The action queues of all running tutorials with this key.
std::vector<Value> queuesOf(const Value& record, std::string_view tutorialKey)
{
    // Callers change the record through these values, which is why no function writes a queue
    // back.
    std::vector<Value> queues;
    for (const Value& tutorial : runningTutorials(record).items())
        if (const Value queue = queueOf(tutorial); queue.isRecord() && isTextAt(tutorial, "key", tutorialKey))
            queues.push_back(queue);
    return queues;
}

/// The current action and the waiting ones.
std::vector<Value> allActionsOf(const Value& queue)
{
    // This vector is separate from the stored list. Callers can change an action through it, but
    // have to use the list "actions" itself to insert, replace or remove one.
    std::vector<Value> actions;
    if (const Value current = recordAt(queue, "currentAction"); current.isRecord())
        actions.push_back(current);
    for (const Value& waiting : listAt(queue, "actions").items())
        actions.push_back(waiting);
    return actions;
}

void addFlag(const Value& record, std::string_view name)
{
    // Does not look for an earlier flag of that name, and adds nothing if the record has no list
    // of flags.
    if (Value flags = listAt(recordAt(record, "tutorialInfo"), "tutorialFlags"); flags.isList())
        flags.push(flag(name, true));
}

void addFlagToStartTutorial(const Value& record, std::string_view name)
{
    // Adds the flag once, however many queues there are.
    if (!queuesOf(record, "startTutorial").empty())
        addFlag(record, name);
}

// Resets only the fields named here; the rest of the record stays as it was.
void restartProgress(Value record)
{
    const auto tunable = [](std::string_view name) { return TweakableData::getTweakableAsInt(name); };
    record.set("coins", tunable("startingCoins"));
    record.set("zizazuvi", tunable("startingZizazuvi"));
    record.set("guano", tunable("startingGuano"));
    record.set("experience", 0);
    // "vehicleLevel" is still a field of the record itself at this point. addGarage() moves it
    // into "vehicles" later in the pass.
    for (const char* key : {"level", "generatorLevel", "stashLevel", "storageLevel", "vehicleLevel"})
        record.set(key, 1);
    for (const char* key : {"stash", "storage", "plantMasteries"})
        record.set(key, Value::list());
    record.set("growOpFloors", nullptr); // Restoring the record adds a first floor.
    // The job list is a record by now, because wrapJobList() is the row before this migration.
    if (Value jobs = recordAt(record, "jobList"); jobs.isRecord()) {
        jobs.set("list", Value::list());
        jobs.set("canDoNextJobTime", 0);
        jobs.set("currentlyDoingJob", nullptr);
    }
}

/// Replaces waits for a screen with waits for the event that its content is complete.
void replaceScreenWaits(const Value& record, std::string_view screenClassName, std::string_view eventId)
{
    for (const Value& queue : queuesOf(record, "startTutorial")) {
        Value actions = listAt(queue, "actions");
        // Each replacement puts one action in the place of another, so size and positions hold
        // during the loop. A wait that is already the current action is not replaced.
        for (std::size_t i = 0; i < actions.size(); ++i)
            if (isTextAt(actions[i], "cls", waitForScreenAction)
                && isTextAt(recordAt(actions[i], "data"), "screenClassName", screenClassName))
                actions.replace(i, action(waitForEventAction, Value::record({{"eventId", eventId}})));
    }
}

} // namespace

void endOrRestartStartTutorial(Value record)
{
    Value tutorials = runningTutorials(record), info = recordAt(record, "tutorialInfo");
    std::size_t place = 0;
    while (place < tutorials.size() && !isTextAt(tutorials[place], "key", "startTutorial"))
        ++place;
    // The search ran to the end: no start tutorial is running, so nothing has to be ended or
    // reset.
    if (place == tutorials.size())
        return;

    const Value queue = queueOf(tutorials[place]), waiting = listAt(queue, "actions");
    // Finished means an existing but empty list and no current action. If the list is missing, the
    // tutorial does not count as finished.
    const bool isFinished = waiting.isList() && waiting.size() == 0 && !isAnythingAt(queue, "currentAction");
    if (isFinished) {
        Value completed = listAt(info, "completedTutorialKeys");
        bool isListed = false;
        for (const Value& key : completed.items())
            isListed |= key == Value("startTutorial");
        if (completed.isList() && !isListed)
            completed.push("startTutorial");
        tutorials.removeAt(place);
        // The flags are shared by all tutorials, so they are cleared only when no other one is
        // still running.
        if (tutorials.size() == 0)
            info.set("tutorialFlags", Value::list());
    } else if (toInt(record["level"]) < 3) {
        // An unfinished start tutorial is dropped below level 3, together with all flags and the
        // progress so far. At level 2 the player is back at the starting values; at level 3 the
        // tutorial stays and the later migrations adapt it.
        tutorials.removeAt(place);
        info.set("tutorialFlags", Value::list());
        restartProgress(record);
    }
}

void renameKeysOfDragWaits(Value record)
{
    for (const Value& tutorial : runningTutorials(record).items())
        for (const Value& wait : allActionsOf(queueOf(tutorial))) {
            Value data = recordAt(wait, "data");
            if (!isTextAt(wait, "cls", waitForDragAction) || !data.isRecord())
                continue;
            // Both old names are needed for the change. They stay in the data beside the new ones.
            if (truthy(data["itemName"]) && truthy(data["targetName"])) {
                data.set("triggerId", data["itemName"]);
                data.set("sourceId", data["targetName"]);
            }
            // Has to follow the step above, which may just have set this source. An "itemName" of
            // "a" with the "targetName" "seedDropTarget" ends as trigger "a", source
            // "seedDragSource" and target "seedDropTarget".
            if (isTextAt(data, "sourceId", "seedDropTarget")) {
                data.set("sourceId", "seedDragSource");
                data.set("targetId", "seedDropTarget");
            }
        }

    // Enable the stash button just before upgrades of the stash.
    for (const Value& queue : queuesOf(record, "startTutorial")) {
        Value actions = listAt(queue, "actions");
        // Gives the position of the first waiting action that sets this flag to false, or the size
        // of the list if there is none.
        const auto placeOf = [&](std::string_view flagName) {
            std::size_t i = 0;
            for (; i < actions.size(); ++i) {
                const Value data = recordAt(actions[i], "data");
                if (isTextAt(actions[i], "cls", setFlagAction) && isTextAt(data, "key", flagName)
                    && data["value"] == Value(false))
                    break;
            }
            return i;
        };
        const std::size_t place = placeOf("DISABLE_UPGRADE_STASH");
        // Nothing to do without a release of the stash upgrade, or when the queue already releases
        // the button.
        if (place == actions.size() || placeOf("DISABLE_STASH_BUTTON") < actions.size())
            continue;
        // Action and flag belong together: the flag holds from now on, and the inserted action
        // sets it to false just before the upgrade is released. The flag alone would never be
        // lifted by this queue.
        actions.insert(place, action(setFlagAction, flag("DISABLE_STASH_BUTTON", false)));
        addFlag(record, "DISABLE_STASH_BUTTON");
    }
}

void keepTapsFromMap(Value record)
{
    // Includes the current action, since the player may have saved during just this wait.
    for (const Value& queue : queuesOf(record, "startTutorial"))
        for (const Value& wait : allActionsOf(queue)) {
            Value data = recordAt(wait, "data");
            if (isTextAt(wait, "cls", waitForTapAction)
                && (isTextAt(data, "name", "homeScreen.van") || isTextAt(data, "name", "homeScreen.jobBoard")))
                data.set("doNotBubble", true);
        }
}

void disableHandymanButton(Value record)
{
    addFlagToStartTutorial(record, "DISABLE_HANDYMAN_BUTTON");
}

void hideWorkshop(Value record)
{
    addFlagToStartTutorial(record, "HIDE_WORKSHOP");
}

void lockHomeScreenScrolling(Value record)
{
    const std::vector<Value> queues = queuesOf(record, "startTutorial");
    if (queues.empty())
        return;
    addFlag(record, "DISABLE_HOME_SCREEN_SCROLLING");
    // Goes to the end of the queue, so scrolling is enabled only after all the actions that are
    // waiting now. Only the first queue gets it.
    if (Value actions = listAt(queues.front(), "actions"); actions.isList())
        actions.push(action(scrollAction, Value::record({{"enabled", true}})));
}

void hideWhatStartTutorialDoesNotNeed(Value record)
{
    for (const char* name : {"HIDE_BUS_STOP", "HIDE_OBSTACLES", "HIDE_UNLOCK_LAND_SIGNS"})
        addFlagToStartTutorial(record, name);
}

void waitForTiles(Value record)
{
    // The saved wait names the screen by its full class name, so this text must match the record
    // exactly.
    replaceScreenWaits(record, "com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen.HomeScreen", "ADD_TILES_COMPLETE");
}

void waitForGrowRoomPlots(Value record)
{
    replaceScreenWaits(
        record, "com.zezuzudedodoruvazu.zezuvuro.ui.screen.growOpScreen.GrowOpScreen", "GROW_OP_PLOTS_SETUP_COMPLETE");
}

void openGrowRoomInRaccoonTeaser(Value record)
{
    for (const Value& queue : queuesOf(record, "raccoonTeaser"))
        for (const Value& change : listAt(queue, "actions").items())
            if (Value data = recordAt(change, "data");
                isTextAt(change, "cls", switchScreenAction) && isTextAt(data, "screenName", "growOpScreen")) {
                data.set("screenName", "shackScreen");
                // Changes only the first such switch in each queue; later ones keep their screen.
                break;
            }
}

} // namespace zezuvuro

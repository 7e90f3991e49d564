#include "zezuvuro/ui/action/ScriptAction.h"

#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/utils/LogFailure.h"
#include "stage/Display.h"
#include "stage/Stage.h"
#include "zezuvuro/ui/flow/buildLayout.h"

namespace zezuvuro {

Value findInScope(const ActionQueue& queue, std::string_view path)
{
    const std::size_t dot = path.rfind('.');
    if (dot == path.npos)
        return queue.getObjectInScope(path);
    const Value owner = findInScope(queue, path.substr(0, dot));
    return owner.isNothing() ? nullptr : ObjectConstructor::instance()->get(owner, path.substr(dot + 1));
}

void ScriptAction::start()
{
    Action::start();
    if (_phase == Phase::unstarted) {
        _phase = Phase::waiting;
        attempt([this] { begin(); });
    } else {
        attempt([this] { resume(); });
    }
}

void ScriptAction::attempt(const std::function<void()>& work)
{
    const Ref<ScriptAction> self = this;
    if (isWaiting() && !logFailure(this, work))
        complete();
}

void ScriptAction::complete()
{
    const Ref<ScriptAction> self = this;
    if (std::exchange(_phase, Phase::ended) != Phase::waiting)
        return;
    end();
    Action::complete();
}

void ScriptAction::giveUp(std::string_view reason)
{
    Debugger::logError(this, reason);
    complete();
}

void ScriptAction::onDispose()
{
    if (std::exchange(_phase, Phase::ended) == Phase::waiting)
        end();
    Action::onDispose();
}

Value ScriptAction::serialize() const
{
    Value saved = Value::record();
    for (const SavedField& field : _savedFields)
        saved.set(field.key, field.get());
    return saved;
}

void ScriptAction::deserialize(const Value& saved)
{
    for (const SavedField& field : _savedFields)
        if (saved.isRecord() && saved.has(field.key.text()))
            field.set(saved[field.key.text()]);
}

void ScriptAction::leaveInScope(std::string name, const Ref<Object>& object)
{
    const Ref<ActionQueue> queue = actionQueue();
    if (name.empty())
        for (int number = 1; name.empty() || !queue->getObjectInScope(name).isNothing(); ++number)
            name = concat({"unnamed", number});
    queue->removeObjectInScope(name);
    queue->setObjectInScope(name, object, true);
}

void ScriptAction::buildWhenLoaded(const std::string& layout, std::function<void(const Ref<SpriteBase>&)> use)
{
    const auto onLoaded = [this, layout, use] {
        attempt([&] { use(buildLayout<SpriteBase>(layout)); });
        LayoutManager::instance()->decrementLayoutReferences(layout);
    };
    const auto onError = [this, layout](const std::vector<device::FailedFile>&) {
        giveUp(concat({"The layout \"", layout, "\" cannot be loaded."}));
    };
    LayoutManager::instance()->preload({layout}, {.onLoaded = {this, onLoaded}, .onError = {this, onError}});
}

void ScriptAction::load(const std::vector<std::string>& paths, std::function<void()> onLoaded)
{
    const auto onError = [this](const std::vector<device::FailedFile>& files) {
        giveUp(concat({"\"", files.front().id, "\" cannot be loaded."}));
    };
    own(AssetManager::instance()->load(this, AssetBundle(paths.begin(), paths.end()),
        {.onLoaded = {this, [this, onLoaded] { attempt(onLoaded); }}, .onError = {this, onError}}));
}

void InstantAction::begin()
{
    perform();
    complete();
}

Ref<ScreenBase> requireCurrentScreen(std::string_view layerName)
{
    if (Ref<ScreenBase> screen = ScreenManager::instance()->getCurrentScreen(layerName))
        return screen;
    throw Error("The layer \"", layerName, "\" has no screen.");
}

const ClassInfo& requireClass(std::string_view name)
{
    if (const ClassInfo* type = ObjectConstructor::instance()->find(name))
        return *type;
    throw Error("There is no class \"", name, "\".");
}

Ref<Stage> gameStage()
{
    return Corvex::current()->display()->stage();
}

std::vector<std::string> namesIn(const Value& nameOrList)
{
    std::vector<std::string> names;
    readValue(nameOrList.isText() ? Value::list({nameOrList}) : nameOrList, names);
    return names;
}

void ScreenPosition::moveThere(DisplayObject& object) const
{
    if (!point)
        return;
    object.setX(point->x);
    object.setY(point->y);
}

void readValue(const Value& from, ScreenPosition& into)
{
    into = {};
    if (!from.isRecord())
        return;
    const Rectangle stage = ScreenManager::instance()->bounds();
    Point point{numberOr(from, "x", 0), numberOr(from, "y", 0)};
    if (const std::string edge = toText(from["hAlign"]); from.has("hAlign"))
        point.x = (edge == "left" ? 0 : edge == "right" ? stage.width : stage.width / 2) + numberOr(from, "offsetX", 0);
    if (const std::string edge = toText(from["vAlign"]); from.has("vAlign"))
        point.y = (edge == "top"             ? 0
                          : edge == "bottom" ? stage.height
                                             : stage.height / 2)
            + numberOr(from, "offsetY", 0);
    into.point = point;
}

Value toValue(const ScreenPosition& position)
{
    return position.point ? Value::record({{"x", position.point->x}, {"y", position.point->y}}) : nullptr;
}

} // namespace zezuvuro

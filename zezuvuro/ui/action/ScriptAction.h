#pragma once

#include "base/Convert.h"
#include "corvex/core/action/ActionQueue.h"
#include "corvex/ui/screen/ScreenBase.h"

#include <functional>
#include <optional>

namespace base {
class ClassInfo;
}

namespace zezuvuro {

using namespace corvex;

/// The object of a dotted scope name, or null. Unlike the queue's own lookup it reports nothing, so it may be polled.
Value findInScope(const ActionQueue& queue, std::string_view path);

/// The base of the steps that tutorials are written in. A step begins once, however often a pause restarts it, and
/// completes once. If it throws, the failure is logged and it completes: a broken step must not hold up the player.
class ScriptAction : public Action {
public:
    void start() final;
    void complete() override;
    Value serialize() const override;
    /// Keys that are absent keep their defaults.
    void deserialize(const Value& saved) override;

protected:
    /// The first start. Calls complete(), at once or later.
    virtual void begin() = 0;
    /// A start after a pause.
    virtual void resume() {}
    /// Takes back listeners and overlays. Runs once, when a step that has begun completes or is disposed.
    virtual void end() {}
    void onDispose() override;

    bool isWaiting() const { return _phase == Phase::waiting; }
    /// For work that comes later, from a tick or a load: it is skipped if the step has ended, and ends it if it throws.
    void attempt(const std::function<void()>& work);
    /// Logs why the step cannot be done, and completes it.
    void giveUp(std::string_view reason);

    /// Makes a field part of the saved form. For constructors.
    template <class T> void saves(Name key, T& field)
    {
        _savedFields.push_back(
            {key, [&field] { return toValue(field); }, [&field](const Value& saved) { readValue(saved, field); }});
    }

    template <class T = DisplayObject> Ref<T> find(std::string_view path) const
    {
        return findInScope(*actionQueue(), path).template as<T>();
    }
    template <class T = DisplayObject> Ref<T> require(std::string_view path) const
    {
        if (Ref<T> object = find<T>(path))
            return object;
        throw Error("The scope has no ", typeName(typeid(T)), " named \"", path, "\".");
    }
    /// Leaves an object to the scope, which disposes it when it is removed or the tutorial ends. An earlier one of that
    /// name is removed first; without a name the object gets one of its own.
    void leaveInScope(std::string name, const Ref<Object>& object);

    /// Builds a layout as soon as its files are there, unless the step has ended by then.
    void buildWhenLoaded(const std::string& layout, std::function<void(const Ref<SpriteBase>&)> use);
    /// Loads files for the step. It gives up if one fails.
    void load(const std::vector<std::string>& paths, std::function<void()> onLoaded);

private:
    enum class Phase { unstarted, waiting, ended };
    struct SavedField {
        Name key;
        std::function<Value()> get;
        std::function<void(const Value&)> set;
    };

    Phase _phase = Phase::unstarted;
    std::vector<SavedField> _savedFields;
};

/// A step that is complete as soon as it has done its work.
class InstantAction : public ScriptAction {
protected:
    virtual void perform() = 0;

private:
    void begin() final;
};

// What steps have in common

/// Both throw if there is none.
Ref<ScreenBase> requireCurrentScreen(std::string_view layerName);
const ClassInfo& requireClass(std::string_view name);

Ref<Stage> gameStage();
/// One name or a list of names, as a list.
std::vector<std::string> namesIn(const Value& nameOrList);

/// A place on the stage, or none. Read from a record of "x" and "y"; with "hAlign" the x is "offsetX" from that edge or
/// the middle instead, and likewise with "vAlign" and "offsetY". Saved as the point that this gave.
struct ScreenPosition {
    std::optional<Point> point;

    /// Leaves the object where it is if there is no place.
    void moveThere(DisplayObject& object) const;
};
void readValue(const Value& from, ScreenPosition& into);
Value toValue(const ScreenPosition& position);

} // namespace zezuvuro

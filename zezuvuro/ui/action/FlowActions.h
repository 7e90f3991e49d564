#pragma once

#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

// Steps that decide how a script goes on. Where they take a sequence, it is a name or a list of steps.

/// Completes if its test holds when it starts, and otherwise never: for the "ifAction" of a branch.
class GateAction : public ScriptAction {
protected:
    virtual bool holds() const = 0;

private:
    void begin() final;
    void resume() final { begin(); }
};

/// Holds if whether the flag has a value equals `value`. A flag that was set to false has one.
class GetTutorialFlagAction : public GateAction {
public:
    explicit GetTutorialFlagAction(std::string key = "", const Value& value = {});

private:
    bool holds() const override;

    std::string _key;
    bool _value;
};

/// Asks whether the layer has a screen of the class, also a covered one. Holds if the answer is `wantedResult`.
class IsScreenOnLayerAction : public GateAction {
public:
    explicit IsScreenOnLayerAction(std::string layer = "", std::string screen = "", bool wantedResult = false);

private:
    bool holds() const override;

    std::string _layer;
    std::string _screen;
    bool _wantedResult;
};

/// Asks whether daily rewards are switched on. Holds if the answer is `value`.
class GetDailyRewardActive : public GateAction {
public:
    explicit GetDailyRewardActive(const Value& value = {});

private:
    bool holds() const override;

    bool _value;
};

/// Runs several steps side by side, and goes on with the sequence of the first to complete. Its arguments are any
/// number of records {"ifAction", "thenSequence"}. A branch without an "ifAction" wins at once, so it stands last.
///
/// The winner's sequence is only expanded then, so a sequence that names itself there is a loop.
class BranchAction : public ScriptAction {
public:
    BranchAction();

    Value descriptors() const { return _descriptors; }
    void setDescriptors(const Value& descriptors);

    void pause() override;
    void deserialize(const Value& saved) override;

protected:
    void begin() override { resume(); }
    void resume() override;
    void end() override;

    /// The branches start over when they are begun again.
    void beginBranches();
    void endBranches();

private:
    void onWon(const Value& thenSequence);

    Value _descriptors = Value::list();
    std::vector<Ref<ActionQueue>> _branches; // Each holds one "ifAction".
};

/// Puts a sequence in front of the steps that wait.
class SubsequenceAction : public InstantAction {
public:
    explicit SubsequenceAction(const Value& subsequence = nullptr);

private:
    void perform() override;

    Value _subsequence;
};

/// Forces a save. Restored from a form that was taken during that save, it runs the reload sequence instead.
class SaveAction : public InstantAction {
public:
    explicit SaveAction(const Value& reloadSequenceNameOrArray = nullptr);

private:
    void perform() override;

    Value _reloadSequence;
    bool _didReload = false;
};

} // namespace zezuvuro

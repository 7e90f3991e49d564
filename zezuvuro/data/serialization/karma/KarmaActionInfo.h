#pragma once

#include "zezuvuro/data/condition/ZeZuvuroCondition.h"

namespace zezuvuro {

/// One good deed of the running contest: a condition that pays karma each time it is met, and then starts over.
class KarmaActionInfo : public Object {
public:
    /// The record is the same in the backend's contest data and in the save. Throws if its condition cannot be built.
    explicit KarmaActionInfo(const Value& record);
    Value serialize() const;

    const Ref<ZeZuvuroCondition>& condition() const { return _condition; }
    const std::string& icon() const { return _icon; }
    /// Karma for each completion.
    int karmaReward() const { return _karmaReward; }
    /// In this contest so far.
    int karmaEarned() const { return _karmaEarned; }
    int completeCount() const { return _condition->completeCount(); }
    int remaining() const { return _condition->remainingCount(); }
    int count() const { return _condition->targetCount(); }
    /// Translated, with the progress if the target is above 1: "Harvest crops (3/10)".
    std::string description() const;

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    void payIfComplete();

    std::string _devName;
    std::string _icon;
    int _conditionId;
    int _karmaReward;
    int _karmaEarned;
    Value _conditionData;
    Value _savedProgress; // Until onConstruct().
    Ref<ZeZuvuroCondition> _condition;
};

} // namespace zezuvuro

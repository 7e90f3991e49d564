#pragma once

#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

/// Reports a step of a named chain as quest events. The chain is as long as there are such steps in the queue when its
/// first one runs.
class QuentaQuestAction : public InstantAction {
public:
    explicit QuentaQuestAction(std::string stepName = "", std::string chainName = "");

private:
    static constexpr int UNCOUNTED = -1;

    void perform() override;
    std::vector<Ref<QuentaQuestAction>> laterSteps() const;

    std::string _stepName;
    std::string _chainName;
    int _totalLength = UNCOUNTED;
};

/// Logs the event areaType_areaName_stepName straight to Firebase, where the device has it.
class AnalyticsPingAction : public InstantAction {
public:
    explicit AnalyticsPingAction(
        std::string areaType = "", std::string areaName = "", std::string stepName = "", std::string comment = "");

private:
    void perform() override;

    std::string _areaType;
    std::string _areaName;
    std::string _stepName;
    std::string _comment;
};

/// Sets PlayerInfo::analyticState, so that the player's first free action is reported.
class AnalyticsStateAction : public InstantAction {
public:
    explicit AnalyticsStateAction(int newState = 0);

private:
    void perform() override;

    int _newState;
};

/// Shows the terms of service unless they are accepted. WaitForPrivacyPolicyAction waits for the answer.
class CheckPrivacyPolicyAction : public InstantAction {
    void perform() override;
};

/// Offers the starter pack if the tunable "starterPackRaccoonEnabled" is 1.
class StarterPackPopupAction : public InstantAction {
    void perform() override;
};

} // namespace zezuvuro

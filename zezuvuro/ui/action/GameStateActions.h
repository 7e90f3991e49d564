#pragma once

#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

struct AwardData;

// Steps that change the own player's state, so that the next lesson can happen.

/// Null takes the flag's value away.
class SetTutorialFlagAction : public InstantAction {
public:
    explicit SetTutorialFlagAction(std::string key = "", const Value& value = nullptr);

private:
    void perform() override;

    std::string _key;
    Value _value;
};

/// Grants a reward, with `showDialog` through the reward dialog. Completes when the player has it.
class GrantItemAction : public ScriptAction {
public:
    explicit GrantItemAction(std::string type = "", std::string item = "", int quantity = 0, std::string subSource = "",
        bool showDialog = false, std::string dialogTitleLoc = "", std::string dialogContentLoc = "");

private:
    void begin() override;
    void onPlaced(const AwardData& reward, bool isPlaced);

    std::string _type;
    std::string _item;
    int _quantity;
    std::string _subSource;
    bool _showDialog;
    std::string _dialogTitleLoc;
    std::string _dialogContentLoc;
};

/// Grants the price of the first gizmo that the player could unlock, if one has a price.
class GrantGizmoUpgradeCurrencyAction : public InstantAction {
public:
    explicit GrantGizmoUpgradeCurrencyAction(std::string subSource = "") : _subSource(std::move(subSource)) {}

private:
    void perform() override;

    std::string _subSource;
};

/// Acts on the timers of a plot: "GROW", "READY_TO_WATER", and "PAUSE" and "UNPAUSE", alone or with "_GROW" or
/// "_WATER".
class PlantAction : public InstantAction {
public:
    explicit PlantAction(int floorIndex = 0, int plotIndex = 0, std::string action = "GROW");

private:
    void perform() override;

    int _floorIndex;
    int _plotIndex;
    std::string _action;
};

/// Decides what the mystery seed in the named plot panel becomes.
class SetMysterySeedAction : public InstantAction {
public:
    explicit SetMysterySeedAction(std::string plotName = "", std::string plantId = "")
        : _plotName(std::move(plotName)), _plantId(std::move(plantId))
    {
    }

private:
    void perform() override;

    std::string _plotName;
    std::string _plantId;
};

/// Sets the level and clears the experience.
class ForceLevelUpAction : public InstantAction {
public:
    explicit ForceLevelUpAction(int level = 0);

private:
    void perform() override;

    int _level;
};

/// Back to level 1 with 100 coins, an empty stash, one empty plot, and no mastery of `resetPlant`.
class ResetTutorialStateAction : public InstantAction {
public:
    explicit ResetTutorialStateAction(std::string subSource = "", std::string resetPlant = "");

private:
    void perform() override;

    std::string _subSource;
    std::string _resetPlant;
};

/// Waits until files are loaded. Its arguments are any number of paths.
class LoadAssetsAction : public ScriptAction {
public:
    LoadAssetsAction() { saves("loadList", loadList); }

    std::vector<std::string> loadList;

private:
    void begin() override;
};

} // namespace zezuvuro

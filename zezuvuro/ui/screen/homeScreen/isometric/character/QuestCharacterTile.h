#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/character/CharacterTile.h"

namespace corvex {
class Puppet;
}

namespace zezuvuro {

class QuestInfo;

/// A character who gives a job chain in person. No farm shows one today: the raccoon is a RaccoonQuestCharacter. A
/// subclass would show the chain's state in updateDialog(), and have the tap action.
///
/// Layouts start from "questCharacterTile". Keys: "characterName" (the key of the chain; "31", the raccoon, has the
/// figure "raccoonSprite", others have none), and "isWorkerNode". Without that flag the character starts invisible if
/// it has no active chain.
class QuestCharacterTile : public CharacterTile {
public:
    /// False during a visit and while quests are switched off. An owner builds no such character then.
    static bool isAvailable();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    bool belongsOnMap() const override { return isAvailable(); }

    const std::string& characterName() const { return _characterName; }
    /// Another name and its figure.
    void setCharacter(const std::string& characterName);
    /// Null without a figure, and while that has no puppet.
    Ref<Puppet> characterPuppet() const;
    void setEnabled(bool isEnabled) { _button->setEnabled(isEnabled); }

    /// `chainInfo` is null when the figure is new. The first call comes during the base's init().
    virtual void updateDialog(const Ref<QuestInfo>& /*chainInfo*/) {}

protected:
    /// Null if there is none.
    Ref<QuestInfo> activeChain() const;

    void setupPuppet() override;
    bool takesTaps() const override { return isAvailable(); }
    /// For "QUEST_STEP_COMPLETE", "QUEST_COMPLETE" and "QUEST_UPDATED" of any quest. An override calls the base's last.
    virtual void onQuestStepComplete(Event& event);
    /// For "QUEST_PROGRESS".
    virtual void onQuestDataChanged();

private:
    std::string _characterName;
    bool _isWorkerNode = false;
};

} // namespace zezuvuro

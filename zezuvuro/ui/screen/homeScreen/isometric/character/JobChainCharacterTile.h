#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/character/CharacterTile.h"

namespace zezuvuro {

struct WorkerData;

/// A worker who has a job for the player, or who waits to be placed. A tap opens the job's card or the placement
/// screen. It is a tile of the map, or stands on a WorkerLandingTile, which calls setCharacter().
///
/// People who come with a piece of land stand there before it is bought: they are map items of the type "worker", whose
/// key is theirs.
///
/// Items in "button": "figure", whose origin is under the worker's feet, and "questSpeechBubble" with the bubbles
/// "checkMark" (there is something to claim) and "exclamationMark" (the job is new).
/// Keys: "animation"; "questSpeechBubbleOffset", from the worker's head.
class JobChainCharacterTile : public CharacterTile {
public:
    /// False on a visited farm and while the quest system is off.
    static bool isAvailable();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    /// Removes the record from the own map if its worker is gone.
    void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight) override;
    bool belongsOnMap() const override { return isAvailable() && shownWorker(); }
    void setVisible(bool isVisible) override;

    void setCharacter(const Ref<WorkerInfo>& worker);
    void triggerButtonTouch() { onButtonTouch(); }
    /// For a tile that is not on the map itself, and so has no speech bubble. Receives the level that is needed.
    WeakCallback<void(int)> onLevelLocked;

protected:
    void setupPuppet() override;
    void onFigureReady(Point head) override;
    bool takesTaps() const override { return !_tileInfo || CharacterTile::takesTaps(); }
    void onButtonTouch() override;
    virtual void openCard();

private:
    /// Null if there is nobody.
    Ref<WorkerData> shownWorker() const;
    bool isLevelReached() const;
    void refreshJob();
    void updateDialog();

    std::string _defaultAnim;
    Point _questSpeechBubbleOffset;
    Ref<SpriteBase> _questSpeechBubble;
    Ref<SpriteBase> _checkMark;
    Ref<SpriteBase> _exclamationMark;
};

/// Dezo, who has a card of his own.
class DezoCharacterTile : public JobChainCharacterTile {
protected:
    void openCard() override;
};

} // namespace zezuvuro

#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/character/CharacterTile.h"

namespace zezuvuro {

class PuppetView;
class SpeechBubble;

/// A guide whom a tutorial puts on the map, with a speech bubble of its own. It is not saved with the farm. Its tile
/// data brings "animation" and "speechBubbleArgs".
///
/// Item: "speechBubble". Keys: "puppetData" (the file), "puppetXOffset", "puppetYOffset", "flippedXOffset" (added to
/// the x of the mirrored puppet), "speechBubblePadding"; and for the tutorial "key", "rowWidth" and "columnWidth".
class TutorialCharacterTile : public CharacterTile {
public:
    /// The record of a guide of this layout, for HomeScreenIsometricGrid::addTile().
    static Ref<IsometricTileInfo> makeRecord(
        const std::string& layout, std::string_view animation, const Value& speechBubbleArgs = {});

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    bool belongsOnMap() const override { return true; }

    const Ref<PuppetView>& puppet() const { return _puppet; }
    /// Shows or hides the bubble. Keys, all optional: "visible" (true), "text" (an id), "fontSize" (45), "x", "y",
    /// "width" (300), "height" (200), "invertTail", "tailXPosition" (40). Without a record nothing changes.
    void setupDialog(const Value& data);
    /// The bubble goes with the guide, and does not come back.
    void setVisibility(bool isVisible);
    /// Mirrors the puppet for good. The record is not changed.
    void flip() override;

protected:
    void setupPuppet() override;

private:
    std::string _puppetData;
    Point _puppetOffset;
    int _flippedXOffset = 0;
    int _speechBubblePadding = 0;
    Ref<SpeechBubble> _speechBubble;
    Ref<PuppetView> _puppet;
};

} // namespace zezuvuro

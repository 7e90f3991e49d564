#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

namespace zezuvuro {

class PuppetView;

/// The karma trailer, the door to the contests. It shows whether one runs, and calls for a look at a new one or a
/// result.
///
/// Items in "building": the PuppetView "picture.puppet", and "notification". All its bubbles are "levelBubbleSettings"
/// with another text.
class KarmaTile : public BuildingTile {
public:
    static constexpr std::string_view ANIM_ATTRACT = "KarmaTrailerAttract";
    static constexpr std::string_view ANIM_IDLE = "KarmaTrailerIdle";
    static constexpr std::string_view ANIM_ACTIVE = "KarmaTrailerActive";

    void init() override;
    /// The karma screen calls it too, when it has cleared the manager's `playAttract`.
    void refresh(bool needsDataReset) override;

protected:
    bool answersVisitors() const override { return true; }
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;

private:
    std::string_view animation() const;
    void say(std::string_view textId, bool hasInvertedTail = false);

    Ref<PuppetView> _puppet;
};

} // namespace zezuvuro

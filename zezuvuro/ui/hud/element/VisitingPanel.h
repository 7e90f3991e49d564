#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/serialization/Countdown.h"

namespace zezuvuro {

using namespace corvex;

class FriendObject;
class PlayerInfo;

/// Presents the owner of the visited farm, with the buttons to follow them and to write to them.
///
/// Children: "portrait", "friendNameText", "levelDisplay", and the SocialButtons "socialButtons".
class VisitingPanel : public SpriteBase {
public:
    void init() override;
    void setup(const PlayerInfo& visited);

private:
    /// They may follow the player while the visit lasts.
    void ask();

    Ref<FriendObject> _owner; // Null if their data could not be loaded.
    Ref<Countdown> _nextQuestion;
};

} // namespace zezuvuro

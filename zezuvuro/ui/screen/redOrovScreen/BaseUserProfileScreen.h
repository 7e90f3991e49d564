#pragma once

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/ui/screen/FullScreen.h"
#include "zezuvuro/ui/widget/FlowGroup.h"

namespace zezuvuro {

/// What the player's own profile and that of another player share.
///
/// Layout "userProfileScreen". Items: "player", "usernameText", "farmNameText", "statusSpeechBubble.statusText", and
/// "counts" with "population", "friends" and "followers", which have a "count" each.
class BaseUserProfileScreen : public FullScreen {
public:
    void init() override
    {
        FullScreen::init();
        _player = requireLayoutItem<SpriteBase>("player");
        _usernameText = requireLayoutItem<TextField>("usernameText");
        _farmNameText = requireLayoutItem<TextField>("farmNameText");
        _statusText = requireLayoutItem<TextField>("statusSpeechBubble.statusText");
        requireLayoutItem<FlowGroup>("counts")->arrange();
    }

protected:
    void showCount(std::string_view id, const std::string& count)
    {
        requireLayoutItem<TextField>(concat({"counts.", id, ".count"}))->setText(count);
    }

    Ref<SpriteBase> _player;
    Ref<TextField> _usernameText;
    Ref<TextField> _farmNameText;
    Ref<TextField> _statusText;
};

} // namespace zezuvuro

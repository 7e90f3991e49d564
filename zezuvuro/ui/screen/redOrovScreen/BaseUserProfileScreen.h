#pragma once

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

/// What the player's own profile and that of another player share.
///
/// Layout "userProfileScreen". Items: "player", "usernameText", "farmNameText", "statusSpeechBubble.statusText", and
/// "population", "friends" and "followers" with a "count" each.
class BaseUserProfileScreen : public FullScreen {
public:
    void init() override
    {
        FullScreen::init();
        _player = requireLayoutItem<SpriteBase>("player");
        _usernameText = requireLayoutItem<TextField>("usernameText");
        _farmNameText = requireLayoutItem<TextField>("farmNameText");
        _statusText = requireLayoutItem<TextField>("statusSpeechBubble.statusText");
    }

protected:
    void showCount(std::string_view id, const std::string& count)
    {
        requireLayoutItem<TextField>(concat({id, ".count"}))->setText(count);
    }

    Ref<SpriteBase> _player;
    Ref<TextField> _usernameText;
    Ref<TextField> _farmNameText;
    Ref<TextField> _statusText;
};

} // namespace zezuvuro

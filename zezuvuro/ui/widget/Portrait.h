#pragma once

#include "zezuvuro/core/social/FriendObject.h"
#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"

#include <optional>

namespace zezuvuro {

class WebPicture;

/// A player's picture in a frame, as a button that can open their profile. Layout "portrait" (104 × 104).
///
/// A picture is an https address or the name of a built-in one: "avatar1" to "avatar12", "ZodavProfilePic" or
/// "profilePic". Anything else, and an address that is loading or has failed, shows the default picture.
///
/// Children: "portrait", "blockedOverlay", and optionally "emeraldCrown".
/// Keys: "portraitFrame" (the rectangle that the picture fills), "defaultPicture", "profileSize".
class Portrait : public AnimatedButton {
public:
    static constexpr int AVATAR_COUNT = 12;
    static constexpr std::string_view ZODAV_PICTURE = "ZodavProfilePic";
    static constexpr std::string_view FALLBACK_PICTURE = "profilePic";

    /// What a tap does.
    struct Link {
        bool opensUserProfile = false; ///< Without this, a tap does nothing.
        int uid = -1;
        Ref<FriendObject> user = nullptr; ///< Needed for any profile but the player's own.
        WeakCallback<> onTriggeredInsteadOfOpen = {};
    };
    struct Options {
        bool showCrown = false;
        /// Of the player shown. If it is not given, the own player's choice decides. Zodav is never hidden.
        std::optional<bool> hideRedorovAvatar = {};
        bool bypassHideRedorovAvatar = false;
        Link link = {};
    };

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void load(std::string_view pictureAsset, const Options& options);
    /// The own player's picture, or Zodav's for the id "zodav". Needs the key "profileSize".
    void loadPictureForFacebookId(std::string_view id, const Options& options);
    void setOpensUserProfileScreen(const Link& link) { _link = link; }
    /// A blocked player wears no crown.
    void setBlocked(bool isBlocked);

    /// The picture that is shown, or on its way.
    const std::string& pictureAsset() const { return _pictureAsset; }

protected:
    void onDispose() override;

private:
    void setPicture(std::string_view name);
    void releaseWebPicture();
    void showPicture();
    void showMarks();
    void onTriggered();

    Rectangle _portraitFrame;
    std::string _defaultPictureAsset;
    int _profileSize = 0;

    std::string _pictureAsset;
    Ref<WebPicture> _webPicture;
    bool _showCrown = false;
    bool _isBlocked = false;
    Link _link;

    Ref<SpriteBase> _portrait;
    Ref<SpriteBase> _blockedOverlay;
    Ref<SpriteBase> _emeraldCrown;
};

} // namespace zezuvuro

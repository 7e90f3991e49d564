#pragma once

#include "zezuvuro/ui/flow/NextTouch.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace corvex {
class ButtonBase;
}

namespace zezuvuro {

/// The menu that slides up out of the phone: news, settings, Zodav's list, the bud book and achievements. The end of
/// any touch closes it.
///
/// Children: the five buttons, at y 0, and "background", as it is behind them there. Layout keys, all required: each
/// button's id with "OpenY", such as "newsButtonOpenY".
class SmartPhonePopOut : public SpriteBase {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void open();
    void close();
    bool isOpen() const { return _isOpen; }
    bool animating() const { return _backgroundMotion.isPlaying(); }
    /// Also for a badge whose button a tutorial hides.
    bool hasNotification() const { return _messagesBadge->visible() || _achievementsBadge->visible(); }

    std::vector<Ref<ButtonBase>> buttons() const;

private:
    struct Entry {
        Ref<ButtonBase> button;
        double openY = 0;
        Motion motion;
    };

    void updateNotifications();
    void onOpened();
    void onClosed();

    std::vector<Entry> _entries; // In the order of the table in the source.
    double _closedY = 0;
    double _closedHeight = 0; // Of the background, whose lower edge stays.
    Ref<SpriteBase> _background;
    Ref<SpriteBase> _messagesBadge;
    Ref<SpriteBase> _achievementsBadge;
    bool _isOpen = false;
    Motion _backgroundMotion;
    NextTouch _nextTouch;
};

/// The phone, with a dot while its closed menu has a badge.
///
/// Children: "animationPanel" with "smartPhonePopOut" and "smartPhoneIcon.notification".
class SmartPhoneButton : public SpriteBase {
public:
    void init() override;
    void onUpdateAfterChildren(double millis) override;

    const Ref<SmartPhonePopOut>& smartPhonePopOut() const { return _popOut; }
    const Ref<ButtonBase>& button() const { return _icon; }

private:
    void onIconClick();

    Ref<SmartPhonePopOut> _popOut;
    Ref<ButtonBase> _icon;
    Ref<SpriteBase> _dot;
};

} // namespace zezuvuro

#pragma once

#include "zezuvuro/ui/dialog/GenericDialog.h"

namespace zezuvuro {

/// An invitation to connect to the social platform. It only announces the reward: SocialManager pays it.
class ISocialConnectDialog {
public:
    virtual void setCallbacks(Callback<> onConnect, Callback<> onNotNow) = 0;

protected:
    ~ISocialConnectDialog() = default;
};

/// Layout "socialConnectDialog", with the item "rewardAmountText". The back key declines.
class SocialConnectDialog : public GenericDialog, public ISocialConnectDialog {
public:
    void setCallbacks(Callback<> onConnect, Callback<> onNotNow) override;
};

/// Layout "fancySocialConnectDialog", with the item "rewardAmountText". Only its buttons close it.
class FancySocialConnectDialog : public GenericDialog, public ISocialConnectDialog {
public:
    void setCallbacks(Callback<> onConnect, Callback<> onNotNow) override;
};

} // namespace zezuvuro

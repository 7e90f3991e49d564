#pragma once

#include "corvex/ui/social/friends/FriendData.h"
#include "corvex/ui/widget/ToggleButton.h"

namespace corvex {

class FriendSelector;
class TextField;

/// One friend in the list. The layout has a child "nameText" and may have a sprite "portrait".
class FriendSelectorItem : public ToggleButton {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setup(const Ref<FriendSelector>& friendSelector, const Ref<FriendData>& friendData);
    const Ref<FriendData>& friendData() const { return _friendData; }

protected:
    void onDispose() override;

    Ref<TextField> _nameText;
    Ref<SpriteBase> _portrait;
    bool _showPortraits = true;
    WeakRef<FriendSelector> _friendSelector;
    Ref<FriendData> _friendData;

private:
    void onPortraitLoaded();
};

} // namespace corvex

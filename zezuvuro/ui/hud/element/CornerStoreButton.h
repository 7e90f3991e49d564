#pragma once

#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"

namespace zezuvuro {

/// Opens the corner store. It sparkles during a promotion; its badge marks new contents or a free chest.
///
/// Children: "animationPanel" with the PuppetView "puppet" and "notification".
class CornerStoreButton : public AnimatedButton {
public:
    void init() override;
    void updateState();

private:
    void onPlayerInfoUpdated(Event& event);
};

} // namespace zezuvuro

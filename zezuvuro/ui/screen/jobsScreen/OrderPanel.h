#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace zezuvuro {

using namespace corvex;

class JobInfo;

/// The lower part of the jobs screen: the selected order's customer, what they want, and the three buttons. The screen
/// listens to the buttons; a disabled one explains itself with its "tooltipOrigin".
///
/// Items: "personImage", "namePlate" with "personNameText", "speechBubble" with "materialPanel" (whose place is the
/// middle of its line) and "noEventText", "waitingText", "trashButton", "doJobButton", "instantCompleteButton".
/// Keys: "cellStep", and "maxLineWidth", to which a longer line of cells shrinks.
class OrderPanel : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void showOrder(const Ref<JobInfo>& job);
    /// The event slot's customer says that there is nothing to do.
    void showEmptyEventSlot();
    void clear();
    /// Shows the button that fits the stash, and enables what can be done now.
    void setButtonStates(bool isVehicleParked);

    const Ref<ButtonBase>& trashButton() const { return _trashButton; }
    const Ref<ButtonBase>& doJobButton() const { return _doJobButton; }
    const Ref<ButtonBase>& instantCompleteButton() const { return _instantCompleteButton; }

private:
    void showCustomer(std::string_view key);
    void showRequirements();

    double _cellStep = 0;
    double _maxLineWidth = 0;
    Ref<JobInfo> _job;
    Ref<SpriteBase> _materialPanel;
    Ref<ButtonBase> _trashButton;
    Ref<ButtonBase> _doJobButton;
    Ref<ButtonBase> _instantCompleteButton;
};

} // namespace zezuvuro

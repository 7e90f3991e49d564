#pragma once

#include "zezuvuro/ui/flow/KitScreen.h"

namespace zezuvuro {

/// A title, a message and one or two buttons, as high as the message needs. The back key answers no, or yes where there
/// is no other answer.
///
/// Beside the items of its base, the layout has the panels "background" and "contentBackground", and "spotsLeft" and
/// "spotsRight" on the lower edge. It may have a "btnClose", which stands in for a "btnNo" that was given no text, and
/// an ornament "noTitle" for the place of an empty title. Without "contentBackground", as in layouts that start from
/// "kitDialog", it keeps its size.
class GenericDialog : public KitScreen<DialogBase> {
public:
    GenericDialog() = default;

    void init() override;
    /// Lasts until the next setup().
    void disableBackButton() { ignoreBackKey(); }
    void enableBackButton();

    /// Of the panel. What is on it keeps its distance from the edges, or from the middle.
    void setWidth(double width) override;
    /// A shorter message does not make it lower than this.
    void setHeight(double height) override;

protected:
    /// Both call their callback and then dismiss the dialog, once. An override that stays open does not call them.
    void okay() override { answer(_setup.yesCallback); }
    void close() override { answer(_setup.noCallback); }
    /// Unlike the base's, it leaves the buttons working: a dialog that stays open can be tapped again.
    void onClick(Event& event) override;

    void setDataToDisplay() override;
    /// Fits the panel to the message.
    virtual void checkResize();
    /// Makes the panels higher, and moves what is below the message.
    virtual void applyHeightResize(double difference);
    /// Lays the message out. Returns by how much its panel has to grow to leave as much room below it as above.
    double fitContent();
    /// Back to the middle of the stage, after a change of size.
    void recenter();

    Ref<NineSliceBorder> _background;
    Ref<NineSliceBorder> _contentBackground;
    Ref<DisplayObject> _spotsLeft;
    Ref<DisplayObject> _spotsRight;

private:
    void showWayToDecline();
    bool isBelowMessage(const Ref<DisplayObject>& item) const;
    void onBackPressed();

    Ref<ButtonBase> _btnClose;
    double _yesShift = 0; // From its place beside "btnNo" to the middle, while it is alone.
    double _leastHeight = 0;
};

} // namespace zezuvuro

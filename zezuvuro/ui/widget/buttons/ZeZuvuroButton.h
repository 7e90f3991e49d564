#pragma once

#include "corvex/ui/widget/ThreeSliceButton.h"
#include "zezuvuro/ui/widget/buttons/ButtonScale.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

using namespace corvex;

/// The game's text button: a strip for each state, and a scale that follows the finger. The layouts "kitButtonGreen",
/// "kitTab" and their like are such buttons.
///
/// It shows one text, described by the keys of a TextButtonBase. Where the states differ in more than the colour, each
/// strip brings its own "label" instead, a TextField or a MarkedText. Unless "width" or "upAssetWidth" is given, such
/// strips are as wide as their labels.
///
/// Layout keys: those of ThreeSliceButton and ButtonScale; "mark", a picture before the text; "padding" on both sides
/// of a label; "animatable" (true).
class ZeZuvuroButton : public ThreeSliceButton {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setTextString(const std::string& text) override;
    void setMark(const std::string& imageName);
    const Ref<ThreeSliceSprite>& upSlice() const { return _upSlice; }
    const Ref<ThreeSliceSprite>& downSlice() const { return _downSlice; }

    /// Of all strips.
    void setWidth(double width) override;
    void setHeight(double height) override;
    /// Of what is visible, wherever that begins.
    void setPivotXPercent(double percent) override;

    void setUpState() override;
    void setHoverState() override;
    void setDownState() override;
    void setSelectedState() override;
    void setDisabledState() override;

protected:
    void onDispose() override;

    Ref<MarkedText> _caption; ///< Null if the strips have labels.

private:
    std::vector<Ref<ThreeSliceSprite>> slices() const;
    void fitSlicesToLabels();
    void onStateShown(State state);

    ButtonScale _scale{*this};
    MarkedText::Style _captionStyle;
    std::string _mark;
    int _padding = 0;
    bool _isAnimatable = true;
    bool _hasFixedWidth = false;
};

} // namespace zezuvuro

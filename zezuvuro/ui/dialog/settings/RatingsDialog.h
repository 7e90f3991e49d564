#pragma once

#include "zezuvuro/ui/dialog/GenericDialog.h"

#include <array>

namespace zezuvuro {

/// Asks for one to five stars. A high rating leads to the store's page and a low one to the feedback page; closing asks
/// whether to ask again. Layout "ratingsDialog", with the buttons "starContainer.star1" to "star5".
class RatingsDialog : public GenericDialog {
public:
    static void open(std::string message, Callback<> onShown);

    void init() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    void okay() override;
    void close() override;

private:
    void setRating(int rating);

    std::array<Ref<ButtonBase>, 5> _starButtons;
    int _currentRating = 0;   // 0 until a star is tapped.
    double _pulseSeconds = 0; // Since the dialog was built, or since the last tap.
};

} // namespace zezuvuro

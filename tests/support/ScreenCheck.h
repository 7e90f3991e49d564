#pragma once

#include "base/Object.h"
#include "stage/Container.h"

#include <functional>
#include <set>

namespace corvex {
class ButtonBase;
class TextField;
} // namespace corvex

/// Calls `visit` for every object that would be drawn, from the bottom of the picture to its top.
void forEachShown(const base::Ref<stage::DisplayObject>& root,
    const std::function<void(const base::Ref<stage::DisplayObject>&)>& visit);
/// The layout ids from the root down to the object: "upgradeDialog/footer/btnYes".
std::string layoutPathOf(const stage::DisplayObject& object);

/// Finds what no player should see: a text id without a text, an unfilled insert, a letter that the font lacks, a text
/// that had to shrink too far or runs out of its field, a button that is too small for a finger, a dialog's button that
/// is not wholly on the screen.
class ScreenCheck {
public:
    static constexpr double minTextSize = 20;
    static constexpr double minTouchSide = 88;

    /// Returns one line for each fault that was not reported before. A button is judged only at rest, that is when it
    /// had the same size in the two calls before: leave a few tenths of a second between calls.
    std::vector<std::string> findFaults(const base::Ref<stage::DisplayObject>& root);
    /// A button was small twice. It may pop up again and again, so the next call should follow in the next frame.
    bool isInDoubt() const;

private:
    struct SmallButton {
        base::WeakRef<stage::DisplayObject> button;
        stage::Rectangle area;
        int looks = 1; ///< That found it like this.
    };

    struct Text;
    void checkText(const Text& shown);
    void checkButton(const base::Ref<corvex::ButtonBase>& button, const std::vector<SmallButton>& smallBefore);
    void report(const stage::DisplayObject& object, const std::string& fault);

    std::vector<SmallButton> _smallButtons;
    std::set<std::string> _reported;
    std::vector<std::string> _found;
};

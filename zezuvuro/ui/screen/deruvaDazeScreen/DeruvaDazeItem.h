#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace zezuvuro {

using namespace corvex;

/// One advert of Zodav's list. Layout "deruvaDazeItem".
///
/// Items: "icon", "amountText", "costText", "nameText", "portrait", "viewedOverlay".
class DeruvaDazeItem : public ButtonBase {
public:
    /// The advert has to be a valid offer: see Trade::isValidOffer().
    void setup(const Value& advert);
    /// Marks the advert itself, which is saved with the list.
    void markViewed();

private:
    Value _advert;
};

} // namespace zezuvuro

#pragma once

#include "base/Hold.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"

namespace zezuvuro {

/// The sign by the road with the name and the population of the farm on screen. It is scenery that takes taps: on the
/// own farm they open the PopulationSignScreen.
///
/// Items: the button "sign", with the texts "farmName" and "population".
class PopulationSign : public StaticTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void refresh(bool needsDataReset) override;

    /// Takes it off the map for as long as the hold lasts: its large board shows meanwhile.
    [[nodiscard]] Ref<Hold> hide();

protected:
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;
};

} // namespace zezuvuro

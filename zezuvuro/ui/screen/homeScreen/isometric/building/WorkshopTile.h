#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

namespace zezuvuro {

class PuppetView;

/// The workshop. The first tap builds it, free of charge, and starts its introduction; later taps open the
/// WorkshopScreen. It is "working" while any upgrade of the farm runs, and "idle" otherwise.
///
/// Item: the PuppetView "building.picture.workshop". Key "introSequence": the name of the introduction.
class WorkshopTile : public BuildingTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void refresh(bool needsDataReset) override;

protected:
    void onButtonTouch() override;

private:
    void build();

    std::string _introSequenceName;
    Ref<PuppetView> _puppet;
};

} // namespace zezuvuro

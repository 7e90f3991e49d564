#pragma once

#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/ui/screen/growOpScreen/BasePanel.h"

namespace zezuvuro {

class Generator;

/// The second panel of the strip. Layout "generatorPanel", with the item "generator".
class GeneratorPanel : public BasePanel {
public:
    static constexpr int INDEX = 1;

    void init() override;
    void setup(FloorNumber growOpFloor);
    void activate() override;
    void deactivate() override;
    void refresh() override;

private:
    void onPlayerInfoUpdated(Event& event);

    Ref<Generator> _generator;
};

} // namespace zezuvuro

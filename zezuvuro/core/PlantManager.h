#pragma once

#include "base/Events.h"
#include "corvex/core/Runtime.h"

#include <vector>

namespace zezuvuro {

using namespace corvex;

struct PlantData;

/// Keeps the animations of all plants loaded that grow on the own farm, so that the grow room can show them at once.
class PlantManager : public Object {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<PlantManager> instance() { return Runtime::current().service<PlantManager>(); }

    /// Once the player is loaded.
    void init();

private:
    void onPlayerInfoUpdated(Event& event);
    void refreshActivePlantList();
    void load(const Ref<PlantData>& plant);

    std::vector<Ref<PlantData>> _activePlantList;
};

} // namespace zezuvuro

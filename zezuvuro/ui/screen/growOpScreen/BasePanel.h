#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/serialization/Places.h"

namespace zezuvuro {

using namespace corvex;

/// One page of the grow room's strip. Its items stand where they are seen on a stage of 800 when it has the focus.
class BasePanel : public SpriteBase {
public:
    int panelIndex() const { return _panelIndex; }
    void setPanelIndex(int index) { _panelIndex = index; }
    FloorNumber growOpFloor() const { return _growOpFloor; }

    /// True if the player has something to do here. The side arrows lead to such panels.
    virtual bool hasActionReady() const { return false; }
    /// A panel that is out of sight gets ticks only while this is true.
    virtual bool isAnimating() const { return false; }

    // The strip calls these. Activating an active panel does no harm.
    virtual void activate() { _active = true; }
    virtual void deactivate() { _active = false; }
    virtual void refresh() {}

protected:
    FloorNumber _growOpFloor{1};
    bool _active = false;

private:
    int _panelIndex = 0;
};

} // namespace zezuvuro

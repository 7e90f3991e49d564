#pragma once

#include "corvex/ui/SpriteBase.h"

#include <optional>
#include <vector>

namespace zezuvuro {

using namespace corvex;

/// Decides which bud the harvest tool picks next. Each pick is one unit of the plant's yield, and a tick has at most
/// one. A plant shows at most MAX_BUDS: while more units are left than buds, a picked bud stays, and counts again after
/// another one did.
///
/// The whole way of the tool since the last tick counts, so that a quick hand skips nothing.
class HarvestSweep {
public:
    static constexpr int MAX_BUDS = 30;

    struct Pick {
        Ref<DisplayObject> bud;
        bool isUsedUp = false; ///< The bud cannot be picked again.
    };

    /// The buds that the plant shows now.
    void setBuds(const std::vector<Ref<DisplayObject>>& buds);
    /// Forgets where the tool was, since the next drag begins elsewhere.
    void liftTool();
    /// `area` is the tool's, in `space`.
    void moveTool(const Rectangle& area, const Space& space);
    bool hasTouchedBud() const;
    /// Only if a bud is touched. `unitsLeft` includes this one.
    Pick pick(int unitsLeft);

private:
    struct Bud {
        Ref<DisplayObject> sprite;
        bool isTouched = false;
    };

    std::vector<Bud> _buds;
    Ref<DisplayObject> _lastPicked;
    std::optional<Point> _lastCenter;
};

} // namespace zezuvuro

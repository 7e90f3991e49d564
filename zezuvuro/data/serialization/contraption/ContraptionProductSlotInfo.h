#pragma once

#include "zezuvuro/data/serialization/contraption/ContraptionItemInfo.h"
#include "zezuvuro/data/serialization/RestoreContext.h"
#include "zezuvuro/data/static/UpgradeData.h"

#include <optional>
#include <vector>

namespace zezuvuro {

class WorkerInfo;

/// What one level adds to a production building: a place for a worker, and a product with its recipe.
///
/// A recipe may leave things to chance. It is drawn when somebody looks at it for the first time, and then stays, also
/// over a save, until the product has been collected.
class ContraptionProductSlotInfo : public Object {
public:
    explicit ContraptionProductSlotInfo(Ref<UpgradeData> data) : _data(std::move(data)) {}

    const Ref<UpgradeData>& data() const { return _data; }

    const Ref<WorkerInfo>& worker() const { return _worker; }
    /// Does not dispatch PLAYER_INFO_UPDATED; the building's own operations do.
    void setWorker(Ref<WorkerInfo> worker);
    bool isEnabled() const { return _worker != nullptr; }

    // These draw the recipe.
    const std::vector<Ref<ContraptionItemInfo>>& inputs();
    const Ref<ContraptionItemInfo>& output();
    /// Forgets the recipe.
    void reset();

    Value serialize() const;
    void deserialize(const Value& saved, RestoreContext& context);

private:
    void drawRecipe();
    void restoreWorker(const Value& saved, RestoreContext& context);
    void restoreRecipe(const Value& saved);

    Ref<UpgradeData> _data;
    Ref<WorkerInfo> _worker;
    Value _parkedWorker; // Saved record of one that could not be restored; goes when another one comes.
    std::optional<std::vector<Ref<ContraptionItemInfo>>> _inputs;
    Ref<ContraptionItemInfo> _output;
};

} // namespace zezuvuro

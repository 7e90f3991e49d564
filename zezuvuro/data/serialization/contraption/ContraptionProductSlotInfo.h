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
/// Recipes may be random. Inputs and output are drawn when they are first read, and then kept and saved until the
/// product has been collected.
class ContraptionProductSlotInfo : public Object {
public:
    explicit ContraptionProductSlotInfo(Ref<UpgradeData> data) : _data(std::move(data)) {}

    const Ref<UpgradeData>& data() const { return _data; }

    const Ref<WorkerInfo>& worker() const { return _worker; }
    /// Does not dispatch PLAYER_INFO_UPDATED; the building's own operations do. A worker whose definition is missing
    /// leaves the slot for storage.
    void setWorker(Ref<WorkerInfo> worker);
    bool isEnabled() const { return _worker != nullptr; }
    /// Keeps the place of the building's founder, whose definition is missing. They come with it at a later start.
    void awaitFounder(std::string_view dataId) { _unreadWorker = Value::record({{"dataId", dataId}}); }

    // These draw the recipe if there is none.
    const std::vector<Ref<ContraptionItemInfo>>& inputs();
    const Ref<ContraptionItemInfo>& output();
    /// Forgets the recipe.
    void reset();

    // Items may be withdrawn at any time.

    /// False if the definition asks for something that does not exist any more, or makes it.
    bool canBeMade() const;
    /// Forgets a recipe that cannot be made. Not while its product is being made.
    void dropWithdrawnRecipe();
    /// Makes sure that the product which is being made exists: otherwise it becomes another one of the recipe. Returns
    /// false if there is none.
    bool replaceWithdrawnProduct();
    /// Forgets the recipe, and returns what was put in.
    std::vector<Ref<ContraptionItemInfo>> takeOutInputs();

    Value serialize() const;
    void deserialize(const Value& saved, RestoreContext& context);

private:
    void drawRecipe();
    void restoreWorker(const Value& saved, RestoreContext& context);
    bool isAwaitedFounder(const Value& saved) const;
    void restoreRecipe(const Value& saved);

    Ref<UpgradeData> _data;
    Ref<WorkerInfo> _worker;
    Value _unreadWorker; // Saved record of a worker without a definition. The slot counts as free.
    std::optional<std::vector<Ref<ContraptionItemInfo>>> _inputs;
    Ref<ContraptionItemInfo> _output;
};

} // namespace zezuvuro

#pragma once

#include "base/Hold.h"
#include "stage/Geometry.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"

namespace zezuvuro {

/// The collecting of one finished product. The goods are granted at the tap and the experience when they have landed.
/// Saving is blocked in between, so that a saved farm has both or neither.
class ProductCollection : public Object, public IProductRewardCollector {
public:
    explicit ProductCollection(Ref<ContraptionInfo> contraption) : _contraption(std::move(contraption)) {}

    Ref<AwardData> collect(std::uint32_t quantity) override;
    /// From the tap until payExperience().
    bool isUnderWay() const { return _saveBlock != nullptr; }
    /// Grants and flies the product's experience and the workers' bonus, if the whole product was collected.
    void payExperience(stage::Point from);

private:
    Ref<ContraptionInfo> _contraption;
    Ref<Hold> _saveBlock;
    int _experience = 0;
    int _bonusExperience = 0;
};

} // namespace zezuvuro

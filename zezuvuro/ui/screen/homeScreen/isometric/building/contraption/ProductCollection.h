#pragma once

#include "base/Hold.h"
#include "stage/Geometry.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"

namespace zezuvuro {

/// The collecting of one finished product. The goods are granted at the tap and the experience when they have landed;
/// until then it is promised.
class ProductCollection : public Object, public IProductRewardCollector {
public:
    explicit ProductCollection(Ref<ContraptionInfo> contraption) : _contraption(std::move(contraption)) {}

    Ref<AwardData> collect(std::uint32_t quantity) override;
    /// From the tap until payExperience().
    bool isUnderWay() const { return _isUnderWay; }
    /// Grants and flies the product's experience and the workers' bonus, if the whole product was collected.
    void payExperience(stage::Point from);

private:
    Ref<AwardData> allExperience() const;

    Ref<ContraptionInfo> _contraption;
    bool _isUnderWay = false;
    Ref<Hold> _promise;
    int _experience = 0;
    int _bonusExperience = 0;
};

} // namespace zezuvuro

#pragma once

#include "base/Hold.h"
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

    // What is left to pay: nothing until the whole product was collected.
    int experience() const { return _experience; }
    int bonusExperience() const { return _bonusExperience; }
    void payExperience();

private:
    Ref<AwardData> allExperience() const;

    Ref<ContraptionInfo> _contraption;
    bool _isUnderWay = false;
    Ref<Hold> _promise;
    int _experience = 0;
    int _bonusExperience = 0;
};

} // namespace zezuvuro

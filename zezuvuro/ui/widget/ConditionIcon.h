#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

class ZeZuvuroCondition;

/// The icon of a quest's or a karma action's condition, fitted into a square. A tap shows the condition's tooltip.
/// Layout "conditionIcon".
///
/// Children: "bounds", "icon", and optionally "tooltipOrigin". Layout key: "size" (100).
class ConditionIcon : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setupWithQuestCondition(const ZeZuvuroCondition& condition, const std::string& iconOverride = "");
    double size() const { return _size; }
    void setSize(double size);
    const Ref<SpriteBase>& icon() const { return _icon; }

private:
    void refit();

    double _size = 100;
    Ref<DisplayObject> _bounds;
    Ref<SpriteBase> _icon;
};

} // namespace zezuvuro

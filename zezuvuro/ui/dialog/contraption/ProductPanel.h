#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"

namespace zezuvuro {

using namespace corvex;

class ContraptionProductButton;
class HintBubble;

/// The lower half of a building's dialog: a strip of its products, the recipe of the selected one, and the buttons that
/// start it. The n-th product needs n workers in the building.
///
/// Layout "contraptionProductPanel". Items: "productButton0" to "2", "productArrowLeft", "productArrowRight", "title",
/// "experienceText", "timerText", "requirementContainer" with "inputItem0" to "2", "completeButton" and
/// "instantCompleteButton".
class ProductPanel : public SpriteBase {
public:
    static constexpr int MAX_BUTTONS = 3;
    static constexpr int MAX_INPUTS = 3;

    void init() override;
    void setup(Ref<ContraptionInfo> contraption, Ref<HintBubble> hint, WeakCallback<> onStarted);
    void updateProductSlots();

private:
    int productCount() const { return _contraption->data()->getTotalSlotCount() - 1; }
    /// The dialog also opens for a building that works or is being upgraded, when a worker is brought there.
    bool isBusy() const;
    /// Each worker adds a product.
    bool isOffered(int product) const;

    void showStrip();
    void showRecipe();
    void showStartButtons();
    void page(int step);
    void select(int button);
    void explainDisabledProduct(int product, const DisplayObject& anchor);
    void explainDisabledStart();
    void start();
    void offerMissingInputs();

    Ref<ContraptionInfo> _contraption;
    Ref<HintBubble> _hint;
    WeakCallback<> _onStarted;
    std::vector<Ref<ContraptionProductButton>> _buttons;
    int _firstVisibleProduct = 0;
    int _selectedProduct = 0;
};

} // namespace zezuvuro

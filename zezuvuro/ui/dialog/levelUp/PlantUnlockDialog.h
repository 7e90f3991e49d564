#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

class PuppetView;
struct PlantData;

/// Presents a new plant in its pot. Layout "plantUnlockDialog".
///
/// Items: the PuppetViews "puppetContainer" and "sparkles", the text "plantName", "closeButton", and "confirmButton",
/// which shares the news and leaves the dialog open. Where the device cannot share, "okButton" stands in its place.
class PlantUnlockDialog : public Dialog {
public:
    static void open(const Ref<PlantData>& plant);

    void init() override;
    void onInComplete() override;

private:
    void setPlantData(const PlantData& plant);
    void onPlantShown();
    void onConfirmClick() override;
    void onCloseClick() override;

    std::string _plantId;
    Ref<PuppetView> _plant;
};

} // namespace zezuvuro

#pragma once

#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

/// What grows in a pot until it is ripe. Seed and sprout are the same for all plants; the sapling is a small one of its
/// own kind, which enjoys the can and fears the mites. Its file is loaded behind the sprout. Until it is there, a
/// common sapling shows.
class Seedling : public PuppetView {
public:
    /// The name of its file below "plants/".
    void setPlant(std::string_view file);
    /// Loops the animation of a stage, from the first frame on with the sapling of its kind.
    void showStage(std::string_view animation);

    void onUpdateAfterChildren(double millis) override;

protected:
    void onDispose() override;

private:
    void holdYoungPlant(bool isWanted);
    void updateYoungPlant();

    std::string _plantFile;
    Ref<PuppetView> _youngPlant; // In the puppet's node "plant", from the sprout on.
};

} // namespace zezuvuro

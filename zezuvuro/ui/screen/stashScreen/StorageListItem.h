#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/rewards/RewardType.h"

namespace zezuvuro {

using namespace corvex;

/// A row of the stash or the storage. The list disposes its rows whenever the store changes, so whatever a button
/// starts must not need the row afterwards.
///
/// Layout "storageListItem". Items: "itemImage" with the AwardIcon "icon" and a "tooltipOrigin"; "itemName";
/// optionally "itemQuantity" and "trashButton".
class StorageListItem : public SpriteBase {
public:
    void init() override;

    /// Figures are costly to build, so a row shows its picture only after this delay. A later call replaces the delay,
    /// and one of 0 only cancels it. Does nothing once the picture is there.
    void startImageLoad(double delayMillis);
    bool hasImage() const { return _hasImage; }
    bool isImageDue() const { return _imageDelay != nullptr; }

protected:
    /// Shows no picture yet.
    void show(RewardType type, std::string_view key, const std::string& name, int quantity);
    void showImage();
    virtual void onTrashClick() = 0;

    int _quantity = 0;

private:
    RewardType _type;
    std::string _key;
    Ref<Animatable> _imageDelay;
    bool _hasImage = false;
};

} // namespace zezuvuro

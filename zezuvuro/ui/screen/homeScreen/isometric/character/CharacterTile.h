#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

class CharacterSprite;
class WorkerInfo;

/// The base of the tiles that show a person. By itself it shows the worker whom its record names, idling, with the feet
/// in the middle of the footprint; a tile without that worker is not shown.
///
/// Layouts start from "characterTile". Items: the button "button" with the container "figure". Key "characterScale":
/// the size of the figure, on top of the worker's own scale.
class CharacterTile : public ZeIsometricTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void setup(const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth,
        double tileHeight) override;
    bool belongsOnMap() const override { return hasValidWorkerData(); }
    void onUpdateBeforeChildren(double millis) override;

    /// On the farm on screen. Null if the record names none.
    const Ref<WorkerInfo>& workerInfo() const { return _workerInfo; }
    bool hasValidWorkerData() const;

protected:
    /// Builds `_character` in `_figure`, at the end of setup(). An override may show a person who is no worker.
    virtual void setupPuppet();
    /// The figure has its size now, and its head is at `head` in the button. The base puts the move arrow and the
    /// speech bubble there; an override calls it, and places its own bubbles.
    virtual void onFigureReady(Point head);

    Ref<SpriteBase> _figure;
    Ref<CharacterSprite> _character;
    Ref<WorkerInfo> _workerInfo;
    double _characterScale = 1;
};

} // namespace zezuvuro

#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"
#include "zezuvuro/data/serialization/isometric/GizmoTileInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"

void zezuvuro::registerMapRecordClasses(base::ClassRegistry& classes)
{
    auto records = classes.package("com.zezuzudedodoruvazu.zezuvuro.data.serialization.isometric");
    records.add<ObstacleTileInfo, IsometricTileInfo>("ObstacleTileInfo");
    records.add<GizmoTileInfo, IsometricTileInfo>("GizmoTileInfo");
    records.add<JobChainCharacterTileInfo, IsometricTileInfo>("JobChainCharacterTileInfo");
    records.add<SlackerTileInfo, IsometricTileInfo>("SlackerTileInfo");
}

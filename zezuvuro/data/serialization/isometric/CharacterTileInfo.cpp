#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

Value CharacterTileInfo::serialize() const
{
    notBuilt();
}

void CharacterTileInfo::deserialize(const Value&)
{
    notBuilt();
}

void JobChainCharacterTileInfo::onAddedToMap()
{
    notBuilt();
}

std::string_view JobChainCharacterTileInfo::classType() const
{
    notBuilt();
}

std::string_view SlackerTileInfo::classType() const
{
    notBuilt();
}

} // namespace zezuvuro

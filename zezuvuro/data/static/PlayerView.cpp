#include "zezuvuro/data/static/PlayerView.h"

#include "base/Error.h"

namespace zezuvuro {

const PlayerView& CurrentPlayer::ownPlayer() const
{
    throw Error("No player is loaded yet.");
}

} // namespace zezuvuro

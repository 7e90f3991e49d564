/*
 * Puts the film's picture among the player's own children.
 */
#include "corvex/ui/widget/IntegratedVideoPlayer.h"

#include "stage/Image.h"

namespace corvex {

void IntegratedVideoPlayer::showPicture(const Ref<Image>& picture)
{
    addChild(picture);
}

} // namespace corvex

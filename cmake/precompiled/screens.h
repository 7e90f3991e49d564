// What screens and dialogs include: nearly all of them show something of the player.
#pragma once

#include "precompiled/framework.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

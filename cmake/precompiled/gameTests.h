// What the tests of the game include.
#pragma once

#include "precompiled/screens.h"
#include "precompiled/tests.h"

#include "tests/support/LogRecorder.h"
#include "tests/support/RunningGame.h"
#include "tests/support/SmallWorld.h"

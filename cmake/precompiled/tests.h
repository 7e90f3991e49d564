// What tests include.
#pragma once

#include "precompiled/standard.h"

#include "corvex/core/Runtime.h"
#include "tests/support/HeadlessGame.h"
#include "tests/support/LogRecorder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

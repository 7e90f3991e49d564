#pragma once

#include "zezuvuro/rules/UpgradeOrder.h" // Its former place, until the last caller has moved on.

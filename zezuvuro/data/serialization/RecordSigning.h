#pragma once

#include "base/Text.h"

namespace zezuvuro {

using namespace base;

/// Signs a record that would pay to be forged: gifts, workers, gizmos, chests. The texts are those of its fields, in a
/// fixed order; sign({id, key, bonus}) writes numbers in their shortest form. Only the own player's game can sign, so
/// it has to know who plays by then.
std::string sign(std::initializer_list<TextPart> texts);

/// Builds for development sign records anew instead of checking them, so that they can be written by hand.
bool signsInsteadOfChecking();

} // namespace zezuvuro

#pragma once

#include "base/Text.h"

namespace zezuvuro {

using namespace base;

/// Signs a record that is worth forging: a gift, worker, gizmo or chest. The texts are those of its fields in a fixed
/// order, as in sign({id, key, bonus}); numbers are written in their shortest form. The key contains the own player's
/// id, so the identity has to be loaded before.
std::string sign(std::initializer_list<TextPart> texts);

/// True in development builds: they sign records anew instead of checking them, so that records can be edited by hand.
bool signsInsteadOfChecking();

} // namespace zezuvuro

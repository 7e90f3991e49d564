#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

/// The player's letters to and from others. The backend keeps them.
class ConversationInfo : public EventDispatcher {};

} // namespace zezuvuro

#pragma once

#include "base/Hold.h"

#include <string_view>

namespace zezuvuro {

/// Lets tutorial scripts address an object by this name until the hold ends:
///
///     own(addToTutorialScope("closeButton", _closeButton));
///
/// A later object under the same name replaces this one, and stays when this hold ends. A dotted path such as
/// "homeScreen.jobBoard" reads the members that the object's class has registered in its classes.cpp.
[[nodiscard]] base::Ref<base::Hold> addToTutorialScope(std::string_view name, const base::Ref<base::Object>& object);

} // namespace zezuvuro

#pragma once

#include "base/Error.h"
#include "corvex/core/LayoutManager.h"
#include "stage/DisplayObject.h"

namespace zezuvuro {

/// Builds a row, cell or other part of a screen. The screen's "layoutArray" has to name the layout, so that its files
/// are loaded. Throws if its root is of another class.
template <class T> base::Ref<T> buildLayout(std::string_view name)
{
    const base::Ref<T> built = base::as<T>(corvex::LayoutManager::instance()->createLayout(name));
    if (!built)
        throw base::Error("The root of the layout \"", name, "\" is no ", base::typeName(typeid(T)), ".");
    return built;
}

} // namespace zezuvuro

#pragma once

namespace base {
class ClassRegistry;
}

namespace corvex {

// What data may name, folder by folder. Each function stands in the classes.cpp of its folder, where a new class is
// one line; ObjectConstructor calls them all.
void registerActionClasses(base::ClassRegistry& classes);
void registerConditionClasses(base::ClassRegistry& classes);
void registerUiClasses(base::ClassRegistry& classes);
void registerWidgetClasses(base::ClassRegistry& classes);

} // namespace corvex

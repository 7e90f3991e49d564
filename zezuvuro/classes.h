#pragma once

namespace base {
class ClassRegistry;
}

namespace zezuvuro {

// What layouts and saved data may name, folder by folder. Each function stands in the classes.cpp of its folder, where
// a new class is one line; CustomObjectConstructorCore calls them all.
void registerDialogClasses(base::ClassRegistry& classes);
void registerMapRecordClasses(base::ClassRegistry& classes);
void registerHudClasses(base::ClassRegistry& classes);
void registerLevelUpClasses(base::ClassRegistry& classes);
void registerScreenClasses(base::ClassRegistry& classes);

} // namespace zezuvuro

#pragma once

namespace base {
class ClassRegistry;
}

namespace stage {

/// Makes the members of display objects known by name, for layouts, tweens and scripts.
void registerStageClasses(base::ClassRegistry& classes);

} // namespace stage

#include "zezuvuro/core/tutorial/TutorialManager.h"

#include "base/Convert.h"

namespace zezuvuro {

bool isTutorialFlagSet(std::string_view name)
{
    return truthy(TutorialManager::instance()->getTutorialFlag(name));
}

} // namespace zezuvuro

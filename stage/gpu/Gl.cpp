#include "stage/gpu/Gl.h"

#include "device/Window.h"

#include "base/Error.h"

namespace stage {

namespace {

template <class Function> void load(Function& function, const device::Window& window, const char* name)
{
    function = reinterpret_cast<Function>(window.glFunction(name));
    if (!function)
        throw base::Error("This computer cannot draw the game: its graphics have no ", name, ".");
}

} // namespace

Gl::Gl(const device::Window& window)
{
#define STAGE_GL_LOAD(Name) load(Name, window, "gl" #Name);
    STAGE_GL_FUNCTIONS(STAGE_GL_LOAD)
#undef STAGE_GL_LOAD
}

} // namespace stage

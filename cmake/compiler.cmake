# Warnings, sanitizers, the faster linker and the compiler cache.

add_compile_options(-Wall -Wextra -Wconversion -Wshadow)
add_compile_options(-Wno-restrict) # GCC 12 sees overlaps in std::string that are not there.
add_compile_options(-g1 -fno-omit-frame-pointer -pthread)

# The tests are compiled far more often than they run. Unoptimised, and without the checks that address sanitizing makes
# up for, that takes a quarter of the time.
option(SANITIZE "Find wrong use of memory and undefined behaviour" OFF)
if(SANITIZE)
    set(checks address,bool,bounds,enum,float-cast-overflow,integer-divide-by-zero,shift,signed-integer-overflow)
    add_compile_options(-O0 -Werror -fsanitize=${checks} -fno-sanitize-recover=all)
    add_link_options(-fsanitize=${checks})
else()
    add_compile_options(-O2) # What GCC suspects only when it optimises is too often wrong to stop a build.
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()
add_link_options(-rdynamic) # Function names in traces.

# With these settings every working tree on a machine profits from what another one compiled.
find_program(CCACHE ccache)
if(CCACHE)
    cmake_path(GET CMAKE_SOURCE_DIR PARENT_PATH trees)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        env CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_NOHASHDIR=1 CCACHE_BASEDIR=${trees} CCACHE_MAXSIZE=20G ${CCACHE})
    add_compile_options(-fpch-preprocess)
endif()

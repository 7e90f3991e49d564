# Warnings, sanitizers, the faster linker and the compiler cache.
# Tests are built with Clang, which needs a third of the time. For players it is GCC, which every Linux has.

option(FOR_TESTS "Compile quickly, with checked containers and warnings as errors" OFF)
if(FOR_TESTS)
    add_compile_options(-Wall -Wextra -Wconversion -Wshadow)
    add_compile_options(-Wno-sign-conversion -Wno-missing-designated-field-initializers)
    add_compile_options(-Wno-deprecated-declarations) # The std::stable_sort of GCC 12 has one inside.
endif()

option(DEBUGGABLE "For a debugger: with all variables, and nothing optimised" OFF)
add_compile_options($<IF:$<BOOL:${DEBUGGABLE}>,-g,-g1>) # Traces only need functions and lines.
add_compile_options(-fno-omit-frame-pointer -pthread)

option(SANITIZE "Find wrong use of memory and undefined behaviour" OFF)
if(SANITIZE)
    # Without the checks that address sanitizing makes up for.
    set(checks address,bool,bounds,enum,float-cast-overflow,integer-divide-by-zero,shift,signed-integer-overflow)
    add_compile_options(-fsanitize=${checks} -fno-sanitize-recover=all -fsanitize-address-use-after-return=never)
    add_link_options(-fsanitize=${checks})
endif()
if(FOR_TESTS)
    add_compile_options(-O0 -Werror -D_GLIBCXX_ASSERTIONS)
    string(APPEND CMAKE_EXE_LINKER_FLAGS " -no-pie") # Nothing to relocate at each of the many starts.
else()
    add_compile_options(-O2 -w) # What GCC suspects when it optimises is too often wrong.
    # 16 neighbouring files at one go take a fifth of the time. In their unnamed namespaces no name may come twice.
    set(CMAKE_UNITY_BUILD ON)
    set(CMAKE_UNITY_BUILD_BATCH_SIZE 16)
endif()

# optimise_for_tests(base device): with all checks, but optimised. Compiling takes twice as long then: it is for what
# runs far more often than it changes.
function(optimise_for_tests)
    if(FOR_TESTS AND NOT DEBUGGABLE)
        foreach(target ${ARGN})
            target_compile_options(${target} PRIVATE -O1 -fno-optimize-sibling-calls)
        endforeach()
    endif()
endfunction()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold LINKER:--no-threads) # Threads save little time, and take three times the work.
    # Libraries only name their objects, without a copy and without an index.
    set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcS --thin <TARGET> <OBJECTS>")
    set(CMAKE_CXX_ARCHIVE_FINISH "")
endif()
add_link_options(-rdynamic) # Function names in traces.

find_program(CCACHE ccache)
if(CCACHE)
    file(RELATIVE_PATH way_up ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR}/cmake)
    cmake_path(GET way_up PARENT_PATH way_up)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/cmake/compile ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR} ${way_up})
    if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
        add_compile_options("SHELL:-Xclang -fno-pch-timestamp" -fdebug-compilation-dir=.)
    else()
        add_compile_options(-fpch-preprocess)
    endif()
endif()

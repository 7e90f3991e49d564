# What a folder becomes: a layer of the house, a program, its tests, the benchmarks.

function(find_sources result folder)
    file(GLOB_RECURSE sources RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${folder}/*.cpp)
    list(FILTER sources EXCLUDE REGEX ^device/plugins/)
    set(${result} ${sources} PARENT_SCOPE)
endfunction()

# Headers are included by their full path ("base/Value.h"). Each folder has a place of its own to be found from, so
# that a target sees only the folders it links to.
function(show_headers target scope folder)
    set(place ${CMAKE_BINARY_DIR}/include/${folder})
    file(MAKE_DIRECTORY ${place})
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${folder} ${place}/${folder} SYMBOLIC)
    target_include_directories(${target} ${scope} ${place})
endfunction()

# precompile(zezuvuro framework.h): with a header of cmake/precompiled/.
function(precompile target header)
    target_precompile_headers(${target} PRIVATE <precompiled/${header}>)
endfunction()

# Those, too, are found through a link: Ninja cannot follow a ".." after the /proc/self/cwd of cmake/compile.
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/include/cmake)
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/cmake/precompiled ${CMAKE_BINARY_DIR}/include/cmake/precompiled SYMBOLIC)
include_directories(${CMAKE_BINARY_DIR}/include/cmake)

# add_layer(stage USES device LIBRARIES …): who uses the layer does not see its libraries' headers.
# PRECOMPILE names a precompiled header of its own, PRECOMPILE_UI one for its folder ui/.
function(add_layer name)
    cmake_parse_arguments(arg "" "PRECOMPILE;PRECOMPILE_UI" "USES;LIBRARIES" ${ARGN})
    find_sources(sources ${name})
    if(arg_PRECOMPILE_UI)
        find_sources(ui_sources ${name}/ui)
        add_library(${name}_ui OBJECT ${ui_sources})
        show_headers(${name}_ui PRIVATE ${name})
        target_link_libraries(${name}_ui PRIVATE ${arg_USES})
        precompile(${name}_ui ${arg_PRECOMPILE_UI})
        list(REMOVE_ITEM sources ${ui_sources})
        list(APPEND sources $<TARGET_OBJECTS:${name}_ui>)
    endif()
    add_library(${name} STATIC ${sources})
    show_headers(${name} PUBLIC ${name})
    target_link_libraries(${name} PUBLIC ${arg_USES} PRIVATE ${arg_LIBRARIES})
    if(arg_PRECOMPILE)
        precompile(${name} ${arg_PRECOMPILE})
    else()
        target_precompile_headers(${name} REUSE_FROM base)
    endif()
endfunction()

# embed_file(stage content/fonts/Fredoka.ttf fredokaFont): the file as an array of that name in "embedded/fredokaFont.h".
function(embed_file target file name)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${file})
    file(READ ${CMAKE_SOURCE_DIR}/${file} bytes HEX)
    string(REGEX REPLACE "(..)" "0x\\1," bytes "${bytes}")
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/embedded/${name}.h @ONLY
        CONTENT "inline constexpr unsigned char @name@[] = {@bytes@};\n")
    target_include_directories(${target} PRIVATE ${CMAKE_BINARY_DIR})
endfunction()

# add_plugin(video SOURCE device/plugins/FfmpegVideo.cpp LIBRARIES …): a module that programs load when they need it. It
# lies beside them and shares headers with them, but no code.
function(add_plugin name)
    cmake_parse_arguments(arg "" "SOURCE" "LIBRARIES" ${ARGN})
    add_library(${name} MODULE ${arg_SOURCE})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} PRIVATE ${arg_LIBRARIES})
endfunction()

# add_program(app NAME zezuvuro-game USES zezuvuro): the sources of a folder. Its main.cpp starts it, all others are a
# library, so that tests reach them.
function(add_program folder)
    cmake_parse_arguments(arg "" "NAME" "USES;LIBRARIES" ${ARGN})
    find_sources(sources ${folder})
    list(REMOVE_ITEM sources ${folder}/main.cpp)
    add_library(${folder} STATIC ${sources})
    show_headers(${folder} PUBLIC ${folder})
    target_link_libraries(${folder} PUBLIC ${arg_USES} PRIVATE ${arg_LIBRARIES})
    target_precompile_headers(${folder} REUSE_FROM base)
    add_executable(${arg_NAME} ${folder}/main.cpp)
    target_link_libraries(${arg_NAME} PRIVATE ${folder})
endfunction()

# One program a folder of tests: tests_base, tests_device, …
function(add_tests)
    cmake_parse_arguments(arg "" "" "FOLDERS;SUPPORT_USES" ${ARGN})
    find_sources(support tests/support)
    add_library(tests_support STATIC ${support})
    show_headers(tests_support PUBLIC tests)
    target_link_libraries(tests_support PUBLIC ${arg_SUPPORT_USES} GTest::gmock GTest::gtest)
    precompile(tests_support tests.h)
    set_source_files_properties(tests/support/ProjectFiles.cpp PROPERTIES
        COMPILE_DEFINITIONS PROJECT_FOLDER="${CMAKE_SOURCE_DIR}")
    foreach(folder ${arg_FOLDERS})
        find_sources(sources tests/${folder})
        if(folder STREQUAL zezuvuro) # Stories and the checks of the content play the game too.
            find_sources(stories tests/stories)
            find_sources(content_checks tests/content)
            list(APPEND sources ${stories} ${content_checks})
        endif()
        add_executable(tests_${folder} ${sources})
        target_link_libraries(tests_${folder} PRIVATE ${folder} tests_support)
        if(folder STREQUAL zezuvuro)
            precompile(tests_${folder} gameTests.h)
        else()
            target_precompile_headers(tests_${folder} REUSE_FROM tests_support)
        endif()
    endforeach()
endfunction()

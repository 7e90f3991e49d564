# Everything that we did not write ourselves. tools/setup installs it.

find_package(PkgConfig REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

function(find_library_as name)
    pkg_check_modules(${name} REQUIRED IMPORTED_TARGET GLOBAL ${ARGN})
    # Their odd options would keep the shared precompiled headers from being used.
    set_target_properties(PkgConfig::${name} PROPERTIES INTERFACE_COMPILE_OPTIONS "" INTERFACE_COMPILE_DEFINITIONS "")
endfunction()

find_library_as(pcre2 libpcre2-8)
find_library_as(utf8proc libutf8proc)
find_library_as(sdl2 sdl2)
find_library_as(sdl2_image SDL2_image)
find_library_as(mpg123 libmpg123)
find_library_as(curl libcurl)
find_library_as(nettle nettle)
find_library_as(crypto libcrypto)
find_library_as(libzip libzip)
find_library_as(zlib zlib)
find_library_as(libdeflate libdeflate)
find_library_as(pugixml pugixml)
find_library_as(freetype freetype2)
find_library_as(sqlite sqlite3)
find_library_as(httplib cpp-httplib)

# Video is an optional part of the build.
pkg_check_modules(has_ffmpeg QUIET libavformat)
if(has_ffmpeg_FOUND)
    find_library_as(ffmpeg libavformat libavcodec libswscale libswresample libavutil)
endif()

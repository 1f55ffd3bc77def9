# The installed libraries, each as one target `lib::NAME`, and the way a folder of sources becomes a library.

find_package(PkgConfig REQUIRED)

function(installed_library name)
    pkg_check_modules(${name} REQUIRED ${ARGN})
    add_library(lib::${name} INTERFACE IMPORTED GLOBAL)
    target_include_directories(lib::${name} SYSTEM INTERFACE ${${name}_INCLUDE_DIRS})
    target_link_libraries(lib::${name} INTERFACE ${${name}_LINK_LIBRARIES})
endfunction()

installed_library(curl libcurl openssl)
installed_library(json jsoncpp)
installed_library(sqlite sqlite3)
find_package(Boost 1.74 REQUIRED)

if(NOT SORVANTA_ONLY_GROUND)
    installed_library(lua luajit)
    installed_library(zip minizip)
    installed_library(sdl sdl2 SDL2_image SDL2_mixer freetype2 zlib)
    installed_library(gles glesv2 egl)
    # The Java host. The library only needs the headers: the machine is there when it is loaded.
    find_package(Java 17 REQUIRED COMPONENTS Development)
    include(UseJava)
    set(CMAKE_JAVA_COMPILE_FLAGS -encoding UTF-8 -Xlint:all)
    get_filename_component(java_home ${Java_JAVAC_EXECUTABLE} REALPATH)
    get_filename_component(java_home ${java_home}/../.. ABSOLUTE)
    add_library(lib::jni INTERFACE IMPORTED GLOBAL)
    target_include_directories(lib::jni SYSTEM INTERFACE ${java_home}/include ${java_home}/include/linux)
endif()

# The standard headers that nearly every file includes, compiled once.
add_library(precompiled OBJECT ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
target_precompile_headers(precompiled PRIVATE ${CMAKE_SOURCE_DIR}/cmake/precompiled.h)

# folder_library(core DIR core USES lib::x ...): every source below src/DIR as one static library.
function(folder_library name)
    cmake_parse_arguments(ARG "" "DIR" "USES" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${ARG_DIR}/*.cpp)
    if(NOT sources)
        add_library(${name} INTERFACE)
        target_link_libraries(${name} INTERFACE ${ARG_USES})
        return()
    endif()
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${ARG_USES})
    target_precompile_headers(${name} REUSE_FROM precompiled)
endfunction()

# Targets for the installed libraries, most of them named `lib::NAME`, and functions for building our own libraries.

find_package(PkgConfig REQUIRED)

function(installed_library name)
    pkg_check_modules(${name} REQUIRED ${ARGN})
    add_library(lib::${name} INTERFACE IMPORTED GLOBAL)
    # Use the cached value. The variable itself can have more entries in CMake's first run than later, which would
    # compile everything again.
    target_include_directories(lib::${name} SYSTEM INTERFACE $CACHE{${name}_INCLUDE_DIRS})
    target_link_libraries(lib::${name} INTERFACE ${${name}_LINK_LIBRARIES})
endfunction()

installed_library(curl libcurl openssl)
installed_library(json jsoncpp)
installed_library(sqlite sqlite3)
find_package(Boost 1.74 REQUIRED)
find_package(Iconv REQUIRED)  # part of Debian's C library; phones need GNU libiconv

if(NOT SORVANTA_ONLY_GROUND)
    installed_library(lua luajit)
    installed_library(zip minizip)
    installed_library(sdl sdl2 SDL2_image SDL2_mixer freetype2 zlib)
    installed_library(gles glesv2 egl)
    # For the Java host. Our library needs only Java's headers, because Java loads it.
    find_package(Java 17 REQUIRED COMPONENTS Development)
    include(UseJava)
    set(CMAKE_JAVA_COMPILE_FLAGS -encoding UTF-8 -Xlint:all)
    get_filename_component(java_home ${Java_JAVAC_EXECUTABLE} REALPATH)
    get_filename_component(java_home ${java_home}/../.. ABSOLUTE)
    add_library(lib::jni INTERFACE IMPORTED GLOBAL)
    target_include_directories(lib::jni SYSTEM INTERFACE ${java_home}/include ${java_home}/include/linux)
endif()

# precompiled_headers(NAME vector core/Alive.h ...) precompiles headers that many files include.
function(precompiled_headers name)
    list(TRANSFORM ARGN REPLACE ".+" "<\\0>" OUTPUT_VARIABLE headers)
    add_library(${name} OBJECT ${CMAKE_SOURCE_DIR}/cmake/empty.cpp)
    target_precompile_headers(${name} PRIVATE ${headers})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} PRIVATE Boost::headers lib::json)
    target_compile_options(${name} PRIVATE "SHELL:-Xclang -fno-pch-timestamp")  # ignore time stamps, which git may change
    # The result contains its own path, so ccache can't compare it. It compares the file below instead, which has the list of headers.
    set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "")
    file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum CONTENT "${ARGN}")
endfunction()

set(standard_headers algorithm array atomic chrono cmath condition_variable cstdint cstring deque functional map memory mutex optional set
    span stdexcept string string_view thread unordered_map utility variant vector)
precompiled_headers(precompiled ${standard_headers})

# Headers that many files of the models, the lobby and the games need. Each file must still include what it uses.
set(screen_headers ${standard_headers} core/FiniteState.h core/Singleton.h core/guarded/ConcurrentMap.h core/guarded/ConcurrentSequence.h
    core/records/Fields.h core/text/Format.h core/time/DateTime.h core/trace/Trace.h net/Command.h net/CommandTable.h engine/Events.h
    engine/Loop.h engine/motion/Action.h engine/pictures/Progress.h engine/pictures/Sprite.h engine/script/ScriptValue.h
    engine/system/Http.h engine/tree/Layer.h engine/widgets/Menu.h engine/widgets/TableView.h engine/widgets/Widget.h
    app/gateway/UserApplication.h ui/View.h ui/layers/MsgBoxMgr.h ui/layers/SwitchLayer.h ui/layout/DisplayFix.h)

# optimise(TARGET a.cpp ...) optimises sources even in the checked build, because tests run them very often. Such sources need precompiled
# headers of their own, which are compiled with the same option.
if(SORVANTA_CHECKED)
    precompiled_headers(precompiled_optimised ${standard_headers})
    target_compile_options(precompiled_optimised PRIVATE -O1)
endif()
function(optimise target)
    if(SORVANTA_CHECKED)
        set(headers ${CMAKE_BINARY_DIR}/CMakeFiles/precompiled_optimised.dir/cmake_pch.hxx.pch)
        set_source_files_properties(${ARGN} TARGET_DIRECTORY ${target} PROPERTIES
            COMPILE_OPTIONS "-O1;-include-pch;${headers}" OBJECT_DEPENDS ${headers} SKIP_PRECOMPILE_HEADERS ON)
    endif()
endfunction()

# folder_library(core DIR core USES lib::x ...) makes one library of all sources below src/DIR, except those in folders named `wire`.
# With SCREENS, it uses the precompiled `screen_headers`.
function(folder_library name)
    cmake_parse_arguments(ARG "SCREENS" "DIR" "USES" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${ARG_DIR}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/src/.*/wire/")
    add_library(${name} ${sources} ${CMAKE_SOURCE_DIR}/cmake/empty.cpp)
    set_target_properties(${name} PROPERTIES OUTPUT_NAME sorvanta_${name})  # Java has a libnet of its own
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${ARG_USES})
    if(ARG_SCREENS)
        target_precompile_headers(${name} REUSE_FROM precompiled_screens)
    else()
        target_precompile_headers(${name} REUSE_FROM precompiled)
    endif()
    list(FILTER sources INCLUDE REGEX "/src/(core/(records|text)|engine/(draw|pictures|text|tree)|games/[^/]+/rules)/")
    optimise(${name} ${sources})
endfunction()

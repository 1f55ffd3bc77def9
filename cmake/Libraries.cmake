# The installed libraries, each as one target `lib::NAME`, and the way a folder of sources becomes a library.

find_package(PkgConfig REQUIRED)

function(installed_library name)
    pkg_check_modules(${name} REQUIRED ${ARGN})
    add_library(lib::${name} INTERFACE IMPORTED GLOBAL)
    # As cached: the variable holds more at the first run than at the next ones, which would compile everything anew.
    target_include_directories(lib::${name} SYSTEM INTERFACE $CACHE{${name}_INCLUDE_DIRS})
    target_link_libraries(lib::${name} INTERFACE ${${name}_LINK_LIBRARIES})
endfunction()

installed_library(curl libcurl openssl)
installed_library(json jsoncpp)
installed_library(sqlite sqlite3)
find_package(Boost 1.74 REQUIRED)
find_package(Iconv REQUIRED)  # part of Debian's C library; on a phone another one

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

# precompiled_headers(NAME vector core/Alive.h ...): headers that many files include, compiled once.
function(precompiled_headers name)
    list(TRANSFORM ARGN REPLACE ".+" "<\\0>" OUTPUT_VARIABLE headers)
    add_library(${name} OBJECT ${CMAKE_SOURCE_DIR}/cmake/empty.cpp)
    target_precompile_headers(${name} PRIVATE ${headers})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} PRIVATE Boost::headers lib::json)
    target_compile_options(${name} PRIVATE "SHELL:-Xclang -fno-pch-timestamp")  # a checkout that only touches a header spoils nothing
    # The result holds its own path. The cache doesn't keep it, and knows it by this list.
    set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "")
    file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum CONTENT "${ARGN}")
endfunction()

set(standard_headers algorithm array atomic chrono cmath condition_variable cstdint cstring deque functional map memory mutex optional set
    span stdexcept string string_view thread unordered_map utility variant vector)
precompiled_headers(precompiled ${standard_headers})
list(JOIN standard_headers ">\n#include <" lines)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/standard_headers.h CONTENT "#include <${lines}>\n")

# What most files of the models, the lobby and the games stand on. A file still includes what it uses.
set(screen_headers ${standard_headers} core/FiniteState.h core/Singleton.h core/guarded/ConcurrentMap.h core/guarded/ConcurrentSequence.h
    core/records/Fields.h core/text/Format.h core/time/DateTime.h core/trace/Trace.h net/Command.h net/CommandTable.h engine/Events.h
    engine/Loop.h engine/motion/Action.h engine/pictures/Progress.h engine/pictures/Sprite.h engine/script/ScriptValue.h
    engine/system/Http.h engine/tree/Layer.h engine/widgets/Menu.h engine/widgets/TableView.h engine/widgets/Widget.h
    app/gateway/UserApplication.h ui/View.h ui/layers/MsgBoxMgr.h ui/layers/SwitchLayer.h ui/layout/DisplayFix.h)

# What the checked build optimises all the same: code that tests run by the million.
function(optimise target)
    if(SORVANTA_CHECKED)
        set(same_headers -include standard_headers.h)  # the precompiled ones are for unoptimised code
        set_source_files_properties(${ARGN} TARGET_DIRECTORY ${target} PROPERTIES COMPILE_OPTIONS "-O1;${same_headers}" SKIP_PRECOMPILE_HEADERS ON)
    endif()
endfunction()

# folder_library(core DIR core USES lib::x ...): every source below src/DIR as one library, but for those in a folder `wire`.
# With SCREENS it stands on all of `screen_headers`.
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

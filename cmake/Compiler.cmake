# Flags that every target shares, and the cache that keeps repeated builds short.

# Optimising under the sanitizers doubles the compile time: the checked build does it only where tests spend their time (`optimise`).
set(CMAKE_CXX_FLAGS_CHECKED "-O0 -gline-tables-only -fno-omit-frame-pointer")
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
set(CMAKE_CXX_COMPILE_OPTIONS_PIE -fPIC)  # programs share the precompiled header with the libraries
set(THREADS_PREFER_PTHREAD_FLAG ON)
find_package(Threads REQUIRED)
add_compile_options(-pthread -Wall -Wextra)
# Files are named from the checkout's top. Else a failed test would name the checkout that has filled the cache.
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/= -fdebug-compilation-dir=.)
add_compile_options(-Wno-missing-field-initializers -Wno-missing-braces)  # a row of a table says only what is special about it
add_compile_options(-Wno-overloaded-virtual)                              # a stage hears two interfaces that share names
add_compile_options(-Wno-deprecated-declarations)                         # Debian 12's standard library uses one itself, in stable_sort
add_link_options(-fuse-ld=lld)

if(SORVANTA_CHECKED)
    add_compile_options(-Werror)
    # Each folder is a shared library here, so that a changed file links one small library and no test program.
    set(BUILD_SHARED_LIBS ON)
    set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
    add_link_options(LINKER:--allow-shlib-undefined)
endif()
if(SORVANTA_SANITIZE)
    add_compile_options(-fsanitize=${SORVANTA_SANITIZE})
    add_link_options(-fsanitize=${SORVANTA_SANITIZE})
    if(SORVANTA_SANITIZE MATCHES undefined)
        add_compile_options(-fno-sanitize-recover=undefined -fno-sanitize=vptr,function)
        # These two stand before every use of a member. With a message each, they would be most of what a test program has to load:
        # a null or misaligned pointer ends it with an illegal instruction and a stack instead.
        add_compile_options(-fsanitize-trap=null,alignment)
    endif()
    if(SORVANTA_SANITIZE MATCHES address)
        # As a shared library, which a Java machine can load ahead of ours.
        execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-file-name=libclang_rt.asan-${CMAKE_SYSTEM_PROCESSOR}.so
            OUTPUT_VARIABLE sanitizer_library OUTPUT_STRIP_TRAILING_WHITESPACE)
        cmake_path(GET sanitizer_library PARENT_PATH sanitizer_folder)
        add_link_options(-shared-libsan LINKER:-rpath,${sanitizer_folder})
        add_link_options(LINKER:-z,defs)  # a folder that calls one above it doesn't link, however it has declared the function
    endif()
endif()

find_program(CCACHE ccache)
if(CCACHE)
    # Paths count from the checkout, so that every build folder and every clone shares one cache.
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)  # without the header's own, whole path
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1
        CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

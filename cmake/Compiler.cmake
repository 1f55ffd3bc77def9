# Flags that every target shares, and the cache that keeps repeated builds short.

set(CMAKE_CXX_FLAGS_CHECKED "-O1 -g1 -fno-omit-frame-pointer")
set(CMAKE_CXX_COMPILE_OPTIONS_PIE -fPIC)  # programs share the precompiled header with the libraries
set(THREADS_PREFER_PTHREAD_FLAG ON)
find_package(Threads REQUIRED)
add_compile_options(-pthread -Wall -Wextra)
# GCC's flow warnings cry wolf when it inlines; the first one on a class's own destroying delete.
add_compile_options(-Wno-free-nonheap-object -Wno-stringop-overflow -Wno-array-bounds -Wno-restrict)

if(SORVANTA_CHECKED)
    add_compile_options(-Werror -Wno-maybe-uninitialized -Wno-tsan)  # the sanitizers confuse the first
endif()
if(SORVANTA_SANITIZE)
    add_compile_options(-fsanitize=${SORVANTA_SANITIZE})
    add_link_options(-fsanitize=${SORVANTA_SANITIZE})
    if(SORVANTA_SANITIZE MATCHES undefined)
        add_compile_options(-fno-sanitize-recover=undefined -fno-sanitize=vptr)
    endif()
endif()

find_program(CCACHE ccache)
if(CCACHE)
    add_compile_options(-fpch-preprocess)
    # Paths count from the checkout, so that every build folder and every clone shares one cache.
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

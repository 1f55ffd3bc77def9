# Compiler flags, and the compiler cache.

# Code with sanitizers takes longer to compile if it is optimised. So the checked build optimises only what tests run
# very often (see `optimise`).
set(CMAKE_CXX_FLAGS_CHECKED "-O0 -g -fno-omit-frame-pointer")
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
set(CMAKE_CXX_COMPILE_OPTIONS_PIE -fPIC)  # programs use the same precompiled headers as libraries, so they need the same flag
set(THREADS_PREFER_PTHREAD_FLAG ON)
find_package(Threads REQUIRED)
add_compile_options(-pthread -Wall -Wextra)
# Source files get paths relative to the project's folder. Otherwise a failed test might name a file in the clone that has filled the cache.
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/= -fdebug-compilation-dir=.)
add_compile_options(-Wno-missing-field-initializers -Wno-missing-braces)  # tables leave out defaults and inner braces
add_compile_options(-Wno-overloaded-virtual)                              # bases of `LoginStage` share a function name
add_compile_options(-Wno-deprecated-declarations)                         # stable_sort in Debian 12 uses a deprecated function
add_link_options(-fuse-ld=lld)

if(SORVANTA_CHECKED)
    add_compile_options(-Werror)
    # Each folder is a shared library here. So after a change in a .cpp file of src, only one small library is linked again, not the
    # test programs.
    set(BUILD_SHARED_LIBS ON)
    set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
    add_link_options(LINKER:--allow-shlib-undefined)
endif()
# Makes calls to undefined functions link errors. Otherwise, Java would fail when it loads the library. In the checked build, this also finds
# calls from a folder to a higher one. It doesn't work with the thread sanitizer, whose functions are only in programs, not in libraries.
if(NOT SORVANTA_SANITIZE MATCHES thread)
    add_link_options(LINKER:-z,defs)
endif()
if(SORVANTA_SANITIZE)
    add_compile_options(-fsanitize=${SORVANTA_SANITIZE})
    add_link_options(-fsanitize=${SORVANTA_SANITIZE})
    if(SORVANTA_SANITIZE MATCHES undefined)
        add_compile_options(-fno-sanitize-recover=undefined -fno-sanitize=vptr,function)
        # The checks for null and misaligned pointers precede every use of a member. With messages, they would be the largest part of a test
        # program. Without, such a pointer ends the program with an illegal instruction and a stack trace.
        add_compile_options(-fsanitize-trap=null,alignment)
    endif()
    if(SORVANTA_SANITIZE MATCHES address)
        # The sanitizer must be a shared library, so that Java can load it before our library.
        execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-file-name=libclang_rt.asan-${CMAKE_SYSTEM_PROCESSOR}.so
            OUTPUT_VARIABLE sanitizer_library OUTPUT_STRIP_TRAILING_WHITESPACE)
        cmake_path(GET sanitizer_library PARENT_PATH sanitizer_folder)
        add_link_options(-shared-libsan LINKER:-rpath,${sanitizer_folder})
    endif()
endif()

find_program(CCACHE ccache)
if(CCACHE)
    # For ccache, paths in the project's folder are relative, so that all build folders and clones can share one cache.
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)  # leaves out the header's absolute path
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1
        CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

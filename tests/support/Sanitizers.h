#pragma once

// What the sanitizers ask each program. Included by its main file alone.

// The leak check misreads the thread-local blocks of libraries that are loaded late, such as the graphics driver, and crashes now and then.
// Of freed memory the last 8 MB are watched, with 10 frames for each piece: long tests take a fifth more time with the usual 256 MB and 30.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:handle_sigill=1:quarantine_size_mb=8:malloc_context_size=10";
}

// Debian 13's graphics driver loses some memory whenever it is started.
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium"; }

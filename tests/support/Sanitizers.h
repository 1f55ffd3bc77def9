#pragma once

// Settings that the sanitizers ask the program for. Only a program's main file may include this file.

// Without `intercept_tls_get_addr=0`, the leak check would misread the thread-local blocks of libraries that are loaded late, such as the
// graphics driver, and crash now and then.
// The sanitizer watches the last 8 MB of freed memory, and remembers 10 stack frames for each piece. With the usual 256 MB and 30 frames,
// long tests would take a fifth more time.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:handle_sigill=1:quarantine_size_mb=8:malloc_context_size=10";
}

// Debian 13's graphics driver leaks some memory whenever it is started.
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium"; }

// The thread sanitizer would report races between threads that the Java virtual machine or the graphics driver has started for itself. The
// driver is `swrast_dri` on Debian 12 and `libgallium` on Debian 13.
extern "C" const char* __tsan_default_suppressions() { return "called_from_lib:libjvm.so\nrace:swrast_dri.so\nrace:libgallium"; }

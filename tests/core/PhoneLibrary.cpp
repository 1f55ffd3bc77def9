// The C libraries of some phones can do less than this machine's. All tests of this program use replacements that have the same limits.
#include <dlfcn.h>
#include <iconv.h>
#include <pthread.h>

#include <cstdint>
#include <ctime>
#include <string>

namespace {

template <class Function>
Function* Real(const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

}

/// Some versions of iconv know "//IGNORE" only in capital letters.
extern "C" iconv_t iconv_open(const char* to, const char* from) {
    static auto* const open = Real<iconv_t(const char*, const char*)>("iconv_open");
    const std::string target = to;
    const std::size_t suffix = target.find("//");
    return suffix == target.npos || target.substr(suffix) == "//IGNORE" ? open(to, from) : iconv_t(-1);
}

/// Older phones lack this function. There, the standard library's timed waits use the wall clock, which the player may have changed. This
/// replacement acts as if somebody had set that clock back by an hour.
extern "C" int pthread_cond_clockwait(pthread_cond_t* condition, pthread_mutex_t* mutex, clockid_t clock, const timespec* until) {
    static auto* const wait = Real<int(pthread_cond_t*, pthread_mutex_t*, clockid_t, const timespec*)>("pthread_cond_clockwait");
    const timespec later{until->tv_sec + 3600, until->tv_nsec};
    return wait(condition, mutex, clock, &later);
}

/// Some phones have a `time_t` of 32 bits, so that dates after January 2038 fail.
extern "C" std::time_t mktime(std::tm* date) {
    static auto* const make = Real<std::time_t(std::tm*)>("mktime");
    const std::time_t seconds = make(date);
    return seconds == static_cast<std::int32_t>(seconds) ? seconds : -1;
}

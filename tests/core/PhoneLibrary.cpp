// Where a phone's C library is stricter than this machine's, all tests of this program run with a phone's.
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

/// Knows "//IGNORE" in capitals only.
extern "C" iconv_t iconv_open(const char* to, const char* from) {
    static auto* const open = Real<iconv_t(const char*, const char*)>("iconv_open");
    const std::string target = to;
    const std::size_t suffix = target.find("//");
    return suffix == target.npos || target.substr(suffix) == "//IGNORE" ? open(to, from) : iconv_t(-1);
}

/// An older one hasn't got it, so that the standard library's timed waits go by the wall clock. Here somebody has set that back by an hour.
extern "C" int pthread_cond_clockwait(pthread_cond_t* condition, pthread_mutex_t* mutex, clockid_t clock, const timespec* until) {
    static auto* const wait = Real<int(pthread_cond_t*, pthread_mutex_t*, clockid_t, const timespec*)>("pthread_cond_clockwait");
    const timespec later{until->tv_sec + 3600, until->tv_nsec};
    return wait(condition, mutex, clock, &later);
}

/// Its seconds have 32 bits.
extern "C" std::time_t mktime(std::tm* date) {
    static auto* const make = Real<std::time_t(std::tm*)>("mktime");
    const std::time_t seconds = make(date);
    return seconds == static_cast<std::int32_t>(seconds) ? seconds : -1;
}

/*
 * Appends log lines to one file shared by all threads under a mutex. Lines also go to SDL's own
 * log if they are errors or the file can't take them, as before `LogToFile` has opened one.
 */
#include <SDL_log.h>
#include <SDL_platform.h>
#include <fstream>
#include <mutex>

#include "engine/Loop.h"
#include "engine/system/Developer.h"

namespace engine {
namespace {

constexpr std::streamoff kMostBytes = 32 << 20;

struct LogFile {
    std::mutex mutex;
    std::string path;
    std::ofstream stream;
};

// Never destroyed: threads log while the process ends.
LogFile& TheFile() {
    static auto& file = *new LogFile;
    return file;
}

}

void LogToFile(const std::string& path) {
    LogFile& file = TheFile();
    std::lock_guard lock(file.mutex);
    file.path = path;
    file.stream = std::ofstream(path);
}

void Log(const std::string& line, bool isError) {
    LogFile& file = TheFile();
    std::lock_guard lock(file.mutex);
    // Opening the file again empties it, so beyond 33,554,432 bytes the older lines are dropped.
    // Without an open file, `tellp` returns -1.
    if (file.stream.tellp() > kMostBytes) file.stream = std::ofstream(file.path);
    const bool written = file.stream.is_open() && file.stream << line << std::endl;
    if (isError || !written) SDL_Log("%s", line.c_str());
}

bool IsDesktop() { return std::string_view(SDL_GetPlatform()) != "Android"; }

void TellDeveloper(const std::string& line) {
    if (IsDesktop()) Log(line, /*isError*/ true);
}

}

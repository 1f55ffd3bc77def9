#pragma once
#include <chrono>
#include <cstdint>
#include <deque>
#include <fstream>
#include <string>

#include "core/trace/Trace.h"

namespace Velkor::Trace {

/// "hh:mm:ss" of a local time, with microseconds if it has a fraction.
std::string TimeOfDay(std::chrono::system_clock::time_point time);

/// A text file that keeps the last messages until it is opened.
class TextFile {
public:
    static constexpr std::uint32_t kWithTimestamps = 1;
    static constexpr std::uint32_t kOpenAtOnce = 2;  // for the listener

    TextFile(const std::string& fileName, std::uint32_t flags, Level openLevel);

    void SetFileName(const std::string& fileName) { m_fileName = fileName; }
    const std::string& GetFileName() const { return m_fileName; }
    Level GetOpenLevel() const { return m_openLevel; }

    /// Starts the file anew with what is queued. Throws `Exception`, as the next ones do, when the disk refuses.
    void Open();
    bool IsOpen() const { return m_file.is_open(); }
    void Write(const std::string& text);
    void WriteWithTimestamp(const std::string& text, std::chrono::system_clock::time_point time);

    void AddToQueue(const std::string& text);

    /// "* text *", 79 characters wide.
    static std::string MakeHeaderLine(const std::string& text);

private:
    struct Queued {
        std::string text;
        std::time_t time;
    };

    void WriteUnchecked(const std::string& text, std::chrono::system_clock::time_point time);

    std::string m_fileName;
    Level m_openLevel;
    bool m_withTimestamps;
    std::ofstream m_file;
    std::deque<Queued> m_queue;
};

}

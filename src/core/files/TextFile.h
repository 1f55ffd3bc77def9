#pragma once
#include <chrono>
#include <cstdint>
#include <deque>
#include <fstream>
#include <string>

#include "core/trace/Trace.h"

namespace Velkor::Trace {

/// Returns the local time as "hh:mm:ss", with microseconds if it has a fraction.
std::string TimeOfDay(std::chrono::system_clock::time_point time);

/// A log file. Before it is opened, it keeps the last 16 messages in memory.
class TextFile {
public:
    static constexpr std::uint32_t kWithTimestamps = 1;
    static constexpr std::uint32_t kOpenAtOnce = 2;  // only for `TextFileListener`, whose constructor then opens the file

    TextFile(const std::string& fileName, std::uint32_t flags, Level openLevel);

    void SetFileName(const std::string& fileName) { m_fileName = fileName; }
    const std::string& GetFileName() const { return m_fileName; }
    Level GetOpenLevel() const { return m_openLevel; }

    /// Overwrites the file and writes the queued messages. Throws `Exception` if the file can't be opened.
    void Open();
    bool IsOpen() const { return m_file.is_open(); }
    void Write(const std::string& text);  // throws `Exception` if this fails
    void WriteWithTimestamp(const std::string& text, std::chrono::system_clock::time_point time);

    void AddToQueue(const std::string& text);

    /// Returns "* text *", with the text cut or filled up to 75 bytes.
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

/*
 * Writes trace messages to a text file, with the time of day if wanted. Messages given to
 * AddToQueue wait in memory until Open truncates the file and writes them; Write goes straight to
 * the file, so Open must come first.
 */
#include "core/files/TextFile.h"

#include <ctime>

#include "core/trace/Exception.h"

namespace Velkor::Trace {
namespace {

constexpr std::size_t kQueueSize = 16;

void CheckNotFailed(const std::ofstream& file, std::uint32_t line, const char* operation) {
    if (file.fail()) throw Exception(line, "Velkor/src/Velkor/Trace", operation, "Check failed \"!m_file.fail()\"");
}

}

std::string TimeOfDay(std::chrono::system_clock::time_point time) {
    using namespace std::chrono;
    const auto seconds = floor<std::chrono::seconds>(time);
    const std::time_t calendar = system_clock::to_time_t(seconds);
    const auto fraction = duration_cast<microseconds>(time - seconds).count();
    std::tm local{};
    localtime_r(&calendar, &local);
    std::string text = Sprintf("%02d:%02d:%02d", local.tm_hour, local.tm_min, local.tm_sec);
    // Whole seconds get no fraction. Queued messages store only seconds, so their stamps are
    // always short.
    return fraction ? text + Sprintf(".%06d", fraction) : text;
}

TextFile::TextFile(const std::string& fileName, std::uint32_t flags, Level openLevel)
    : m_fileName(fileName), m_openLevel(openLevel), m_withTimestamps(flags & kWithTimestamps) {}

void TextFile::Open() {
    m_file.open(m_fileName, std::ios::trunc);
    CheckNotFailed(m_file, 123, "Open");
    m_file << std::string(79, '=') << "\n\n";
    if (m_queue.size() == kQueueSize) m_file << "\n(messages more than " << kQueueSize << " are ignored)\n\n";
    for (const Queued& queued : m_queue) WriteUnchecked(queued.text, std::chrono::system_clock::from_time_t(queued.time));
    m_queue.clear();
    m_file.flush();
}

void TextFile::Write(const std::string& text) {
    WriteUnchecked(text, std::chrono::system_clock::now());
    // Flushing before the check lets write errors show at once, and hands each message to the
    // system before a possible crash.
    m_file.flush();
    CheckNotFailed(m_file, 170, "Write");
}

void TextFile::WriteUnchecked(const std::string& text, std::chrono::system_clock::time_point time) {
    if (m_withTimestamps)
        WriteWithTimestamp(text, time);
    else
        m_file << text << '\n';
}

// All lines of a message share one stamp. Empty lines get none, and an empty text writes nothing.
void TextFile::WriteWithTimestamp(const std::string& text, std::chrono::system_clock::time_point time) {
    const std::string stamp = "[" + TimeOfDay(time) + "] ";
    for (std::size_t start = 0; start < text.size();) {
        const std::size_t end = std::min(text.find('\n', start), text.size());
        if (end > start) m_file << stamp << text.substr(start, end - start) << '\n';
        if (end < text.size()) m_file << '\n';
        start = end + 1;
    }
}

void TextFile::AddToQueue(const std::string& text) {
    // The oldest message gives way: the 17th pushes out the first.
    if (m_queue.size() == kQueueSize) m_queue.pop_front();
    m_queue.push_back({text, std::time(nullptr)});
}

// Pads or cuts the text to 75 characters, so the line is always 79 wide, like the row of '=' in
// Open.
std::string TextFile::MakeHeaderLine(const std::string& text) { return Sprintf("* %-75.75s *", text); }

}

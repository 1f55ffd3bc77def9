/*
 * Wraps the standard file streams so that failures become exceptions, and offers two functions on
 * plain descriptors that return false instead. Open checks the mode, stores the name for error
 * messages and creates the stream; the other stream methods need that stream. Failures end either
 * in File::Fail, which also traces the file name, or in `ThrowCheck`, which only throws. A stream
 * that has failed stays failed, so later operations on it throw as well, except that ReadLine
 * clears the failure caused by the end of the file.
 */
#include "core/files/File.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "core/text/Unicode.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor {
namespace {

constexpr char kSource[] = "Velkor/src/Velkor/File";

// A value outside the enum gives an empty mode, which `CheckMode` then rejects in either
// direction.
std::ios::openmode StreamMode(File::Mode mode) {
    switch (mode) {
        case File::Mode::ReadText:
            return std::ios::in;
        case File::Mode::ReadBinary:
            return std::ios::in | std::ios::binary;
        case File::Mode::WriteText:
            return std::ios::out;
        case File::Mode::WriteBinary:
            return std::ios::out | std::ios::binary;
        case File::Mode::AppendText:
            return std::ios::out | std::ios::app;
    }
    return {};
}

// Runs first in both Open methods, so a wrong mode throws before a file is created or truncated.
void CheckMode(File::Mode mode, std::ios::openmode direction) {
    if (!(StreamMode(mode) & direction)) throw Exception(__LINE__, kSource, "Open", "Not reached");
}

void ThrowCheck(const char* function) { throw Exception(__LINE__, kSource, function, "Check failed \"!m_file.fail()\""); }

// `write` may accept only a part. If it takes 4 of 10 bytes, the loop goes on with the other 6. A
// result of 0 counts as a failure, as it could otherwise repeat forever.
bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

}

bool ReplaceFile(const std::string& path, std::string_view bytes, bool waitForDisk) {
    // Two threads that write the same file need two temporary ones.
    static std::atomic<unsigned> counter{0};
    // The temporary file lies in the same folder, because `rename` can't move a file to another
    // file system. The process number keeps two processes apart, as the counter does for threads.
    const std::string temporary = path + ".new" + std::to_string(::getpid()) + '-' + std::to_string(counter++);
    const int file = ::open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return false;
    // The bytes must reach the disk before the rename; otherwise the new name could refer to data
    // that was never stored.
    bool done = WriteAll(file, bytes) && (!waitForDisk || ::fsync(file) == 0);
    // `close` stands first so that it runs even if writing failed.
    done = ::close(file) == 0 && done;
    done = done && std::rename(temporary.c_str(), path.c_str()) == 0;
    if (!done) std::remove(temporary.c_str());
    return done;
}

bool ReadWholeFile(const std::string& path, std::string& bytes) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    // Stays zero if `fstat` fails. The size is only a first guess: the loop below also reads files
    // that report a size of 0.
    struct stat about{};
    ::fstat(file, &about);
    // The buffer is one byte larger than the file, so that the second read can report the end. The file may grow in the meantime.
    std::string read(static_cast<std::size_t>(about.st_size) + 1, 0);
    std::size_t filled = 0;
    ssize_t count = 0;
    // For a file of 5 bytes the buffer has 6: the first read typically returns 5, the next one 0,
    // which ends the loop. An interrupted read is repeated.
    while ((count = ::read(file, &read[filled], read.size() - filled)) > 0 || (count < 0 && errno == EINTR)) {
        filled += static_cast<std::size_t>(std::max<ssize_t>(count, 0));
        // A full buffer must grow before the next read, since a read of 0 bytes would return 0 and
        // look like the end of the file.
        if (filled == read.size()) read.resize(2 * filled);
    }
    ::close(file);
    if (count < 0) return false;
    read.resize(filled);
    bytes = std::move(read);
    return true;
}

// For a failed Open of a name without a folder, the current directory is traced too, because it
// decides which file was meant.
void File::Fail(const char* function) const {
    const std::string name = NarrowString(m_fileName);
    {
        std::lock_guard lock(Trace::GetMutex());
        Trace::WriteWarning("FAIL: %s", function);
        if (function == std::string_view("Open") && name.find('/') == name.npos)
            Trace::WriteVerbose("  fileName: %s, currentDir: %s", name, FileSystem::BasicPath::CurrentDirectory());
        else
            Trace::WriteVerbose("  fileName: %s", name);
    }
    throw Exception(__LINE__, kSource, function, "Function failed");
}

OutputFile::OutputFile(const std::string& path, Mode mode) { Open(path, mode); }
OutputFile::OutputFile(const std::wstring& path, Mode mode) { Open(NarrowString(path), mode); }
// Defined here because the header only declares the stream types, and `unique_ptr` needs the
// complete type to delete one. Errors while the destructor writes the rest of the buffer go
// unreported; call Close to learn of them.
OutputFile::~OutputFile() = default;

void OutputFile::Open(const std::string& path, Mode mode) {
    CheckMode(mode, std::ios::out);
    // Set before the stream is opened, since Fail reports this name.
    m_fileName = WidenString(path);
    m_file = std::make_unique<std::ofstream>(path, StreamMode(mode));
    if (m_file->fail()) Fail("Open");
}

void OutputFile::Check(const char* function) const {
    if (m_file->fail()) ThrowCheck(function);
}

// The data may stay in the stream's buffer, so a full disk may show only at Flush or Close.
void OutputFile::Write(const void* data, std::size_t size) {
    m_file->write(static_cast<const char*>(data), static_cast<std::streamsize>(size));
    if (m_file->fail()) Fail("Write");
}

void OutputFile::WriteText(const std::string& text) {
    *m_file << text;
    Check("WriteText");
}

void OutputFile::WriteLine(const std::string& text) {
    *m_file << text << '\n';
    Check("WriteLine");
}

void OutputFile::SeekForward(std::size_t count) {
    m_file->seekp(static_cast<std::streamoff>(count), std::ios::cur);
    Check("SeekForward");
}

std::size_t OutputFile::Tell() {
    const std::streamoff position = m_file->tellp();
    Check("Tell");
    return static_cast<std::size_t>(position);
}

void OutputFile::Flush() {
    m_file->flush();
    Check("Flush");
}

void OutputFile::Close() {
    m_file->close();
    if (m_file->fail()) Fail("Close");
}

InputFile::InputFile(const std::string& path, Mode mode) { Open(path, mode); }
InputFile::InputFile(const std::wstring& path, Mode mode) { Open(NarrowString(path), mode); }
InputFile::~InputFile() = default;

void InputFile::Open(const std::string& path, Mode mode) {
    CheckMode(mode, std::ios::in);
    m_fileName = WidenString(path);
    m_file = std::make_unique<std::ifstream>(path, StreamMode(mode));
    if (m_file->fail()) Fail("Open");
}

void InputFile::Check(const char* function) const {
    if (m_file->fail()) ThrowCheck(function);
}

// Exactly `size` bytes must be available; a shorter rest of the file throws.
void InputFile::Read(void* buffer, std::size_t size) {
    m_file->read(static_cast<char*>(buffer), static_cast<std::streamsize>(size));
    if (m_file->fail()) Fail("Read");
}

// For "a\nb" the calls return "a" and "b", and IsAtEnd is then true. For "a\n" a further call
// returns an empty line before the end shows.
std::string InputFile::ReadLine(char delimiter) {
    std::string line;
    std::getline(*m_file, line, delimiter);
    if (!m_file->fail()) return line;
    if (!m_file->eof()) Fail("ReadLine");
    // Keeps only the end flag, so that IsAtEnd stays true and the stream no longer counts as
    // failed.
    m_file->clear(std::ios::eofbit);
    return {};
}

bool InputFile::IsAtEnd() const { return m_file->eof(); }

void InputFile::SeekForward(std::size_t count) {
    m_file->seekg(static_cast<std::streamoff>(count), std::ios::cur);
    Check("SeekForward");
}

std::size_t InputFile::Tell() {
    const std::streamoff position = m_file->tellg();
    Check("Tell");
    return static_cast<std::size_t>(position);
}

void InputFile::Close() {
    m_file->close();
    if (m_file->fail()) Fail("Close");
}

namespace FileSystem {

std::string BasicPath::AppendExtension(const std::string& extension) const {
    return m_path + (extension.starts_with('.') ? "" : ".") + extension;
}

// Uses the overload that doesn't throw, so that Fail can still report the original error.
std::string BasicPath::CurrentDirectory() {
    std::error_code ignored;
    return std::filesystem::current_path(ignored).string();
}

}
}

#pragma once
#include <cstddef>
#include <iosfwd>
#include <memory>
#include <string>
#include <string_view>

namespace Velkor {

/// Writes a temporary file and renames it to `path`. So the file always has either its old contents or the new ones, even after a crash.
/// Without `waitForDisk` this is much quicker, but a power cut soon afterwards may leave an empty file.
bool ReplaceFile(const std::string& path, std::string_view bytes, bool waitForDisk = true);
/// Returns false and leaves `bytes` unchanged if the file can't be read.
bool ReadWholeFile(const std::string& path, std::string& bytes);

/// Base class of `OutputFile` and `InputFile`. Every failure throws an `Exception`, except in their destructors.
class File {
public:
    /// The numbers are sums of flags: 1 means read, 2 write, 4 text, 8 binary and 16 append.
    enum class Mode { ReadText = 5, ReadBinary = 9, WriteText = 6, WriteBinary = 10, AppendText = 22 };

    virtual ~File() = default;

protected:
    [[noreturn]] void Fail(const char* function) const;

    std::wstring m_fileName;
};

class OutputFile : public File {
public:
    OutputFile(const std::string& path, Mode mode);
    OutputFile(const std::wstring& path, Mode mode);
    ~OutputFile() override;

    void Open(const std::string& path, Mode mode);  // truncates the file, unless `mode` appends
    void Write(const void* data, std::size_t size);
    void WriteText(const std::string& text);
    void WriteLine(const std::string& text);
    void SeekForward(std::size_t count);
    std::size_t Tell();
    void Flush();
    void Close();

private:
    void Check(const char* function) const;

    std::unique_ptr<std::ofstream> m_file;
};

class InputFile : public File {
public:
    InputFile(const std::string& path, Mode mode);
    InputFile(const std::wstring& path, Mode mode);
    ~InputFile() override;

    void Open(const std::string& path, Mode mode);
    void Read(void* buffer, std::size_t size);
    std::string ReadLine(char delimiter = '\n');  // without the delimiter; empty at the end of the file
    bool IsAtEnd() const;                         // true once a read has tried to go beyond the end
    void SeekForward(std::size_t count);
    std::size_t Tell();
    void Close();

private:
    void Check(const char* function) const;

    std::unique_ptr<std::ifstream> m_file;
};

namespace FileSystem {

class BasicPath {
public:
    BasicPath(std::string path) : m_path(std::move(path)) {}

    std::string AppendExtension(const std::string& extension) const;  // accepts "ini" and ".ini"
    static std::string CurrentDirectory();

private:
    std::string m_path;
};

}
}

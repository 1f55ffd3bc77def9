#pragma once
#include <cstdint>
#include <exception>
#include <string>

namespace Velkor {

/// The error that most functions of `src/core` and `src/net` throw: where it was raised, by which operation, and why. `file` and `line`
/// are only labels for the log: the file isn't a path in this repository, and some callers pass a fixed number instead of their line.
class Exception : public std::exception {
public:
    Exception(std::uint32_t line, std::string file, std::string function, std::string text);

    /// "File: ..., Line: ..., What: ..."
    const char* what() const noexcept override { return m_what.c_str(); }

    std::uint32_t GetLine() const { return m_line; }
    const std::string& GetFile() const { return m_file; }
    const std::string& GetFunction() const { return m_function; }
    const std::string& GetText() const { return m_text; }

    /// A function that is called for every new exception, on the thread that throws it. `SetCreateHook` returns the previous one.
    using CreateHook = void (*)(const Exception&);
    static CreateHook SetCreateHook(CreateHook hook);

private:
    std::uint32_t m_line;
    std::string m_file;
    std::string m_function;
    std::string m_text;
    std::string m_what;
};

}

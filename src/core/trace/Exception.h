#pragma once
#include <cstdint>
#include <exception>
#include <string>

namespace Velkor {

/// The library's error: where it was raised, by which operation, and why.
class Exception : public std::exception {
public:
    Exception(std::uint32_t line, std::string file, std::string function, std::string text);

    /// "File: ..., Line: ..., What: ..."
    const char* what() const noexcept override { return m_what.c_str(); }

    std::uint32_t GetLine() const { return m_line; }
    const std::string& GetFile() const { return m_file; }
    const std::string& GetFunction() const { return m_function; }
    const std::string& GetText() const { return m_text; }

    /// Called for every exception that is made, on its thread. Returns the hook before.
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

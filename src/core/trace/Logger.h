#pragma once
#include <string>

#include "core/guarded/InterlockedPtr.h"

namespace Velkor {

class LoggerImpl;

/// Writes lines with a time stamp to a log file. Loggers with the same name share a file. Until one of them opens it, lines are dropped.
class Logger {
public:
    Logger();
    explicit Logger(const std::string& name) : Logger() { OpenFile(name); }
    Logger(const Logger&) = delete;
    Logger& operator=(const Logger&) = delete;
    ~Logger();

    /// "name.txt" becomes "name_YYMMDD-hhmmss.txt", and "name" becomes "name_YYMMDD-hhmmss.log". Throws `Exception` if the file can't be
    /// opened.
    void OpenFile(const std::string& name);
    /// Joins the loggers of that name, without opening the file.
    void Link(const std::string& name);
    /// Check this before you build a long line, which might be dropped.
    bool IsOpened() const { return m_impl.Share() != nullptr; }
    void Write(const std::string& text);

private:
    friend class LoggerManager;

    InterlockedSharedPtr<LoggerImpl> m_impl;  // null if the file isn't open
};

}

#pragma once
#include <string>

#include "core/guarded/InterlockedPtr.h"

namespace Velkor {

class LoggerImpl;

/// Writes time-stamped lines into a file of its name, which it shares with all loggers of that name.
/// Until one of them opens the file, all drop what they are given.
class Logger {
public:
    Logger();
    explicit Logger(const std::string& name) : Logger() { OpenFile(name); }
    Logger(const Logger&) = delete;
    Logger& operator=(const Logger&) = delete;
    ~Logger();

    /// "name.txt" becomes "name_YYMMDD-hhmmss.txt"; without an extension it gets ".log". Throws `Exception`.
    void OpenFile(const std::string& name);
    /// Writes to the file of that name as soon as it is open.
    void Link(const std::string& name);
    bool IsOpened() const { return m_impl.Share() != nullptr; }  // saves making lines that nobody reads
    void Write(const std::string& text);

private:
    friend class LoggerManager;

    InterlockedSharedPtr<LoggerImpl> m_impl;  // null: not open
};

}

/*
 * Writes lines to log files that are shared by name. `LoggerManager` maps each logger to a name
 * and each name to its file, and sets the pointer that `Logger::Write` uses, so writing needs no
 * lookup. The manager's mutex guards both maps, and each file has its own mutex for its lines.
 * Once the manager is gone, opening and linking do nothing.
 */
#include "core/trace/Logger.h"

#include <chrono>
#include <unordered_map>

#include "core/Singleton.h"
#include "core/files/File.h"
#include "core/files/TextFile.h"
#include "core/text/Format.h"
#include "core/threads/Mutex.h"
#include "core/time/DateTime.h"
#include "core/trace/ExceptionCatcher.h"

namespace Velkor {
namespace {

std::string MakeFileName(const std::string& name) {
    // Without a dot, `rfind` gives npos, which `min` turns into the size: "net" isn't cut and gets
    // ".log", while "net.txt" is cut at 3 and keeps ".txt".
    const std::size_t dot = std::min(name.rfind('.'), name.size());
    const std::string extension = dot < name.size() ? name.substr(dot) : ".log";
    return name.substr(0, dot) + DateTime::Now().Format("_%y%m%d-%H%M%S") + extension;
}

}

/// One open file.
class LoggerImpl {
public:
    explicit LoggerImpl(const std::string& name) : m_file(MakeFileName(name), File::Mode::WriteText) {}

    void Write(const std::string& text) {
        Mutex::UniqueLock lock(m_mutex);
        m_file.WriteLine(Sprintf("[%s] %s", Trace::TimeOfDay(std::chrono::system_clock::now()), text));
        m_file.Flush();
    }

private:
    OutputFile m_file;
    Mutex m_mutex;
};

/// Knows which logger belongs to which name, and the open files.
class LoggerManager {
public:
    /// Null at the end of the process.
    static LoggerManager* Instance() { return Singleton<LoggerManager, 2147483648>::Instance(); }

    void Register(Logger& logger) {
        Mutex::UniqueLock lock(m_mutex);
        m_names.try_emplace(&logger);
    }
    void Unregister(Logger& logger) {
        Mutex::UniqueLock lock(m_mutex);
        // Must happen before the logger is gone, because `OpenLogger` writes through these
        // pointers.
        m_names.erase(&logger);
    }

    void OpenLogger(Logger& logger, const std::string& name) {
        Mutex::UniqueLock lock(m_mutex);
        std::shared_ptr<LoggerImpl>& file = m_files[name];
        // If this throws, the name keeps a null file, which counts as not open, so a later call
        // tries again. The logger keeps its previous name and file.
        if (!file) file = std::make_shared<LoggerImpl>(name);
        m_names[&logger] = name;
        // Also reaches the loggers that were linked to this name before the file was open.
        for (const auto& [other, otherName] : m_names) {
            if (otherName == name) other->m_impl = file;
        }
    }
    void LinkLogger(Logger& logger, const std::string& name) {
        Mutex::UniqueLock lock(m_mutex);
        m_names[&logger] = name;
        const auto file = m_files.find(name);
        // A logger that moves to a name without a file gives up its old file, too, and drops lines
        // until the new one is opened.
        logger.m_impl = file == m_files.end() ? nullptr : file->second;
    }

private:
    Mutex m_mutex;
    std::unordered_map<Logger*, std::string> m_names;  // names by logger; empty if not linked yet
    // Entries stay until the manager is destroyed, so opening a name again continues the same
    // file.
    std::unordered_map<std::string, std::shared_ptr<LoggerImpl>> m_files;
};

Logger::Logger() {
    if (LoggerManager* manager = LoggerManager::Instance()) manager->Register(*this);
}

Logger::~Logger() {
    if (LoggerManager* manager = LoggerManager::Instance()) manager->Unregister(*this);
}

void Logger::OpenFile(const std::string& name) {
    if (LoggerManager* manager = LoggerManager::Instance()) manager->OpenLogger(*this, name);
}

void Logger::Link(const std::string& name) {
    if (LoggerManager* manager = LoggerManager::Instance()) manager->LinkLogger(*this, name);
}

void Logger::Write(const std::string& text) {
    // A failure, for example because the disk is full, is traced, but mustn't affect the caller.
    if (const std::shared_ptr<LoggerImpl> impl = m_impl) ExceptionCatcher(&LoggerImpl::Write, impl, text);
}

}

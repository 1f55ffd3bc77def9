#include "engine/system/LateWrites.h"

#include "core/trace/Trace.h"
#include "engine/system/Backend.h"
#include "engine/system/Chore.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

/// Writes one file. If new bytes for it arrive meanwhile, writes the newest of them next, so that two threads never write the same file.
class Writing final : public Chore {
public:
    Writing(std::string path, std::string bytes) : m_path(std::move(path)), m_next(std::move(bytes)) {}

    /// Takes new bytes to write. Returns false and leaves `bytes` unchanged if the thread has finished with this file.
    bool Take(std::string& bytes) {
        const std::lock_guard lock(m_mutex);
        if (!m_hasEnded) m_next = std::move(bytes);
        return !m_hasEnded;
    }
    bool HasFailed() const { return m_hasFailed; }

private:
    void Work() override {
        while (const auto bytes = Next()) {
            m_hasFailed = !Files::Write(m_path, *bytes);
            if (m_hasFailed) Velkor::Trace::WriteWarning("LateWrites - %s can't be written", m_path);
        }
    }

    std::optional<std::string> Next() {
        const std::lock_guard lock(m_mutex);
        m_hasEnded = !m_next;
        return std::exchange(m_next, std::nullopt);
    }

    const std::string m_path;
    std::mutex m_mutex;
    std::optional<std::string> m_next;
    bool m_hasEnded = false;
    std::atomic<bool> m_hasFailed{false};
};

// The last write of each file, by path. Never destroyed, because settings may be saved while the process ends.
auto& Writings() {
    static auto& writings = *new std::map<std::string, std::shared_ptr<Writing>>;
    return writings;
}

}

void LateWrites::Start(const std::string& path, std::string bytes) {
    if (Writings().empty()) {
        AtShutDown([] {
            FinishAll();
            Writings().clear();
        });
    }
    std::shared_ptr<Writing>& last = Writings()[path];
    if (last && last->Take(bytes)) return;
    last = std::make_shared<Writing>(path, std::move(bytes));
    last->Start();
}

bool LateWrites::Finish(const std::string& path) {
    if (const auto found = Writings().find(path); found != Writings().end()) found->second->Finish();
    return !HasFailed(path);
}

void LateWrites::FinishAll() {
    for (const auto& [path, writing] : Writings()) writing->Finish();
}

bool LateWrites::HasFailed(const std::string& path) {
    const auto found = Writings().find(path);
    return found != Writings().end() && found->second->HasFailed();
}

}

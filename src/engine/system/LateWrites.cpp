#include "engine/system/LateWrites.h"

#include "core/trace/Trace.h"
#include "engine/system/Backend.h"
#include "engine/system/Chore.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

class Writing final : public Chore {
public:
    Writing(std::string path, std::string bytes, std::shared_ptr<Writing> before)
        : m_path(std::move(path)), m_bytes(std::move(bytes)), m_before(std::move(before)) {
        if (m_before) m_before->m_isOutdated = true;
    }
    bool HasFailed() const { return m_hasFailed; }

private:
    void Work() override {
        if (const auto before = std::move(m_before)) before->Finish();
        if (m_isOutdated) return;
        m_hasFailed = !Files::Write(m_path, std::exchange(m_bytes, {}));
        if (m_hasFailed) Velkor::Trace::WriteWarning("LateWrites - %s can't be written", m_path);
    }

    std::string m_path, m_bytes;
    std::shared_ptr<Writing> m_before;
    std::atomic<bool> m_isOutdated{false}, m_hasFailed{false};
};

// The last one of each path. Never destroyed: stores save themselves while the process ends.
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
    last = std::make_shared<Writing>(path, std::move(bytes), last);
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

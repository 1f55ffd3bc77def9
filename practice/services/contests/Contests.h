#pragma once
#include <list>

#include "practice/services/contests/Contest.h"

namespace practice {

/// A module that informs clients about the contests, and is notified of what happens in them.
class ContestWatcher {
public:
    virtual void OnScored(const Contest& contest, Player& player) = 0;
    virtual void OnBegun(const Contest&) {}
    virtual void OnMultipleChanged(const Contest&) {}
    virtual void OnEnded(const Contest& contest) = 0;

protected:
    ~ContestWatcher() = default;
};

/// All contests of the platform. It counts the rounds, begins and ends the contests, and gives the awards.
class Contests : public Module {
public:
    explicit Contests(Hub& hub);

    void Watch(ContestWatcher& watcher) { m_watchers.push_back(&watcher); }
    const std::list<Contest>& All() const { return m_contests; }
    const Contest* Find(std::uint32_t id) const;  // null if there is none
    bool RunIn(const Room& room) const;
    void EndIn(const std::string& theme);  // ends the running contests of this room early

    void OnRound(const Round& round) override;

private:
    void Add(const ContestPlan& plan, std::uint32_t themeId);
    void End(Contest& contest);
    void Tell(void (ContestWatcher::*tell)(const Contest&), const Contest& contest) const;

    std::list<Contest> m_contests;
    std::vector<ContestWatcher*> m_watchers;
};

}

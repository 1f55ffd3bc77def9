#pragma once
#include <list>

#include "practice/services/contests/Contest.h"

namespace practice {

/// A protocol that tells clients of the contests.
class ContestWatcher {
public:
    virtual void OnScored(const Contest& contest, Player& player) = 0;
    virtual void OnBegun(const Contest&) {}
    virtual void OnMultipleChanged(const Contest&) {}
    virtual void OnEnded(const Contest& contest) = 0;

protected:
    ~ContestWatcher() = default;
};

/// The world's contests: counts the rounds, keeps the dates, gives the awards.
class Contests : public Module {
public:
    explicit Contests(Hub& hub);

    void Watch(ContestWatcher& watcher) { m_watchers.push_back(&watcher); }
    const std::list<Contest>& All() const { return m_contests; }
    const Contest* Find(std::uint32_t id) const;  // null: none
    bool RunIn(const Room& room) const;
    void EndIn(const std::string& theme);  // those that run there, before their time

    void OnRound(const Round& round) override;

private:
    void Add(const ContestPlan& plan, std::uint32_t themeId);
    void End(Contest& contest);
    void Tell(void (ContestWatcher::*tell)(const Contest&), const Contest& contest) const;

    std::list<Contest> m_contests;
    std::vector<ContestWatcher*> m_watchers;
};

}

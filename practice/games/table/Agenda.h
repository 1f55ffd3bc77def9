#pragma once
#include "practice/wire/Loop.h"

namespace practice {

/// The work that its owner has planned for later, with a timer for each entry. If the agenda is destroyed, nothing of it runs any more.
/// Delays are in milliseconds.
class Agenda {
public:
    using Entry = std::uint64_t;  // 0 means none

    explicit Agenda(Loop& loop) : m_loop(loop) {}
    Agenda(const Agenda&) = delete;
    Agenda& operator=(const Agenda&) = delete;
    ~Agenda() { Clear(); }

    Entry After(std::uint64_t delay, Loop::Work work);
    void Postpone(Entry entry, std::uint64_t delay);
    void Cancel(Entry entry);
    void Clear();

    bool RunNext();  // runs the entry that is due first, without waiting for its time; false if there is none

private:
    struct Planned {
        std::uint64_t due;
        Loop::Timer timer;
        Loop::Work work;
    };

    void Arm(Entry entry, Planned& planned);
    void Run(Entry entry);

    Loop& m_loop;
    std::map<Entry, Planned> m_planned;
    Entry m_last = 0;
};

}

#pragma once
#include "practice/wire/Loop.h"

namespace practice {

/// What one owner is going to do, and when. Its timers end with it.
class Agenda {
public:
    using Entry = std::uint64_t;  // 0: none

    explicit Agenda(Loop& loop) : m_loop(loop) {}
    Agenda(const Agenda&) = delete;
    Agenda& operator=(const Agenda&) = delete;
    ~Agenda() { Clear(); }

    Entry After(std::uint64_t delay, Loop::Work work);
    void Postpone(Entry entry, std::uint64_t delay);
    void Cancel(Entry entry);
    void Clear();

    bool RunNext();  // now, whenever it is due; false: there is nothing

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

#pragma once
#include "core/guarded/ConcurrentSequence.h"

namespace Pv2 {

/// Lines that wait for the screen. Of too many the oldest go. Any thread.
template <class Line>
class ChatLines : public Velkor::ConcurrentDeque<Line> {
public:
    static constexpr std::size_t kMost = 30;

    void Add(Line line) {
        this->Change([&] {
            if (this->m_sequence.size() >= kMost) this->m_sequence.pop_front();
            this->m_sequence.push_back(std::move(line));
        });
    }
};

}

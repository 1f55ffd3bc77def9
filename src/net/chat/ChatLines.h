#pragma once
#include "core/guarded/ConcurrentSequence.h"

namespace Pv2 {

/// Chat lines that wait for the screen. If there are too many, the oldest are dropped. Any thread may call it.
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

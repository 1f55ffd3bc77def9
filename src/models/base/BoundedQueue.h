#pragma once
#include <cstdint>

#include "core/guarded/ConcurrentSequence.h"

namespace Pv2 {

/// A thread-safe queue of limited size. If it is full, a new entry replaces the oldest.
template <class T>
class BoundedQueue : Velkor::ConcurrentDeque<T> {
    using Base = Velkor::ConcurrentDeque<T>;

public:
    static constexpr std::size_t kUnbounded = SIZE_MAX;

    explicit BoundedQueue(std::size_t capacity) : m_capacity(capacity) {}

    void PushBack(T element) {
        this->Change([&] {
            if (this->m_sequence.size() >= m_capacity) this->m_sequence.pop_front();
            this->m_sequence.push_back(std::move(element));
        });
    }
    using Base::Clear, Base::IsEmpty, Base::Size, Base::TryPopFront;

private:
    const std::size_t m_capacity;
};

}

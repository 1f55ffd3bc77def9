#pragma once
#include <cstddef>
#include <memory>
#include <utility>
#include <vector>

namespace Velkor {

/// An immutable array. Copies share its elements.
template <class T>
class ConstSharedArray {
public:
    using value_type = T;

    ConstSharedArray() = default;
    explicit ConstSharedArray(std::vector<T> elements) : m_elements(std::make_shared<const std::vector<T>>(std::move(elements))) {}

    std::size_t size() const { return m_elements ? m_elements->size() : 0; }
    bool empty() const { return size() == 0; }
    const T* begin() const { return m_elements ? m_elements->data() : nullptr; }
    const T* end() const { return begin() + size(); }
    const T& operator[](std::size_t index) const { return (*m_elements)[index]; }

private:
    std::shared_ptr<const std::vector<T>> m_elements;
};

/// Another name for ConstSharedArray, used for the results of functions.
template <class T>
using ConstEnumerator = ConstSharedArray<T>;

}

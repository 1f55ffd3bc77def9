#pragma once
#include <memory>

namespace Velkor {

/// A member by which callbacks know whether their owner still lives. Declare it last, so that it goes first.
class Alive {
public:
    using Watch = std::weak_ptr<const void>;

    Alive() : m_token(std::make_shared<char>()) {}
    // A copied or moved owner is another one: what watches the first doesn't watch the second.
    Alive(const Alive&) : Alive() {}
    Alive& operator=(const Alive&) { return *this; }

    /// Expired as soon as the owner is gone.
    operator Watch() const { return m_token; }
    Watch GetWatch() const { return m_token; }

private:
    std::shared_ptr<const char> m_token;
};

}

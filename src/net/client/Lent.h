#pragma once
#include <algorithm>
#include <condition_variable>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace Pv2 {

/// Functions and objects of others that our threads use, each under a key.
/// Once TakeBack has returned, its owner may go: nobody uses it any more. It waits for uses in progress, but not for one that it is
/// called from; the caller must hold no lock that such a use may want.
template <class Key, class T>
class Lent {
public:
    /// False: the key is taken.
    bool Add(const Key& key, T item) {
        std::lock_guard lock(m_mutex);
        return m_items.try_emplace(key, std::make_shared<T>(std::move(item))).second;
    }
    /// Takes back what was lent under the key before; true if there was something.
    bool Replace(const Key& key, T item) {
        auto old = std::make_shared<T>(std::move(item));
        std::unique_lock lock(m_mutex);
        old.swap(m_items[key]);
        WaitForUses(lock, &key);
        lock.unlock();  // what was lent may call anything when it goes
        return old != nullptr;
    }
    void TakeBack(const Key& key) {
        std::unique_lock lock(m_mutex);
        const auto old = m_items.extract(key);
        WaitForUses(lock, &key);
        lock.unlock();
    }
    void TakeBackAll() {
        std::map<Key, std::shared_ptr<T>> old;
        std::unique_lock lock(m_mutex);
        m_items.swap(old);
        WaitForUses(lock, nullptr);
        lock.unlock();
    }

    std::vector<Key> Keys() const {
        std::lock_guard lock(m_mutex);
        std::vector<Key> keys;
        for (const auto& [key, item] : m_items) keys.push_back(key);
        return keys;
    }

    /// Calls `use` with the item, if there is one.
    template <class F>
    bool Use(const Key& key, F&& use) {
        std::unique_lock lock(m_mutex);
        const auto found = m_items.find(key);
        if (found == m_items.end()) return false;
        const InUse inUse(*this, key, found->second);
        lock.unlock();
        use(*inUse.item);
        return true;
    }

private:
    struct Entry {
        Key key;
        const T* item;
        std::thread::id thread;
        bool waits = false;  // its thread waits here itself: two that wait for each other must not hang
    };

    struct InUse {
        InUse(Lent& lent, const Key& key, std::shared_ptr<T> used)
            : lent(lent),
              item(std::move(used)),
              at(lent.m_uses.insert(lent.m_uses.end(), Entry{key, item.get(), std::this_thread::get_id()})) {}
        ~InUse() {
            item.reset();  // may be the last reference: what it holds goes before the use counts as over
            std::lock_guard lock(lent.m_mutex);
            lent.m_uses.erase(at);
            lent.m_ended.notify_all();
        }
        InUse(const InUse&) = delete;
        InUse& operator=(const InUse&) = delete;

        Lent& lent;
        std::shared_ptr<T> item;
        typename std::list<Entry>::iterator at;
    };

    /// Until nobody uses what was taken back under the key, or under any.
    void WaitForUses(std::unique_lock<std::mutex>& lock, const Key* key) {
        const bool inUse = MarkOwn(true);  // only then can the other one be waiting for this thread
        m_ended.wait(lock, [&] {
            return std::none_of(m_uses.begin(), m_uses.end(),
                                [&](const Entry& use) { return !(inUse && use.waits) && (!key || use.key == *key) && IsTakenBack(use); });
        });
        MarkOwn(false);
    }
    bool IsTakenBack(const Entry& use) const {
        const auto found = m_items.find(use.key);
        return found == m_items.end() || found->second.get() != use.item;
    }
    bool MarkOwn(bool waits) {
        bool any = false;
        for (Entry& use : m_uses) {
            if (use.thread != std::this_thread::get_id()) continue;
            use.waits = waits;
            any = true;
        }
        if (any && waits) m_ended.notify_all();
        return any;
    }

    mutable std::mutex m_mutex;
    std::condition_variable m_ended;
    std::map<Key, std::shared_ptr<T>> m_items;
    std::list<Entry> m_uses;
};

/// One object of someone else.
template <class T>
class LentObject {
public:
    explicit LentObject(T* object) {
        if (object) m_lent.Add(0, object);
    }
    void TakeBack() { m_lent.TakeBack(0); }

    /// `Use(&Callbacks::OnJoined)`, or a function that takes a T&. False: it was taken back.
    template <class F>
    bool Use(F&& use) {
        return m_lent.Use(0, [&](T* object) { std::invoke(use, *object); });
    }

private:
    Lent<int, T*> m_lent;
};

}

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

/// Functions and objects that belong to somebody else and that our threads use. Each has a key.
/// The owner calls TakeBack before destroying an item: afterwards no thread uses it. TakeBack waits for uses in progress, except for those
/// that can't end before it returns, such as a use that calls TakeBack itself. The caller must not hold a lock that a use may need.
template <class Key, class T>
class Lent {
public:
    /// Returns false if the key is in use.
    bool Add(const Key& key, T item) {
        std::lock_guard lock(m_mutex);
        return m_items.try_emplace(key, std::make_shared<T>(std::move(item))).second;
    }
    /// Takes back the item that the key had before, and returns true if there was one.
    bool Replace(const Key& key, T item) {
        auto old = std::make_shared<T>(std::move(item));
        std::unique_lock lock(m_mutex);
        old.swap(m_items[key]);
        WaitForUses(lock, &key);
        lock.unlock();  // before `old` is destroyed, since its destructor may call anything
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

    /// Calls `use` with the item. Returns false if there is none.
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
        /// True if the thread that uses the item is itself waiting for uses to end. Two such threads must not wait for each other.
        bool waits = false;
    };

    struct InUse {
        InUse(Lent& lent, const Key& key, std::shared_ptr<T> used)
            : lent(lent),
              item(std::move(used)),
              at(lent.m_uses.insert(lent.m_uses.end(), Entry{key, item.get(), std::this_thread::get_id()})) {}
        ~InUse() {
            item.reset();  // if this destroys the item, it must happen before the use counts as over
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

    /// Waits until no thread uses an item that was taken back under the key, or under any key if it is null.
    void WaitForUses(std::unique_lock<std::mutex>& lock, const Key* key) {
        // If this thread uses an item itself, other threads that wait here may be waiting for it. Don't wait for their uses then, or they
        // would all wait for ever.
        const bool inUse = MarkOwn(true);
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
    /// Marks this thread's uses as waiting or not. Returns true if it has any.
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

/// A single object that belongs to somebody else.
template <class T>
class LentObject {
public:
    explicit LentObject(T* object) {
        if (object) m_lent.Add(0, object);
    }
    void TakeBack() { m_lent.TakeBack(0); }

    /// Calls a method, as in `Use(&Callbacks::OnJoined)`, or a function that takes a T&. Returns false if the object was null or has been
    /// taken back.
    template <class F>
    bool Use(F&& use) {
        return m_lent.Use(0, [&](T* object) { std::invoke(use, *object); });
    }

private:
    Lent<int, T*> m_lent;
};

}

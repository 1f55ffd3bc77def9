#pragma once
#include <atomic>
#include <functional>
#include <iterator>
#include <mutex>

#include "core/EmptyType.h"
#include "core/trace/Exception.h"
#include "net/Command.h"

// A list that is too long for one command is sent in several parts.
namespace Pv2 {

/// The start of every command that carries a part of a list.
struct SequenceCommandHeader {
    std::uint32_t serial = 0;  // the same in all parts of one list
    bool last = false;
    std::uint16_t count = 0;  // number of records in this part

    void Fields(Velkor::FieldVisitor& v);
};

std::uint32_t NextSerial();  // one counter for all lists of this process

/// Decides whether a part belongs to the list that is being collected, or to an older or newer one. Serials wrap around: a newer one is
/// less than half of the range ahead.
class SequenceOrder {
public:
    enum Part { Older, Next, Newer };

    explicit SequenceOrder(bool isOfService) : m_isOfService(isOfService) {}
    Part Accept(std::uint32_t serial);
    void Advance() { ++m_expected; }

    /// To be called when a service becomes available; returns the number of its new session. A restarted service numbers its lists from 1
    /// again. Without this call, they would be taken for old ones.
    static std::uint32_t NoteServiceCame() { return ++s_lastStay; }

private:
    static std::atomic<std::uint32_t> s_lastStay;  // number of the newest session of any service

    std::uint32_t m_expected = 0;  // serial of the list that is being collected; 0 accepts any
    // Value of s_lastStay when a part with an older serial last came. If s_lastStay has changed since, a service may have restarted, and
    // the next part with an older serial counts as newer.
    std::uint32_t m_heardIn = s_lastStay;
    bool m_isOfService;
};

/// Collects a list of T from its parts; the last part may end with a Trailer. Any thread may call it.
template <class T, class Trailer = Velkor::EmptyType>
class SequenceCommandReceiver {
public:
    explicit SequenceCommandReceiver(bool isOfService = true) : m_order(isOfService) {}

    /// Returns true once the list is complete. A part of an older list is ignored. A part of a newer list replaces what was collected.
    bool Receive(const Command& command) {
        auto reader = Velkor::MemoryReader(command.Content());
        return Receive(reader);
    }
    bool Receive(Velkor::MemoryReader& reader) {
        const auto header = reader.ReadObject<SequenceCommandHeader>();
        std::lock_guard lock(m_mutex);
        const auto part = m_order.Accept(header.serial);
        if (part == SequenceOrder::Older) return false;
        if (part == SequenceOrder::Newer || m_complete) m_items.clear();
        m_complete = false;

        if (m_items.size() + header.count > kLongestList) RefuseEndlessList(m_items);
        std::vector<T> items;  // separate, so that nothing is added if an item is cut short
        for (std::size_t i = 0; i < header.count; ++i) items.push_back(reader.ReadObject<T>());
        std::move(items.begin(), items.end(), std::back_inserter(m_items));
        if (!header.last) return false;
        m_trailer = reader.ReadObject<Trailer>();
        return m_complete = true;
    }
    /// Ignores further lists with the serial of the last one. Without this call, such a list is accepted.
    void ExpectNewer() {
        std::lock_guard lock(m_mutex);
        m_order.Advance();
    }

    /// Copies the collected items.
    void AssignTo(std::vector<T>& items) const {
        std::lock_guard lock(m_mutex);
        items = m_items;
    }
    Trailer GetTrailer() const {
        std::lock_guard lock(m_mutex);
        return m_trailer;
    }
    /// The same as AssignTo and then Reset.
    std::vector<T> Take() {
        std::lock_guard lock(m_mutex);
        std::vector<T> items;
        items.swap(m_items);
        return items;
    }
    void Reset() {
        std::lock_guard lock(m_mutex);
        m_items.clear();
    }

private:
    static constexpr std::size_t kLongestList = 20000;

    [[noreturn]] static void RefuseEndlessList(std::vector<T>& items) {
        items = {};
        throw Velkor::Exception(__LINE__, "Pavona2/SequenceCommand", "Receive", "The list is too long");
    }

    mutable std::mutex m_mutex;
    SequenceOrder m_order;
    std::vector<T> m_items;
    Trailer m_trailer{};
    bool m_complete = false;
};

/// Splits a list into commands and sends them. The last one ends with the trailer.
template <class T, class Trailer = Velkor::EmptyType>
class SequenceCommandSender {
public:
    static constexpr std::size_t kMaxContent = 1024;

    SequenceCommandSender(std::uint8_t commandType, std::function<void(const Command&)> send)
        : m_type(commandType), m_send(std::move(send)) {}

    void Send(const std::vector<T>& items, const Trailer& trailer = {}) {
        const std::uint32_t serial = NextSerial();
        std::size_t first = 0, next = 0, bytes = 0;
        for (; next < items.size(); ++next) {
            const std::size_t size = Size(items[next]);
            if (next > first && kHeader + bytes + size > kMaxContent) {
                m_send(Part(serial, items, first, next, false));
                first = next;
                bytes = 0;
            }
            bytes += size;
        }
        Command last = Part(serial, items, first, next, true);
        last.WriteContent(trailer);
        m_send(last);
    }

private:
    static constexpr std::size_t kHeader = 7;

    static std::size_t Size(const T& item) {
        Command probe(0, item);
        return probe.ContentLength();
    }
    Command Part(std::uint32_t serial, const std::vector<T>& items, std::size_t first, std::size_t end, bool last) const {
        Command part(m_type, SequenceCommandHeader{serial, last, static_cast<std::uint16_t>(end - first)});
        for (std::size_t i = first; i < end; ++i) part.WriteContent(items[i]);
        return part;
    }

    std::uint8_t m_type;
    std::function<void(const Command&)> m_send;
};

}

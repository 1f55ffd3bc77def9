/*
 * Translates finance commands between a game and the platform's service client. SendCommand swaps
 * the game's type byte for the service's and sends the rest on. Answers arrive through the handler
 * that the constructor registers; OnCommand reads their fields in order, lays them out anew in
 * GameBytes and queues them, and TakeCommand hands them out one at a time.
 */
#include "net/pv1on2/FinanceCommandTranslator.h"

#include "core/text/Unicode.h"
#include "core/trace/Exception.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"
#include "net/pv1on2/IUserClientAdapter.h"

namespace Pv1on2 {
namespace {

constexpr char kHandlerName[] = "FinanceCommandTranslator";

// The service's command types. The game sends its commands under other codes.
enum FinanceCommand : std::uint8_t {
    LISTENER_READY = 11,
    PRIZE_ITEMS = 12,
    TWO_VALUES = 13,
    AMOUNTS = 14,
    NO_ANSWER = 15,
    TIME = 16,
};

// Maps the game's types 15 to 18 to the service's 12 to 15, so 16 becomes TWO_VALUES. An empty
// payload is looked up as 0 and throws like an unknown type, which is why SendCommand can strip
// the first byte afterwards without a check.
std::uint8_t TranslateToPv2(PvMobile::Payload bytes) {
    switch (bytes.empty() ? 0 : bytes[0]) {
        case 15:
            return PRIZE_ITEMS;
        case 16:
            return TWO_VALUES;
        case 17:
            return AMOUNTS;
        case 18:
            return NO_ANSWER;
        default:
            throw Velkor::Exception(121, "Pavona2/Pv1on2UserClient/FinanceCommandTranslator", "TranslateToPv2", "Invalid operation");
    }
}

/// Bytes for a game, written one value after the other.
class GameBytes {
public:
    explicit GameBytes(std::size_t size) : m_bytes(size), m_writer(m_bytes) {}
    Velkor::MemoryWriter* operator->() { return &m_writer; }
    // Fills a field of exactly `width` bytes. The part that the text doesn't need is skipped and
    // keeps the zeros of the new vector: a 4-byte code in a field of 10 leaves 6 of them.
    void Text(const std::string& text, std::size_t width) {
        const std::string_view fitting = Velkor::CutText(text, width, Velkor::Encoding::Utf8);
        m_writer.Write(fitting.data(), fitting.size());
        m_writer.SeekForward(width - fitting.size());
    }
    void Time(const Velkor::DateTime& time) { m_writer.WriteUint32(static_cast<std::uint32_t>(time.ToTimeT())); }
    operator const std::vector<std::uint8_t>&() const { return m_bytes; }

private:
    // Must stay declared before the writer, which is constructed over it.
    std::vector<std::uint8_t> m_bytes;
    Velkor::MemoryWriter m_writer;
};

constexpr std::size_t kPageItems = 20;
// The sum of what OnPrizeItems writes for an item: five 4-byte numbers, one byte, texts of 10 and
// 51 bytes, and 2 skipped bytes, so 20 + 1 + 61 + 2 = 84. Change both together.
constexpr std::size_t kItemSize = 84;
constexpr std::uint8_t kMorePages = 0;
// One above the largest count of a page, so it can't be mistaken for a count.
constexpr std::uint8_t kNoItems = 21;

}

FinanceCommandTranslator::FinanceCommandTranslator(IUserClientAdapter* adapter) {
    const std::shared_ptr<Pv2::IUserClient> userClient = adapter->GetUserClient();
    m_accountId = userClient->GetAccountId();
    m_service = userClient->CreateServiceClient(Pv2::ServiceType::Finance);
    m_service->AddCommandHandler(kHandlerName, [this](const Pv2::Command& command) { OnCommand(command); });
}

// The handler holds a bare `this`, so it has to be removed under the same name before the members
// are destroyed.
FinanceCommandTranslator::~FinanceCommandTranslator() { m_service->RemoveCommandHandler(kHandlerName); }

void FinanceCommandTranslator::SendListenerReady() {
    if (std::exchange(m_listenerReady, true)) return;
    m_service->SendCommand(Pv2::Command(LISTENER_READY));
}

void FinanceCommandTranslator::SendCommand(PvMobile::Payload bytes) {
    const std::uint8_t type = TranslateToPv2(bytes);
    // NO_ANSWER goes out without content, whatever the game put behind the type.
    const PvMobile::Payload content = type == NO_ANSWER ? PvMobile::Payload() : bytes.subspan(1);
    m_service->SendCommand(Pv2::Command(type, content.data(), content.size()));
}

bool FinanceCommandTranslator::TakeCommand(Pv2::Command& command) { return m_commands.TryPopFront(command); }

void FinanceCommandTranslator::OnCommand(const Pv2::Command& command) {
    switch (command.Type()) {
        case LISTENER_READY:
            // A value of 0 isn't passed on to the game.
            if (const auto value = command.ReadContent<std::uint8_t>()) PushOnCommandQueue({LISTENER_READY, value});
            break;
        case PRIZE_ITEMS:
            OnPrizeItems(command);
            break;
        case TWO_VALUES: {
            GameBytes bytes(9);
            bytes->WriteUint8(TWO_VALUES);
            for (int i = 0; i < 2; ++i) bytes->WriteUint32(command.ReadContent<std::uint32_t>());
            PushOnCommandQueue(bytes);
            break;
        }
        case AMOUNTS: {
            // The service alternates kinds and amounts, but the game expects all amounts first.
            // The kinds are therefore collected here and written after the loop. That makes 1 + 4
            // + 7 * 4 + 7 = 40 bytes; the last of the 41 stays 0.
            std::array<std::uint8_t, 7> kinds;
            GameBytes bytes(41);
            bytes->WriteUint8(AMOUNTS);
            bytes->WriteUint32(m_accountId);
            for (std::uint8_t& kind : kinds) {
                kind = command.ReadContent<std::uint8_t>();
                bytes->WriteUint32(command.ReadContent<std::uint32_t>());
            }
            bytes->Write(kinds.data(), kinds.size());
            PushOnCommandQueue(bytes);
            break;
        }
        case TIME: {
            GameBytes bytes(5);
            bytes->WriteUint8(TIME);
            bytes.Time(command.ReadContent<Velkor::DateTime>());
            PushOnCommandQueue(bytes);
            break;
        }
    }
}

// Passes the items to the game in pages of 20. The number behind a page's items is their count, 0 if more pages follow, or 21 if there is
// no item at all.
void FinanceCommandTranslator::OnPrizeItems(const Pv2::Command& command) {
    if (!m_prizeItems.Receive(command)) return;
    std::vector<Pv2::PrizeItemContent> items;
    m_prizeItems.AssignTo(items);
    std::size_t first = 0;
    // Runs at least once, so that an empty list still yields a page. For 45 items the pages hold
    // 20, 20 and 5, and end with the numbers 0, 0 and 5; for 40 items the numbers are 0 and 20.
    do {
        const std::size_t count = std::min(items.size() - first, kPageItems);
        GameBytes page(1 + kPageItems * kItemSize + 4);
        page->WriteUint8(PRIZE_ITEMS);
        for (std::size_t i = first; i < first + count; ++i) {
            const Pv2::PrizeItemContent& item = items[i];
            page->WriteUint32(item.id);
            page->WriteUint32(item.amount);
            page.Time(item.awardTime);
            page.Time(item.gotTime);
            page.Time(item.expireTime);
            page->WriteUint8(item.expires);
            page.Text(item.code, 10);
            page.Text(Velkor::NarrowString(item.name), 51);
            page->SeekForward(2);
        }
        // Skips the unused places, so that the closing number has the same offset, 1681, in each
        // page.
        page->SeekForward((kPageItems - count) * kItemSize);
        first += count;
        // `first` has already moved past this page, so the comparison tells whether items remain.
        page->WriteUint8(items.empty() ? kNoItems : first < items.size() ? kMorePages : static_cast<std::uint8_t>(count));
        PushOnCommandQueue(page);
    } while (first < items.size());
}

void FinanceCommandTranslator::PushOnCommandQueue(const Bytes& bytes) {
    m_commands.PushBack(Pv2::Command(kLinkCommand, bytes.data(), bytes.size()));
}

}

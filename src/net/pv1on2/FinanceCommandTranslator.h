#pragma once
#include <memory>
#include <vector>

#include "core/guarded/ConcurrentSequence.h"
#include "net/Command.h"
#include "net/SequenceCommand.h"
#include "net/link/Frame.h"
#include "net/records/PrizeItemContent.h"

namespace Pv2 {
class IServiceClientForUser;
}

namespace Pv1on2 {

class IUserClientAdapter;

/// Connects an older game, which uses `Pv1on2::Transmitter`, with the platform's finance service. Passes the game's finance commands on to
/// the service, and converts the answers to the layouts that the game expects.
class FinanceCommandTranslator {
public:
    /// Number of the game's command that contains a finance command, in both directions. Its first byte is the type of the finance command.
    /// The game sends types of its own, but receives those of the service.
    static constexpr std::uint8_t kLinkCommand = 241;

    explicit FinanceCommandTranslator(IUserClientAdapter* adapter);
    ~FinanceCommandTranslator();
    FinanceCommandTranslator(const FinanceCommandTranslator&) = delete;
    FinanceCommandTranslator& operator=(const FinanceCommandTranslator&) = delete;

    void SendListenerReady();                   // only the first call has an effect
    void SendCommand(PvMobile::Payload bytes);  // throws for an unknown type
    bool TakeCommand(Pv2::Command& command);    // takes the oldest answer; false if there is none

private:
    using Bytes = std::vector<std::uint8_t>;

    void OnCommand(const Pv2::Command& command);
    void OnPrizeItems(const Pv2::Command& command);
    void PushOnCommandQueue(const Bytes& bytes);

    std::shared_ptr<Pv2::IServiceClientForUser> m_service;
    std::uint32_t m_accountId;
    Velkor::ConcurrentDeque<Pv2::Command> m_commands;
    Pv2::SequenceCommandReceiver<Pv2::PrizeItemContent> m_prizeItems;
    bool m_listenerReady = false;
};

}

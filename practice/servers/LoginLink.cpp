#include "net/link/LinkCommands.h"
#include "net/records/TransferRecords.h"
#include "practice/Hub.h"

namespace practice {
namespace {

enum Denial : std::uint8_t { kUnknownUser = 2, kSignedInAlready = 3, kWrongPassword = 5 };

constexpr std::uint64_t kTransferTime = 15000;  // milliseconds in which the player must reach the base server

/// The login server. It checks the password or check key and sends the client the base server's address. The connection closes once the
/// player has reached the base server.
class LoginLink : public Link {
public:
    using Link::Link;

private:
    std::uint8_t OnLogin(LoginRecord& login) override {
        Player* const player = m_hub.FindPlayer(login.account);
        if (!player) return kUnknownUser;
        const bool hasKey = login.password.empty() && login.key && login.key == player->entryKey;
        if (!hasKey && (login.password.empty() || login.password != player->account.password)) return kWrongPassword;
        // A login doesn't end a session that is still alive. Otherwise, two devices of one player would disconnect each other in turn.
        if (player->IsOnline() && !player->base->IsSilent()) return kSignedInAlready;
        login.key = player->baseKey = Hub::NewKey();
        m_player = player;
        return LoginRecord::kGranted;
    }

    void OnCommand(const Message& message) override {
        if (message.type != Pv2::U2L_REQUEST_TRANSFER) throw std::runtime_error("unknown");
        message.Read().ReadObject<Pv2::RequestTransferContent>();
        Pv2::PermitTransferContent answer{Pv2::TRANSFER_RESULT_ALLOWED, "127.0.0.1", m_hub.FindServer("base").Port()};
        if (const auto refusal = m_hub.faults.TakeRefusal("login", User(), Pv2::L2U_PERMIT_TRANSFER))
            answer.result = static_cast<Pv2::TransferResult>(*refusal);
        Send(Message::Of(Pv2::L2U_PERMIT_TRANSFER, answer));
        if (answer.result != Pv2::TRANSFER_RESULT_ALLOWED) return;

        m_player->login = this;
        m_hub.loop.Cancel(m_transfer);
        m_transfer = m_hub.loop.After(kTransferTime, [this] {
            Send(Message(Pv2::L2U_CANCEL_TRANSFER));
            Close();
        });
    }

    void OnGone() override {
        m_hub.loop.Cancel(m_transfer);
        if (m_player && m_player->login == this) m_player->login = nullptr;
    }

    Player* m_player = nullptr;
    Loop::Timer m_transfer = 0;
};

const Server::Kind s_kind = Server::Kind::Of<LoginLink>("login");

}
}

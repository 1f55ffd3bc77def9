#include "net/link/AccountCommands.h"
#include "net/records/TransferRecords.h"
#include "practice/Hub.h"

namespace practice {
namespace {

enum Denial : std::uint8_t { kUnknownUser = 2, kWrongPassword = 5, kWrongProof = 29 };
enum Result : std::uint8_t { kWelcome = 1, kNeedsNickname = 35 };

/// The account server. It checks a password, a check key or a login code, and sends the client a new check key and the login server's
/// address.
class AccountLink : public Link {
public:
    using Link::Link;

private:
    std::uint8_t OnLogin(LoginRecord& login) override {
        m_player = m_hub.FindPlayer([&](const Player& player) { return player.code == login.code; });
        if (m_player) {
            login.account = m_player->account.name;
            login.password = m_player->account.password;
        } else {
            m_player = m_hub.FindPlayer(login.account);
            if (!m_player) return kUnknownUser;
            m_hasKey = login.password.empty() && login.key && login.key == m_player->entryKey;
            if (!m_hasKey && (login.password.empty() || login.password != m_player->account.password)) return kWrongPassword;
            if (!m_hasKey && login.key && login.key != m_player->proof) return kWrongProof;
            m_proof = m_hasKey ? 0 : login.key;
        }
        login.key = m_player->entryKey = Hub::NewKey();
        return LoginRecord::kGranted;
    }

    void OnReady() override {
        Bytes server(50);
        const auto put = [&](std::size_t at, std::string_view text) { std::copy(text.begin(), text.end(), server.begin() + at); };
        const std::uint16_t port = m_hub.FindServer("login").Port();
        put(0, "Pavona2");
        put(32, "127.0.0.1");
        server[48] = static_cast<std::uint8_t>(port);
        server[49] = static_cast<std::uint8_t>(port >> 8);
        Send({Pv2::A2U_GAME_SERVER, server});
        // A client with a check key has signed in before, and doesn't have to send the transfer request again.
        if (m_hasKey) {
            LoginRecord record;
            record.key = m_player->entryKey;
            Send(Message(Pv2::A2U_LOGIN_VALUE, record.Write()).Secret());
        } else {
            Send(Message(Pv2::A2U_ASK_TRANSFER));
        }
    }

    void OnCommand(const Message& message) override {
        if (message.type == Pv2::U2A_LOGIN_VALUE_TAKEN) return;
        if (message.type != Pv2::U2A_TRANSFER) throw std::runtime_error("unknown");
        const auto request = message.Read().ReadObject<PvMobile::LOGIN_TRANSFER_REQUEST>();
        const auto refusal = m_hub.faults.TakeRefusal("account", User(), Pv2::A2U_TRANSFER_RESULT);
        std::uint8_t result = m_player->account.needsNickname ? kNeedsNickname : kWelcome;
        const Bytes proof = m_proof ? Player::ProofData(m_proof) : Bytes(request.verifyData.size());
        if (!std::equal(proof.begin(), proof.end(), request.verifyData.begin())) result = kWrongProof;
        Bytes answer{static_cast<std::uint8_t>(refusal.value_or(result)), 0, 0, 0};
        // The text is a login code for registering a nickname. With `kWelcome`, the client would show it to the player as a notice.
        const std::string text = answer[0] == kNeedsNickname ? m_player->LoginCode() : std::string();
        answer.insert(answer.end(), text.begin(), text.end());
        answer.push_back(0);
        Send(Message(Pv2::A2U_TRANSFER_RESULT, answer).Secret());
    }

    Player* m_player = nullptr;
    bool m_hasKey = false;
    std::uint32_t m_proof = 0;  // number that the client got for a correct verification code; 0 if it sent none
};

const Server::Kind s_kind = Server::Kind::Of<AccountLink>("account");

}
}

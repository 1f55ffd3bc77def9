/*
 * Asks the client to read digits from a picture and answers a correct reply with a proof. OnReady
 * picks the code, which OnCommand compares with the typed one. A wrong answer changes neither the
 * code nor the connection, so the client can try again with the same picture. After a correct one,
 * the proof is stored in the Player and sent to the client.
 */
#include "practice/Digits.h"
#include "practice/Hub.h"

namespace practice {
namespace {

constexpr std::uint8_t kPicture = 11, kAccepted = 12, kRejected = 13;
constexpr std::size_t kDigits = 4, kAccountSize = 20;

/// Returns a picture of the code: 64 x 24 pixels in four tiles of 16 columns, the rightmost tile first.
Bytes Draw(const std::string& code) {
    constexpr std::size_t kTileSize = 16 * 24;
    Bytes picture(4 * kTileSize);
    for (std::size_t digit = 0; digit < code.size(); ++digit) {
        for (std::size_t i = 0; i < 10 * 14; ++i) {
            const std::size_t column = i % 10, row = i / 10;
            // A digit has 5 x 7 cells, and each cell covers 2 x 2 pixels.
            if (!IsDigitBlack(code[digit], column / 2, row / 2)) continue;
            // Digits start 15 columns apart, and every second one sits 4 rows lower. For the top
            // left pixel of digit 1, x = 18 and y = 7. It belongs to tile 3 - 1 = 2, at offset 7 *
            // 16 + 2 = 114, so it is byte 2 * 384 + 114 = 882.
            const std::size_t x = 3 + digit * 15 + column, y = 3 + (digit % 2) * 4 + row;
            picture[(3 - x / 16) * kTileSize + y * 16 + x % 16] = 255;
        }
    }
    return picture;
}

/// A verification server. It sends the client a picture of a code. If the player types the code correctly, the client gets a proof that the
/// account server accepts.
class VerifyLink : public Link {
public:
    using Link::Link;

private:
    std::uint8_t OnLogin(LoginRecord&) override { return LoginRecord::kGranted; }

    void OnReady() override {
        m_code = m_hub.world.verifyCode;
        while (m_code.size() < kDigits) m_code += static_cast<char>('0' + Hub::NewKey() % 10);
        Send(Message(kPicture, Draw(m_code)).Secret());
    }

    void OnCommand(const Message& message) override {
        if (message.type != kPicture || message.content.size() != kAccountSize + 4) throw std::runtime_error("unknown");
        const Bytes& typed = message.content;
        const auto name = typed.begin();
        // A name that fills all 20 bytes has no zero at its end.
        const std::string account(name, std::find(name, name + kAccountSize, 0));
        const std::uint32_t code = typed[20] | typed[21] << 8 | typed[22] << 16 | std::uint32_t{typed[23]} << 24;
        // The codes are compared as numbers, so "0420" matches 420. A planned refusal is used up
        // only if the code is right.
        const bool isRight = code == std::stoul(m_code) && !m_hub.faults.TakeRefusal(m_server.Name(), account, kAccepted);
        if (!isRight) {
            Send(Message(kRejected));
            return;
        }
        Player* const player = m_hub.FindPlayer(account);
        const std::uint32_t proof = Hub::NewKey();
        if (player) player->proof = proof;
        Bytes result(76);
        result[0] = 1;
        for (std::size_t i = 0; i < 4; ++i) result[4 + i] = static_cast<std::uint8_t>(proof >> 8 * i);
        const Bytes data = Player::ProofData(proof);
        std::copy(data.begin(), data.end(), result.begin() + 8);
        Send(Message(kAccepted, result).Secret());
    }

    std::string m_code;
};

const Server::Kind s_first = Server::Kind::Of<VerifyLink>("verify");
const Server::Kind s_second = Server::Kind::Of<VerifyLink>("verify2");

}
}

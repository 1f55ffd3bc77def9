/*
 * Runs the exchange with a verification server and keeps its progress in `m_status`. After
 * `DoProceedConnect`, the server's picture arrives in `OnCommand`, `RequestToVerifyPic` sends the
 * typed code, and the verdict comes back through `OnCommand` too.
 */
#include "login/verify/VerifyTransceiver.h"

#include <algorithm>

#include "core/records/Serialization.h"

namespace PvMobile {
namespace {

constexpr int kNumBuffers = 30;
constexpr int kConnectTimeout = 3000;  // ms

/// Copies a payload. Bytes that it lacks are zero.
template <std::size_t N>
std::array<std::uint8_t, N> Padded(Payload payload) {
    std::array<std::uint8_t, N> bytes{};
    // The smaller length bounds the copy, so a payload longer than `N` is cut and can't overrun
    // the array.
    std::copy_n(payload.begin(), std::min(payload.size(), N), bytes.begin());
    return bytes;
}

}

bool VerifyTransceiver::DoProceedConnect(const std::string& host, std::uint16_t port) {
    // Set before `Connect`, so that it can't overwrite a status that a callback sets during that
    // call.
    m_status = Connecting;
    SetRemote(host, port);
    if (Connect(true, 1, true, kNumBuffers, kConnectTimeout) == NET_SUCCESS) return true;
    m_status = ConnectFailed;
    return false;
}

void VerifyTransceiver::RequestToVerifyPic(const std::string& account, std::uint32_t code) {
    std::array<std::uint8_t, VerifyPicRequest::kSize> bytes{};
    Velkor::MemoryWriter writer(bytes);
    Velkor::WriteFields(writer, VerifyPicRequest{account, code});
    SendData(VERIFY_PICTURE, bytes);
}

bool VerifyTransceiver::OnCommand(std::uint8_t command, Payload payload) {
    switch (command) {
        case VERIFY_PICTURE:
            m_picture.bytes = Padded<HS_ENCODE_PIC::kSize>(payload);
            m_status = PictureReceived;
            break;
        case VERIFY_ACCEPTED: {
            // Padding gives the reader a full record of 76 bytes even if the payload is shorter.
            const auto bytes = Padded<tagHSEncodeResult::kSize>(payload);
            Velkor::MemoryReader reader(bytes);
            Velkor::ReadFields(reader, m_result);
            m_status = Accepted;
            Disconnect();
            break;
        }
        case VERIFY_REJECTED:
            m_status = Rejected;
            break;
    }
    return true;
}

}

#pragma once
#include <array>

#include "core/records/Fields.h"
#include "net/PlatformEnums.h"

// The records with which a client that signs in is passed on from one server to the next.
namespace Pv2 {

struct RequestTransferContent {
    std::uint32_t baseId = 0xFFFFFFFF;
    std::string gameName;

    void Fields(Velkor::FieldVisitor& v);
};

struct PermitTransferContent {
    TransferResult result = TRANSFER_RESULT_UNDEF;
    std::string address;
    std::uint16_t port = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}

namespace PvMobile {

/// The transfer request that the login screen sends to the account server: 112 bytes without gaps.
struct LOGIN_TRANSFER_REQUEST {
    std::uint32_t request = 1;
    std::uint8_t verifyKind = 0;
    std::array<std::uint8_t, 67> verifyData{};
    std::uint16_t gameKind = 0;
    std::uint16_t clientType = 0;
    std::uint8_t variation = 0;
    std::string appVersion;  // at most 15 bytes
    std::string clientText;  // at most 18 bytes

    static constexpr std::size_t kSize = 112;

    void Fields(Velkor::FieldVisitor& v);
};

}

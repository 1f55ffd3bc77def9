#pragma once
#include <cstdint>

namespace PvMobile {

/// What the connector and the links answer.
enum NetResult : std::int32_t {
    NET_SUCCESS = 2,
    NET_FAILED = 3,        // failed, refused, or nothing available
    NET_PENDING = 4,       // nothing to do now
    NET_SOCKET_ERROR = 5,  // no socket, or it can't be configured
    NET_UNEXPECTED_ERROR = 7,
    NET_OVERFLOW = 8,            // this second's share of bytes is used up
    NET_EXCEPTION_PENDING = 10,  // an error that may pass; it is being timed
    NET_DISCONNECTED = 11,
    NET_NO_CONNECTION = 12,  // the peer closed and nothing is left to read
};

}

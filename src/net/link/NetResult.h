#pragma once
#include <cstdint>

namespace PvMobile {

/// Results of network functions, such as those of `Connector` and `Transmitter`.
enum NetResult : std::int32_t {
    NET_SUCCESS = 2,
    NET_FAILED = 3,        // failed, refused, or nothing available
    NET_PENDING = 4,       // nothing more can be done now
    NET_SOCKET_ERROR = 5,  // no socket, or it can't be configured
    NET_UNEXPECTED_ERROR = 7,
    NET_OVERFLOW = 8,            // can't send now, for example because of the flow control's limit
    NET_EXCEPTION_PENDING = 10,  // a possibly temporary error; after 10 s it becomes NET_DISCONNECTED
    NET_DISCONNECTED = 11,
    NET_NO_CONNECTION = 12,  // no connection, or the peer closed it and nothing is left to read
};

}

#pragma once
#include <string>

namespace PvMobile {

struct MemoryStruct {
    std::string bytes;
};

/// Downloads from one address, and blocks until the answer has arrived, for at most 30 seconds. Don't call it in the frame loop.
/// Thread-safe. An error page counts as an answer. Without an answer, the functions return false and leave the caller's text or buffer
/// unchanged.
class HttpDataLoader {
public:
    static bool SendSyncRequest(const std::string& url, std::string& text);  // `text` gets the answer up to its first zero byte
    static bool SendSyncRequest(const std::string& url, MemoryStruct& buffer);
    static void SendSyncRequestNonAck(const std::string& url);
};

}

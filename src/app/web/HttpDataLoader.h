#pragma once
#include <string>

namespace PvMobile {

struct MemoryStruct {
    std::string bytes;
};

/// Fetches one address and waits for it, 30 seconds at most: for short requests away from the frame loop. Any thread.
/// An error page counts as an answer. Without one the result is false and the caller's text or buffer stays as it was.
class HttpDataLoader {
public:
    static bool SendSyncRequest(const std::string& url, std::string& text);  // up to the first zero byte
    static bool SendSyncRequest(const std::string& url, MemoryStruct& buffer);
    static void SendSyncRequestNonAck(const std::string& url);
};

}

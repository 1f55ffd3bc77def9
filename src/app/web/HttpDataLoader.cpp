/*
 * Fetches one address while the caller waits. The public functions share `DoSendSyncRequest` and
 * differ in what they do with the bytes: keep them all, cut them at a zero byte, or drop them.
 */
#include "app/web/HttpDataLoader.h"

#include <cstdio>

#include "core/trace/Trace.h"
#include "engine/system/Http.h"

namespace PvMobile {
namespace {

bool DoSendSyncRequest(const std::string& url, std::string& bytes) {
    engine::HttpRequest request;
    request.url = url;
    request.headers = {"User-Agent: libcurl-agent/1.0"};
    request.connectSeconds = 10;
    request.totalSeconds = 30;
    engine::HttpAnswer answer = engine::Http::Fetch(request);
    std::printf("%zu bytes retrieved\n", answer.body.size());
    Velkor::Trace::WriteInfo(answer.body);
    // Any status other than 0 counts as success, so a 404 page is handed over too. The body is
    // moved out here, which is why it is counted and traced before.
    if (answer.status) {
        bytes = std::move(answer.body);
        return true;
    }
    Velkor::Trace::WriteWarning("Could not get remote data");
    Velkor::Trace::WriteInfo("The error code is : %d", answer.error);
    return false;
}

}

bool HttpDataLoader::SendSyncRequest(const std::string& url, MemoryStruct& buffer) { return DoSendSyncRequest(url, buffer.bytes); }

bool HttpDataLoader::SendSyncRequest(const std::string& url, std::string& text) {
    std::string bytes;
    // The local buffer keeps `text` untouched when the request fails.
    if (!DoSendSyncRequest(url, bytes)) return false;
    text = bytes.c_str();
    return true;
}

void HttpDataLoader::SendSyncRequestNonAck(const std::string& url) {
    std::string ignored;
    if (!DoSendSyncRequest(url, ignored))
        Velkor::Trace::Report("WARNING", "SendSyncRequestNonAck", "Send sync requet non ack failed").Info("The url is : %s", url);
}

}

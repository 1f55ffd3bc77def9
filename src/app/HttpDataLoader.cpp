/*
 * Fetches a web address with libcurl and blocks the caller until the transfer ends or runs out of
 * time. The public functions all go through DoSendSyncRequest, which logs the outcome of Transfer.
 * A curl handle lives for one request. The bytes first go to a local buffer, so the caller's
 * object changes only after a transfer that libcurl reports as complete.
 */
#include "app/HttpDataLoader.h"

#include <curl/curl.h>

#include <cstdio>
#include <memory>

#include "core/TickClock.h"
#include "core/Trace.h"
#include "engine/Http.h"

namespace PvMobile {
namespace {

constexpr std::uint64_t kConnectTime = 10'000, kWholeTime = 30'000;

// libcurl calls this for each block it receives. A result smaller than the block makes the
// transfer fail with CURLE_WRITE_ERROR. No exception may pass through libcurl's C code, so it is
// caught here.
std::size_t WriteMemoryCallback(char* data, std::size_t size, std::size_t count, void* buffer) {
    try {
        static_cast<MemoryStruct*>(buffer)->bytes.append(data, size * count);
        return size * count;
    } catch (const std::exception&) {  // no memory for it: the transfer ends
        return 0;
    }
}

// The timeout options read a long from a variadic call, so the type must be exact. Fractions of a
// millisecond are cut off.
long Milliseconds(std::uint64_t ticks) {
    return static_cast<long>(std::chrono::duration_cast<std::chrono::milliseconds>(Velkor::TickClock::RealTime(ticks)).count());
}

CURLcode Transfer(const std::string& url, MemoryStruct& buffer) {
    engine::Http::StartLibrary();
    const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), &curl_easy_cleanup);
    const std::unique_ptr<curl_slist, void (*)(curl_slist*)> detour(
        engine::Http::Detour().empty() ? nullptr : curl_slist_append(nullptr, engine::Http::Detour().c_str()), &curl_slist_free_all);
    if (!curl) return CURLE_OUT_OF_MEMORY;
    curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "http,https");
    // With a null list, libcurl connects to the URL's own host. A list must outlive the transfer,
    // so `detour` owns it until this function returns.
    curl_easy_setopt(curl.get(), CURLOPT_CONNECT_TO, detour.get());
    // Keeps libcurl from using signals for its timeouts, which doesn't suit a program with several
    // threads.
    curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_CONNECTTIMEOUT_MS, Milliseconds(kConnectTime));
    // This limit covers the whole request, including the time for connecting.
    curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT_MS, Milliseconds(kWholeTime));
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, &WriteMemoryCallback);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &buffer);
    curl_easy_setopt(curl.get(), CURLOPT_USERAGENT, "libcurl-agent/1.0");
    return curl_easy_perform(curl.get());
}

bool DoSendSyncRequest(const std::string& url, MemoryStruct& buffer) {
    // After a failure, `buffer` may hold the part that arrived before it. Its size and text are
    // logged in both cases.
    const CURLcode result = Transfer(url, buffer);
    std::printf("%zu bytes retrieved\n", buffer.bytes.size());
    Velkor::Trace::WriteInfo(buffer.bytes);
    if (result == CURLE_OK) return true;
    Velkor::Trace::WriteWarning("Could not get remote data");
    Velkor::Trace::WriteInfo("The error code is : %d", result);
    return false;
}

}

bool HttpDataLoader::SendSyncRequest(const std::string& url, MemoryStruct& buffer) {
    MemoryStruct received;
    if (!DoSendSyncRequest(url, received)) return false;
    buffer = std::move(received);
    return true;
}

bool HttpDataLoader::SendSyncRequest(const std::string& url, std::string& text) {
    MemoryStruct received;
    if (!SendSyncRequest(url, received)) return false;
    text = received.bytes.c_str();
    return true;
}

void HttpDataLoader::SendSyncRequestNonAck(const std::string& url) {
    MemoryStruct ignored;
    if (!DoSendSyncRequest(url, ignored))
        Velkor::Trace::Report("WARNING", "SendSyncRequestNonAck", "Send sync requet non ack failed").Info("The url is : %s", url);
}

}

/*
 * Runs web requests with libcurl, either on one worker thread that drives many transfers at once
 * or, for `Fetch`, on the calling thread. `Send` keeps the request in a main-thread table under a
 * new number and gives the worker a plain copy of its data. When the transfer ends, the worker
 * builds the answer and posts it to the loop, where the number leads back to the request and its
 * callback. The worker thus never touches the request itself, and an answer whose number has left
 * the table is dropped.
 */
#include "engine/system/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <mutex>
#include <thread>

#include "core/time/TickClock.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/pictures/Progress.h"
#include "engine/system/Backend.h"

namespace engine {

// Written by the thread of the transfer, read by `Received` and `Total`. The two numbers change
// one after the other, so a reader may briefly see a new count beside an old total.
struct HttpRequest::Progress {
    std::atomic<double> received{0}, total{0};
};

namespace {

/// A running request. Contains no engine objects, because it is used on another thread.
struct Transfer {
    // Key in `Pending::requests`. `Send` counts from 1; a transfer of `Fetch` keeps 0.
    std::uint64_t id = 0;
    std::string url, body, received;
    HttpRequest::Method method = HttpRequest::Method::Get;
    std::vector<std::string> headers;
    int connectSeconds = 0, stallSeconds = 0, totalSeconds = 0;
    bool onlySafe = false;
    std::function<void(double received, double total)> onProgress;
    bool hasHeader = false;  // true once the answer's header is complete
    char error[CURL_ERROR_SIZE] = {};
    // curl uses both lists without copying them, so they must outlive the handle. The same holds
    // for `body` and `error`.
    curl_slist* headerList = nullptr;
    curl_slist* detour = nullptr;

    ~Transfer() {
        curl_slist_free_all(headerList);
        curl_slist_free_all(detour);
    }
};

// Returning fewer bytes than were passed makes curl end the transfer with CURLE_WRITE_ERROR.
// Exceptions are caught here because they must not pass through curl's C code.
std::size_t OnBytes(char* bytes, std::size_t size, std::size_t count, void* user) {
    constexpr std::size_t kLongestAnswer = 128 << 20;  // bytes after decompression
    if (static_cast<Transfer*>(user)->received.size() + size * count > kLongestAnswer) return 0;
    try {
        static_cast<Transfer*>(user)->received.append(bytes, size * count);
        return size * count;
    } catch (const std::exception&) {  // no memory for it: the transfer fails
        return 0;
    }
}

std::size_t OnHeaderLine(char* bytes, std::size_t size, std::size_t count, void* user) {
    // curl also reports header lines that come after the body, and those of each redirect.
    const std::string_view line(bytes, size * count);
    bool& hasHeader = static_cast<Transfer*>(user)->hasHeader;
    // Example with a redirect: "HTTP/1.1 301" sets false, the empty line true, the next "HTTP/1.1
    // 200" false again, and its empty line true. A line that follows the body leaves it true.
    hasHeader = !line.starts_with("HTTP/") && (hasHeader || line == "\r\n" || line == "\n");
    return size * count;
}

// Any result other than 0 would abort the transfer.
int OnProgress(void* user, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t) {
    const Transfer& transfer = *static_cast<Transfer*>(user);
    if (transfer.onProgress) transfer.onProgress(static_cast<double>(received), static_cast<double>(total));
    return 0;
}

long Milliseconds(int seconds) {
    return static_cast<long>(std::chrono::duration_cast<std::chrono::milliseconds>(Velkor::TickClock::RealTime(seconds * 1000ull)).count());
}

struct Detour {
    std::mutex mutex;
    std::string text;
};
// Never destroyed, so that a thread which prepares a request while the process ends still finds
// the mutex.
Detour& TheDetour() {
    static Detour& detour = *new Detour;
    return detour;
}

// Makes the handle for `t`. The handle keeps pointers into `t`, so `t` must stay at its address
// until the handle has been cleaned up. The caller owns the handle.
CURL* Prepare(Transfer& t) {
    PrepareHttp();
    CURL* curl = curl_easy_init();
    if (!curl) throw std::bad_alloc();
    bool typed = false;
    for (const std::string& header : t.headers) {
        typed = typed || curl_strnequal(header.c_str(), "Content-Type:", 13);
        t.headerList = curl_slist_append(t.headerList, header.c_str());
    }
    curl_easy_setopt(curl, CURLOPT_URL, t.url.c_str());
    curl_easy_setopt(curl, CURLOPT_PRIVATE, &t);
    // Keeps curl from using signals for its timeouts, which would disturb a program with several
    // threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    // Without this option, a DNS server that doesn't answer would delay the other requests and the end of the app.
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, t.error);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &OnBytes);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &t);
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &OnHeaderLine);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, &t);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &OnProgress);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &t);
    // By default, curl doesn't call the progress function.
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
    const bool isSecret = curl_strnequal(t.url.c_str(), "https:", 6);
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, t.onlySafe && !IsThisMachine(t.url) ? "https" : "http,https");
    // A request that starts with https can't be redirected to http. With `onlySafe`, a request to
    // this machine may start with http, but its redirects must still use https.
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, t.onlySafe || isSecret ? "https" : "http,https");
    {
        const std::lock_guard lock(TheDetour().mutex);
        if (!TheDetour().text.empty()) t.detour = curl_slist_append(nullptr, TheDetour().text.c_str());
    }
    // Null if no detour is set; curl then connects to the URL's own host.
    curl_easy_setopt(curl, CURLOPT_CONNECT_TO, t.detour);
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT_MS, Milliseconds(t.connectSeconds));
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, Milliseconds(t.totalSeconds));
    if (t.stallSeconds > 0) {
        curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
        // curl takes whole seconds here, and 0 would turn the check off. So 400 ms, which the
        // division makes 0, is raised to 1.
        curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, std::max(1L, Milliseconds(t.stallSeconds) / 1000));
    }
    const bool hasBody = t.method == HttpRequest::Method::Post || t.method == HttpRequest::Method::Put;
    if (hasBody) {
        // PUT is set up as a POST too, because that makes curl send the body from memory. Further
        // down, CURLOPT_CUSTOMREQUEST changes only the method's name. GET and DELETE ignore
        // `body`.
        curl_easy_setopt(curl, CURLOPT_POST, 1L);
        // With an explicit size, the body may contain zero bytes.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(t.body.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, t.body.c_str());
        t.headerList = curl_slist_append(t.headerList, "Expect:");  // send the body at once: some servers never ask for it
        if (!typed) t.headerList = curl_slist_append(t.headerList, "Content-Type: application/x-www-form-urlencoded");
    }
    if (t.method == HttpRequest::Method::Put) curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, "PUT");
    if (t.method == HttpRequest::Method::Delete) curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, "DELETE");
    // Must follow the last append: without headers from the caller, the list is null until the
    // first one.
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, t.headerList);
    return curl;
}

// Turns the outcome into an answer. It moves the received bytes out of `transfer`, so it can be
// used once per transfer. A 404 gives status 404, the error "HTTP status 404" and the page as
// body; a timeout gives status 0 and whatever arrived before it.
HttpAnswer AnswerOf(CURL* curl, CURLcode result, Transfer& transfer) {
    // curl reports no error if the connection closes in the middle of the header.
    if (result == CURLE_OK && !transfer.hasHeader) result = CURLE_PARTIAL_FILE;
    HttpAnswer answer;
    if (result == CURLE_OK) {
        long status = 0;
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        answer.status = static_cast<int>(status);
        answer.succeeded = status >= 200 && status < 300;
        if (!answer.succeeded) answer.error = "HTTP status " + std::to_string(status);
    } else {
        answer.error = transfer.error[0] ? transfer.error : curl_easy_strerror(result);
    }
    if (result == CURLE_UNSUPPORTED_PROTOCOL && transfer.onlySafe)
        Velkor::Trace::WriteWarning("Http: refused, as it isn't https: %s",
                                    transfer.url.substr(0, transfer.url.find('/', std::strlen("https://"))));
    // After a write error, the text was cut off by `OnBytes`, so it is left out.
    if (result != CURLE_WRITE_ERROR) answer.body = std::move(transfer.received);
    return answer;
}

/// The thread that runs the transfers of `Http::Send`. It starts with the first one.
class Mover {
public:
    ~Mover() { Stop(); }

    // Starts the thread if there is none, also after a `Stop`. The multi handle is made first,
    // because `Run` uses it at once. The wakeup ends the wait in `Run`, which could otherwise
    // delay the new transfer by up to a second.
    void Add(std::unique_ptr<Transfer> transfer) {
        std::lock_guard lock(m_mutex);
        m_waiting.push_back(std::move(transfer));
        ++m_unfinished;
        if (!m_thread.joinable()) {
            m_stopping = false;
            m_multi = curl_multi_init();
            m_thread = std::thread([this] { Run(); });
        }
        curl_multi_wakeup(m_multi);
    }

    void Stop() {
        {
            std::lock_guard lock(m_mutex);
            if (!m_thread.joinable()) return;
            m_stopping = true;
            curl_multi_wakeup(m_multi);
        }
        // Joined without the lock, because `TakeWaiting` needs it to see `m_stopping`. Afterwards,
        // `Run` has removed its handles from `m_multi`, as curl demands before the cleanup.
        m_thread.join();
        std::lock_guard lock(m_mutex);
        m_thread = std::thread();
        m_waiting.clear();
        m_unfinished = 0;
        curl_multi_cleanup(m_multi);
        m_multi = nullptr;
    }

    int NumUnfinished() const { return m_unfinished; }

private:
    // Each round takes new transfers, moves data, finishes what is done, and then sleeps until a
    // socket is ready, a wakeup comes or a second has passed. When stopped, it drops the running
    // transfers without an answer.
    void Run() {
        while (TakeWaiting()) {
            int running = 0;
            curl_multi_perform(m_multi, &running);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(m_multi, &left)) {
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            }
            curl_multi_poll(m_multi, nullptr, 0, 1000, nullptr);
        }
        while (!m_running.empty()) Forget(m_running.begin()->first);
    }

    bool TakeWaiting() {
        std::lock_guard lock(m_mutex);
        if (m_stopping) return false;
        for (auto& transfer : m_waiting) {
            CURL* curl = Prepare(*transfer);
            // Must come before adding the handle, as `Finish` looks the transfer up here even if
            // adding fails. Moving the pointer doesn't move the Transfer, so the handle's pointers
            // stay valid.
            m_running.emplace(curl, std::move(transfer));
            if (curl_multi_add_handle(m_multi, curl) != CURLM_OK) Finish(curl, CURLE_OUT_OF_MEMORY);
        }
        m_waiting.clear();
        return true;
    }

    void Finish(CURL* curl, CURLcode result);

    // Requires that `curl` is in `m_running`. The transfer is returned rather than destroyed
    // first, so that its buffers and lists outlive the handle.
    std::unique_ptr<Transfer> Forget(CURL* curl) {
        auto transfer = std::move(m_running.extract(curl).mapped());
        curl_multi_remove_handle(m_multi, curl);
        curl_easy_cleanup(curl);
        return transfer;
    }

    // Guards `m_waiting`, `m_stopping` and the start of the thread. `m_unfinished` is atomic
    // because it is also used without the lock.
    std::mutex m_mutex;
    std::thread m_thread;
    CURLM* m_multi = nullptr;
    bool m_stopping = false;
    std::atomic<int> m_unfinished{0};
    std::vector<std::unique_ptr<Transfer>> m_waiting;
    std::map<CURL*, std::unique_ptr<Transfer>> m_running;  // used only by the thread
};

/// The requests that wait for their answer. Main thread only.
struct Pending {
    // Goes on counting after a shutdown, so that an answer posted before it can't reach a newer
    // request.
    std::uint64_t lastId = 0;
    // True while `Http::ShutDown` is registered to run at the end of the loop.
    bool endsWithLoop = false;
    std::map<std::uint64_t, Strong<HttpRequest>> requests;
};
Pending& ThePending() {
    static Pending& pending = *new Pending;  // never destroyed, so that its requests aren't released at exit
    return pending;
}

Mover& TheMover() {
    static Mover mover;
    return mover;
}

void Answer(std::uint64_t id, HttpAnswer& answer) {
    auto found = ThePending().requests.extract(id);
    if (found.empty()) return;  // shut down meanwhile
    // The request is already out of the table, so its handler may send it again.
    answer.request = found.mapped();
    // Calls a copy, so that a handler which replaces `onAnswer` doesn't change the callback that
    // is running.
    const auto onAnswer = answer.request->onAnswer;
    onAnswer(answer);
}

void Mover::Finish(CURL* curl, CURLcode result) {
    auto answer = std::make_shared<HttpAnswer>(AnswerOf(curl, result, *m_running.at(curl)));
    // This thread keeps no copy of `answer`. Otherwise, it could be the last one to release the request, which only the main thread may do.
    Loop::Post([id = Forget(curl)->id, answer = std::move(answer)] { Answer(id, *answer); });
    // Counted down after posting, so that 0 means that all answers are already with the loop.
    --m_unfinished;
}

// Copies the plain data, so later changes to the request don't affect the running transfer.
std::unique_ptr<Transfer> TransferOf(const HttpRequest& request) {
    auto transfer = std::make_unique<Transfer>();
    transfer->url = request.url;
    transfer->body = request.body;
    transfer->method = request.method;
    transfer->headers = request.headers;
    transfer->connectSeconds = request.connectSeconds;
    transfer->stallSeconds = request.stallSeconds;
    transfer->totalSeconds = request.totalSeconds;
    transfer->onlySafe = request.onlySafe;
    return transfer;
}

}

void PrepareHttp() {
    // `Fetch` and the worker may get here at the same time; the later one waits until curl is
    // ready.
    static std::once_flag started;
    std::call_once(started, [] { curl_global_init(CURL_GLOBAL_DEFAULT); });
}

HttpRequest* HttpRequest::Create(const std::string& url, Method method) {
    auto* request = new HttpRequest;
    request->url = url;
    request->method = method;
    request->ReleaseLater();
    return request;
}

HttpRequest::HttpRequest() : m_progress(std::make_shared<Progress>()) {}
HttpRequest::~HttpRequest() = default;
double HttpRequest::Received() const { return m_progress->received; }
double HttpRequest::Total() const { return m_progress->total; }

bool IsThisMachine(const std::string& url) {
    // Use curl's own parser: another one might see a different host than the one that curl then connects to.
    const std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), &curl_url_cleanup);
    char* text = nullptr;
    if (!parts || curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK ||
        curl_url_get(parts.get(), CURLUPART_HOST, &text, 0) != CURLUE_OK)
        return false;
    const std::string host = text;
    curl_free(text);
    return host == "127.0.0.1" || host == "localhost" || host == "[::1]";
}

// Applies to requests prepared from now on. Those already prepared hold their own copy.
void Http::SetDetour(const std::string& detour) {
    const std::lock_guard lock(TheDetour().mutex);
    TheDetour().text = detour;
}

void Http::Send(HttpRequest* request) {
    Pending& pending = ThePending();
    if (!std::exchange(pending.endsWithLoop, true)) AtShutDown(&Http::ShutDown);
    // A fresh object lets a request that is sent again start at 0, while an earlier transfer of it
    // still writes to the old one.
    request->m_progress = std::make_shared<HttpRequest::Progress>();
    auto transfer = TransferOf(*request);
    transfer->id = ++pending.lastId;
    transfer->onProgress = [progress = request->m_progress](double received, double total) {
        progress->received = received;
        progress->total = total;
    };
    pending.requests.emplace(transfer->id, request);
    TheMover().Add(std::move(transfer));
}

HttpAnswer Http::Fetch(const HttpRequest& request) {
    const auto transfer = TransferOf(request);
    // Declared after `transfer`, so that it is cleaned up before the data it points to.
    const std::unique_ptr<CURL, void (*)(CURL*)> curl(Prepare(*transfer), &curl_easy_cleanup);
    const CURLcode result = curl_easy_perform(curl.get());
    return AnswerOf(curl.get(), result, *transfer);
}

int Http::NumUnfinished() { return TheMover().NumUnfinished(); }

void Http::ShutDown() {
    // Comes first, so that no further answers are posted. Those already posted find no entry in
    // the table and do nothing.
    TheMover().Stop();
    ThePending().endsWithLoop = false;
    auto requests = std::move(ThePending().requests);  // destroyed last, because their destructors may send new requests
}

}

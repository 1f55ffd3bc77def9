#include "app/web/WebClient.h"

#include <cstring>
#include <filesystem>
#include <map>

#include "app/device/DeviceCross.h"
#include "core/files/File.h"
#include "core/files/SafePath.h"
#include "core/trace/Trace.h"
#include "engine/pictures/Texture.h"
#include "engine/system/Files.h"

namespace PvMobile {
namespace {

struct WebClientManager {
    std::map<std::string, WebRequest> requests;  // by address: requests that are running or were answered with 200
    std::map<std::string, WebResponse> responses;
    std::map<std::string, std::filesystem::file_time_type> pictures;  // by path: when the file of a loaded picture was written
};
WebClientManager& Manager() {
    static WebClientManager& manager = *new WebClientManager;
    return manager;
}

bool WriteCacheFile(const WebRequest& request, const std::string& tag, const std::string& body) {
    std::string path = Velkor::SafePath(engine::Files::WritablePath(), tag);
    if (path.empty()) {
        Velkor::Trace::WriteWarning("WebClient - \"%s\" can't be the name of a cache file", tag);
        return false;
    }
    if (!request.inWritableFolder) DeviceCross::Instance()->CheckFileIsExist(tag, path);
    if (!engine::Files::MakeFolder(std::filesystem::path(path).parent_path())) return false;  // a picture's name may contain a folder
    return Velkor::ReplaceFile(path, body, false);  // no flush, since this is the main thread; a lost file is downloaded again
}

/// The app never requests a web page here. If one arrives, it is the sign-in page of a Wi-Fi network or an error page,
/// and not the answer.
bool IsWebPage(const std::string& body) {
    const std::size_t first = body.find_first_not_of("\xEF\xBB\xBF \t\r\n");
    if (first == body.npos || body[first] != '<') return false;  // a page inside a JSON text is a normal answer
    const std::string start = body.substr(first, 200);
    return strcasestr(start.c_str(), "<!doctype html") || strcasestr(start.c_str(), "<html");
}

void ResponseCallback(const engine::HttpAnswer& answer) {
    WebClientManager& manager = Manager();
    const std::string& url = answer.request->url;
    // Ignore a late answer to an earlier POST with other data.
    const auto present = manager.requests.find(url);
    if (present != manager.requests.end() && present->second.postData != answer.request->body) return;
    // If the request has been removed, the defaults apply. But an answer that came over a safe address may hold a guest's token, and must
    // not go into a file.
    WebRequest request;
    if (present != manager.requests.end())
        request = present->second;
    else if (answer.request->onlySafe)
        request.cache = WebRequest::KeepNothing;

    const int status = IsWebPage(answer.body) ? 0 : answer.status;
    const bool goesToFile = status == 200 && request.cache == WebRequest::CacheFile && !answer.body.empty();
    WebResponse response{status, answer.succeeded, answer.request->tag, goesToFile ? std::string() : answer.body};
    Velkor::Trace::WriteInfo("response.tag = %s", response.tag);
    Velkor::Trace::WriteInfo("response.statusCode = %d", response.statusCode);
    if (status == 200) {
        if (goesToFile && !WriteCacheFile(request, response.tag, answer.body)) return;
        if (request.cache == WebRequest::Preferences) {
            engine::KeyValueStore::SetText(response.tag, response.body);
            engine::KeyValueStore::Flush();
        }
    } else {
        manager.requests.erase(url);
    }
    manager.responses[url] = std::move(response);
}

}

void WebClient::SendHttpRequest(const WebRequest& request) {
    WebClientManager& manager = Manager();
    if (!manager.requests.emplace(request.url, request).second) return;
    manager.responses.erase(request.url);
    engine::HttpRequest* const sent = engine::HttpRequest::Create(request.url, request.method);
    sent->tag = request.tag;
    sent->headers = request.headers;
    sent->onlySafe = request.onlySafe;
    if (request.connectSeconds > 0) sent->connectSeconds = request.connectSeconds;
    if (request.method == engine::HttpRequest::Method::Post) {
        sent->body = request.postData;
        Velkor::Trace::WriteInfo("postData = %d bytes", request.postData.size());
    }
    sent->onAnswer = [](const engine::HttpAnswer& answer) { ResponseCallback(answer); };
    engine::Http::Send(sent);
}

void WebClient::RemoveHttpRequest(const std::string& url) { Manager().requests.erase(url); }

bool WebClient::IsHttpComplete(const std::string& url, WebResponse& response) {
    const auto found = Manager().responses.find(url);
    if (found == Manager().responses.end()) return false;
    response = found->second;
    return true;
}

void WebClient::RemoveHttpResponse(const std::string& url) { Manager().responses.erase(url); }

void WebClient::ForgetAnswer(const std::string& url) {
    if (Manager().responses.erase(url)) Manager().requests.erase(url);
}

void WebClient::Clear() {
    Manager().requests.clear();
    Manager().responses.clear();
}

engine::Texture* WebClient::CacheDataToTexture(const std::string& path) {
    std::error_code error;
    const auto written = std::filesystem::last_write_time(engine::Files::FullPath(path), error);
    if (error) return nullptr;
    const auto known = Manager().pictures.find(path);
    if (known != Manager().pictures.end() && known->second == written) return engine::Textures::Load(path);
    engine::Texture* const texture = engine::Textures::Reload(path);
    if (texture) Manager().pictures[path] = written;
    return texture;
}

}

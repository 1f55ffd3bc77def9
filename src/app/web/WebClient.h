#pragma once
#include <string>
#include <vector>

#include "engine/system/Http.h"

namespace engine {
class Texture;
}

namespace PvMobile {

struct WebRequest {
    /// Where the body of a successful answer is stored.
    enum Cache {
        KeepNothing = 0,
        CacheFile = 1,
        Preferences = 2,
        SocialPicture = 5,  // not stored: it contains the address of a picture, which `WebObject` then downloads
    };

    std::string url;
    std::string tag;  // name of the cache file or of the stored value
    Cache cache = CacheFile;
    bool inWritableFolder = false;  // the cache file is in the writable folder, not in the device's cache
    engine::HttpRequest::Method method = engine::HttpRequest::Method::Get;
    std::vector<std::string> headers = {};
    std::string postData = {};
    int connectSeconds = 10;
    bool onlySafe = false;  // only https or this machine are allowed
};

struct WebResponse {
    int statusCode = 0;  // 0 if there was no answer, or only a web page, such as the sign-in page of a Wi-Fi network
    bool succeeded = false;
    std::string tag;
    std::string body;  // empty when it went into a file
};

/// Sends web requests and keeps their answers by address. Callers poll for an answer with `IsHttpComplete`. Main thread only.
class WebClient {
public:
    /// Does nothing if a request to this address is running or was answered with 200, unless that request has been removed. Otherwise
    /// sends the request and forgets the address's last answer.
    static void SendHttpRequest(const WebRequest& request);
    static void RemoveHttpRequest(const std::string& url);
    static bool IsHttpComplete(const std::string& url, WebResponse& response);
    static void RemoveHttpResponse(const std::string& url);
    /// Forgets an answer that is of no use, so that the address may be requested again. Does nothing while a request is running.
    static void ForgetAnswer(const std::string& url);
    static void Clear();

    /// Loads a picture as it is on the disk now. Null if it can't be loaded.
    static engine::Texture* CacheDataToTexture(const std::string& path);
};

}

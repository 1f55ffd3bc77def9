#pragma once
#include <string>
#include <vector>

#include "engine/system/Http.h"

namespace engine {
class Texture;
}

namespace PvMobile {

struct WebRequest {
    /// What becomes of the body of a good answer.
    enum Cache {
        KeepNothing = 0,
        CacheFile = 1,
        Preferences = 2,
        SocialPicture = 5,  // nothing: the answer tells a web object where the picture is, which it then fetches
    };

    std::string url;
    std::string tag;  // name of the cache file or of the stored value
    Cache cache = CacheFile;
    bool inWritableFolder = false;  // the cache file lies there instead of in the device's cache
    engine::HttpRequest::Method method = engine::HttpRequest::Method::Get;
    std::vector<std::string> headers = {};
    std::string postData = {};
    int connectSeconds = 10;
    bool onlySafe = false;  // https, or this machine
};

struct WebResponse {
    int statusCode = 0;  // 0: no answer
    bool succeeded = false;
    std::string tag;
    std::string body;  // empty when it went into a file
};

/// Sends web requests and remembers their answers by address, for callers that ask every frame. Main thread only.
class WebClient {
public:
    /// Does nothing while the address is asked, or once it has answered with 200, until it is removed. Forgets its last answer.
    static void SendHttpRequest(const WebRequest& request);
    static void RemoveHttpRequest(const std::string& url);
    static bool IsHttpComplete(const std::string& url, WebResponse& response);
    static void RemoveHttpResponse(const std::string& url);
    /// The address may be asked again, since what it has answered is of no use. Does nothing while it is asked: then that answer counts.
    static void ForgetAnswer(const std::string& url);
    static void Clear();

    /// The picture as it is on disk now; null when it can't be loaded.
    static engine::Texture* CacheDataToTexture(const std::string& path);
};

}

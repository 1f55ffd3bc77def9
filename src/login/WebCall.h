#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/system/Http.h"

namespace PvMobile {

/// Returns the address `key` from the configuration, or from its section for tests while a store reviews the app.
std::string ServiceAddress(const std::string& key);

/// A request to one of the platform's web services.
struct WebCall {
    std::string address;                    // contains "%s" in the place of each value
    std::vector<std::string> values = {};   // texts that are percent-encoded and put into the address
    std::string body = {};                  // empty for a GET request
    std::vector<std::string> headers = {};  // without a Content-Type, the body is sent as a form
    int seconds = 30;                       // time limit for the whole request
    /// Called once on the main thread, also if the request fails, but not if the callback's owner is gone.
    engine::Callback<void(const engine::HttpAnswer&)> onAnswer = {};

    void Send() const;
};

/// Encodes a value for a form of the member pages, which are the platform's web pages for accounts. Only characters that would end or
/// change the value are encoded: the pages expect all others, Big5 included, as they are.
std::string FormValue(std::string_view text);

/// Converts `text`, which is an answer of the member pages or a part of it, to UTF-8. The pages write UTF-8 or Big5. JSON must be converted
/// before it is parsed, since the second byte of a Big5 character may be a backslash.
std::string MemberText(const engine::HttpAnswer& answer, const std::string& text);

/// The member pages' answer to a registration.
struct MemberAnswer {
    int state = 0;         // 0 means success
    std::string message;   // text to show to the player
    std::string nickname;  // a free nickname that the page suggests; may be empty

    static std::optional<MemberAnswer> Read(const engine::HttpAnswer& answer);  // empty if no valid answer came
};

}

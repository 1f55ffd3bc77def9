#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/system/Http.h"

namespace PvMobile {

/// What the configuration has under this key: the one for tests while a store reviews the app.
std::string ServiceAddress(const std::string& key);

/// A question to one of the platform's web services.
struct WebCall {
    std::string address;                    // "%s" for each value
    std::vector<std::string> values = {};   // go in percent-encoded
    std::string body = {};                  // empty: a GET
    std::vector<std::string> headers = {};  // a body without a type is a form
    int seconds = 30;                       // for all of it
    /// On the main thread, once, whatever happens; not at all when its owner is gone.
    engine::Callback<void(const engine::HttpAnswer&)> onAnswer = {};

    void Send() const;
};

/// A value in a form of the member pages. They take Big5 and more as it is; only what would end or change the value is encoded.
std::string FormValue(std::string_view text);

/// A text of an answer of the member pages, or all of it, in UTF-8. They write Big5, whose second bytes may be a backslash, or UTF-8.
std::string MemberText(const engine::HttpAnswer& answer, const std::string& text);

/// What the member pages answer to a registration.
struct MemberAnswer {
    int state = 0;         // 0: done
    std::string message;   // for the player
    std::string nickname;  // one that is free; may be empty

    static std::optional<MemberAnswer> Read(const engine::HttpAnswer& answer);  // nothing: no sound answer came
};

}

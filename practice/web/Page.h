#pragma once
#include <json/forwards.h>

#include <functional>

#include "practice/web/Http.h"

namespace practice {

class Hub;
class Player;

namespace web {

/// A web page: a function that answers requests for a path, or for everything below it if the path ends in "*". It runs on the loop's
/// thread. To add a page, define one like this:
///     const Page s_page("/member/login", [](Hub& hub, const Request& request) -> Answer { ... });
class Page {
public:
    using Function = std::function<Answer(Hub&, const Request&)>;
    using Map = std::map<std::string, Function>;

    Page(const std::string& path, Function answer) { All()[path] = std::move(answer); }

    static Map& All();
    static const Function* Find(const Map& pages, const std::string& path);  // null if there is none
};

Answer JsonAnswer(const Json::Value& value);

std::string Escaped(const std::string& text);  // escapes a text for XML and HTML
std::string Element(const std::string& name, const std::string& text);
Answer Xml(const std::string& root, const std::string& content);

/// Returns the player whose login code the request contains, or null.
Player* FindSender(const Hub& hub, const Request& request);

/// Answers with a file below the folder, or with status 404. Never serves a file outside of it.
Answer FileAnswer(const std::string& folder, const std::string& path);

}
}

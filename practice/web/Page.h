#pragma once
#include <json/forwards.h>

#include <functional>

#include "practice/web/Http.h"

namespace practice {

class Hub;
class Player;

namespace web {

/// What answers at one path, or below it when the path ends in "*". A new page is one function and its entry:
/// `const Page s_page("/member/login", [](Hub& hub, const Request& request) -> Answer { ... });`. Runs on the loop's thread.
class Page {
public:
    using Function = std::function<Answer(Hub&, const Request&)>;
    using Map = std::map<std::string, Function>;

    Page(const std::string& path, Function answer) { All()[path] = std::move(answer); }

    static Map& All();
    static const Function* Find(const Map& pages, const std::string& path);  // null: none
};

Answer JsonAnswer(const Json::Value& value);

std::string Escaped(const std::string& text);  // for XML and HTML
std::string Element(const std::string& name, const std::string& text);
Answer Xml(const std::string& root, const std::string& content);

/// Whose login code the request carries; null: nobody's.
Player* FindSender(const Hub& hub, const Request& request);

/// A file below the folder, or 404. Never one outside.
Answer FileAnswer(const std::string& folder, const std::string& path);

}
}

/*
 * Keeps the table of web pages, finds the page for a path, and builds the answers that pages
 * return. Page objects enter themselves into one shared map when they are constructed, and Find
 * picks from such a map by path. The XML helpers work from the inside out: Element escapes its
 * text, while Xml takes content that is already markup. FileAnswer turns a file below a folder
 * into an answer, or into a 404.
 */
#include "practice/web/Page.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/files/Json.h"
#include "practice/Hub.h"

namespace practice::web {
namespace {

std::string TypeOf(const std::string& extension) {
    static const Fields kTypes = {{".json", "application/json"},         {".png", "image/png"},  {".jpg", "image/jpeg"},
                                  {".html", "text/html; charset=utf-8"}, {".txt", "text/plain"}, {".xml", "text/xml"}};
    const auto type = kTypes.find(extension);
    return type == kTypes.end() ? "application/octet-stream" : type->second;
}

}

Page::Map& Page::All() {
    // Created on the first call, so static Page objects in any source file can register, whichever
    // file is initialised first.
    static Map all;
    return all;
}

const Page::Function* Page::Find(const Map& pages, const std::string& path) {
    if (const auto page = pages.find(path); page != pages.end()) return &page->second;
    for (std::size_t slash = path.rfind('/'); slash != path.npos; slash = slash ? path.rfind('/', slash - 1) : path.npos) {
        if (const auto page = pages.find(path.substr(0, slash + 1) + '*'); page != pages.end()) return &page->second;
    }
    return nullptr;
}

std::string Escaped(const std::string& text) {
    static const std::map<char, const char*> kEntities = {{'&', "&amp;"}, {'<', "&lt;"}, {'>', "&gt;"}, {'"', "&quot;"}};
    std::string escaped;
    // Goes through the source text once, so the "&" of an inserted entity isn't escaped again.
    for (const char c : text) {
        const auto entity = kEntities.find(c);
        escaped += entity == kEntities.end() ? std::string(1, c) : entity->second;
    }
    return escaped;
}

std::string Element(const std::string& name, const std::string& text) { return "<" + name + ">" + Escaped(text) + "</" + name + ">"; }

Answer Xml(const std::string& root, const std::string& content) {
    return {200, "<?xml version=\"1.0\" encoding=\"utf-8\"?>\r\n<" + root + ">" + content + "</" + root + ">", "text/xml; charset=utf-8"};
}

Player* FindSender(const Hub& hub, const Request& request) {
    return hub.FindPlayer([&](const Player& player) { return player.LoginCode() == request.Field("lc"); });
}

Answer JsonAnswer(const Json::Value& value) { return {200, Velkor::JsonText(value), "application/json"}; }

Answer FileAnswer(const std::string& folder, const std::string& path) {
    namespace fs = std::filesystem;
    std::error_code error;
    const fs::path root = fs::weakly_canonical(folder, error), file = fs::weakly_canonical(folder + "/" + path, error);
    // Compares whole path components after ".." and links are resolved. With the root "/art", the
    // file "/art/x" is inside, but "/art2/x" isn't.
    const bool inside = !folder.empty() && std::mismatch(root.begin(), root.end(), file.begin(), file.end()).first == root.end();
    if (!inside || !fs::is_regular_file(file, error)) return {404, "not found"};
    std::stringstream body;
    body << std::ifstream(file, std::ios::binary).rdbuf();
    return {200, body.str(), TypeOf(file.extension())};
}

}

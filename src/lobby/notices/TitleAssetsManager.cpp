/*
 * Downloads a JSON file of short messages and hands out a random one. `RequestConfig` starts the
 * request and a timer that drives it; either outcome ends the timer. On success, `ParseMessage`
 * replaces the list from which `GetTitleMsg` draws.
 */
#include "lobby/notices/TitleAssetsManager.h"

#include <json/value.h>

#include "app/device/DeviceCross.h"
#include "app/settings/ConfigReader.h"
#include "core/Random.h"
#include "core/files/Json.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"

namespace PvMobile {

void TitleAssetsManager::RequestConfig() {
    const std::string url =
        ConfigReader::Instance()->GetConfigData("CDNUrl") + "rd2/Apple/com.orvel.PokerService/TitleInfo/TitleInfo.json.xml";
    // The request advances only through these calls, ten times a second.
    m_timers.Every(KEY_TITLE_SCHEDULE, 0.1f, {m_alive, [this] { m_webObject.RequestProcess(); }});
    m_webObject.SetSuccessCallback({m_alive, [this] { OnSuccess(); }});
    m_webObject.SetErrorCallback({m_alive, [this] { m_timers.End(KEY_TITLE_SCHEDULE); }});
    m_webObject.SendRequest({.url = url, .name = "Title", .prefix = "Config"});
}

void TitleAssetsManager::OnSuccess() {
    if (std::string path; DeviceCross::Instance()->CheckFileIsExist(m_webObject.getFileName(), path)) ParseMessage(path);
    m_timers.End(KEY_TITLE_SCHEDULE);
}

void TitleAssetsManager::ParseMessage(const std::string& path) {
    std::optional<std::string> text = engine::Files::Read(path);
    if (!text) return;
    // Only the first occurrence of each tag is removed, which leaves the plain JSON between them.
    for (const std::string_view tag : {"<xml>", "</xml>"}) {
        if (const std::size_t at = text->find(tag); at != std::string::npos) text->erase(at, tag.size());
    }

    // From here on, the old messages are gone: an unreadable file keeps them, but a file with
    // invalid JSON leaves the list empty.
    m_titleMessages.clear();
    Json::Value document;
    if (std::string error; !Velkor::ParseJson(*text, document, &error)) return Velkor::Trace::WriteInfo("Json parse error : %s", error);
    // The object test must come first, because JsonCpp doesn't allow access by key to an array or
    // a text.
    if (!document.isObject() || !document["TitleMessages"].isArray()) return;
    for (const Json::Value& message : document["TitleMessages"]) {
        if (message.isString() && !message.asString().empty()) m_titleMessages.push_back(message.asString());
    }
}

bool TitleAssetsManager::GetTitleMsg(std::string& out) const {
    out.clear();
    // Without this return, `size() - 1` would wrap around for an empty list.
    if (m_titleMessages.empty()) return false;
    out = m_titleMessages[Velkor::GenRandomUint(0, static_cast<std::uint32_t>(m_titleMessages.size() - 1))];
    return true;
}

}

/*
 * Builds the address of a picture from a configured pattern, or else the built-in one, and has a
 * `WebSprite` request it. If both patterns are empty, the request goes out with an empty address.
 */
#include "ui/WebPicture.h"

#include <ctime>

#include "app/settings/ConfigReader.h"
#include "core/text/Format.h"
#include "core/text/PercentEncode.h"

namespace PvMobile::ui {

std::string WebPictures::Address(const std::string& name) const {
    std::string pattern = ConfigReader::Instance()->GetConfigData(key);
    if (pattern.empty()) pattern = builtIn;
    if (pattern.empty()) return {};
    std::string encoded;  // the slash behind a folder stays, because some web servers refuse "%2F"
    for (const char c : name) encoded += c == '/' ? "/" : Velkor::PercentEncode({&c, 1});
    // A pattern with "%s" alone gets just the name; one with "%s" and "%d" has two percent signs
    // and also gets the time.
    const bool takesTime = std::ranges::count(pattern, '%') > 1;
    return takesTime ? Velkor::FillText(pattern, encoded, static_cast<std::int64_t>(std::time(nullptr)))
                     : Velkor::FillText(pattern, encoded);
}

void LoadWebPicture(WebSprite& sprite, const WebPictures& pictures, const std::string& name) {
    sprite.ResetStatus();
    sprite.SendRequest({.url = pictures.Address(name), .name = name, .prefix = pictures.folder});
}

}

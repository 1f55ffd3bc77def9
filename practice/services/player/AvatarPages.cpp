// The players' pictures on the web: their own, those of their social network, and the catalogue of ready-made ones.
#include <json/value.h>

#include <charconv>

#include "core/text/Format.h"
#include "practice/Hub.h"
#include "practice/services/player/Avatars.h"
#include "practice/web/Picture.h"

namespace practice::web {
namespace {

using Velkor::Sprintf;

// The pages below build their paths from these strings while the program starts. Within a file,
// such objects are initialized from top to bottom, so the strings have to stay above the pages.
const std::string kProfiles = "/rd2/kesto/chatservice/profilepictures/";
const std::string kSocial = "/social/";
constexpr std::uint32_t kBackgrounds = 6;
constexpr const char* kNames[] = {"王子", "公主",   "法師", "精靈",     "忍者", "頭巾姑娘",
                                  "牛仔", "小女孩", "警察", "聖誕婆婆", "工頭", "新娘"};  // of Avatar01.png, Avatar02.png and so on

/// Returns the bytes. Empty if the text isn't hexadecimal.
std::string FromHexadecimal(const std::string& text) {
    std::string bytes;
    // Takes two digits at a time, so "8950" becomes the bytes 0x89 and 0x50. If from_chars stops
    // before the second digit, the pair isn't hexadecimal and the whole result is dropped.
    for (const char* at = text.data(); at + 2 <= text.data() + text.size(); at += 2) {
        std::uint8_t byte = 0;
        if (std::from_chars(at, at + 2, byte, 16).ptr != at + 2) return {};
        bytes += static_cast<char>(byte);
    }
    return bytes;
}

std::string SocialPicture(const std::string& socialId) {
    // The name is a hash of the social id, so the same id leads to the same path here and in the
    // answer of the social page.
    return Sprintf("/rd2/poker/avatar/social/%d.png", std::hash<std::string>()(socialId));
}

/// Returns a player's profile picture. An account has the same picture everywhere, so an avatar is also the profile picture.
std::string ProfilePicture(const Avatars& avatars, const std::string& path) {
    std::uint32_t accountId = 0;
    // Parsing stops at the first character that isn't a digit: "123.png" gives account 123. A name
    // without leading digits, such as Avatar01.png, leaves the id at 0.
    std::from_chars(path.data() + kProfiles.size(), path.data() + path.size(), accountId);
    // An uploaded picture wins over any avatar.
    if (const auto own = avatars.uploads.find(accountId); own != avatars.uploads.end()) return own->second;
    const std::uint32_t avatar = avatars.FaceOf(accountId);
    // Without an avatar, the requested path itself chooses the picture.
    if (avatar == 0) return PictureFor(path);
    // With 12 avatars, number 3 becomes Avatar03.png, while 13 is above the count and leads to the
    // picture of the social network.
    return PictureFor(avatar <= avatars.Count() ? Sprintf("%sAvatar%02d.png", kProfiles, avatar)
                                                : SocialPicture(avatars.SocialIdOf(accountId)));
}

const Page s_upload("/KESTO/Chat/Service.asmx/UploadProfilePicture", [](Hub& hub, const Request& request) -> Answer {
    Player* const player = FindSender(hub, request);
    // The account id in the form has to be the sender's own, so players can't replace the picture
    // of somebody else.
    if (!player || request.Field("accountId") != std::to_string(player->account.id)) return {403, "請重新登入"};
    const std::string picture = FromHexadecimal(request.Field("image"));
    // Checks just the first four bytes of the PNG signature. Text that isn't hexadecimal arrives
    // here as an empty string and gets the same answer.
    if (!picture.starts_with("\x89PNG")) return {400, "no picture"};
    hub.Find<Avatars>()->Upload(*player, picture);
    return {200, "OK"};
});

const Page s_profiles(kProfiles + "*", [](Hub& hub, const Request& request) -> Answer {
    return {200, ProfilePicture(*hub.Find<Avatars>(), request.path), "image/png"};
});

const Page s_social(kSocial + "*", [](Hub&, const Request& request) {
    // Takes the part up to the next slash: "/social/42/picture" gives "42". Without another slash,
    // the length is still larger than the rest of the path, so substr takes everything to the end.
    const std::string socialId = request.path.substr(kSocial.size(), request.path.find('/', kSocial.size()) - kSocial.size());
    const auto host = request.headers.find("host");
    Json::Value answer;
    answer["data"]["url"] = Sprintf("http://%s%s", host == request.headers.end() ? "" : host->second, SocialPicture(socialId));
    return JsonAnswer(answer);
});

const Page s_catalogue("/rd2/Apple/com.orvel.PokerService/AvatarChanger/AvatarChangerSettings.xml", [](Hub& hub, const Request&) -> Answer {
    std::string xml = R"(<?xml version="1.0" encoding="utf-8"?>
<avatarChanger>
    <avatarGroupSetting>
        <avatarGroup>1</avatarGroup>
        <avatarGroupDesc>一般頭像</avatarGroupDesc>
        <groupType>1</groupType>
        <groupOrder>1</groupOrder>
    </avatarGroupSetting>
    <themeGroupSetting>
        <themeGroup>1</themeGroup>
        <themeGroupDesc>牌桌夥伴</themeGroupDesc>
        <groupType>2</groupType>
        <groupOrder>1</groupOrder>
    </themeGroupSetting>
)";
    // Ids begin at 1 but names at index 0, and both names and backgrounds repeat. Avatar 13 gets
    // the first name again and background 13 % 6 = 1. The format refers to its arguments by
    // position, because the id occurs several times.
    for (std::uint32_t id = 1; id <= hub.Find<Avatars>()->Count(); ++id) {
        xml += Sprintf(R"(    <avatarSetting>
        <avatarId>%1$d</avatarId>
        <avatarGroup>1</avatarGroup>
        <themeGroup>1</themeGroup>
        <avatarTitle>%3$s</avatarTitle>
        <avatarFileName>Avatar%1$02d.png</avatarFileName>
        <avatarSmallFileName>Avatar%1$02d_Small.png</avatarSmallFileName>
        <avatarBgType>%2$d</avatarBgType>
    </avatarSetting>
)",
                       id, id % kBackgrounds, kNames[(id - 1) % std::size(kNames)]);
    }
    return {200, xml + "</avatarChanger>\n", "text/xml; charset=utf-8"};
});

}
}

/*
 * Answers the member pages from the players in the hub: each handler reads the request's fields,
 * checks them and replies in XML, JSON or HTML. Registration takes two requests. s_code hands out
 * an id with a picture, and s_register works the code out again from the id that comes back, so no
 * open codes are stored. A new account still needs a nickname, which s_nickname sets later. Pages
 * for a known player look up the sender first and refuse the request without one.
 */
#include <json/value.h>

#include "core/text/Base64.h"
#include "practice/Digits.h"
#include "practice/Hub.h"
#include "practice/web/Checksum.h"
#include "practice/web/Picture.h"

// The member site: registration, nicknames, forgotten passwords and phone verification. Its answers to the app are in Big5.
namespace practice::web {
namespace {

using Velkor::Encoding;

std::string ToBig5(std::string_view text) { return Velkor::ConvertString(text, Encoding::Big5, Encoding::Utf8); }

/// `state` is 0 for success.
Answer State(int state, const std::string& message, const std::string& more = {}) {
    // Only `message` is converted here. `more` goes in unchanged, so the caller must pass it in
    // Big5 already, as s_nickname does.
    const std::string start = "<MEMBER><STATE>" + std::to_string(state) + "</STATE><MESSAGE><![CDATA[";
    return {200, start + ToBig5(message) + "]]></MESSAGE>" + more + "</MEMBER>", "text/xml"};
}

// --- A new account

/// Returns the code that the picture with this id shows.
std::string CodeOf(const Hub& hub, const std::string& id) {
    // A code set in the world applies to every picture, whatever its id.
    if (!hub.world.verifyCode.empty()) return hub.world.verifyCode;
    // The remainder is 0 to 8999, so the code runs from 1000 to 9999 and has four digits each
    // time. The same id gives the same code again, which s_register relies on.
    return std::to_string(1000 + Crc32(id + "code") % 9000);
}

std::string Draw(const std::string& code, std::uint32_t width, std::uint32_t height) {
    constexpr std::uint32_t kDot = 6, kStep = (kDigitWidth + 2) * kDot;
    return Png(width, height, [&](std::uint32_t x, std::uint32_t y) -> std::uint32_t {
        // Centres the digits. The numbers are unsigned, so the code must not be wider than the
        // picture, or `left` wraps around. For an x before `left`, `digit` is meaningless, which
        // is why `x >= left` is tested first below. One dot stays free at the top: rows 6 to 11 of
        // the picture are dot row 0.
        const std::uint32_t left = (width - static_cast<std::uint32_t>(code.size()) * kStep) / 2, digit = (x - left) / kStep;
        const bool isBlack =
            x >= left && digit < code.size() && y >= kDot && IsDigitBlack(code[digit], (x - left) % kStep / kDot, (y - kDot) / kDot);
        return isBlack ? 0x203040ff : 0xd8e4f0ff;
    });
}

const Page s_code("/common/receive/VerifyCode.aspx", [](Hub& hub, const Request&) {
    const std::string id = "code-" + std::to_string(Hub::NewKey());
    Json::Value answer;
    answer["RETURN_CODE"] = 0;
    answer["RETURN_MESSAGE"] = "";
    answer["RESULT"]["GUID"] = id;
    const std::string picture = Draw(CodeOf(hub, id), 200, 64);
    answer["RESULT"]["PICTURE_BASE64"] = Velkor::Base64Encode(picture.data(), picture.size());
    return JsonAnswer(answer);
});

const Page s_register("/Games/Mobile/Member/GameRegister.aspx", [](Hub& hub, const Request& request) {
    Account account;
    account.name = request.Field("f_strID");
    account.password = request.Field("f_strPasswordTemp");
    account.email = request.Field("f_strRegisterEMail");
    account.needsNickname = true;
    account.kind = Pv2::UserProfile::kMember;
    account.verified = false;
    // The first check that fails decides the state, from 1 to 4. The player is only added after
    // all of them have passed.
    if (request.Field("f_bConsent") != "true") return State(1, "請先同意會員條款");
    if (request.Field("f_strRegisterCode") != CodeOf(hub, request.Field("f_strGuid"))) return State(2, "驗證碼錯誤");
    if (account.password.empty() || account.password != request.Field("f_strPasswordTempCheck")) return State(3, "密碼兩次輸入不相同");
    if (account.name.empty() || hub.FindPlayer(account.name)) return State(4, "這個帳號已經有人使用");
    hub.AddPlayer(account);
    return State(0, "註冊完成");
});

// Guests open this page from the app. It says how to become a member.
const Page s_howToRegister("/Games/Mobile/Brisk/InGame/Member/Register.aspx", [](Hub& hub, const Request& request) -> Answer {
    if (!FindSender(hub, request)) return {403, "請重新登入"};
    return {200,
            "<!DOCTYPE html><title>註冊會員</title><h1>註冊會員</h1>"
            "<p>請先登出，再按登入畫面「帳號登入」裡的「註冊」。</p><p>ｉ幣和鑽石會留在訪客帳號。</p>"};
});

// --- Nicknames, which the app sends in Big5

const Page s_nickname("/Games/client/Apply/index.aspx", [](Hub& hub, const Request& request) {
    const std::string typed = request.Field("f_strNickname");
    Player* const player = FindSender(hub, request);
    if (!player) return State(1, "請重新登入");
    if (typed.empty()) return State(2, "請輸入暱稱");
    // The wide text is for comparing and storing. `typed` stays in Big5 for the suggestion below,
    // which goes into the answer without another conversion.
    const std::wstring nickname = Velkor::WidenString(typed, Encoding::Big5);
    // The sender is left out of the search, so players can send their own nickname again.
    if (hub.FindPlayer([&](const Player& one) { return &one != player && one.account.nickname == nickname; })) {
        // The number behind the shortened name is 100 to 999: a key of 905 leaves 5 and gives 105.
        const std::string free = std::string(Velkor::CutText(typed, 11, Encoding::Big5)) + std::to_string(100 + Hub::NewKey() % 900);
        return State(3, "這個暱稱已經有人使用", "<NICKNAMES><NICKNAME><![CDATA[" + free + "]]></NICKNAME></NICKNAMES>");
    }
    player->account.nickname = nickname;
    player->account.needsNickname = false;
    return State(0, "");
});

// --- A forgotten password

const Page s_password("/games/brisk/member/gameaccount/InquiryPassword.aspx", [](Hub& hub, const Request& request) -> Answer {
    const Player* const player = hub.FindPlayer(request.Field("f_strPVAccount"));
    // An account without an address never matches. Otherwise an empty field would be right for it.
    const bool isRight = player && !player->account.email.empty() && player->account.email == request.Field("f_strEmail");
    Json::Value answer;
    // The code is a string here, unlike the number in s_code. An unknown account and a wrong
    // address get the same answer.
    answer["RESULT_CODE"] = isRight ? "0" : "1";
    answer["RESULT_MESSAGE"] = isRight ? "密碼已成功寄到您的電子信箱" : "帳號或電子信箱錯誤";
    return {200, ToBig5(JsonAnswer(answer).body), "application/json"};
});

// --- The app's way into the member site, and phone verification

const Page s_enter("/common/al.aspx", [](Hub& hub, const Request& request) -> Answer {
    const std::string &code = request.Field("lc"), &page = request.Field("re");
    if (!FindSender(hub, request)) return {403, "請重新登入"};
    // Appends the code to a query that may exist already: "/a?x=1" with the code 7 becomes
    // "/a?x=1&lc=7", and "/a" becomes "/a?lc=7".
    return {302, "", "text/html", {{"Location", page + (page.find('?') == page.npos ? "?lc=" : "&lc=") + code}}};
});

const Page s_phone("/Games/Mobile/Brisk/InGame/Verify/SMSBulk.aspx", [](Hub& hub, const Request& request) -> Answer {
    Player* const player = FindSender(hub, request);
    if (!player) return {403, "請重新登入"};
    // Opening the page is enough; no field of the request is checked beyond the sender.
    player->CheckPhone();
    return {200, "<!DOCTYPE html><title>手機認證</title><h1>" + player->account.name + "：手機認證完成</h1>"};
});

}
}

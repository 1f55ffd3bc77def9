#include <json/value.h>

#include <set>

#include "practice/Hub.h"
#include "practice/Module.h"

// Web pages that the lobby requests, or that its settings open.
namespace practice::web {
namespace {

/// Knows who has opened the questionnaire. This platform counts that as having filled it in.
struct Questionnaire : Module {
    using Module::Module;
    std::set<const Player*> answered;
};
const Module::Kind s_kind = Module::Kind::Of<Questionnaire>("questionnaire");

Answer Html(const std::string& title, const std::string& text) {
    return {200, "<!DOCTYPE html><meta charset=\"utf-8\"><title>" + title + "</title><h1>" + title + "</h1><p>" + Escaped(text)};
}

const Page s_hasQuestions("/Services/register/Satis.aspx", [](Hub& hub, const Request& request) {
    enum Code { NoQuestionnaireNamed = -2, NoMember = -1, Done = 0, Open = 1 };
    const Player* const player =
        hub.FindPlayer([&](const Player& one) { return std::to_string(one.account.id) == request.Field("f_nMerberNo"); });
    Json::Value answer;
    if (request.Field("f_strGid").empty())
        answer["RETURN_CODE"] = NoQuestionnaireNamed;
    else
        answer["RETURN_CODE"] = !player ? NoMember : hub.Find<Questionnaire>()->answered.contains(player) ? Done : Open;
    return JsonAnswer(answer);
});

const Page s_questions("/Services/register/Satisfaction.aspx", [](Hub& hub, const Request& request) -> Answer {
    const Player* const player = FindSender(hub, request);
    if (!player) return {403, "請重新登入"};
    hub.Find<Questionnaire>()->answered.insert(player);
    return Html("滿意度問卷", "感謝您撥空填寫。");
});

// A phone company recognises its customers by their connection. Here, the world's "telecomNumber" is the customer's number.
const Page s_telecom("/HamiPass/AuthCS", [](Hub& hub, const Request& request) {
    const std::string& number = hub.world.site.telecomNumber;
    if (number.empty() || request.Field("serviceId").empty() || request.Field("appId").empty())
        return Xml("AuthResult", Element("result", "fail"));
    return Xml("AuthResult",
               Element("result", "success") + "<userData>" + Element("subType", "41") + Element("subNo", number) + "</userData>");
});

const Page s_telecomMember("/WebService.asmx/CHT4G", [](Hub& hub, const Request& request) {
    const bool isKnown = hub.FindPlayer(request.Field("accound")) && !request.Field("chtno").empty();
    return Xml("boolean", isKnown ? "true" : "false");
});

// For `TitleAssetsManager`, which the app doesn't use.
const Page s_titles("/rd2/Apple/com.orvel.PokerService/TitleInfo/TitleInfo.json.xml", [](Hub&, const Request&) -> Answer {
    return {200, R"(<xml>{"TitleMessages": ["每日簽到，天天有獎", "完成任務，開啟寶箱", "邀請好友，同桌打牌"]}</xml>)",
            "text/xml; charset=utf-8"};
});

// The app joins an address that ends in "/" and a path that begins with "/", so it requests the path with two slashes.
Answer BugReport(Hub&, const Request& request) {
    return Html("問題回報", request.Field("NICKNAME") + "（" + request.Field("MNO") + "）：" + request.Field("MEMO"));
}
const Page s_bugReport("/Games/Mobile/Brisk/InGame/BugReport/index.aspx", BugReport);
const Page s_bugReportOfApp("//Games/Mobile/Brisk/InGame/BugReport/index.aspx", BugReport);

const Page s_bigTwo("/Games/Mobile/iRuv2/ingame/menu.aspx", [](Hub&, const Request&) {
    return Html("大老二說明", "每人十三張牌，持梅花三者先出。依序出更大的同型牌或過牌，先出完者獲勝。");
});

const Page s_mahjong("/Games/Mobile/iLumora/InGame/menu.aspx", [](Hub&, const Request&) {
    return Html("麻將說明", "每人十六張牌，湊成五組面子與一對將眼即可胡牌，依底與台數計分。");
});

}
}

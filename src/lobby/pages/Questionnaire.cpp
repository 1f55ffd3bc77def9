/*
 * Keeps one number per account that tells whether a questionnaire is waiting and when it was last
 * opened. `CheckQuestion` posts the account to the configured address, `OnRequestCallBack` turns
 * the answer into a number, and `NoteSeenToday` replaces it with today's day. A failed request or
 * unreadable answer stores nothing, so the last known state stays in force.
 */
#include "lobby/pages/Questionnaire.h"

#include <json/value.h>

#include <map>

#include "app/names/SharedNames.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserPreferences.h"
#include "core/files/Json.h"
#include "core/text/Format.h"
#include "core/text/PercentEncode.h"
#include "core/time/DateTime.h"
#include "core/trace/Trace.h"
#include "engine/system/Http.h"

namespace PvMobile {

using Velkor::Trace::WriteInfo;

namespace {

constexpr int kBeforeTheFirst = 32;  // "yesterday" on the first of a month; 0 would mean that there is no questionnaire

const std::map<int, const char*> kMeanings = {
    {-6, "[問卷]是否需要填寫問卷:活動尚未開始。"},
    {-5, "[問卷]是否需要填寫問卷:連線異常。"},
    {-4, "[問卷]是否需要填寫問卷:例外錯誤(EX:連線資料庫中斷)。"},
    {-3, "[問卷]是否需要填寫問卷:活動代碼錯誤。"},
    {-2, "[問卷]是否需要填寫問卷:狀態錯誤，請重新由遊戲內入口進入。(f_strGid無值)"},
    {-1, "[問卷]是否需要填寫問卷:您尚未進行登入會員，請重新由遊戲內入口進入。"},
    {0, "[問卷]是否需要填寫問卷:玩家已完成問卷"},
    {1, "[問卷]是否需要填寫問卷:此玩家可進行問卷。"},
    {2, "[問卷]是否需要填寫問卷:此玩家已進行過問卷，尚未給獎。"},
};

void StoreDay(int day) {
    UserPreferences::Instance()->SetKeyAndInteger(Velkor::Sprintf(EventTag("Questionnaire_%s"), UserPreferences::StoredAccountName()), day);
}

int Today() { return static_cast<int>(Velkor::DateTime::Now().Day()); }

}

void Questionnaire::CheckQuestion(std::uint32_t accountId) {
    const ConfigReader& config = *ConfigReader::Instance();
    // Storing 0 also clears a day that is left from a time when questionnaires were enabled.
    if (config.GetConfigData("QuestionnaireEnabled") == "0") return StoreDay(0);
    auto* request = engine::HttpRequest::Create(config.GetConfigData("QuestionnaireReqURL"), engine::HttpRequest::Method::Post);
    request->body =
        Velkor::Sprintf("f_nMode=1&f_strGid=%s&f_nMerberNo=%d", Velkor::PercentEncode(config.GetConfigData("QuestionnaireID")), accountId);
    request->onAnswer = {m_alive, [this](const engine::HttpAnswer& answer) { OnRequestCallBack(answer); }};
    engine::Http::Send(request);
}

void Questionnaire::OnRequestCallBack(const engine::HttpAnswer& answer) {
    if (!answer.succeeded) return WriteInfo("LobbyStage::OnRequestCallBack, response no success");
    Json::Value body;
    if (!Velkor::ParseJson(answer.body, body)) return WriteInfo("LobbyStage::OnRequestCallBack JSON Error");
    // The test for an object comes first, because looking up a key in a JSON array or number is an
    // error. A missing `RETURN_CODE` reads as null, which is no int, and ends here, too.
    if (!body.isObject() || !body["RETURN_CODE"].isInt()) return;

    const int code = body["RETURN_CODE"].asInt();
    WriteInfo("RETURN_CODE:%d", code);
    WriteInfo(kMeanings.contains(code) ? kMeanings.at(code) : "[問卷]是否需要填寫問卷:未定義。");
    if (code < 1)
        StoreDay(0);
    else if (UserPreferences::Instance()->CheckShowQuestion() < 1)
        StoreDay(Today() == 1 ? kBeforeTheFirst : Today() - 1);
}

void Questionnaire::NoteSeenToday() { StoreDay(Today()); }

}

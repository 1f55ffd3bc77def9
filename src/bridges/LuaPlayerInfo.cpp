/*
 * Answers scripts that ask about the local player, keeps the records that the games hand in, and
 * opens pages that need a login code. Setters store a record and getters turn it into a Lua table,
 * and both first call `ForgetOthersRecords`, so that records of an earlier account are gone before
 * use. A page takes the path from `RequestPage` through the arrival of the code to
 * `ShowRegisterWeb` and `ShowWeb`.
 */
#include "bridges/LuaPlayerInfo.h"

#include "app/gateway/UserApplication.h"
#include "app/settings/UserPreferences.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/mahjong/wire/Career.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/menus/Bars.h"
#include "lobby/pages/MemberSite.h"
#include "lobby/pages/WebPage.h"
#include "models/PokerCommon.h"
#include "models/player/GameRecord.h"
#include "models/wire/player/PokerPlayerData.h"
#include "net/records/UserRecords.h"
#include "script/LuaConnecter.h"
#include "script/LuaFields.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;

// Lua's own lists start at 1, so `ipairs` skips this element and scripts must read key 0
// themselves.
constexpr int kFirstKey = 0;  // key of the first element in every list that scripts get from this file

ScriptValue GetUserData() {
    using Pv2::UserProfile;
    const UserProfile profile = User().GetUserProfile();
    const bool isAlias = User().GetIsAlias();
    // A guest with an alias is reported as a member under `type`. The profile itself isn't
    // changed, and `GetPlayerIdentity` gets the alias flag separately.
    return ScriptValue::NewTable({
        {"UserName", User().GetUserName()},
        {"name", Velkor::NarrowString(User().GetNickname())},
        {"type", profile.accountKind == UserProfile::kGuest && isAlias ? UserProfile::kMember : profile.accountKind},
        {"location", User().m_lobbyLayerType},
        {"identity", Pv2::Poker::PokerCommon::GetPlayerIdentity(profile, User().GetUserStatus(), isAlias)},
        {"IsBool", UserPreferences::Instance()->FindIsBoolEnabled("IsAppleTest")},
    });
}

// Reads the stored records anew at each call, for the account that is signed in at that moment.
ScriptValue StarTenRecordData() {
    std::vector<ScriptValue> games;
    for (const GameRecord& game : StoredGameRecords(User().GetAccountId()).gameRecords) games.push_back(ToLuaTable(game));
    return ScriptValue::NewArray(games, kFirstKey);
}

}

void LuaPlayerInfo::RegisterLua() {
    OpenLuaController<LuaPlayerInfo>("PlayerInformation")
        .Has({
            {"GetUserData", &GetUserData},
            {"OnRegisterClick", [](LuaPlayerInfo& self) { self.RequestPage(WebType::Register); }},
            {"OnVerifyClick", [](LuaPlayerInfo& self) { self.RequestPage(WebType::Verify); }},
            {"GetRuv2RecordData", &LuaPlayerInfo::GetRuv2RecordData},
            {"GetStarRecordData", &LuaPlayerInfo::GetStarRecordData},
            {"StarTenRecordData", &StarTenRecordData},
            {"SetStarRecordTitle", &LuaPlayerInfo::SetStarRecordTitle},
            {"SetConditionNowCount", &LuaPlayerInfo::SetConditionNowCount},
            {"QueryCareerStats", &LuaPlayerInfo::QueryCareerStats},
            {"IsShowWebState", [] { return ScriptValue::NewTable({{"IsBool", WebPage::IsOpen()}}); }},
            {"OnResetWaitState", [](LuaPlayerInfo& self) { self.m_loginCode.End(); }},
        });
}

// Game records

void LuaPlayerInfo::ForgetOthersRecords() {
    // `std::exchange` stores the current account and returns the previous one. If `m_accountId` is
    // 7 and account 9 is signed in, 9 is stored, 7 differs from it and the records are dropped.
    // The next call compares 9 with 9 and keeps them.
    if (std::exchange(m_accountId, User().GetAccountId()) == User().GetAccountId()) return;
    m_ruv2Record.reset();
    m_mjRecord.reset();
}

void LuaPlayerInfo::SetRuv2RecordData(std::shared_ptr<Pv2::PokerPlayerData> record) {
    // This must come before the new record is stored. Otherwise the next getter would notice the
    // change of account and drop the record that has just arrived.
    ForgetOthersRecords();
    m_ruv2Record = std::move(record);
}

void LuaPlayerInfo::SetStarRecordData(std::shared_ptr<Mj::UserGameCareer> record) {
    ForgetOthersRecords();
    m_mjRecord = std::move(record);
    // Only the first record after a script's query is announced. Records that arrive without a
    // query are stored silently, because the flag is already false.
    if (std::exchange(m_careerRequested, false)) LuaConnecter::GetInstance()->TryLuaCall("PlayerInformation", "UpdateLumoMJLevelData");
}

// The record remains owned by `m_mjRecord`. Don't keep the pointer, since a new record or another
// account can end its life.
Mj::UserGameCareer* LuaPlayerInfo::MahjongRecord() {
    ForgetOthersRecords();
    return m_mjRecord.get();
}

ScriptValue LuaPlayerInfo::GetRuv2RecordData() {
    ForgetOthersRecords();
    return m_ruv2Record ? ToLuaTable(*m_ruv2Record, kFirstKey) : ScriptValue();
}

ScriptValue LuaPlayerInfo::GetStarRecordData() {
    const Mj::UserGameCareer* const record = MahjongRecord();
    if (!record) return {};
    const ScriptValue table = ToLuaTable(*record, kFirstKey);
    table.Set("contestLostLink", record->contestLostLink);  // not one of the record's `Fields`, so not in the table yet
    return table;
}

void LuaPlayerInfo::SetStarRecordTitle(std::uint8_t title) {
    // Changes the kept record itself, so the next `GetStarRecordData` returns the new title
    // without another query.
    if (Mj::UserGameCareer* const record = MahjongRecord()) record->title = title;
}

// Marks a condition as met in the kept record. If its target is 10 and its count is 3, the count
// becomes 10 and its `DiamondValue` 0. The lists in `condition` belong together by index, so they
// must be at least as long as `type`. The loop goes on after a match, so further entries of the
// same type change too.
void LuaPlayerInfo::SetConditionNowCount(std::uint32_t type) {
    if (!MahjongRecord()) return;
    auto& conditions = m_mjRecord->condition;
    for (std::size_t i = 0; i < conditions.type.size(); ++i) {
        if (conditions.type[i] != type) continue;
        conditions.nowCount[i] = conditions.targetCount[i];
        conditions.DiamondValue[i] = 0;
    }
}

void LuaPlayerInfo::QueryCareerStats() {
    // Set before the query, so that the flag already stands when the answer reaches
    // `SetStarRecordData`.
    m_careerRequested = true;
    CrossGame::Instance()->QueryCareerStats(GameClient::Mahjong);
}

// Pages on the web site

void LuaPlayerInfo::RequestPage(WebType page) {
    // `m_loginCode` holds the request so that `OnResetWaitState` can end it. The callback captures
    // just the page and calls a static method, so it doesn't use this object.
    m_loginCode = AskForThisPage([page](const std::string& code) { ShowRegisterWeb(page, code); });
}

void LuaPlayerInfo::ShowRegisterWeb(WebType page, const std::string& code) {
    engine::Log(page == WebType::Register ? "前往註冊" : "前往認證");
    // The trace gets the address with asterisks in place of the code, which keeps the real login
    // code out of it.
    Velkor::Trace::WriteInfo("%s", NewsController::SmallWebAddress(page, "********"));
    ShowWeb(NewsController::SmallWebAddress(page, code));
}

void LuaPlayerInfo::ShowWeb(const std::string& url) { WebPage::Open(url, GetTopBgHeight()); }

}

#pragma once
#include <memory>

#include "app/gateway/LoginCode.h"
#include "lobby/news/NewsController.h"
#include "script/LuaBridges.h"

namespace Mj {
struct UserGameCareer;
}
namespace Pv2 {
struct PokerPlayerData;
}

namespace PvMobile {

/// The local player's data, game records and pages on the web site, for scripts. They know it as `PvMobile.PlayerInformation`.
class LuaPlayerInfo : public LuaController<LuaPlayerInfo> {
public:
    static void RegisterLua();

    // What the local player has played and won at Big Two (Ruv2) and at mahjong (Star). Each game sets its record when the platform sends
    // it. The records are dropped when another player signs in.
    void SetRuv2RecordData(std::shared_ptr<Pv2::PokerPlayerData> record);
    void SetStarRecordData(std::shared_ptr<Mj::UserGameCareer> record);  // scripts may change the record
    Mj::UserGameCareer* MahjongRecord();                                 // null if there is none

private:
    using WebType = NewsController::WebType;

    void ForgetOthersRecords();
    engine::ScriptValue GetRuv2RecordData();
    engine::ScriptValue GetStarRecordData();
    void SetStarRecordTitle(std::uint8_t title);
    void SetConditionNowCount(std::uint32_t type);
    void QueryCareerStats();

    void RequestPage(WebType page);
    static void ShowRegisterWeb(WebType page, const std::string& code);
    static void ShowWeb(const std::string& url);

    LoginCode m_loginCode;  // request for the login code of the page that is being opened
    bool m_careerRequested = false;
    std::uint32_t m_accountId = 0;  // the player to whom the records belong
    std::shared_ptr<Pv2::PokerPlayerData> m_ruv2Record;
    std::shared_ptr<Mj::UserGameCareer> m_mjRecord;
};

}

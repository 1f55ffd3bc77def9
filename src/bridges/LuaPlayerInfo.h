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

/// The player's data, careers and member pages for scripts, which know it as `PvMobile.PlayerInformation`.
class LuaPlayerInfo : public LuaController<LuaPlayerInfo> {
public:
    static void RegisterLua();

    // Shared with the games' command managers, and forgotten when somebody else signs in.
    void SetRuv2RecordData(std::shared_ptr<Pv2::PokerPlayerData> record);
    void SetStarRecordData(std::shared_ptr<Mj::UserGameCareer> record);  // scripts may write into it
    Mj::UserGameCareer* MahjongRecord();                                 // null: none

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

    LoginCode m_loginCode;  // of a member page
    bool m_careerRequested = false;
    std::uint32_t m_accountId = 0;  // whose records they are
    std::shared_ptr<Pv2::PokerPlayerData> m_ruv2Record;
    std::shared_ptr<Mj::UserGameCareer> m_mjRecord;
};

}

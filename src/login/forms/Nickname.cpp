/*
 * Checks a UTF-8 nickname by way of its Big5 form, and fetches suggestions by running a script's
 * SQL on the open catalogue.
 */
#include "login/forms/Nickname.h"

#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "models/StarAgent.h"
#include "script/LuaConnecter.h"

namespace PvMobile {

using Velkor::Encoding;

std::string NicknameToBig5(const std::string& nickname) { return Velkor::ConvertString(nickname, Encoding::Big5, Encoding::Utf8); }

const char* NicknameFault(const std::string& nickname) {
    // Counts bytes of the Big5 form, where a Chinese character takes two: seven of them make 14
    // and pass, an eighth makes 16 and fails.
    constexpr std::size_t kLongest = 14;
    if (nickname.empty()) return "暱稱不能為空";
    const std::string big5 = NicknameToBig5(nickname);
    if (big5.size() > kLongest) return "暱稱輸入過長";
    // Characters that Big5 doesn't have would be left out. The player would get another name than the one that they typed.
    if (Velkor::ConvertString(big5, Encoding::Utf8, Encoding::Big5) != nickname) return "暱稱輸入格式錯誤";
    return nullptr;
}

std::string getSQLNickname() {
    const Database& catalogue = StarAgent::Instance()->GetCatalogue();
    if (!catalogue.IsOpen()) return {};
    const engine::ScriptValue sql = LuaConnecter::GetInstance()->TryLuaCall("GameApp", "GetSqlText");
    if (sql.GetKind() != engine::ScriptValue::Kind::Text) return {};
    const auto rows = catalogue.Query(sql.ToText());
    // Takes the first column of the last row.
    return rows.empty() || rows.back().empty() ? std::string() : rows.back().front();
}

}

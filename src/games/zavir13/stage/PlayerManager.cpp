/*
 * Keeps the arrangement that was sent and the last result, and turns a level into a name or a
 * title node. A result first sets the cumulative scores, then the coins. The coins are read from
 * the stored copy, so m_lastResult must be assigned before UpdatePlayerICoin runs. The level
 * functions are static and use no player data.
 */
#include "games/zavir13/stage/PlayerManager.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"
#include "games/zavir13/views/Assets.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

namespace {

// An index into kRanks: 0 to 9 are the 級 and 10 is 初段, where the outline of the title changes to
// red.
constexpr int kFirstMasterLevel = 10;
constexpr const char* kRanks[] = {"第10級", "第9級", "第8級", "第7級", "第6級", "第5級", "第4級", "第3級", "第2級", "第1級",
                                  "初段",   "二段",  "三段",  "四段",  "五段",  "六段",  "七段",  "八段",  "九段"};

}

PlayerManager::~PlayerManager() { Trace::WriteInfo(" ~PlayerManager() "); }

void PlayerManager::SetSendCard(const tagPK13_CLIENT_STAGE_CARD& arrangement) {
    Trace::WriteInfo("PlayerManager::SetSendCar");
    int place = 0;
    for (const Card card : PlacesOf(arrangement)) Trace::WriteInfo("第%2d張牌 花色(%d) 數字(%d)", ++place, card.Suit(), card.Number());
    m_sentCards = arrangement;
}

void PlayerManager::SetResultData(const tagPK13_SERVER_GAME_RESULT& result) {
    Trace::WriteInfo("收到小結算錢的icoin");
    // These are still the coins from before this result; UpdatePlayerICoin replaces them at the
    // end.
    for (const GamePlayerData& player : Players()) Trace::WriteInfo("id(%d), money(%d)", player.Id(), player.m_iCoin);
    Trace::WriteInfo("PlayerManager::SetResultData");
    m_lastResult = result;
    for (const tagPK13_PLAYER_RESULT& player : result.players) {
        Trace::WriteInfo("id(%d), 本局結算(%d), 累積結算(%d), 獲勝局數(%d), 目前實際總金額(%d)", player.id, player.settlement,
                         player.cumulative, player.roundsWon, player.money);
        SetPlayerCumulation(player.id, player.cumulative);
    }
    UpdatePlayerICoin();
}

void PlayerManager::UpdatePlayerICoin() {
    for (const tagPK13_PLAYER_RESULT& player : m_lastResult.players) UpdateSinglePlayerICoin(player.id, player.money);
}

std::string PlayerManager::GetLengthedNicknameById(Table::PlayerId id) const { return Velkor::NarrowString(GetNicknameById(id)); }

// The 19 names cover levels 0 to 18.
std::string PlayerManager::GetLevelString(int level) { return level >= 0 && level < std::ssize(kRanks) ? kRanks[level] : ""; }

engine::Node* PlayerManager::GetLevelTitle(int level) {
    engine::Node* title = engine::Node::Create();
    const std::string picture = Velkor::Sprintf("level_%02d.png", level);
    // Levels from 19 up have no name, so they need a picture, such as level_19.png. If that file
    // doesn't exist, the title gets a label with an empty text.
    if (level >= std::ssize(kRanks) && engine::Files::Exists(picture)) {
        title->AddChild(engine::Sprite::Create(picture));
    } else {
        const engine::Rgb outline = level < kFirstMasterLevel ? engine::Rgb{17, 16, 14} : engine::Rgb{159, 6, 2};
        title->AddChild(ui::MakeText(GetLevelString(level), Bold(26, {251, 251, 251}, outline, 1)));
    }
    return title;
}

}

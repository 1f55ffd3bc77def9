/*
 * Decides whether the local player can go on in the current room, and asks them if so.
 * `AskAgainOrLeave` takes a copy of the room's record, checks the player's money with
 * `JudgePlayOn`, and either sends the event for leaving or opens a question that lists the table's
 * rules.
 */
#include "games/mahjong/views/Room.h"

#include "core/trace/Trace.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/wire/Codes.h"
#include "lobby/hosted/CrossGame.h"
#include "ui/layers/Boxes.h"

namespace LumoMJ {

using PvMobile::BasicThemeData;

namespace {

std::string NextGameQuestion(const BasicThemeData& room) {
    const PlayDataMgr& data = *PlayDataMgr::Instance();
    const bool goldCards = data.getTableInfo().flags & Mj::RuleOption::GoldCards;
    std::string text =
        Velkor::Sprintf("底台:%d/%d \n圈數:%s圈 \n出手秒數:%d秒 \n", gp->base, gp->taiValue, room.roundNum ? "1" : "1/4", gp->turnSeconds);
    // With both options on, the line reads "金牌/換三張"; the slash appears only then.
    text += "玩法:";
    if (goldCards) text += "金牌";
    if (data.getUserChangeCard() > 0) text += goldCards ? "/換三張" : "換三張";
    return text + "\n" + "是否進行下一局?";
}

}

BasicThemeData CurrentRoom() {
    const auto manager = PvMobile::CrossGame::Instance()->GetCommandMgr(PvMobile::GameClient::Mahjong);
    const auto* holder = dynamic_cast<const PvMobile::ThemeHolder*>(manager.Get());
    return holder ? holder->getThemeData() : BasicThemeData();
}

bool IsFriendsRoom(const BasicThemeData& room) { return room.themeInfo.themeTitle.find(L"好友") != std::wstring::npos; }

// The limits are checked before the stakes, and a limit of 0 counts as none. Money equal to the
// maximum is already over it, while money equal to the minimum passes. With `dei` 100 and `score`
// 20, the last check asks for at least 240.
PlayOn JudgePlayOn(std::int64_t money, const BasicThemeData& room) {
    Velkor::Trace::WriteInfo("[總結] coin:%d, maxMoney:%d, minMoney:%d ", money, room.maxMoney, room.minMoney);
    if (room.maxMoney > 0 && money >= room.maxMoney) return PlayOn::OverLimit;
    if (room.minMoney > 0 && money < room.minMoney) return PlayOn::UnderLimit;
    return money < 2 * (std::int64_t{room.dei} + room.score) ? PlayOn::BelowStakes : PlayOn::May;
}

void AskAgainOrLeave(engine::Slot onContinue, engine::Slot onLeave) {
    const BasicThemeData room = CurrentRoom();
    if (JudgePlayOn(OwnPlayer().money, room) != PlayOn::May || IsFriendsRoom(room)) return engine::Events::Send(PlayEvent::kIsOkBackLobby);
    PvMobile::AskPlayer(NextGameQuestion(room), std::move(onContinue), std::move(onLeave));
}

}

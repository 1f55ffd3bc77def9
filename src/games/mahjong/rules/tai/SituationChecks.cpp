/*
 * Judges how the hand was won: who drew the tile, in which turn, after which declaration.
 * `SingleWait` reads the hit of `AllClaimed`, and `RobbedKongAndReady` clears that of `KongBloom`,
 * so both must run after these checks.
 */
#include "core/trace/Trace.h"
#include "games/mahjong/rules/tai/TaiChecks.h"

namespace LumoMJ::TaiChecks {

namespace Trace = Velkor::Trace;

void Banker(Win& win) {
    // The hit is the streak plus one, so that a dealer without a streak still leaves a hit. A
    // streak of 2 is stored as 3, which `GetResultTai` turns into 5 tai.
    if (win.isBanker || win.play.currentSeat == win.play.dealerSeat || win.selfDrawn) win.hits[Tai::Banker] = win.settings.streak + 1;
    Trace::WriteInfo("[%s] 庄家 %d", "CheckWho16_00", win.hits[Tai::Banker]);
}

void SelfDrawAndConcealed(Win& win) {
    const auto idAt = [&](int seat) { return seat >= 0 && seat < kSeats ? win.players[seat].userId : 0; };
    Trace::WriteInfo("[%s]玩家 GameID %d", "CheckWho16_01", win.own.userId);
    Trace::WriteInfo("[%s]谁打牌 nowTurn GameID %d", "CheckWho16_01", idAt(win.play.currentSeat));
    Trace::WriteInfo("[%s]谁拿牌 GetTurn GameID %d", "CheckWho16_01", idAt(win.play.drawingSeat));
    // Also true without any melds, as 0 == 0. At most one of the three hits below is set.
    const bool concealed = win.Melded(Meld::ConcealedKong) == std::ssize(win.melds);
    win.hits[Tai::SelfDraw] = win.selfDrawn && !concealed;
    win.hits[Tai::Concealed] = concealed && !win.selfDrawn;
    win.hits[Tai::ConcealedSelfDraw] = concealed && win.selfDrawn;
}

void LastTile(Win& win) {
    Trace::WriteInfo("[%s]海底捞月 _table.count_get %d", "CheckWho16_06", win.play.cntGet);
    win.hits[Tai::LastTile] = win.selfDrawn && win.play.cntGet <= 0;
}

void KongBloom(Win& win) {
    Trace::WriteInfo("[%s]杠上开花 _table.tail %d", "CheckWho16_07", win.play.kongBloom);
    win.hits[Tai::KongBloom] = win.selfDrawn && win.play.ownKong;
}

void FirstTurnWin(Win& win) {
    Trace::WriteInfo("[%s]天地胡 player->bFirstDiu %d", "CheckWho16_15", win.own.bFirstDiu);
    Trace::WriteInfo("[%s]天地胡 player->bServerFirstHu %d", "CheckWho16_15", win.own.bServerFirstHu);
    if (win.own.bFirstDiu && win.own.bServerFirstHu) win.hits[win.isBanker ? Tai::HeavenWin : Tai::EarthWin] = 1;
}

void FirstTurnReady(Win& win) {
    Trace::WriteInfo("[%s]天地听 player->bSListen %d", "CheckWho16_16", win.own.bSListen);
    // A dealer gets only `EarthReady` if `isFirstListen` has set their `firstTurnReady`.
    if (win.own.bSListen) win.hits[win.isBanker && !win.own.firstTurnReady ? Tai::HeavenReady : Tai::EarthReady] = 1;
}

// Five open melds leave a single tile in the hand, which is a single wait anyway, so only
// `AllClaimed` counts.
void SingleWait(Win& win) { win.hits[Tai::SingleWait] = win.singleWait && !win.hits[Tai::AllClaimed]; }

void RobbedKongAndReady(Win& win) {
    if (win.own.userId == win.settings.kongRobber && win.settings.robbedTile) {
        win.hits[Tai::RobbedKong] = 1;
        win.hits[Tai::KongBloom] = 0;
    }
    // `FirstTurnReady` has already scored a declaration with `bSListen`, so it doesn't count again
    // here.
    win.hits[Tai::Ready] = win.own.declaredReady && !win.own.bSListen;
}

}

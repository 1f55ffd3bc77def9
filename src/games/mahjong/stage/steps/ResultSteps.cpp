/*
 * Shows the end of a hand in three steps: the win with all hands turned up, the result of the
 * round, and the result of the game. The win step copies the server's hands and melds into Player
 * and leaves the winner in gp->winnerMarker, as seat plus 1, and the shooter or self-drawing
 * winner in gp->currentSeat. The round result reads both through StateOf, so it depends on the win
 * step having run. It then leads either back into play or, if gp->finalResult is set, to the final
 * result.
 */
#include "games/mahjong/stage/steps/ResultSteps.h"

#include "app/SoundController.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/rules/tai/TaiTable.h"
#include "games/mahjong/stage/table/BaseMJ.h"
#include "games/mahjong/stage/table/Events.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/Room.h"
#include "games/mahjong/views/effects/Effect.h"
#include "games/mahjong/views/effects/Lichi.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/Clock.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableProperty.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "games/mahjong/views/results/ResultLayer.h"
#include "games/mahjong/views/results/ResultTiles.h"
#include "games/mahjong/views/tiles/SeaCard.h"
#include "games/mahjong/views/tiles/TileDrawing.h"

namespace LumoMJ {

using engine::Events;
using Velkor::Sprintf, Velkor::Trace::WriteInfo;

namespace {

// User ID 0 means that there is no such player, for example no shooter after a self-drawn win.
int SeatOrNone(std::uint32_t userId) { return userId == 0 ? -1 : GetPlayerIndex(userId); }

/// Returns which of the player's melds is an exposed kong of this tile, or -1 if none is.
int PlaceOfKong(const tagPLAYER_ori& player, Tile tile) {
    // Compares kind and tile together, so a concealed kong or a pung of the same tile doesn't
    // count.
    const auto kong = std::ranges::find(player.melds, Meld::Of(Meld::ExposedKong, tile));
    return kong == player.melds.end() ? -1 : static_cast<int>(kong - player.melds.begin());
}

// Works from gp alone. With marker 3 and current seat 0, seat 2 is the winner and seat 0 the
// shooter; with current seat 2, seat 2 has drawn the tile itself. Pose must have set the current
// seat before. Without a winner the current seat would count as shooter, but CloseTips skips the
// callers in that case.
Result_State StateOf(int seat) {
    const int winner = gp->winnerMarker - 1;
    if (seat == winner) return winner == gp->currentSeat ? RESULT_SELF_DRAWN : RESULT_WINNER;
    return seat == gp->currentSeat ? RESULT_SHOOTER : RESULT_NOTHING;
}

}

// --- The win

StateProcessObj::Rows PROCESS_WIN_MJ::SubSteps() const {
    using S = PROCESS_WIN_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        // number, work, wait, next
        {0,  &S::EndPlay,    0,    1},
        {1,  &S::LightShot,  0,    2},
        {2,  &S::ShowSeas,   0.5f, 3},
        {3,  &S::TakeHands,  0,    4},
        {4,  &S::Decide,     0,    5},
        {5,  &S::ShowWinner, 0.1f, 6},
        {6,  &S::CallWin,    0.3f, 7},
        {7,  &S::Pose,       2,    8},
        {8,  &S::ShowOthers, 0,    9},
        {9,  nullptr,        0.8f, 10},
        {10, &S::End,        0,    kEnd},
    };
    // clang-format on
    return kRows;
}

// Needed if the step is stopped between CallWin, which turns the mask on, and ShowOthers, which
// turns it off.
void PROCESS_WIN_MJ::OnStopped() { Effects().showMaskBG(false); }

void PROCESS_WIN_MJ::EndPlay() {
    // Holds before anything else is touched, so the rest of this method runs once, after the flag
    // is set.
    if (!gp->seaDone) return Hold();
    m_win = m_packet.As<Tw16::MjServerPlayWin>();
    m_winner = SeatOrNone(m_win.winner);
    m_shooter = SeatOrNone(m_win.shooter);
    gp->handEnded = true;
    CheckSelfMJCard(Table(), OwnPlayer());
    OwnHand().TinClear();
    if (OwnHand().timeOutCount > 1) {
        GameItem::SetAutoPlay(false);
        WriteInfo("CANCEL_AUTO_PLAY");
    }
    Walk().WaitHitEnd();
    Walk().WaitRestoreCard();
    for (int view = 0; view < kSeats; ++view) Table().getLichi()->End(view);
}

// Highlights the discard that won. A self-drawn win has no shooter and only does the closing work
// at the end.
void PROCESS_WIN_MJ::LightShot() {
    if (m_shooter >= 0) {
        const tagPLAYER_ori& shooter = Player[m_shooter];
        Table().Discard(shooter.view).Hide();
        // If the shooter has an exposed kong of the winning tile, the tile was robbed from that
        // kong and doesn't lie among the discards, so nothing is lit there.
        engine::Node* tile = PlaceOfKong(shooter, m_win.tile) < 0 ? Sea().GetMJSprite(shooter.view, shooter.seaCount) : nullptr;
        if (tile) {
            const std::string picture = MjCardIconConverFile(shooter.view, CardMode::Sea, m_win.tile.Plain());
            // The flag is taken before the picture is tested, so it is cleared even if the picture
            // name is empty. It stays set when there is no discard sprite.
            if (std::exchange(gp->claimOffered, false) && !picture.empty()) MjWordAddMjUnit(*tile, picture);
            const engine::Node* face = tile->Child("Icon") ? tile->Child("Icon") : tile;
            // A node's position is relative to its parent, so the parent has to convert it to
            // world coordinates.
            Sea().PlayeLightHuEffect(shooter.view, face->Parent()->NodeToWorld(face->Position()));
            DoWait(0.4f);
        }
    }
    OwnHand().EatMjResume();
    OwnHand().OpenTouch(false, false);
    Alarm().SetIsGetMj(false);
    Alarm().CloseAll();
    Sea().CloseArrow();
}

void PROCESS_WIN_MJ::ShowSeas() { Table().RefreshSeaMJ(); }

// Replaces the local state of all four players with the server's. The drawing in the later rows
// relies on these hands and melds.
void PROCESS_WIN_MJ::TakeHands() {
    Table().SetWinData(m_win);
    WriteInfo("赢家:i%d,v:%d id:%d", m_winner, m_winner < 0 ? -1 : Player[m_winner].view, m_win.winner);
    for (const Tile card : Hud().GoldCards()) WriteInfo("本局金牌:%s", ReadCard(card));
    for (int seat = 0; seat < kSeats; ++seat) {
        tagPLAYER_ori& player = Player[seat];
        // Emptied first, because the copy writes only as many slots as the packet has; old tiles
        // would remain in the others.
        player.hand = {};
        std::ranges::transform(m_win.hands[seat], player.hand.begin(), [](Tile tile) { return tile.IsTile() ? tile.Plain() : Tile(); });
        player.melds = m_win.melds[seat];
        PlayerSortMJ(&player.hand, nullptr);
        std::string line = Sprintf("i:%d,view:%d 玩家手牌: ", seat, player.view);
        for (const Tile tile : player.hand) line += ReadCard(tile);
        WriteInfo(line);
    }
    // Stored as seat plus 1, so seat 0 gives 1 and a value below 1 means that there is no winner.
    gp->winnerMarker = m_winner < 0 ? -1 : m_winner + 1;
    // Put in after sorting, so the winning tile keeps the drawn slot and isn't moved in among the
    // others.
    if (m_winner >= 0 && m_win.tile.IsTile()) Player[m_winner].hand[kDrawnSlot] = m_win.tile.Plain();
    // The packet names a winner who has no seat here. The rows up to 8 would index Player with -1,
    // so they are skipped.
    if (m_winner < 0 && m_win.winner != 0) GoTo(9);
}

// Separates a win from a draw. In a draw all hands are turned up here, and the jump avoids rows 5
// to 8, which need a winner.
void PROCESS_WIN_MJ::Decide() {
    Menu().MenuClose(true);
    if (m_winner >= 0) {
        Win_Card = m_win.tile.Plain();
        return;
    }
    for (tagPLAYER_ori& player : Player) {
        TurnUp(player);
        HideRobbedTile(player);
    }
    GoTo(9);
}

void PROCESS_WIN_MJ::ShowWinner() {
    TurnUp(Player[m_winner]);
    // Goes through the other three seats in turn: for winner 2 these are 3, 0 and 1. Their hands
    // aren't turned up until ShowOthers, but a robbed tile disappears now, when it shows in the
    // winner's hand.
    for (int turns = 1; turns < kSeats; ++turns) HideRobbedTile(Player[(m_winner + turns) % kSeats]);
}

void PROCESS_WIN_MJ::CallWin() {
    Effects().showMaskBG(true);
    Effects().Play(Player[m_winner].view, m_shooter >= 0 ? EFFECT_WIN : EFFECT_SELF_DRAW);
}

void PROCESS_WIN_MJ::Pose() {
    // StateOf later compares this seat with the winner's to tell a self-drawn win from a claimed
    // discard.
    gp->currentSeat = m_shooter >= 0 ? m_shooter : m_winner;
    if (m_shooter < 0) return Table().PlayRoleAction(m_winner, SeatRoles::kAllOthers, MMJ::SelfDraw, 0);
    Table().PlayRoleAction(m_winner, m_shooter, MMJ::Win, 0);
    Effects().Play(Player[m_shooter].view, EFFECT_SHOT);
    DoWait(2.1f);
}

// The robbed tile is hidden again after TurnUp, because TurnUp draws the melds anew.
void PROCESS_WIN_MJ::ShowOthers() {
    Effects().showMaskBG(false);
    for (int turns = 1; turns < kSeats; ++turns) {
        tagPLAYER_ori& player = Player[(m_winner + turns) % kSeats];
        TurnUp(player);
        HideRobbedTile(player);
    }
}

void PROCESS_WIN_MJ::End() { gp->playing = false; }

void PROCESS_WIN_MJ::TurnUp(tagPLAYER_ori& player) const {
    player.display = HandDisplay::FaceUp;
    PlayerShowAllMjCards(Table(), player);
    PlayerShowFMjCard(Table(), player);
    PlayerShowOpenCard(Table(), player, /*faceUp*/ true);
}

// The tile sprites of kongs are stored one per meld from kFirstKongTile on, so a kong in place 2
// uses kFirstKongTile + 2. Does nothing for players without a kong of the winning tile.
void PROCESS_WIN_MJ::HideRobbedTile(const tagPLAYER_ori& player) const {
    const int place = PlaceOfKong(player, m_win.tile);
    if (place < 0) return;
    if (engine::Node* tile = Table().SpritesOf(player).melds[TileSprites::kFirstKongTile + place]) tile->SetVisible(false);
}

// --- The result of the round

StateProcessObj::Rows PROCESS_PLAY_RESULT::SubSteps() const {
    using S = PROCESS_PLAY_RESULT;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::ClearTable,  0, 1},
        {1, &S::CloseTips,   0, 2},
        {2, &S::ShowLayer,   0, 3},
        {3, &S::FillLayer,   0, 4},
        {4, &S::AwaitOk,     0, 5},
        {5, &S::RemovePrize, 0, 6},
        {6, &S::PassBank,    0, 7},
        {7, &S::GoOn,        0, kEnd},
    };
    // clang-format on
    return kRows;
}

void PROCESS_PLAY_RESULT::ClearTable() {
    Walk().WaitHitEnd();
    Table().GetAutoPlay().Hide();
    Menu().MenuClose(true);
    OwnHand().OpenTouch(false, false);
    Alarm().CloseAll();
    SoundController::Instance()->StopBackGroundMusic();
    Table().PlayMusic(TableMusic::ResultMusic, true);
    PlayDataMgr::Instance()->setGoldCardOpen(false);
    Table().Bounce().ShowHopLarkEffect(BounceEvent::Outcome);
}

// Without a winner there are no patterns to list, so the step jumps to PassBank and leaves out the
// result layer's rows and the wait for the button.
void PROCESS_PLAY_RESULT::CloseTips() {
    Table().getMjNotify()->End();
    if (gp->winnerMarker < 1) GoTo(6);
}

void PROCESS_PLAY_RESULT::ShowLayer() {
    for (int seat = 0; seat < kSeats; ++seat) {
        const Result_State state = StateOf(seat);
        // The last word also stands for RESULT_NOTHING, but the next line doesn't log that state.
        const char* word = state == RESULT_SELF_DRAWN ? "自摸" : state == RESULT_WINNER ? "胡" : "放槍";
        if (state != RESULT_NOTHING) WriteInfo("[PROCESS_PLAY_RESULT] %s v:%d", word, Player[seat].view);
    }
    WriteInfo("[%s] Gamescene result: winner:%d", "PlayResultShow", m_win.winner);
    Table().GetAccount().MarkBankrupt();
    Table().getResultLayer()->SetPosition(0, 0);
    Table().getResultLayer()->SetVisible(true);
    Table().getTableProperty()->Hide();
}

// Names and tai are added in pairs, so equal positions in the two lists belong to the same
// pattern. Patterns with the value 0 are left out.
void PROCESS_PLAY_RESULT::FillLayer() {
    std::vector<std::string> names;
    std::vector<int> tai;
    for (int id = 0; id < Tai::Count; ++id) {
        if (m_win.patterns[id] == 0) continue;
        WriteInfo("牌型 = %s", names.emplace_back(GetResultName(m_win.patterns, id)));
        WriteInfo("台數 = %s", std::to_string(tai.emplace_back(GetResultTai(m_win.patterns, id))));
    }
    ResultLayer& layer = *Table().getResultLayer();
    layer.SetHuList(names, tai);
    // The packet orders coins by place, not by seat. The player ID translates between them, and a
    // place whose player has no seat is skipped.
    for (int place = 0; place < kSeats; ++place) {
        const int seat = GetPlayerIndex(ReplacementPlayerID(place));
        if (seat < 0) continue;
        WriteInfo("結算index %d 玩家 %d (%s ), 輸贏 %d", place, Player[seat].view, Velkor::NarrowString(Player[seat].nickname),
                  m_win.coins[place]);
        layer.SetResultPlayer(seat, m_win.coins[place], StateOf(seat));
    }
    Table().GetAccount().BookMoney(Hud());
    layer.PlayerResultShowMJ();
}

// Runs again and again through Hold and adds up the frame time. The button appears after 1 second;
// the wait ends when it is confirmed, or after 5 seconds at the latest. A confirmation counts only
// once the button has been shown.
void PROCESS_PLAY_RESULT::AwaitOk() {
    constexpr float kUntilButton = 1, kLongest = 5;
    ResultLayer& layer = *Table().getResultLayer();
    m_shownFor += m_frameTime;
    if (m_shownFor >= kUntilButton && !std::exchange(m_isOkShown, true)) layer.ShowOkButton();
    if (!(m_isOkShown && layer.m_ok) && m_shownFor < kLongest) return Hold();

    constexpr int kUntilNextDeal = 9;
    layer.HideOkButton();
    Table().getClock()->SetClockPos(2);
    Alarm().SetAlarm(kUntilNextDeal, AlarmControl::CloseOnly, kUntilNextDeal, 0);
    // The alarm gets this step's OnTimeOut as its handler for the time until the next deal.
    Alarm().SetTimeOutFun(&Menu(), &OwnHand(), {this, &StateProcessObj::OnTimeOut});
}

void PROCESS_PLAY_RESULT::RemovePrize() { Table().Bounce().RemoveHopLarkEffect(); }

// Reached after the result layer or straight from CloseTips. Only a round without a winner
// continues past the return, to show its own version of the layer for a while.
void PROCESS_PLAY_RESULT::PassBank() {
    Table().GetAccount().PassBank();
    GameItem::SetAutoPlay(false);
    WriteInfo("CANCEL_AUTO_PLAY");
    if (gp->winnerMarker > 0) return;
    Table().getResultLayer()->SetStreamBureau();
    Table().getResultLayer()->PlayerResultShowMJ();
    DoWait(3);
}

// With a final result only the next state changes, and no event is sent. Otherwise m_nextState
// must hold a value; it is emptied on use, so the end of this step can't set the state a second
// time over a listener's choice.
void PROCESS_PLAY_RESULT::GoOn() {
    if (gp->finalResult) {
        m_nextState = PS_FINAL_RESULT;
        return;
    }
    // Set the state before the event is sent: a listener may choose another state.
    Table().SetPlayState(*std::exchange(m_nextState, std::nullopt));
    Events::Send(PlayEvent::kContinue);
    Events::Send(PlayEvent::kChangePopover);
}

// --- The result of the game

StateProcessObj::Rows PROCESS_FINAL_RESULT::SubSteps() const {
    using S = PROCESS_FINAL_RESULT;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::FillLayer,   0, 1},
        {1, &S::ShowLayer,   0, 2},
        {2, &S::MarkPlayers, 0, 3},
        {3, nullptr,         0, kEnd},
    };
    // clang-format on
    return kRows;
}

// Clears the table, then hands over one entry per seat, in seat order, with money and contest
// scores.
void PROCESS_FINAL_RESULT::FillLayer() {
    Table().RemoveGameObject();
    std::vector<FinalResultOrder> orders;
    for (int seat = 0; seat < kSeats; ++seat) {
        const tagPLAYER_ori& player = Player[seat];
        orders.push_back({seat, player.moneyResult, player.contestScore, player.extraContestScore, player.view});
    }
    Table().getFinalResultLayer()->InitOrderData(orders);
}

void PROCESS_FINAL_RESULT::ShowLayer() {
    // The layer of the round can be missing here, unlike the final layer, which is used unchecked.
    if (ResultLayer* result = Table().getResultLayer()) result->CloseResult();
    FinalResultLayer& layer = *Table().getFinalResultLayer();
    layer.SetVisible(true);
    layer.ShowExp();
    layer.FinalResultHandler();
    Alarm().CloseAll();
}

// Gives each player at most one mark. The reason why the game ended comes first, so a bankrupt
// player who has also lost the link is shown as bankrupt. The limit itself is enough: with a
// minimum of 100, a player with 99 is marked and one with 100 isn't.
void PROCESS_FINAL_RESULT::MarkPlayers() {
    FinalResultLayer& layer = *Table().getFinalResultLayer();
    const std::int64_t least = CurrentRoom().minMoney;
    for (int seat = 0; seat < kSeats; ++seat) {
        const tagPLAYER_ori& player = Player[seat];
        if (gp->endKind == Mj::EndKind::Bankrupt && player.money == 0)
            layer.SetPlayerState(seat, Res::FINAL_BANKRUPT);
        else if (gp->endKind == Mj::EndKind::ShortOfMoney && player.money < least)
            layer.SetPlayerState(seat, Res::FINAL_SHORT_OF_MONEY);
        else if (player.lostLink)
            layer.SetPlayerState(seat, Res::FINAL_LOST_LINK);
        // Takes no seat: one such player hides the experience display of the whole layer.
        if (!player.lostLink && player.lostLinkState == 1) layer.SetVisibleExp(false);
    }
}

// Hides the buttons and stops the alarm before asking, so the question is the only choice left.
// One answer continues through the layer's ContinueGame, the other sends the event for returning
// to the lobby.
void PROCESS_FINAL_RESULT::FinalResultTimeOut() {
    FinalResultLayer* layer = Table().getFinalResultLayer();
    layer->SetButtonVisible(false, false, false);
    Alarm().CloseAll();
    AskAgainOrLeave({layer, &FinalResultLayer::ContinueGame}, [] { Events::Send(PlayEvent::kIsOkBackLobby); });
}

}

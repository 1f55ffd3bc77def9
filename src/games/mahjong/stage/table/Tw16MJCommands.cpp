// The commands of the sixteen-tile table.
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/stage/table/Events.h"
#include "games/mahjong/stage/table/Tw16MJ.h"
#include "games/mahjong/views/Room.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableInfoView.h"
#include "games/mahjong/views/hud/TableProperty.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "models/StarAgent.h"
#include "net/CommandTable.h"
#include "ui/layers/Boxes.h"

namespace LumoMJ {

using Velkor::NarrowString, Velkor::Sprintf;
using Velkor::Trace::WriteInfo, Velkor::Trace::WriteWarning;
namespace Code = Mj::ServerCode;

namespace {

constexpr int kSpareRoles[] = {301, 306, 307, 315, 316};  // for players whose outfit the server hasn't named

PlayDataMgr& Data() { return *PlayDataMgr::Instance(); }

// Turns the seats so that the player sits at view 0. With own seat 2, seats 2, 3, 0 and 1 become
// views 0, 1, 2 and 3. Adding kSeats keeps seat 0 from giving -2.
int ViewOf(int seat, int ownSeat) { return (seat - ownSeat + kSeats) % kSeats; }

TableInfo InfoOf(const Tw16::MjClientTableCreate& table) {
    TableInfo info(/*theme*/ 1, table.base, table.changeCount, /*fee*/ 0, table.tai, "");
    // Writes into info.firstText by reference, with a comma only from the second rule on. Gold
    // cards and 4 rounds give "金牌, 4圈"; 0 rounds without gold cards give "1/4圈".
    const auto append = [&text = info.firstText](const std::string& rule) { text += (text.empty() ? "" : ", ") + rule; };
    if (table.ruleOptions & Mj::RuleOption::GoldCards) append("金牌");
    append(table.rounds != 0 ? Sprintf("%d圈", table.rounds) : "1/4圈");
    info.flags = table.ruleOptions;
    info.rounds = table.rounds;
    return info;
}

void TraceDeal(const Tw16::MjServerPlayBase& deal) {
    WriteInfo("四家連線準備完成 處理發牌資料中 ...");
    if (deal.tripleDoubling != 0) WriteInfo("豹子加倍 %d", deal.tripleDoubling);
    std::string line = "發牌:";
    for (const Tile tile : deal.hand) line += ReadCard(tile);
    WriteInfo(line);
    for (const Tile tile : Filled(deal.replacements)) WriteInfo("補花 value:%d type : %d no : %d ", tile.value, tile.Suit(), tile.Rank());
    for (int seat = 0; seat < kSeats; ++seat) {
        for (const Tile tile : Filled(deal.flowers[seat]))
            WriteInfo("4家花牌的資料 i:%d value:%d type : %d no : %d ", seat, tile.value, tile.Suit(), tile.Rank());
    }
}

// A deal is whole if each tile of the hand is valid and each flower in it has a replacement. With
// 3 flowers, replacements 0 to 2 must be tile kinds, while the rest aren't looked at. The size is
// compared first, because first() needs a count within the span.
bool IsWhole(const Tw16::MjServerPlayBase& deal) {
    const auto replacements = std::span(deal.replacements);
    const auto flowers = static_cast<std::size_t>(std::ranges::count_if(deal.hand, &Tile::IsFlower));
    return std::ranges::all_of(deal.hand, &Tile::IsTile) && flowers <= replacements.size() &&
           std::ranges::all_of(replacements.first(flowers), &Tile::IsKind);
}

}

// clang-format off
const Pv2::CommandTable<Tw16MJ> Tw16MJ::kCommands = {
    {Code::CancelAutoAssignAck, &Tw16MJ::OnCancelAutoAssignAck},
    {Code::FriendNames,         &Tw16MJ::OnFriendNames},
    {Code::ManualGameStart,     &Tw16MJ::OnManualGameStart, "MJ_G2U_MANUAL_GAME_START"},
    {Code::RoleSelectEnd,       &Tw16MJ::OnRoleSelectEnd},
    {Code::FirstData,           &Tw16MJ::OnFirstData,       "Tw16::MJ_SERVER_GAME_FIRST_DATA"},
    {Code::Arrive,              &Tw16MJ::OnGameArrive},
    {Code::PlayBase,            &Tw16MJ::OnPlayBase},
    {Code::Win,                 &Tw16MJ::OnPlayWin},
    {Code::GoldCards,           &Tw16MJ::OnGoldCards},
    {Code::Finish,              &Tw16MJ::OnPlayFinish},
    {Code::StayResponse,        &Tw16MJ::OnStayResponse},
    {Code::ChangeCard,          &Tw16MJ::OnChangeCard,      "收到換牌結果"},
    {Code::MoneyUpdate,         &Tw16MJ::OnMoneyUpdate},
    {Code::ItemStatus,          &Tw16MJ::OnItemStatus},
    {Code::Throw,               &Tw16MJ::OnPlayThrow},
    {Code::OwnerDecision,       &Tw16MJ::OnOwnerDecision},
    {Code::RoomKey,             &Tw16MJ::OnRoomKey},
};
// clang-format on

bool Tw16MJ::OnCommand(const Pv2::Command& command) {
    if (gp->stopped) return false;
    if (command.Type() == Code::AssignAck && Data().getIsGetFirstData()) return true;  // a late answer: the player already has a table
    WriteInfo("============ Tw16MJ::OnCommand : %d ", command.Type());
    // The commands in kCommands come first. What that table doesn't take goes on to the dispatch
    // of the base class.
    if (!kCommands.TryDispatch(*this, command.Type(), command.Content())) Dispatch(command);
    return true;
}

void Tw16MJ::OnCancelAutoAssignAck(const Mj::CancelAutoAssignAck& answer) {
    WriteInfo("Tw16MJ MJ_G2U_CANCEL_AUTO_ASSIGN_ACK = %d", answer.cancelled);
    if (answer.cancelled) {
        WriteInfo("BaseMJ 取消配桌成功");
        OnLeavePlay();
    }
    ReportAllocation("Allocate_Cancel");
}

// --- Among friends

void Tw16MJ::OnFriendNames(const Mj::FriendNames& friends) {
    m_friendNames.clear();
    for (const std::wstring& name : friends.names) {
        WriteInfo("firendTableList [%d] = %s ", m_friendNames.size(), NarrowString(name));
        m_friendNames.push_back(NarrowString(name));
    }
    m_waitJoin->UpdatePendingNumber(static_cast<int>(m_friendNames.size()));
    PvMobile::WaitJoinInfo info = WaitInfoOf(CurrentRoom());  // used until a game brings the table's own values
    if (Data().getIsGetFirstData()) {
        info.rounds = static_cast<std::uint8_t>(gp->rounds);
        info.seconds = static_cast<std::uint8_t>(gp->turnSeconds);
        info.score = gp->taiValue;
        info.dei = gp->base;
    }
    info.roomKey = static_cast<std::int32_t>(m_roomKey);
    info.playerNames = m_friendNames;
    m_waitJoin->Show(info);
}

void Tw16MJ::OnRoomKey(const Mj::RoomKey& key) {
    WriteInfo("roomKey = %d ", key.key);
    m_roomKey = key.key;
    // Takes away the text that OnPlayOn may have set, which says that the player is waiting for
    // the owner.
    if (FinalResultLayer* layer = getFinalResultLayer()) layer->SetDepictionText("");
}

void Tw16MJ::OnOwnerDecision(const PvMobile::tagRequest& decision) {
    enum { Leaves, PlaysAgain };
    WriteInfo("request.type = %d ", decision.type);
    gp->ownerNotice = static_cast<std::int8_t>(decision.type);
    if (decision.type == PlaysAgain) engine::Events::Send(PlayEvent::kFinalReinit);
    // If the owner leaves before the final result has arrived, the player is told and leaves the
    // table. After that, only ownerNotice records the decision.
    if (decision.type == Leaves && !gp->finalResult) PvMobile::TellPlayer("桌長離桌\n退回到大廳", {this, &Tw16MJ::OnLeavePlay});
}

void Tw16MJ::OnStayResponse(const Mj::StayResponse& answer) {
    const int seat = GetPlayerIndex(answer.userId);
    if (seat < 0) return;
    tagPLAYER_ori& player = Player[seat];
    player.stayAnswered = true;
    player.stayAnswer = answer.stays;
    WriteInfo("收到玩家 %s OX%s要求：MJ_SERVER_GAME_STAY_RESPONSE：", NarrowString(player.nickname), answer.stays ? "繼續" : "不繼續");
}

// --- A game begins

void Tw16MJ::OnFirstData(const Tw16::MjServerFirstData& data) {
    const auto& entries = data.players;
    // The player's own entry is looked up before anything changes, so a packet without it leaves
    // the table as it was. Its position is the own seat for ViewOf below.
    const auto own = std::ranges::find(entries, GameID, &Tw16::MjServerFirstData::Entry::userId);
    if (own == entries.end()) return WriteWarning("[%s] the player has no seat at this table", "OnFirstData");

    // Has to come before the reset, which books the last round's money and may ask for another
    // round as long as this is true. Neither fits a new game.
    m_isInCycle = false;
    if (std::exchange(m_hasDealt, false)) ResetGameData();  // the last game's results may still be shown
    if (gp->finalResult) State_WaitInit();
    m_settings = data.table;
    gp->turnSeconds = m_settings.turnSeconds;
    gp->taiValue = m_settings.tai;
    gp->base = m_settings.base;
    gp->rounds = m_settings.rounds;
    Data().setUserChangeCard(m_settings.changeCount);
    Data().setRoundNumber(m_settings.serial);
    Data().setTableInfo(InfoOf(m_settings));

    for (int seat = 0; seat < kSeats; ++seat) {
        const Tw16::MjServerFirstData::Entry& entry = entries[seat];
        tagPLAYER_ori& player = Player[seat];
        player.view = ViewOf(seat, static_cast<int>(own - entries.begin()));
        player.userId = g_RPMData.userIds[seat] = entry.userId;  // the default order of turns, until the seat draw arrives
        player.secondId = entry.secondId;
        player.nickname = entry.nickname;
        player.money = entry.money;
        player.text = entry.text;
        player.attributeA = entry.attributeA;
        player.level = entry.level;
        player.title = entry.title;
        player.lostLink = player.bankrupt = player.stayAnswered = false;  // these may still describe the seat's previous player
        player.lostLinkState = -1;
    }
    PlayerInfoUpdate();
    constexpr char kSeated[] = "Room(x) 入桌時: 東(%d), 南(%d), 西(%d), 北(%d)";
    WriteInfo(kSeated, Player[0].userId, Player[1].userId, Player[2].userId, Player[3].userId);
    WriteInfo(kSeated, Player[0].view, Player[1].view, Player[2].view, Player[3].view);
    WriteInfo("Room(x) 玩家錢: 東(%d), 南(%d), 西(%d), 北(%d)", Player[0].money, Player[1].money, Player[2].money, Player[3].money);

    // OnPlayBase refuses a deal until the hand is loaded. View 0 is the player's own seat, which
    // the loop above has just set, so the hand can't be connected to its player earlier.
    LoadResource(RES_HAND);
    getTouchMj()->InitPlayerMjInfo(GetPlayerByView(0));
    getTouchMj()->TaiCounter().setTableData(m_settings);
    getTableInfoView()->setTableInfo();
    BaseMJ::OnFirstData();
}

void Tw16MJ::OnRoleSelectEnd(const Mj::RoleSelectEnd& roles) {
    const auto own = std::ranges::find(roles.userIds, GameID);
    if (own == roles.userIds.end()) return WriteWarning("[%s] the player has no seat at this table", "OnRoleSelectEnd");
    for (int seat = 0; seat < kSeats; ++seat) {
        tagPLAYER_ori& player = Player[seat];
        const int chosen = static_cast<int>(roles.roles[seat]);
        // The order of the seats may differ from that of the first data, so user and view are set
        // again together. A view kept from before could point to another player's place.
        player.userId = roles.userIds[seat];
        player.view = ViewOf(seat, static_cast<int>(own - roles.userIds.begin()));
        WriteInfo("[ORIGIN]i:%d, v:%d, packetNo:%d, which:%d", seat, player.view, chosen, player.userId);
        // A role of 0 means that none was named. The random index then goes up to 4, the last of
        // the five spare roles. Each draw is independent, so two players may get the same one.
        player.roleNumber = chosen != 0 ? chosen : kSpareRoles[Chance().NextUint(0, std::size(kSpareRoles) - 1)];
        player.rolePicture = PvMobile::StarAgent::Instance()->getRoleIndex(player.roleNumber);
    }
    WriteInfo("[%s]", "OnRoleSelectEnd");
}

void Tw16MJ::OnGameStart() {
    WriteInfo("SendCommand MJ_CLIENT_GAME_PLAY_READY");
    SendData(Pv2::Command(Mj::ClientCode::PlayReady));
}

void Tw16MJ::OnReplacement(const Mj::MJ_GAME_REPLACEMENT& draw) {
    // Only names that arrive after this draw count for OnPlayOn, which looks for the owner among
    // them when the game is over.
    m_friendNames.clear();
    BaseMJ::OnReplacement(draw);
}

void Tw16MJ::OnItemStatus(const Tw16::TableItemStatus& status) { getTableProperty()->SetPropertyStatus(status); }

// --- A round begins

void Tw16MJ::OnPlayBase(const Tw16::MjServerPlayBase& deal) {
    // Checked before anything changes: without a loaded hand, a dealer with a seat here and a
    // whole deal, the table keeps its present round.
    if (!getTouchMj() || GetPlayerIndex(deal.dealer) < 0 || !IsWhole(deal))
        return WriteWarning("[%s] the deal doesn't fit this table", "OnPlayBase");
    if (std::exchange(m_hasDealt, true)) {
        // This isn't the game's first deal, so a round has ended, even if the command with its result was lost.
        m_isInCycle = true;
        // Comes before the fields below are filled, so that the old round is closed with its own
        // values and the reset can't touch the new deal.
        ResetGameData();
        State_PlayInit();
    }
    // StartWhenAllHaveArrived compares the arrivals with the number of seats, so they must be
    // counted afresh from each deal.
    m_throwCount = m_arrivals = flowersToReplace = kongsRunning = 0;
    m_opening = Opening::Dealing;
    // Gives a seat draw that is still on its way one second before ThrowSeatDice goes on without
    // it.
    AwaitLaggard();
    gp->drawCount = 0;
    gp->handEnded = gp->claimOffered = gp->claimMade = false;
    gp->seaDone = true;

    TraceDeal(deal);
    getTouchMj()->TaiCounter().setPlayBase(deal);
    gp->dice = deal.dice;
    gp->diceMultiplier = deal.tripleDoubling;
    gp->dealt = deal.hand;
    gp->replacements = deal.replacements;
    gp->flowers = deal.flowers;
    gp->roundWind = deal.roundWind;
    gp->handWind = deal.handWind;
    Data().setPlayMaster(deal.dealer);

    TableInfo info = Data().getTableInfo();
    if (!(m_settings.ruleOptions & Mj::RuleOption::NoWindText)) info.setWind(deal.roundWind, deal.handWind);
    info.setTableNum(m_settings.tableNumber);
    info.setServerTitle(m_settings.serverTitle);
    Data().setTableInfo(info);
    Data().setIsGetTableInfo(true);
    getTableInfoView()->setTableInfo();
    // State_WaitPlay goes on only when both flags are set, so they come after the values it reads,
    // such as the dealer and the winds.
    Data().setIsGetPlayBase(true);

    WriteInfo("準備換三張 getUserChangeCard:%d", Data().getUserChangeCard());
    // An exchange of 0 tiles means that there is none. Otherwise the flag stays set until
    // OnChangeCard gets the result, and StartWhenAllHaveArrived reads it to tell a lost result
    // from one that is being shown.
    m_awaitsExchange = Data().getUserChangeCard() != 0;
    if (!m_awaitsExchange) return;
    SendData(Pv2::Command(Mj::ClientCode::ChangeCardStart));
    m_onExchangeChosen = engine::Events::Listen(PlayEvent::kChangeCardEnd, {this, &Tw16MJ::OnExchangeChosen});
}

void Tw16MJ::OnGoldCards(const Tw16::MjGoldMjCard& cards) {
    m_goldCards = cards;
    for (const std::uint16_t picture : cards.pictures) {
        // Empty places don't count: only a real card opens the gold cards for State_SortMJ, which
        // then starts their step.
        if (picture == Tw16::MjGoldMjCard::kEmpty) continue;
        Data().setGoldCardOpen(true);
        Data().setGoldCardPlayEnd(false);
        WriteInfo("收到金牌: %s", ReadCard(IMG_TO_Mj_CODE(picture)));
    }
}

// Takes one result per deal. The first one clears the flag, so a repeated result, or one in a
// round without an exchange, isn't queued.
void Tw16MJ::OnChangeCard(const Mj::MjChangeCardData& result) {
    // The exchange ends when the table takes this result from its queue, which it also processes during the exchange.
    if (std::exchange(m_awaitsExchange, false)) Queue({TableEvent::ChangeCard, result});
}

void Tw16MJ::OnGameArrive(const Mj::Arrive& arrival) {
    WriteInfo("MJ_SERVER_GAME_ARRIVE %d", arrival.userId);
    ++m_arrivals;
    const int seat = GetPlayerIndex(arrival.userId);
    if (m_settings.changeCount >= 1 && seat >= 0 && getChangeThreeCard()) getChangeThreeCard()->CloseOtherText(Player[seat].view);
}

// --- The play

void Tw16MJ::OnPlayThrow(const Mj::PlayThrow& discard) {
    ++m_throwCount;
    // The throw is shown when the table takes the event from its queue, but WaitHitEnd runs and
    // currentTile changes at once. Both may therefore be ahead of what is on the screen.
    Queue({TableEvent::Throw, discard});
    GetWaitHit().WaitHitEnd();
    WriteInfo("MJ_SERVER_GAME_PLAY_THROW 丟 %s ", ReadCard(discard.tile));
    gp->currentTile = discard.tile.Plain();
}

void Tw16MJ::OnPlayWin(const Tw16::MjServerPlayWin& win) {
    Queue({TableEvent::Win, win});
    // Opened on arrival and not when the win is shown, so that a reset in between still finds the
    // money to book.
    GetAccount().Open(win);
    // Decides what follows the round's result: true leads OnResultShown to the next round, false
    // to the end of the game.
    m_isInCycle = !win.toFinalResult;
    WriteInfo("OnPlayWin 收到MJ_SERVER_GAME_PLAY_WIN 结算封包资料");
    WriteInfo("是否進入總結: %d", int{win.toFinalResult});
    WriteInfo("coins: %d %d %d %d", win.coins[0], win.coins[1], win.coins[2], win.coins[3]);
}

void Tw16MJ::OnPlayFinish(const Mj::GameFinish& finish) {
    // Set on arrival, while the queued event waits its turn. OnResultShown relies on it to leave
    // the round's result open until the final one follows.
    gp->finalResult = true;
    gp->endKind = finish.endKind;
    gp->experience = finish.experience;
    Queue({TableEvent::Finish, finish});
    if (TouchMj* hand = getTouchMj()) hand->setTouchEnabled(false);
    for (int seat = 0; seat < kSeats; ++seat) {
        Player[seat].moneyResult = finish.money[seat];
        Player[seat].contestScore = finish.contestScore[seat];
        Player[seat].extraContestScore = finish.extraContestScore[seat];
    }
    WriteInfo("總結算完後是否可以繼續牌局:%d", finish.endKind);
    WriteInfo("MJ_SERVER_GAME_FINISH OnPlayFinish ");
    if (!m_hasDealt || !HasClosedResult()) return;
    // The last round's result has been shown already, so nothing else would lead to the final result.
    m_isInCycle = false;
    for (tagPLAYER_ori& player : Player) player.tableMoneyChange = player.moneyResult;
    SetPlayState(PS_FINAL_RESULT);
}

void Tw16MJ::OnMoneyUpdate(const Mj::MoneyUpdate& update) {
    const int seat = GetPlayerIndex(update.userId);
    // Updates of another kind and users without a seat are ignored. The value is the new total,
    // not a difference.
    if (update.kind != Mj::MoneyUpdate::kMoney || seat < 0) return;
    Player[seat].money = update.value;
    getGameItem()->setMoney(Player[seat].view, update.value);
}

void Tw16MJ::OnCMD2State(TableEvent event) {
    BaseMJ::OnCMD2State(event);
    // Each of these events only chooses the next state. MainProcess then calls the function for
    // that state, and those for a win and an exchange read the packet themselves.
    if (event == TableEvent::Win) SetPlayState(PS_WIN_MJ);
    if (event == TableEvent::ChangeCard) SetPlayState(PS_CHANGE_CARD_RESULT);
    if (event == TableEvent::Throw) SetPlayState(PS_THROW_MJ);
    if (event != TableEvent::Finish) return;
    WriteInfo("=== GAME FINISH!!!");
    // No state is set for the finish, because a late win may still arrive within this second. If
    // none does and the round is still being played, EndWithoutWin goes to the final result.
    AwaitLaggard();
}

}

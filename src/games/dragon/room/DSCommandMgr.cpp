/*
 * Passes the server's commands for this game to a listener, and the game's requests to the server.
 * `ProcessCommand` takes a command from the base class, and `kCommands` maps its code to one of
 * the `On` methods. That method stores the record in `m_last`, writes it to the trace and calls
 * the listener through `Tell`. The news about a record has no arguments, so the record must be
 * stored before the listener is told. Joining, failing to join and leaving reach the listener
 * through separate methods, which do pass their details.
 */
#include "games/dragon/room/DSCommandMgr.h"

#include "core/trace/Trace.h"
#include "net/PlatformGames.h"

namespace DragonShoot {
namespace {

using Velkor::Trace::WriteInfo;
using Listener = DSCommandMgrCallbacks;

// The text in `tooPoor` contains one `%d` for an amount of coins, so a new wording must keep it.
constexpr Table::ArcadeRow kRow{
    .manager = {.clientId = PvMobile::GameClient::DragonGate, .release = {1, 3, 0}, .queueLimit = 50},
    .gameId = Pv2::PlatformGame::DragonGate,
    .noRooms = "射龍門目前維修中，請靜候片刻，感謝您的耐心等候。",
    .tooPoor = "財產不足%dｉ幣，\n無法進入射龍門。\n按「確認」立即補充吧！",
    .tooRich = "射龍門維護中，\n請稍候再試。",
};

void TraceCards(const std::vector<BonusCard>& cards) {
    for (const auto& [slot, card] : cards) WriteInfo("卡牌%d = %d %d", int{slot}, static_cast<int>(card.suit), static_cast<int>(card.rank));
}

}

// clang-format off
const Pv2::CommandTable<DSCommandMgr> DSCommandMgr::kCommands = {
    {Code::Setting,      &DSCommandMgr::OnSetting,      "==============OnRecvArcadeSetting=============="},
    {Code::Bet,          &DSCommandMgr::OnBet,          "==============OnRecvArcadeBetResult=============="},
    {Code::Deal,         &DSCommandMgr::OnDeal,         "==============OnRecvArcadeDealResult=============="},
    {Code::LastCard,     &DSCommandMgr::OnResult,       "==============OnRecvArcadeGameResult=============="},
    {Code::CrashSetting, &DSCommandMgr::OnCrashSetting, "==============OnRecvCrashBonusSetting=============="},
    {Code::CrashCards,   &DSCommandMgr::OnCollection,   "==============OnRecvBonusPlayerData=============="},
    {Code::CrashAward,   &DSCommandMgr::OnAward,        "==============OnRecvBonusAward=============="},
    {Code::FeverSetting, &DSCommandMgr::OnFeverSetting, "==============OnRecvFlushFeverSetting=============="},
    {Code::FeverStart,   &DSCommandMgr::OnFeverStart,   "==============OnRecvFlushFeverStart=============="},
    {Code::FeverEnd,     &DSCommandMgr::OnFeverEnd,     "==============OnRecvFlushFeverEnd=============="},
    {Code::FeverBonus,   &DSCommandMgr::OnFeverBonus,   "==============OnRecvFlushFeverBonus=============="},
    {Code::FeverAdd,     &DSCommandMgr::OnFeverAdd,     "==============OnRecvFlushFeverAdd=============="},
};
// clang-format on

DSCommandMgr::DSCommandMgr() : ArcadeManager(kRow) {}

// --- The room

std::optional<Table::RoomTerms> DSCommandMgr::ReadTerms(const Pv2::ThemeInfo& theme) const {
    DSCustomStatus status;
    // A room whose custom settings can't be read has no terms, which differs from terms that are
    // all 0.
    if (!ReadCustomInfo(theme, status)) return std::nullopt;
    return Table::RoomTerms{status.minMoney, status.maxMoney, status.order};
}

void DSCommandMgr::GetMaxTheme(Pv2::ThemeInfo& out) const {
    std::optional<std::pair<std::uint32_t, std::uint32_t>> highest;
    for (const Pv2::ThemeInfo& theme : m_themes) {
        DSCustomStatus status;
        // Pairs compare the grade first and then the order, so grade 2 with order 1 beats grade 1
        // with order 9. The empty optional is less than any pair, so the first readable room is
        // always taken. On a tie the earlier room stays, and if no room is readable, `out` remains
        // unchanged.
        if (!ReadCustomInfo(theme, status) || std::pair(status.grade, status.order) <= highest) continue;
        highest = {status.grade, status.order};
        out = theme;
    }
}

void DSCommandMgr::RemoveCallbacks(const Listener* listener) {
    // Only the current listener can remove itself. If another one has already taken its place, a
    // late call from the old one leaves the new one connected.
    if (m_Callbacks.Get() == listener) m_Callbacks = nullptr;
}

void DSCommandMgr::TellJoined() {
    SendCommand({Code::ChooseMode, GameMode{}});
    // These requests use the same codes as their answers in `kCommands`. `OnJoined` below doesn't
    // wait for the answers, so a listener should use the settings only after the matching news.
    for (const std::uint8_t request : {Code::Setting, Code::FeverSetting, Code::CrashSetting}) SendCommand(Pv2::Command(request));
    RequestRoomServices();
    if (m_Callbacks) m_Callbacks->OnJoined(GetJoinedTheme());
}

void DSCommandMgr::TellJoinFailed(Pv2::UserJoinGameResult result) {
    if (m_Callbacks) m_Callbacks->OnJoinFailed(result);
}

void DSCommandMgr::TellLeft(Pv2::LeaveGameReason reason) {
    if (m_Callbacks) m_Callbacks->OnLeft(reason);
}

void DSCommandMgr::Clear() {
    ArcadeManager::Clear();
    // Drops every stored record, so that nothing from one room is taken for data of the next.
    m_last = {};
}

// --- Requests

void DSCommandMgr::SendCommand(const Pv2::Command& command) {
    WriteInfo("DSCommandMgr - SendCommand : %d", int{command.Type()});
    // The call must name the base class; without that, this method would call itself forever.
    ArcadeManager::SendCommand(command);
}

void DSCommandMgr::SendRequestArcadeBet(const ArcadeBetRequest& request) {
    // Empties the last result before the bet goes out. Until the new result arrives, a reader
    // can't mistake the previous round's result for this one's.
    m_last.game = {};
    SendCommand({Code::Bet, request});
}

// --- Answers

void DSCommandMgr::ProcessCommand() {
    // Handles at most one command for each call. The methods below run only for codes that are
    // listed in `kCommands`.
    if (Pv2::Command command; ProcessCommnad(command)) kCommands.TryDispatch(*this, command.Type(), command.Content());
}

void DSCommandMgr::Tell(void (Listener::*news)()) const {
    // Without a listener the news is lost and isn't repeated later, but the record stays in
    // `m_last`.
    if (m_Callbacks) (m_Callbacks.Get()->*news)();
}

void DSCommandMgr::OnSetting(const ArcadeSetting& setting) {
    m_last.setting = setting;
    WriteInfo("baseIndex = %d ", int{setting.baseIndex});
    WriteInfo("押注累計次數上限 = %d ", setting.betCountLimit);
    WriteInfo("加倍倍數 = %d ", setting.doubleMultiple);
    // The rate is written as a percentage; the doubled percent signs print a single one.
    WriteInfo("撞柱倍率(%%) = %d%% ", setting.crashRate);
    WriteInfo("最低注 = %d ", setting.UnitBet());
    Tell(&Listener::OnRecvArcadeSetting);
}

void DSCommandMgr::OnBet(const ArcadeBetResult& bet) {
    m_last.bet = bet;
    WriteInfo("押注結果 = %d ", static_cast<int>(bet.result));
    WriteInfo("目前押注金額 = %d ", bet.bet);
    // The listener is told whatever the result is, so it must look at `result` before it treats
    // the bet as placed.
    Tell(&Listener::OnRecvArcadeBetResult);
}

void DSCommandMgr::OnDeal(const ArcadeDealResult& deal) {
    m_last.deal = deal;
    WriteInfo("發牌結果 = %d ", static_cast<int>(deal.result));
    WriteInfo("起始手牌size = %d ", deal.cards.size());
    // Writes at most the first two cards, and fewer if the list is shorter, so an empty list is
    // never indexed. `std::min` needs its type spelled out because the size and the literal 2 have
    // different types.
    for (std::size_t i = 0; i < std::min<std::size_t>(deal.cards.size(), 2); ++i)
        WriteInfo("起始手牌%d = %d %d ", i, static_cast<int>(deal.cards[i].suit), static_cast<int>(deal.cards[i].rank));
    Tell(&Listener::OnRecvArcadeDealResult);
}

void DSCommandMgr::OnResult(const ArcadeGameResult& game) {
    m_last.game = game;
    WriteInfo("押注結果  = %d ", static_cast<int>(game.result));
    WriteInfo("財產變化  = %d ", game.moneyChange);
    WriteInfo("預扣退還  = %d ", game.refund);
    WriteInfo("最後一張牌 = %d %d ", static_cast<int>(game.lastCard.suit), static_cast<int>(game.lastCard.rank));
    WriteInfo("同花派對結果 = %d ", static_cast<int>(game.flushType));
    // A skipped game replaces the stored result like any other, but the listener hears nothing of
    // it.
    if (game.result != GameResult::Skipped) Tell(&Listener::OnRecvArcadeGameResult);
}

void DSCommandMgr::OnCrashSetting(const CrashBonusSetting& setting) {
    m_last.crashSetting = setting;
    WriteInfo("是否開啟 = %d ", int{setting.enabled});
    WriteInfo("初始牌數目 = %d ", int{setting.initialCardCount});
    WriteInfo("最大押注 = %d ", setting.maxBet);
    WriteInfo("最小押注 = %d ", setting.minBet);
    Tell(&Listener::OnRecvCrashBonusSetting);
}

// A collection that fills the box is stored apart from one that is still growing. The full one
// therefore survives when data for the next, partly filled box arrives, and a full box doesn't
// overwrite the last partial state. The news is the same for both, so the listener has to find out
// which of them has changed.
void DSCommandMgr::OnCollection(const BonusPlayerData& collection) {
    (collection.cards.size() == kBoxSlots ? m_last.completedCollection : m_last.collection) = collection;
    WriteInfo("累積獎勵 = %d ", collection.money);
    TraceCards(collection.cards);
    Tell(&Listener::OnRecvBonusPlayerData);
}

void DSCommandMgr::OnAward(const BonusAward& award) {
    m_last.award = award;
    WriteInfo("中獎牌型 = %d ", int{award.cardType});
    WriteInfo("獎勵 = %d ", award.award);
    TraceCards(award.cards);
    Tell(&Listener::OnRecvBonusAward);
}

void DSCommandMgr::OnFeverSetting(const FlushFeverSetting& setting) {
    // A setting that turns the feature off is stored and told as well, so the listener must look
    // at `enabled`.
    m_last.feverSetting = setting;
    WriteInfo("是否開啟  = %d ", int{setting.enabled});
    WriteInfo("最大押注  = %d ", setting.maxBet);
    WriteInfo("最小押注  = %d ", setting.minBet);
    Tell(&Listener::OnRecvFlushFeverSetting);
}

void DSCommandMgr::OnFeverStart(const FlushFeverStart& start) {
    m_last.feverStart = start;
    WriteInfo("押注值 = %d ", start.bet);
    WriteInfo("回合數 = %d ", start.rounds);
    WriteInfo("花色   = %d ", static_cast<int>(start.suit));
    Tell(&Listener::OnRecvFlushFeverStart);
}

void DSCommandMgr::OnFeverEnd(const FlushFeverEnd& end) {
    // The records of the start, the bonus and the added rounds aren't emptied here. They stay
    // until newer ones replace them or `Clear` runs, so their presence doesn't mean that the fever
    // still runs.
    m_last.feverEnd = end;
    WriteInfo("進入同花派對金額 = %d ", end.entryMoney);
    WriteInfo("遊玩勝負獲得金額 = %d ", end.playWin);
    WriteInfo("同花色額外彩金   = %d ", end.suitBonus);
    Tell(&Listener::OnRecvFlushFeverEnd);
}

void DSCommandMgr::OnFeverBonus(const FlushFeverBonus& bonus) {
    // `FlushFeverEnd` has a `suitBonus` too. The two are stored separately, and neither updates
    // the other.
    m_last.feverBonus = bonus;
    WriteInfo("同花色張數 = %d ", bonus.suitCount);
    WriteInfo("同花色額外彩金 = %d ", bonus.suitBonus);
    Tell(&Listener::OnRecvFlushFeverBonus);
}

void DSCommandMgr::OnFeverAdd(const FlushFeverAdd& add) {
    // Stored beside the start, not merged into it. After a start with 5 rounds and an addition
    // with 3, `m_last.feverStart` still says 5 and `m_last.feverAdd` says 3, so the reader has to
    // combine them.
    m_last.feverAdd = add;
    WriteInfo("回合數 = %d ", add.rounds);
    WriteInfo("花色 = %d ", static_cast<int>(add.suit));
    Tell(&Listener::OnRecvFlushFeverAdd);
}

}

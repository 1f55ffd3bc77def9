/*
 * Gets the player a table in the joined room and shows how full it is while they wait. Server
 * reports fill `m_tables`, from which a table is chosen. The choice sends a join request or, if
 * nothing fits, asks for an empty table, and the answer to that leads to the create request. A
 * refused join is remembered and the choice is made again. After a cancel, `m_cancelPending` makes
 * late answers to these requests count for nothing until `Forget` or `ForgetCancel` clears it.
 */
#include "games/table/room/TableList.h"

#include <algorithm>
#include <bit>

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "core/Random.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "lobby/rooms/WaitJoinInfo.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"

namespace Table {
namespace {

namespace LobbyEvent = PvMobile::LobbyEvent;
namespace Trace = Velkor::Trace;
using engine::Events;
using PvMobile::LoadingView, PvMobile::MsgBoxMgr;

constexpr std::uint8_t kMostRounds = 4, kDefaultSeconds = 5;

TableEntry EntryOf(const TableData& table) {
    const auto seated = static_cast<int>(std::ranges::count_if(table.ids, IsPlayer));
    return {table.number, seated, table.entryValue, table.rounds, table.base, table.special};
}

/// Returns the value that belongs to the lowest bit in the mask, or -1 if there is none.
std::int32_t FirstOffered(std::uint32_t mask, std::span<const std::int32_t> values) {
    // For an empty mask, `countr_zero` returns 32, which the range check turns into -1. A mask of
    // 0b0100 gives bit 2, so `values[2]`.
    const std::size_t bit = std::countr_zero(mask);
    return bit < values.size() ? values[bit] : -1;
}

}

bool TableList::Init() {
    Events::Send(LobbyEvent::kWaitJoinSet, engine::Slot{this, &TableList::OnClickCancelAllocate});
    Events::Send(LobbyEvent::kWaitJoinHide);
    return true;
}

// The table number and the defaults live in the command manager, so they are reset there, too.
// Otherwise those of the former room would be used in the new one.
void TableList::Forget() {
    m_tables.clear();
    m_rejected.clear();
    m_cancelPending = false;
    m_commandMgr->m_tableNo = 0;
    m_commandMgr->m_tableDefaults = {};
}

// --- The room's tables

void TableList::OnReciveTableInfo(const AllTableInfo& list) {
    for (const TableData& table : list.tables) {
        // `try_emplace` keeps an entry that is already there, so an update that came before this
        // list isn't overwritten by it.
        if (table.number != 0) m_tables.try_emplace(table.number, EntryOf(table));
    }
}

void TableList::OnUpdateTableInfo(const UpdateTable& update) {
    const int number = update.table.number;
    Trace::WriteInfo("更新 Add 牌桌資訊: %d", number);
    if (number > kLastTableNumber) return;
    const TableEntry& entry = m_tables[number] = EntryOf(update.table);
    // The message box counts the free seats of the player's own table only.
    if (number != m_commandMgr->m_tableNo) return;
    MsgBoxMgr::GetInstance()->UpdateMsgBoxText(Velkor::Sprintf("還剩 %i 人開打", kSeats - entry.playerCount));
}

void TableList::OnUpdateTableRemove(const UpdateTable& update) {
    const int number = update.table.number;
    // The number may be used again for another table, which must not inherit the refusal.
    UpdateRejectTable(number);
    Trace::WriteInfo("更新 Remove 牌桌資訊: %d, is removed : %d", number, m_tables.erase(number));
}

void TableList::OnUpdateStatusChange(const TableStatusChange& change) {
    const auto found = m_tables.find(change.number);
    // `find` doesn't add an entry, so an unknown table can't appear in the list without its stake
    // and rounds.
    if (found == m_tables.end() || change.number > kLastTableNumber) return;
    const int seated = found->second.playerCount = kSeats - static_cast<int>(std::ranges::count(change.ids, 0u));
    if (change.number == m_commandMgr->m_tableNo) Events::Send(LobbyEvent::kWaitJoinUpdate, seated);
}

std::string TableList::GetTableInfo(int number) const {
    // `at` throws if the table isn't in the list.
    const TableEntry& table = m_tables.at(number);
    return Velkor::Sprintf("墩值 %i  %i 局 %s \n\n自動配桌中...請稍後", table.base, table.rounds, DescribeRules(table));
}

// --- Choosing a table

// A table that has refused the player may be tried again after it was empty, full or unsuitable.
std::vector<TableEntry> TableList::OpenTables(const std::function<bool(const TableEntry&)>& fits) {
    const std::int64_t money = PvMobile::UserApplication::sharedUserApplication()->GetMoney();
    std::vector<TableEntry> open;
    for (const auto& [number, table] : m_tables) {
        // A table that fails this test loses its refusal. One that is merely too expensive, or has
        // refused the player, is left out but keeps its mark. The result is sorted by number, like
        // the map.
        const bool isCandidate = table.playerCount > 0 && table.playerCount < kSeats && fits(table);
        if (!isCandidate)
            UpdateRejectTable(number);
        else if (table.entryValue <= money && IsCouldEnterThisTable(number))
            open.push_back(table);
    }
    return open;
}

void TableList::SelectTableAndAllocate() {
    const std::vector<TableEntry> open = OpenTables([](const TableEntry&) { return true; });
    open.empty() ? CreateTable() : JoinTable(open.front());
}

void TableList::SelectTableAndAllocate(std::int32_t base) {
    // `GetTableData` applies the same cap when it opens a table. A setting of 6 is thus compared
    // as 4, and tables opened with 4 rounds are found.
    const int rounds = std::min(m_commandMgr->GetServerSetting().roundCount, kMostRounds);
    const std::vector<TableEntry> open =
        OpenTables([&](const TableEntry& table) { return table.base == base && table.rounds == rounds && HasWantedRules(table); });
    open.empty() ? CreateTable() : JoinTable(Pick(open));
}

void TableList::SelectAsChosen() {
    m_commandMgr->m_followThemeBase ? SelectTableAndAllocate(m_commandMgr->m_themeBase) : SelectTableAndAllocate();
}

void TableList::JoinTable(const TableEntry& table) {
    Trace::WriteInfo("最好的桌子是 :%d", table.tableNo);
    m_commandMgr->SendCommand({CLIENT_TABLE_JOIN, TableRequest{static_cast<std::uint16_t>(table.tableNo), m_commandMgr->m_ownId}});
}

void TableList::OnTableJoin(const TableAnswer& answer) {
    if (m_cancelPending) return;  // the player has cancelled, and the server has been told
    // This comes before the result is checked, so the waiting layer is also shown while another
    // table is tried after a refusal.
    if (!m_commandMgr->GetServerSetting().isAutoAllocate) ShowWaitJoinLayer(false);
    if (answer.result == TableAnswer::kDone) {
        Trace::WriteInfo("加入牌桌ok囉!!");
        m_commandMgr->m_tableNo = answer.number;
        return;
    }
    Trace::WriteInfo("Add to table failed : table(%d), reason(%d)", answer.number, int{answer.result});
    // The table must be marked before the next choice, or the same one could be picked again.
    m_rejected.insert(answer.number);
    SelectAsChosen();
}

// --- Opening a table

void TableList::CreateTable() { m_commandMgr->SendCommand({CLIENT_EMPTY_TABLE, EmptyTableRequest{}}); }

void TableList::OnTableEmpty(const TableAnswer& answer) {
    Trace::WriteInfo("此桌是否可接受開桌設定 : %d", int{answer.result});
    if (m_cancelPending) return;
    // Both 0 and 4 let the player open the table here, whereas 0 means failure in `OnTableCreate`.
    const bool takesSettings = answer.result == 0 || answer.result == 4;
    if (!takesSettings || answer.number == 0) return m_onFailure();
    Trace::WriteInfo("收到第 %d 桌 可接受開桌設定", answer.number);
    ClientTableCreate request{m_commandMgr->GetFormat(), GetTableData()};
    // `GetTableData` leaves out the number and the id, so they are filled in here.
    request.creation.number = answer.number;
    request.creation.id = m_commandMgr->m_ownId;
    m_commandMgr->SendCommand({CLIENT_TABLE_CREATE, request});
}

// The settings are worked out anew for the request, the list entry and the waiting layer. They
// agree only as long as the chosen stake and the room's defaults don't change in between. Defaults
// of 6 rounds and 0 seconds give 4 rounds and 5 seconds.
TableCreate TableList::GetTableData() const {
    const SeatingManager& room = *m_commandMgr;
    const TableDefaults& defaults = room.m_tableDefaults;
    return {.name = "New",
            .base = room.m_followThemeBase ? room.m_themeBase : FirstOffered(defaults.baseMask, room.GetFormat().bases),
            .multiple = FirstOffered(defaults.multipleMask, kTableMultiples),
            .seconds = defaults.seconds != 0 ? defaults.seconds : kDefaultSeconds,
            .rounds = std::min(defaults.rounds, kMostRounds),
            .special = GetNewTableRules()};
}

void TableList::OnTableCreate(const TableAnswer& answer) {
    if (m_cancelPending) return;
    if (answer.result == 0) return m_onFailure();
    const TableCreate table = GetTableData();
    // The player is the only one seated at first. A later `OnUpdateTableInfo` replaces the whole
    // entry.
    m_tables[answer.number] = {answer.number, 1, table.multiple, table.rounds, table.base, table.special};
    m_commandMgr->m_tableNo = answer.number;
    ShowWaitJoinLayer(false);
}

// --- A table that the server assigns

void TableList::OnAutoAssignAck(const Request& answer) {
    Trace::WriteInfo("Game server :自動配桌回應 %d", int{answer.value});
    if (answer.value == ASSIGN_ACCEPTED) return ShowWaitJoinLayer(true);
    // Other answers change nothing. A refusal is left to the failure callback, while a confirmed
    // cancel leaves the room.
    if (answer.value != ASSIGN_REFUSED && answer.value != ASSIGN_CANCELLED) return;
    m_commandMgr->m_tableNo = 0;
    answer.value == ASSIGN_REFUSED ? m_onFailure() : LeaveRoom();
}

// --- Waiting

void TableList::ShowWaitJoinLayer(bool inventsCount) {
    const TableCreate table = GetTableData();
    PvMobile::WaitJoinInfo info;
    info.rounds = table.rounds;
    info.seconds = table.seconds;
    info.score = static_cast<std::uint32_t>(std::max(table.base, 0));  // -1 means that the room offers no base stake
    info.type = PvMobile::WAIT_JOIN_CARDS;
    info.roomKey = -1;
    Events::Send(LobbyEvent::kWaitJoinShow, info);
    LoadingView::Instance()->UnLoading();
    if (inventsCount) RandomPendingDelay();
}

void TableList::ShowAllocatingMessageBox(const std::string& text) {
    // A box that is already open stays as it is, and so does the loading view.
    if (MsgBoxMgr::GetInstance()->IsShowMsgBox()) return;
    MsgBoxMgr::GetInstance()->RequestMsgBox(4, text, {this, &TableList::OnClickCancelAllocate});
    LoadingView::Instance()->UnLoading();
}

// The answer of a room that assigns the tables doesn't name the player's table. So the number of players there isn't known here, and
// `WaitJoinLayer` shows random numbers.
void TableList::RandomPendingDelay() {
    // Stops the previous timer, so that only one chain of delays runs at a time.
    StopAllActions();
    // `least` is odd: a draw of 2 gives 5, and the delay is then between 5 and 7 seconds.
    const std::uint32_t least = 1 + 2 * Velkor::GenRandomUint(1, 3);
    const auto seconds = static_cast<float>(Velkor::GenRandomUint(least, least + 2));
    RunAction(engine::Sequence({engine::Delay(seconds), engine::Call({this, &TableList::RandomPendingNum})}));
}

void TableList::RandomPendingNum() {
    const int step = Velkor::GenRandomUint(0, 1) == 1 ? 1 : -1;
    const int count = static_cast<int>(Velkor::GenRandomUint(0, 3)) + step;
    // The invented count stays between 1 and 3: 0 - 1 = -1 becomes 2, and 3 + 1 = 4 becomes 3.
    Events::Send(LobbyEvent::kWaitJoinUpdate, count < 1 ? 2 : std::min(count, 3));
    RandomPendingDelay();
}

void TableList::ReadyStart() {
    // Without this, the next random number would replace the full count.
    StopAllActions();
    Events::Send(LobbyEvent::kWaitJoinUpdate, kSeats);
}

// --- Leaving

void TableList::OnClickCancelAllocate(engine::Object*) {
    LoadingView::Instance()->AlphaLoading();
    m_commandMgr->SendRequestCancelAllocate();
    Clear();
    // Answers to earlier requests may still arrive, and this flag keeps them from seating the
    // player.
    m_cancelPending = true;
}

void TableList::OnTableLeave(const TableAnswer& answer, bool leavesRoom) {
    // With result 0 the player keeps the table number and stays in the room.
    if (answer.result == 0) return;
    m_commandMgr->m_tableNo = 0;
    if (leavesRoom) LeaveRoom();
}

void TableList::LeaveRoom() {
    // Without a joined room, the loading view would appear though no request to leave follows.
    if (!m_commandMgr->IsJoined()) return;
    LoadingView::Instance()->AlphaLoading();
    m_commandMgr->Leave();
}

void TableList::Clear() {
    Events::Send(LobbyEvent::kWaitJoinHide);
    // Ends the random updates, which would otherwise go on after the layer is hidden.
    StopAllActions();
}

}

/*
 * Shows the current game's contests as a row of cards and passes the player's taps on as lobby
 * events. `ReloadList` copies the contests from the model into `m_contests`, and `RebuildTable`
 * sorts them and makes cards for those that are running. Notices from the model mostly just change
 * the list and set `m_dirty`; the timed `Process` then rebuilds the cards. A tap is first stored
 * in the public fields, and for joining also in `m_themeData`, before the event goes out with this
 * layer as its sender, so that receivers can read them.
 */
#include "lobby/contests/LobbyContestLayer.h"

#include <algorithm>

#include "app/device/WebCorss.h"
#include "app/gateway/ServerTime.h"
#include "app/names/LobbyEvents.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "lobby/contests/ContestCell.h"
#include "lobby/contests/ContestRules.h"
#include "lobby/prizes/PrizeLook.h"
#include "lobby/rooms/GameOptionCell.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "models/PokerCommon.h"
#include "models/PokerServiceManager.h"
#include "net/IUserClient.h"
#include "ui/Sounds.h"
#include "ui/layers/LoadingView.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/BaseTableView.h"

using namespace PvMobile;
using engine::Events;
using Pv2::PreRankingInfo;

namespace {

// Seconds between two runs of `Process`, and so about the longest time that a contest's start can
// go unnoticed.
constexpr float kProcessInterval = 0.5f;
constexpr float kOptionOverlap = 9, kTopBarHeight = 99;
// A cell is a little larger than its card, which leaves space between neighbours: a card 400 wide
// gets a cell of 420.
constexpr float kCellPerCard = 1.05f;

ThemeInfoManager& Catalogue() { return *ThemeInfoManager::Instance(); }
void Report(const char* label) { GoogleAnalyticsCross::Instance()->SendEvent("Lobby", "Click", label, 0); }

}

LobbyContestLayer::LobbyContestLayer() = default;
LobbyContestLayer::~LobbyContestLayer() = default;

bool LobbyContestLayer::Init(std::shared_ptr<Pv2::IUserClient> userClient, GameOptionCell* gameOptionCell) {
    if (!Layer::Init()) return false;
    m_userClient = std::move(userClient);
    m_gameOptionCell = gameOptionCell;
    Every("Process", kProcessInterval, {this, &LobbyContestLayer::Process});
    m_onCountDown = Events::Listen(LobbyEvent::kContestCountdown, {this, &LobbyContestLayer::OnContestCountDown});
    m_onLeftGame = Events::Listen(LobbyEvent::kLeftGame, {this, &LobbyContestLayer::OnLeftGame});
    m_model = Pv2::PokerServiceManager::Instance()->GetPassMessageModel();
    if (m_model) m_model->SetCallBackDelegate(this);
    // The table must exist before the first `RebuildTable` below, which clears and fills it.
    CreateTable();

    const bool hasContests = ReloadList();
    hasContests ? RebuildTable() : LoadingView::Instance()->UnLoading();
    if (gameOptionCell) gameOptionCell->SwitchCellState(hasContests ? GameOptionCell::CELL_NORMAL : GameOptionCell::CELL_DISABLED);
    return true;
}

void LobbyContestLayer::CreateTable() {
    const engine::Size visible = engine::Screen::VisibleSize();
    const engine::Size options =
        engine::Sprite::Create("CommonResource/CommonUI/GameCommonLayer/IMG_GAME_COMMON_OPTION_BG.png")->ContentSize();
    // The sprite is created only to measure the option column. With a visible width of 1000,
    // options 200 wide and an overlap of 9, the table is 990 - 200 + 9 = 799 wide.
    m_tableSize = {visible.width * 0.99f - options.width + engine::Screen::Points(kOptionOverlap), options.height};
    m_table = BaseTableView::Create(m_tableSize, engine::ScrollDirection::Across);
    m_table->SetTableAnchorPoint(ui::kLeft);
    // The table is anchored at its left, so its full width is subtracted to make its right edge
    // meet the display's.
    m_table->SetTablePosition(DisplayFix::Right() - engine::Vec2{m_tableSize.width, engine::Screen::Points(kTopBarHeight) / 2});
    AddChild(m_table);
}

// --- The list

bool LobbyContestLayer::ReloadList() {
    // Without a model the list stays empty. The methods that use `m_model` for a contest from the
    // list rely on this and don't check it again.
    if (!m_model) return false;
    m_contests = m_model->GetRankingInfoList();
    // Must come before the filter, which compares each end with the contest's own `serverTime`.
    // Contests that haven't begun are kept, so that `Process` can show them once they start.
    PassTime();
    std::erase_if(m_contests, [](const PreRankingInfo& contest) {
        return !Catalogue().ThemeExist(contest.themeName) || contest.rankingInfo.endTime < contest.serverTime;
    });
    return !m_contests.empty();
}

bool LobbyContestLayer::PassTime() {
    const Velkor::DateTime now = ServerTime::Instance()->GetTime();
    bool isChanged = false;
    for (PreRankingInfo& contest : m_contests) {
        const bool ran = Contest::IsRunning(contest);
        contest.serverTime = now;
        // Compares the state before and after the new time. With a start at 12:00:00, a step from
        // 11:59:59.8 to 12:00:00.3 returns true. The loop doesn't stop at the first change,
        // because every contest needs the new time.
        isChanged |= ran != Contest::IsRunning(contest);
    }
    return isChanged;
}

std::vector<Pv2::ConditionData> LobbyContestLayer::ConditionsOf(const PreRankingInfo& contest) const {
    std::vector<Pv2::ConditionData> conditions;
    m_model->GetConditionSet(contest.rankingId, conditions);
    return conditions;
}

bool LobbyContestLayer::CanAfford(const PreRankingInfo& contest) const {
    return Catalogue().IsContestEnoughMoney(Contest::Stakes(contest.themeName, ConditionsOf(contest)), contest.themeName);
}

// Orders the contests for sorting. The tuples are compared from left to right and the greater one
// goes first, so a running contest that the player can't afford still precedes an affordable one
// that hasn't begun. The weights are read anew at each comparison, so nothing that they depend on
// may change during a sort.
bool LobbyContestLayer::GoesBefore(const PreRankingInfo& a, const PreRankingInfo& b) const {
    const auto weight = [this](const PreRankingInfo& contest) {
        Pv2::RankingInfoWithRankingId standing;
        m_model->GetRankingInfoWithRankingId(contest.rankingId, standing);
        // A contest without extra awards is weighed with an empty award, since `front()` needs at
        // least one element.
        const Pv2::ExAwardData award = contest.exAwards.empty() ? Pv2::ExAwardData() : contest.exAwards.front();
        const Pv2::PrizeKind kind = PrizeLook::Of(award.prizeCode).kind;
        return std::tuple(Contest::IsRunning(contest), CanAfford(contest), standing.playerRankInfo.myRank, kind == Pv2::PrizeKind::Cash,
                          kind, award.count);
    };
    if (const auto order = weight(a) <=> weight(b); order != 0) return order > 0;
    // Equal weights mean that both contests are running or neither is, so testing `a` is enough.
    // Running ones are ordered by the earliest end, the others by the earliest start.
    return Contest::IsRunning(a) ? a.rankingInfo.endTime < b.rankingInfo.endTime : a.rankingInfo.startTime < b.rankingInfo.startTime;
}

void LobbyContestLayer::OnRecvRankingInfo(unsigned rankingId) {
    // The id only serves to check that the model knows the contest; the whole list is then read
    // again.
    if (PreRankingInfo contest; m_model->GetPreRankingInfo(rankingId, contest)) m_dirty = ReloadList();
}

void LobbyContestLayer::OnRecvRankingInfoFinish() {
    if (ReloadList()) m_dirty = true;
}

// Only removes contests that have ended, because the same room may have others that continue.
void LobbyContestLayer::OnThemeStateChange(const Pv2::ThemeStatNotify& notice) {
    // The end is read from the model again rather than from the copy in `m_contests`, which may be
    // older than the notice.
    const auto hasEnded = [&](const PreRankingInfo& contest) {
        PreRankingInfo known;
        return contest.themeId == notice.themeId && m_model->GetPreRankingInfo(contest.rankingId, known) &&
               known.rankingInfo.endTime < ServerTime::Instance()->GetTime();
    };
    if (notice.state == Pv2::ThemeStatNotify::kClosed && std::erase_if(m_contests, hasEnded) > 0) m_dirty = true;
}

void LobbyContestLayer::OnContestCountDown(engine::Node* sender) {
    const auto* card = dynamic_cast<ContestPanel*>(sender);
    if (!m_model || !card) return;
    const std::uint32_t ended = card->getData().rankingId;
    // The earlier value of `m_dirty` is kept if nothing was removed, or a rebuild that is still
    // due would be lost.
    m_dirty = std::erase_if(m_contests, [&](const PreRankingInfo& contest) { return contest.rankingId == ended; }) > 0 || m_dirty;
    // Rebuilds at once instead of at the next interval. This clears the table, so `card` must not
    // be used afterwards.
    Process();
}

// The game may have changed the player's standing, which the platform doesn't report by itself.
void LobbyContestLayer::OnLeftGame() {
    if (m_model) m_model->RequsetPreRankingInfo(Catalogue().GetGameId());
}

// --- The cards

void LobbyContestLayer::Process() {
    // `PassTime` stands first so that it runs even when `m_dirty` is already set.
    if (!PassTime() && !m_dirty) return;
    m_dirty = false;
    RebuildTable();
    if (m_contests.empty() && m_gameOptionCell) m_gameOptionCell->SwitchCellState(GameOptionCell::CELL_DISABLED);
}

void LobbyContestLayer::RebuildTable() {
    m_table->ClearCell();
    // A stable sort keeps contests that compare equal in their present order, so their cards don't
    // swap places at a rebuild.
    std::ranges::stable_sort(m_contests, [this](const PreRankingInfo& a, const PreRankingInfo& b) { return GoesBefore(a, b); });
    for (const PreRankingInfo& contest : m_contests) {
        // Contests that fail this test stay in `m_contests` and are tested again at the next
        // rebuild.
        if (Catalogue().ThemeExist(contest.themeName) && !Catalogue().IsTooMuchMoney(contest.themeName) && Contest::IsRunning(contest))
            AddCell(contest);
    }
    m_table->Refresh();
}

void LobbyContestLayer::AddCell(const PreRankingInfo& contest) {
    // A sole contest gets the whole table. The count is that of the list, not of the visible
    // cards, so one that hasn't begun also makes the cells small.
    const engine::Size size = m_contests.size() > 1 ? ContestPanel::BackgroundSize() * kCellPerCard : m_tableSize;
    ContestCell* cell = ContestCell::create(contest, CanAfford(contest), {size});
    cell->SetCallbackData({this, &LobbyContestLayer::OnCellClick});
    // With `true`, the handler is registered for the join button instead of the card.
    cell->SetCallbackData({this, &LobbyContestLayer::OnJoinContestClick}, true);
    cell->SetCallbackPlayerNews({this, &LobbyContestLayer::OnGoToPlayerNews});
    m_table->AddCell(cell);

    // Casino rooms show their range of bets; card and mahjong rooms show the scores that result
    // from the contest's conditions.
    if (Catalogue().GetGameType() == Pv2::GameFamily::Casino) {
        const auto setting = Catalogue().GetExThemeInfo(contest.themeName).setting;
        cell->UpdateBetDescription(Velkor::Sprintf("%d/%d", setting.betMin, setting.betMax));
    } else if (Catalogue().GetGameType() != Pv2::GameFamily::Other) {
        cell->UpdateScoreDescription(
            Pv2::Poker::PokerCommon::CalculateContestScore(ConditionsOf(contest), Catalogue().GetThemeScores(contest.themeName)));
    }
}

// --- Taps

bool LobbyContestLayer::Select(engine::Object* sender, bool join, bool openInfo) {
    // The tap is reported before the sender is checked, so it counts even if no cell is selected.
    Report("ContestThemeDetail");
    auto* cell = dynamic_cast<ContestCell*>(sender);
    if (!cell) return false;
    selectedCell = cell;
    isJoin = join;
    isOpenInfo = openInfo;
    return true;
}

void LobbyContestLayer::OnCellClick(engine::Object* cell) {
    if (Select(cell, false, false)) Events::Send(LobbyEvent::kContestDetail, this);
}

void LobbyContestLayer::OnGoToPlayerNews(engine::Object* cell) {
    // Visibility is tested first, so a tap that arrives while the layer is hidden leaves the last
    // selection unchanged.
    if (IsVisible() && Select(cell, false, true)) WebCorss::Instance()->LoadWebFullScreen(selectedCell->getPreRankingInfo().infoUrl);
}

void LobbyContestLayer::OnJoinContestClick(engine::Object* cell) {
    if (!Select(cell, true, false) || Catalogue().GetGameType() == Pv2::GameFamily::Other) return;
    const PreRankingInfo contest = selectedCell->getPreRankingInfo();
    int chosen = 0;
    if (Catalogue().GetGameType() == Pv2::GameFamily::Cards) {
        const std::vector<int> stakes = Contest::Stakes(contest.themeName, ConditionsOf(contest));
        // No stake of the room counts for the contest, so there is nothing to join and no event is
        // sent.
        if (stakes.empty()) return;
        chosen = stakes.front();
        const std::int32_t money = m_userClient->GetMoney(Pv2::CurrencyType{1});
        for (const int stake : stakes) {
            // The last stake in the list whose `limitMoney` the player has wins. With stakes 100,
            // 200 and 500, limits 1000, 2000 and 5000, and money 3000, this is 200. If the money
            // is enough for none, the first stake remains.
            if (money >= Catalogue().CreateOptionalThemeData(contest.themeName, stake, true, true).limitMoney) chosen = stake;
        }
    }
    // Must be done before the event, whose receivers can get the room through `getThemeData`.
    Contest::ChooseRoom(contest.themeName, chosen, m_themeData);
    Report("ContestThemePlayStart");
    PlayButtonSound();
    Events::Send(LobbyEvent::kQuickJoin, this);
}

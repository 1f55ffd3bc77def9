/*
 * Shows one contest on a page with tabs for entry, ranking and awards. `Init` finds out which
 * contest is meant and reads its data from the message model; `Create` then uses that data to
 * decide which tabs there are, so it must run afterwards. A page is built when its tab is first
 * selected and is only shown or hidden from then on. Avatars are requested along with the data and
 * arrive later.
 */
#include "lobby/contests/ContestDetailPanel.h"

#include <algorithm>
#include <optional>

#include "app/device/WebCorss.h"
#include "app/gateway/ServerTime.h"
#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "core/text/Unicode.h"
#include "lobby/contests/ContestCell.h"
#include "lobby/contests/ContestPlayPanel.h"
#include "lobby/contests/ContestRankPanel.h"
#include "lobby/contests/ContestRows.h"
#include "lobby/contests/ContestRules.h"
#include "lobby/contests/LobbyContestLayer.h"
#include "lobby/pages/CommonLayerTab.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "models/PokerServiceManager.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/BaseTableView.h"

using namespace PvMobile;
using engine::Node;

namespace {

constexpr std::uint32_t kSocialAvatar = 127;

// clang-format off
const ui::Rows kAwardHeader{"CommonResource/ContestDetailPanel/Rank/", {
    {"header", ui::Picture, "CONTEST_TITLE_BLOCK.png", "", ui::kTop,   {.anchor = ui::kTop, .box = {1186, 0}}},
    {"name",   ui::Text,    "",                        "", ui::kTop,   {.offset = {0, -28}, .size = 30}},
    {"",       ui::Text,    "名次",                    "", {0.1f, 1},  {.offset = {0, -28}, .size = 30}},
    {"",       ui::Text,    "獎勵",                    "", {0.88f, 1}, {.offset = {0, -28}, .size = 30}},
}};
// clang-format on

/// The contest that the player has chosen last. It is shown again when they return to the page, for example from the store.
struct Choice {
    Pv2::PreRankingInfo contest;
    bool isJoin = false;
};
std::optional<Choice> s_lastChoice;

// May return null, so callers check the result.
std::shared_ptr<Pv2::AvatarChangerModel> Avatars() { return Pv2::PokerServiceManager::Instance()->GetAvatarChangerModel(); }

}

ContestDetailPanel::ContestDetailPanel() : CommonLayer("ContestDetailPanel", LOBBY_LAYER_CONTEST_DETAIL) {}

bool ContestDetailPanel::Init(std::shared_ptr<Pv2::IUserClient> userClient, engine::Object* sender) {
    if (!CommonLayer::Init()) return false;
    m_userClient = std::move(userClient);
    SetVisible(false);
    const auto* row = dynamic_cast<LobbyContestLayer*>(sender);
    // If the sender isn't the row of cards, or no card is selected, the previous choice stays and
    // is shown again.
    if (row && row->selectedCell) s_lastChoice = {row->selectedCell->getPreRankingInfo(), row->isJoin};
    if (!s_lastChoice) return true;  // the page stays empty, except for the bar at its top
    m_joinClicked = s_lastChoice->isJoin;
    ReadContest(s_lastChoice->contest);
    // Comes after `ReadContest`, which provides the address that is opened.
    if (row && row->isOpenInfo) OnBtnRankDetailClick();
    return true;
}

void ContestDetailPanel::OnBtnRankDetailClick() {
    if (IsAtRest()) WebCorss::Instance()->LoadWebFullScreen(m_contest.infoUrl);
}

void ContestDetailPanel::ReadContest(const Pv2::PreRankingInfo& contest) {
    m_contest = contest;
    m_theme = ThemeInfoManager::Instance()->GetExThemeInfo(contest.themeName).info;
    const auto model = Pv2::PokerServiceManager::Instance()->GetPassMessageModel();
    // Without a model or a known theme, the page gets no tabs at all. `m_contest` then remains the
    // copy from the card.
    m_hasData = model && m_theme.gameServerType != 0;
    if (!m_hasData) return;

    model->GetPreRankingInfo(contest.rankingId, m_contest);  // the contest may have ended since its card in the list was created
    // Set after the call above, which gets the whole `m_contest` to fill in, so that the time
    // isn't overwritten.
    m_contest.serverTime = ServerTime::Instance()->GetTime();
    Pv2::RankingInfoWithRankingId standing;
    model->GetConditionSet(contest.rankingId, m_conditions);
    model->GetConditionDescriptionGroup(contest.rankingId, m_descriptions);
    model->GetAwardDescriptionGroup(contest.rankingId, m_awards);
    model->GetRankingInfoWithRankingId(contest.rankingId, standing);
    model->RequestExtraSetting(contest.rankingId);
    model->RequestExtraPlayerInfo(contest.rankingId);
    // Awards with the same index stay in the order in which the model gave them.
    std::ranges::stable_sort(m_awards, {}, &Pv2::AwardDescription::orderIndex);

    m_standing = standing.playerRankInfo;
    RequestAvatar();
    std::int64_t scores = 0;
    for (const Pv2::PlayerInfo& player : m_standing.topPlayerInfo.players) scores += player.score;
    // As long as nobody in the list has scored, or the list is empty, the extra players are shown
    // instead. Scores of 0, 0, 0 lead to the exchange; 0, 5, 0 don't.
    if (scores == 0) m_standing.topPlayerInfo = standing.extraPlayerInfo;
}

void ContestDetailPanel::RequestAvatar() {
    const auto avatars = Avatars();
    if (!avatars) return;
    std::vector<std::uint32_t> ids;
    for (const Pv2::PlayerInfo& player : m_standing.topPlayerInfo.players) ids.push_back(player.accountId);
    // The page registers before it sends the request, so that the answer can reach it.
    avatars->SetCallback(this);
    avatars->RequestPlayersAvatarId(ids, true);
}

void ContestDetailPanel::OnRecvMultiPlayerAvatar(const std::vector<Pv2::PlayerAvatar>& avatars) {
    const auto model = Avatars();
    if (!model) return;
    std::vector<std::uint32_t> unknown;
    for (const Pv2::PlayerAvatar& avatar : avatars) {
        std::string socialId;
        model->GetRankFbId(avatar.accountId, socialId);
        // Only players who use the social avatar and whose social id isn't known yet need another
        // request. They are collected so that one request covers them all.
        if (avatar.avatarId == kSocialAvatar && socialId.empty()) unknown.push_back(avatar.accountId);
    }
    if (!unknown.empty()) model->RequestFbInfoList(unknown);
}

// --- Tabs

void ContestDetailPanel::Create() {
    std::vector<TabEntry> tabs;
    // A running contest with conditions has three tabs and opens at the entry. One that has ended
    // has only the awards, which then open first.
    if (m_hasData && Contest::IsRunning(m_contest) && !m_conditions.empty()) tabs = {{"競賽入口", TAB_PLAY}, {"即時排名", TAB_RANK}};
    if (m_hasData) tabs.push_back({"排名獎勵", TAB_AWARD});
    CreateCommonTab(tabs, m_userClient, true, true, {170, 36}, false);
    GetTabBar()->GetMaskVisible(true);
    if (!tabs.empty()) SelectItem(tabs.front().tag);
}

void ContestDetailPanel::SelectItem(int tab) {
    if (!GetTabBar()) return;
    GetTabBar()->SelectButton(tab);
    // Built at the first selection and kept, so returning to a tab doesn't create its page again.
    if (!m_pages.contains(tab)) {
        if (Node* page = CreatePage(tab)) GetContentNode()->AddChild(m_pages[tab] = page);
    }
    // The ranking is updated whenever it opens, because avatars may have arrived meanwhile.
    if (tab == TAB_RANK) static_cast<ContestRankPanel&>(*m_pages[tab]).UpdatePreRankingInfo(m_standing);
    for (const auto& [its, page] : m_pages) page->SetVisible(its == tab);
}

void ContestDetailPanel::OnCloseClick(engine::Object*) {
    if (!IsAtRest()) return;
    PlayButtonSound();
    // The page doesn't remove itself. It sends an event and leaves the switch to whoever handles
    // it.
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
}

// --- Pages

Node* ContestDetailPanel::CreatePage(int tab) const {
    switch (tab) {
        case TAB_PLAY:
            return CreatePlayPanel();
        case TAB_RANK:
            return ContestRankPanel::create(GetTabBar()->GetHeight());
        case TAB_AWARD:
            return CreateAwardTable();
        case TAB_CONDITION:
            return CreateConditionTable();
        default:
            return nullptr;
    }
}

Node* ContestDetailPanel::CreatePlayPanel() const {
    // May be null if no award qualifies; the page then gets an empty description.
    const Pv2::AwardDescription* headline = Contest::FindHeadline(m_awards);
    auto* page =
        ContestPlayPanel::create(m_joinClicked, m_descriptions, headline ? *headline : Pv2::AwardDescription(), GetTabBar()->GetHeight());
    page->UpdateThemeInfo(m_theme);
    page->UpdatePreRankingInfo(m_conditions);
    page->UpdatePlayerRankInfo(m_standing);
    return page;
}

Node* ContestDetailPanel::CreateAwardTable() const {
    const engine::Size size = GetContentNode()->ContentSize();
    Node* page = Node::Create();
    page->SetContentSize(size);
    ui::View view;
    view.Build(*page, kAwardHeader);
    view.Write("name", Velkor::NarrowString(m_contest.rankingInfo.name));

    // The header is built first because the table takes the height that it leaves: with 500 for
    // the content and 60 for the header, 440.
    auto* table =
        BaseTableView::Create({size.width, size.height - view.Node("header").ContentSize().height}, engine::ScrollDirection::Down);
    for (const Pv2::AwardDescription& award : m_awards) {
        // Awards with index 0 don't get a row in the table.
        if (award.orderIndex != 0) table->AddCell(ContestAwardCell::create(award, Contest::kRowPicture));
    }
    table->Refresh();
    page->AddChild(table);
    return page;
}

Node* ContestDetailPanel::CreateConditionTable() const {
    auto* table = BaseTableView::Create(DisplayFix::Points(engine::Size{780, 405}), engine::ScrollDirection::Down);
    table->SetTablePosition(DisplayFix::Percent(GetContentNode(), {0.5f, 0.03f}));
    ContestConditionCell::FillTable(*table, m_descriptions, false);
    return table;
}

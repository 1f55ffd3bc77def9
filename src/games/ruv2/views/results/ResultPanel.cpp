#include "games/ruv2/views/results/ResultPanel.h"

#include <algorithm>

#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "games/ruv2/views/results/LevelUp.h"
#include "games/table/views/Idioms.h"
#include "models/PokerServiceManager.h"
#include "models/player/TitleSystemModel.h"
#include "ui/Sounds.h"
#include "ui/texts/TextFit.h"

namespace Ruv2 {

using namespace engine;
using Velkor::Trace::WriteInfo;

namespace {

constexpr char kFolder[] = "CommonResource/CommonGameUI/Result/";
constexpr float kLines[kSeats] = {0.678f, 0.537f, 0.396f, 0.255f};

bool ResultRank(const ResultUserInfo& a, const ResultUserInfo& b) { return a.moneyChange > b.moneyChange; }

int RankOf(const std::vector<Pv2::RankOrderInfo>& ranks, std::uint32_t accountId) {
    const auto found = std::ranges::find(ranks, accountId, &Pv2::RankOrderInfo::accountId);
    return found == ranks.end() ? 0 : found->rank;
}

}

void ResultPanel::ShowResult(const GameResultInfo& result, std::uint32_t ownAccountId, const RankResultData& rank, bool canContinue) {
    WriteInfo("ResultPanel::ShowResult");
    m_canContinue = canContinue;
    m_sheets.Add(GameFile("LevelUpInfo/LevelArrow_Right.plist"));
    const ui::Look heading{.size = 35, .font = FONT_BOLD, .colour = {20, 180, 221}, .outline = ui::kBlack, .z = 1};
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"page",        ui::Picture,  "/CommonResource/Lobby/LobbyBg.png",    "",     ui::kCentre,      {.z = 1}},
        {"title",       ui::Picture,  "FinalResult_Title.png",                "",     {0.5f, 0.98f},    {.anchor = ui::kTop, .z = 1}},
        {"nameTitle",   ui::Text,     "暱稱",                                 "page", {0.285f, 0.765f}, heading},
        {"coin",        ui::Picture,  "AwardIcoin.png",                       "page", {0.492f, 0.765f}, {.scale = 0.6f, .z = 1}},
        {"settleTitle", ui::Text,     "本場結算",                             "page", {0.570f, 0.765f}, heading},
        {"expTitle",    ui::Text,     rank.hasRanking ? "名次" : "經驗值",    "page", {0.755f, 0.765f}, heading},
        {"continue",    ui::MenuItem, "result_btn_continue_{dark,light}.png", "",     {0.625f, 0.09f},  {.z = 2}},
        {"leaveGame",   ui::MenuItem, "result_btn_leave_{dark,light}.png",    "",     {canContinue ? 0.375f : 0.5f, 0.09f}, {.z = 2}},
    }});
    // clang-format on
    m_view.OnClick("continue", {this, &ResultPanel::ContinueSelected});
    m_view.OnClick("leaveGame", {this, &ResultPanel::LeaveSelected});

    auto users = result.users;
    std::ranges::stable_sort(users, ResultRank);
    std::ranges::stable_partition(users, [&](const ResultUserInfo& user) { return user.accountId != ownAccountId; });
    for (int i = 0; i < kSeats; ++i) AddRow(users[i], kLines[i], users[i].accountId == ownAccountId, rank);
    if (rank.hasRanking && rank.m_beginRankInfoList.empty()) WriteInfo("ResultPanel::ShowResult m_beginRankInfoList empty !!!!");
    ShowResultPanal(true);
    SetTakesTouches(true);
}

void ResultPanel::AddRow(const ResultUserInfo& user, float y, bool isOwn, const RankResultData& rank) {
    const int before = rank.hasRanking ? RankOf(rank.m_beginRankInfoList, user.accountId) : 0;
    const int now = rank.hasRanking ? RankOf(rank.rankInfoList, user.accountId) : 0;
    const bool hasRisen = now != 0 && (before == 0 || now < before);
    const ui::Look figure{.size = 40, .font = FONT_BOLD, .colour = {255, 192, 0}, .outline = ui::kBlack, .z = 2};
    Node& page = m_view.Node("page");
    ui::View row;
    // clang-format off
    row.Build(page, {kFolder, {
        {"ownLine",  ui::Picture, "FinalResult_SelfBg.png", "", {0.550f, y}, {.z = 2, .hidden = !isOwn}},
        {"nameBg",   ui::Picture, "FinalResult_NameBg.png", "", {0.312f, y}, {.z = 2}},
        {"nickname", ui::Text,    "",                       "", {0.250f, y}, {.anchor = ui::kLeft, .size = 26, .font = FONT_BOLD, .z = 2}},
        {"total",    ui::Text,    "",                       "", {0.565f, y}, figure},
        {"third",    ui::Text,    "",                       "", {0.760f, y}, figure},
    }});
    if (before != now) row.Build(page, {kFolder, {
        {hasRisen ? "rankUp" : "rankDown", ui::Picture, hasRisen ? "Result_Up.png" : "Result_Down.png", "", {0.835f, y}, {.z = 3}},
    }});
    // clang-format on
    row.Write("nickname", Velkor::NarrowString(user.nickname));
    row.Write("total", Table::SignedText(user.moneyChange));
    row.Write("third", now != 0 ? std::to_string(now) : Table::SignedText(user.exp));
    Node& name = row.Node("nickname");
    PvMobile::ShrinkWithMargin(name, row.Node("nameBg").BoundingBox().MaxX() - name.Position().x);
    m_lines[user.accountId] = page.NodeToWorld(name.Position()).y;
}

Vec2 ResultPanel::GetAvatarPosition(std::uint32_t accountId) const {
    const auto line = m_lines.find(accountId);
    return line == m_lines.end() ? Vec2() : Vec2{Screen::VisibleOrigin().x + 50, line->second};
}

void ResultPanel::ShowResultPanal(bool on) {
    m_view.Show("continue", on && m_canContinue);
    for (const char* name : {"leaveGame", "nameTitle", "coin", "settleTitle", "expTitle"}) m_view.Show(name, on);
}

// --- The choice

bool ResultPanel::OnTouchBegan(Touch& touch) {
    const auto isNear = [&](const char* name) {
        const Node& button = m_view.Node(name);
        const Vec2 off = button.Parent()->WorldToNode(touch.location) - button.Position();
        return button.IsVisible() && std::abs(off.x) <= 0.75f * button.ContentSize().width &&
               std::abs(off.y) <= button.ContentSize().height;
    };
    const bool continues = isNear("continue"), leaves = isNear("leaveGame");
    if (continues)
        ContinueSelected();
    else if (leaves)
        LeaveSelected();
    return continues || leaves;
}

void ResultPanel::ContinueSelected() {
    if (std::exchange(m_isContinueSelected, true)) return;
    PvMobile::PlayButtonSound();
    WriteInfo("ResultPanel::ContinueSelected");
}

void ResultPanel::LeaveSelected() {
    if (std::exchange(m_isLeaveSelected, true)) return;
    PvMobile::PlayButtonSound();
    WriteInfo("ResultPanel::LeaveSelected");
}

// --- A new level

void ResultPanel::ShowLevelUp(const Pv2::LevelAwardInfo& award) {
    ShowResultPanal(false);
    PvMobile::PlaySound("CommonResource/Sound/LevelUpSound.mp3");
    AddChild(GetLevelUp(award, {this, &ResultPanel::LevelUpOkSelected}), 100, "levelUp");
}

void ResultPanel::LevelUpOkSelected() {
    PvMobile::PlayButtonSound();
    WriteInfo("ResultPanel::LevelUpOkSelec");
    m_isLevelUpOk = true;
    m_view.Hide("levelUp");
    ShowResultPanal(true);
    if (const auto titles = Pv2::PokerServiceManager::Instance()->GetTitleSystemModel()) titles->RequestTitle();
}

}

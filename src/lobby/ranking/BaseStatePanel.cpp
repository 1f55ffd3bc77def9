/*
 * Builds a ranking panel out of named view elements and fills them from the ranking model whenever
 * the owner asks. `InitBasePanel` must run first, because the other methods find their elements by
 * the names given there. The standing goes from the model through `UpdatePlayerRankScoreInfo` into
 * `m_own`, `m_ahead` and `m_behind`, and from there into the rows. `UpdateAward` picks the prize
 * by `m_own.rank` without refreshing it, so call it after `SetRankingDataUser`.
 */
#include "lobby/ranking/BaseStatePanel.h"

#include <algorithm>

#include "app/gateway/ServerTime.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/pictures/Sprite.h"
#include "models/PokerCommon.h"
#include "models/PokerServiceManager.h"
#include "models/contests/PassMessageModel.h"
#include "net/IUserClient.h"
#include "net/records/UserRecords.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

namespace PokerCommon = Pv2::Poker::PokerCommon;
using Velkor::NarrowString;

constexpr char kNone[] = "--";
constexpr int kRows = 3;
constexpr float kNameX = 0.22f, kNameWidth = 0.27f;
// The least length of the longer side of an award picture; `UpdateAward` enlarges smaller pictures
// to it.
constexpr float kAwardPicture = 60;

// Makes the name of a table cell, for example "score2" for the last row. `InitTable` creates the
// cells under these names and `SetRow` writes to them, so both must use the same column names.
std::string Cell(const char* column, int row) { return column + std::to_string(row); }

}

std::string BaseStatePanel::RankScoreInfo::GetRankString() const { return rank > 0 ? std::to_string(rank) : kNone; }
// A score of 0 counts as no value, so it shows as dashes just like an empty row.
std::string BaseStatePanel::RankScoreInfo::GetScoreString() const { return score > 0 ? std::to_string(score) : kNone; }
std::string BaseStatePanel::RankScoreInfo::GetRankName() const { return nickname.empty() ? kNone : NarrowString(nickname); }

// --- Layout

ui::Look BaseStatePanel::WhiteLabel(engine::Vec2 anchor, float size) { return {.anchor = anchor, .size = size, .shadow = ui::kBlack}; }

ui::Look BaseStatePanel::YellowLabel(engine::Vec2 anchor, float size) {
    return {.anchor = anchor, .size = size, .colour = {255, 255, 153}, .shadow = ui::kBlack};
}

void BaseStatePanel::InitBasePanel(std::shared_ptr<Pv2::IUserClient> userClient, const TableLayout& layout) {
    m_userClient = std::move(userClient);
    // clang-format off
    m_view.Build(*this, {"CommonResource/", {
        {"board",     ui::Mirrored, "PokerRanking/Ranking_Bg.png",                     "",         ui::kCentre},
        {"card0",     ui::Picture,  "Card/Card_0_02.png",                              "board",    {0.100f, 0.82f}, {.scale = 0.6f, .rotation = -40}},
        {"card1",     ui::Picture,  "Card/Card_1_02.png",                              "board",    {0.133f, 0.85f}, {.scale = 0.6f, .rotation = -15}},
        {"card2",     ui::Picture,  "Card/Card_2_02.png",                              "board",    {0.867f, 0.85f}, {.scale = 0.6f, .rotation = 15}},
        {"card3",     ui::Picture,  "Card/Card_3_02.png",                              "board",    {0.900f, 0.82f}, {.scale = 0.6f, .rotation = 40}},
        {"titleBar",  ui::Mirrored, "PokerRanking/Ranking_Title_BgV2.png",             "board",    {0.5f, 0.85f}},
        {"title",     ui::Text,     "",                                                "titleBar", ui::kCentre,     WhiteLabel(ui::kCentre, 44)},
        {"timeBar",   ui::Mirrored, "PokerRanking/Ranking_Time_Bg.png",                "board",    {0.5f, 0.725f}},
        {"period",    ui::Text,     "",                                                "timeBar",  ui::kCentre,     WhiteLabel(ui::kCentre, 32)},
        {"highlight", ui::Picture,  "Activity/Button/ActivityPanel_Button_Normal.png", "board",    layout.highlight},
    }});
    // clang-format on
    m_view.Node("highlight").SetScale(4.6f, 1.4f);
    // Both of these attach their elements to "board", so they must come after the build above.
    InitMultipleTime(layout);
    InitTable(layout);
}

void BaseStatePanel::InitMultipleTime(const TableLayout& layout) {
    // clang-format off
    m_view.Build(*this, {"CommonResource/", {
        {"",             ui::Text,       "積分加倍時段：",                          "board", {0.07f, 0.18f},  WhiteLabel(ui::kLeft, 32)},
        {"multipleTime", ui::Text,       "",                                        "board", {0.60f, 0.18f},  WhiteLabel(ui::kCentre, 32)},
        {"",             ui::Text,       "儲值級分：",                              "board", {0.07f, 0.08f},  WhiteLabel(ui::kLeft, 32)},
        {"recharge",     ui::BitmapText, "",                                        "board", {0.60f, 0.08f},  {.font = "CommonResource/BMFont/PvMobileSmallNumber.fnt", .scale = 1.1f}},
        {"award",        ui::Picture,    "ContestPanel/ContestPanel_AwardBgV2.png", "board", layout.award,    {.scale = layout.awardScale}},
        {"awardPicture", ui::Picture,    "ContestPanel/ContestPanel_AwardGift.png", "award", {0.5f, 0.48f},   {.scale = 1.05f}},
        {"awardTag",     ui::Picture,    "Lobby/RecordManager/Record_Level_Bg.png", "award", {0.195f, 0.82f}},
        {"awardTitle",   ui::Text,       "最大獎項",                                "award", {0.19f, 0.915f}, WhiteLabel(ui::kCentre, 20)},
    }});
    // clang-format on
    m_view.Node("awardTag").SetScale(0.65f, 0.6f);
}

// Creates three captions and, below each, one empty cell per row. Each column keeps one anchor for
// its caption and cells, so names line up on the left and scores on the right.
void BaseStatePanel::InitTable(const TableLayout& layout) {
    const struct {
        const char *name, *caption;
        engine::Vec2 anchor;
        float x;
    } columns[] = {{"rank", "名次", ui::kCentre, kRankX}, {"name", "玩家暱稱", ui::kLeft, kNameX}, {"score", "分數", ui::kRight, kScoreX}};

    for (const auto& column : columns) {
        m_view.Build(*this,
                     {"", {{"", ui::Text, column.caption, "board", {column.x, kCaptionsY}, YellowLabel(column.anchor, layout.fontSize)}}});
        for (int row = 0; row < kRows; ++row) {
            // Row 0 lies `firstStep` below the captions and row 2 lies `firstStep + 2 * step`
            // below them. A larger step moves the rows down, because y is subtracted.
            const engine::Vec2 place{column.x, kCaptionsY - layout.firstStep - static_cast<float>(row) * layout.step};
            m_view.Build(*this, {"", {{Cell(column.name, row), ui::Text, "", "board", place, WhiteLabel(column.anchor, layout.fontSize)}}});
        }
    }
}

// --- The standing

void BaseStatePanel::SetRankingModel(std::shared_ptr<Pv2::RankingBaseModel> model) {
    m_model = std::move(model);
    // A null model is allowed: it clears the panel's source, and the public update methods then
    // return early.
    if (m_model) m_model->SetCallBackDelegate(this);
}

void BaseStatePanel::SetRankingName() {
    if (!m_model) return;
    constexpr char kForm[] = "%Y/%m/%d %H:%M";
    const Pv2::RankingInfo& info = m_model->GetRankingInfo();
    m_view.Write("title", NarrowString(m_model->GetRankingName()));
    // The title must be written before this, since the width to shrink depends on the text.
    ShrinkWithMargin(m_view.Node("title"), m_view.Node("titleBar").ContentSize().width);
    m_view.Write("period", info.startTime.Format(kForm) + " ~ " + info.endTime.Format(kForm));
}

// Finds the local player by nickname in the model's rank list and then picks a neighbour on each
// side by comparing ranks.
void BaseStatePanel::UpdatePlayerRankScoreInfo() {
    if (!m_userClient || !m_model) return;
    // Only the neighbours are cleared here; `m_own` keeps its last entry if the list doesn't hold
    // the player's nickname.
    m_ahead = m_behind = {};
    const auto from = [](const Pv2::RankInfo& info) { return RankScoreInfo{info.value1, info.value2, info.text}; };
    const std::vector<Pv2::RankInfo>& ranks = m_model->GetPlayerRankOrder().ranks;
    if (const auto own = std::ranges::find(ranks, m_userClient->GetNickname(), &Pv2::RankInfo::text); own != ranks.end())
        m_own = from(*own);
    // The loop has no early exit, so on each side the last matching entry wins. With an own rank
    // of 5 and entries ranked 4, 5 and 6, `m_ahead` gets 4 and `m_behind` gets 6.
    for (const Pv2::RankInfo& entry : ranks) {
        const RankScoreInfo other = from(entry);
        if (other.rank > m_own.rank) m_behind = other;
        // Rank 0 means no rank; without the second test, such an entry would count as ahead of
        // everybody.
        if (other.rank < m_own.rank && other.rank != 0) m_ahead = other;
    }
}

// Returns true whenever there is a model, even if the player has no rank; `info.rank` tells that
// apart. Without a model, `info` stays unchanged.
bool BaseStatePanel::GetPlayerRankInfo(Pv2::RankInfo& info) {
    if (!m_model) return false;
    UpdatePlayerRankScoreInfo();
    info = {m_own.rank, m_own.score, m_own.nickname};
    return true;
}

int BaseStatePanel::GetPlayerRank() {
    UpdatePlayerRankScoreInfo();
    // Without a model the refresh above does nothing and `m_own` may still hold an earlier
    // standing, so 0 is returned instead.
    return m_model ? m_own.rank : 0;
}

void BaseStatePanel::SetRow(int row, const RankScoreInfo& player) {
    m_view.Write(Cell("rank", row), player.GetRankString());
    m_view.Write(Cell("name", row), player.GetRankName());
    m_view.Write(Cell("score", row), player.GetScoreString());
    // The name starts at 0.22 of the board's width and may take 0.27 of it, so it ends at 0.49 at
    // the latest. The text must already be written, because its width is measured here.
    ShrinkToWidth(m_view.Node(Cell("name", row)), kNameWidth * m_view.Node("board").ContentSize().width);
    // The score is anchored on the right at 0.63 and extends towards the name, so the name must
    // have its final size first.
    ShrinkBeside(m_view.Node(Cell("score", row)), m_view.Node(Cell("name", row)));
}

void BaseStatePanel::SetRankingDataUser() {
    if (!m_model) return;
    UpdatePlayerRankScoreInfo();
    m_view.Write("recharge", GetRechargeScore());

    const bool hasRank = m_own.rank > 0;
    // The local player goes into the middle row, the one that the highlight marks.
    std::array<RankScoreInfo, kRows> rows{m_ahead, m_own, m_behind};
    // Without a rank there are no meaningful neighbours: `m_behind` would be just some ranked
    // player. The leaders replace all three rows.
    if (!hasRank) {
        std::vector<Pv2::PlayerInfo> top;
        m_model->GetTopPlayerInfo(top);
        for (std::size_t i = 0; i < rows.size(); ++i) {
            const bool isHeld = i < top.size() && !top[i].nickname.empty();
            // The place in the list gives the rank, so index 0 becomes rank 1. A missing or
            // nameless player leaves a default entry, which shows as dashes in all columns.
            rows[i] = isHeld ? RankScoreInfo{static_cast<int>(i) + 1, top[i].score, top[i].nickname} : RankScoreInfo{};
        }
    }
    for (int row = 0; row < kRows; ++row) SetRow(row, rows[row]);
    // When the rows show the leaders, the middle one is simply the second of them, so it must not
    // be marked as the local player.
    m_view.Show("highlight", hasRank);

    constexpr char kForm[] = "%m/%d %H:%M";
    const Pv2::ScoreMultipleData& period = m_model->GetScoreMultipleData();
    // A multiplier of 1 changes nothing and so counts as no period. A start in the last year that
    // `DateTime` can hold also counts as none.
    const bool hasPeriod = period.multiple > 1 && period.startTime.Year() != Velkor::DateTime::MaxValue().Year();
    m_view.Write("multipleTime", hasPeriod ? period.startTime.Format(kForm) + " ~ " + period.endTime.Format(kForm) : "--:-- ~ --:--");
}

std::string BaseStatePanel::GetRechargeScore() const {
    if (!m_model || !m_userClient) return {};
    const Pv2::ConsumeScoreSetting& setting = m_model->GetRankingInfo().consumeScoreSetting;
    // Mode 0 shows "~" and skips the percentage.
    if (setting.mode == 0) return "~";
    // The doubled percent sign prints one, so a level of 50 becomes "50%".
    return Velkor::Sprintf("%d%%", PokerCommon::GetConsumeLevelPercent(setting, m_userClient->GetContestRecharge(), 0));
}

bool BaseStatePanel::IsOnScoreMultipleTime() const {
    if (!m_model) return false;
    const Pv2::ScoreMultipleData& period = m_model->GetScoreMultipleData();
    const Velkor::DateTime now = ServerTime::Instance()->GetTime();
    // Both ends are exclusive: at exactly `startTime` or `endTime` the result is false.
    return period.multiple > 1 && period.startTime < now && now < period.endTime;
}

// --- The award

bool BaseStatePanel::IsDescAward(std::string& title, std::string& text) const {
    const auto contests = Pv2::PokerServiceManager::Instance()->GetPassMessageModel();
    Pv2::AwardDescriptionGroup awards;
    // `m_model` is used without a test here and in `IsBiggestAward`; `UpdateAward`, which calls
    // both, has already returned if it is null.
    if (!contests || !contests->GetAwardDescriptionGroup(m_model->GetRankingId(), awards)) return false;
    // Only the description with order index 0 serves as the headline; if there is none, the caller
    // falls back to the prize itself.
    const auto headline = std::ranges::find(awards, 0, &Pv2::AwardDescription::orderIndex);
    if (headline == awards.end()) return false;
    title = NarrowString(headline->rankDescription);
    text = NarrowString(headline->awardDescription);
    return true;
}

// Returns false if a prize covers the player's rank, and true if `award` is the first of the
// sorted list instead. With no prizes it returns true and leaves `award` unchanged.
bool BaseStatePanel::IsBiggestAward(int rank, Pv2::ExAwardData& award) const {
    std::vector<Pv2::ExAwardData> awards = m_model->GetExAwardSet();
    if (awards.empty()) return true;
    // This sorts a local copy, so the model's order stays as it is. The result matters below: the
    // front element is what the panel presents as the biggest prize.
    PokerCommon::SortExAward(awards);
    const auto own = std::ranges::find_if(awards, [&](const Pv2::ExAwardData& one) {
        // A prize covers the ranks from `rank` to `secondValue`, both included: one with 4 and 10
        // suits rank 4, 7 or 10. `std::cmp_less_equal` compares by value even if only one side is
        // signed, so a negative rank can't turn into a huge number.
        return std::cmp_less_equal(one.rank, rank) && std::cmp_less_equal(rank, one.secondValue);
    });
    award = own == awards.end() ? awards.front() : *own;
    return own == awards.end();
}

void BaseStatePanel::UpdateAward() {
    if (!m_model) return;
    std::string title, text;
    Pv2::ExAwardData award;
    const bool hasHeadline = IsDescAward(title, text), isBiggest = IsBiggestAward(m_own.rank, award);
    // The headline gives way as soon as the player's own rank earns a prize; that prize is then
    // shown with its picture.
    const bool showsHeadline = hasHeadline && isBiggest;

    engine::Sprite& picture = m_view.Picture("awardPicture");
    picture.SetVisible(!showsHeadline);
    if (!showsHeadline) {
        // A prize whose three numbers are all zero gets no description.
        if (award.count || award.secondValue || award.rank)
            text = PokerCommon::GetCommonAwardString(award.prizeCode, award.name, award.count);
        std::ranges::replace(text, '\n', ' ');  // there is room for one line below the picture
        title = isBiggest ? "最大獎項" : "可獲獎項";
        if (!award.prizeCode.empty() && picture.SetPicture(PokerCommon::GetAwardImageName(award.prizeCode))) {
            const engine::Size size = picture.ContentSize();
            // Pictures are only enlarged, never reduced. One of 40 x 30 gets the scale 60 / 40 =
            // 1.5, while one of 120 x 80 would get 0.5 and stays at 1.
            picture.SetScale(std::max(1.0f, kAwardPicture / std::max(size.width, size.height)));
        }
    }
    m_view.Write("awardTitle", title);
    SetAwardText(text, showsHeadline);
}

void BaseStatePanel::SetAwardText(const std::string& text, bool isHeadline) {
    engine::Node& box = m_view.Node("award");
    // The label is made anew on each update, because its size, box and position depend on the
    // mode. The old one must go first, or the texts would lie on top of each other.
    if (engine::Node* old = box.Child("awardText")) old->RemoveFromParent();
    engine::Label* label = ui::MakeText(text, {.size = isHeadline ? 28.f : 30.f,
                                               .outline = ui::kBlack,
                                               .outlineWidth = 1,
                                               .box = isHeadline ? engine::Size{150, 85} : engine::Size{},
                                               .align = engine::AlignX::Centre});
    label->SetAnchor(ui::kCentre);
    // The headline takes the middle of the box, where the picture is hidden; a prize's text goes
    // below the picture.
    label->SetPosition(DisplayFix::Percent(&box, {0.5f, isHeadline ? 0.38f : 0.14f}));
    // The headline has a fixed box, while the other text has none and must be shrunk to fit the
    // width.
    if (!isHeadline) ShrinkWithMargin(*label, box.ContentSize().width);
    box.AddChild(label, 0, "awardText");
}

}

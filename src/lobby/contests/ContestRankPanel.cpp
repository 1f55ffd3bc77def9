/*
 * Shows a contest's ranking as a scrolling table: one podium cell for the first three entries,
 * then a row for each further entry that holds a player. UpdatePreRankingInfo rebuilds the whole
 * table from the standing it gets. Both kinds of cell share the helpers for the avatar and the
 * player's texts, and both find their height by measuring pictures. Positions count from 0
 * throughout and become places from 1 when they are written.
 */
#include "lobby/contests/ContestRankPanel.h"

#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "lobby/avatar/FramedAvatar.h"
#include "lobby/contests/ContestRows.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "models/PokerServiceManager.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/BaseTableView.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

constexpr char kFolder[] = "CommonResource/ContestDetailPanel/Rank/";
constexpr float kPodiumAvatar = 0.65f, kRowAvatar = 0.36f;
constexpr float kRowMargin = 20, kNameWidth = 220;
// Indexed by position: the winner stands highest in the middle, the second on the left, the third
// on the right and lowest.
constexpr engine::Vec2 kPodiumPlaces[] = {{0.5f, 0.835f}, {0.1725f, 0.735f}, {0.83f, 0.69f}};

// clang-format off
const ui::Rows kPodium{kFolder, {
    {"header", ui::Picture, "CONTEST_TITLE_BLOCK.png", "", ui::kBottom, {.anchor = ui::kBottom, .box = {1186, 0}}},
    {"podium", ui::Picture, "CONTEST_RANK_TOP.png",    "", ui::kBottom, {.anchor = ui::kBottom}},
}};
// The titles stand over the columns of kRow, so move the two tables' positions together.
const ui::Rows kColumns{kFolder, {
    {"",       ui::Text, "名次", "", {0.1f, 0.5f},   {.size = 30}},
    {"",       ui::Text, "暱稱", "", {0.5f, 0.5f},   {.size = 30}},
    {"",       ui::Text, "積分", "", {0.8f, 0.5f},   {.size = 30}},
}};
// The texts around a winner's avatar.
const ui::Rows kWinner{kFolder, {
    {"place",  ui::Text,    "", "", ui::kBottom, {.offset = {-76, 0}, .size = 48, .colour = {255, 217, 102}, .outline = ui::kBlack}},
    {"name",   ui::Text,    "", "", ui::kBottom, {.offset = {0, -72}, .size = 28, .outline = ui::kBlack}},
    {"score",  ui::Text,    "", "", ui::kBottom, {.offset = {0, -104}, .size = 28, .outline = ui::kBlack}},
}};
const ui::Rows kRow{kFolder, {
    {"place",  ui::Text, "", "", {0.1f, 0.5f},   {.anchor = ui::kLeft, .size = 30}},
    {"name",   ui::Text, "", "", {0.5f, 0.5f},   {.size = 30}},
    {"score",  ui::Text, "", "", {0.815f, 0.5f}, {.anchor = ui::kRight, .size = 30}},
}};
// clang-format on

engine::Node* MakeAvatar(std::uint32_t accountId, std::size_t position, float scale) {
    auto* avatar = FramedAvatar::Create();
    avatar->SetScale(scale);
    // Account 0 marks an empty place, which keeps its avatar frame but gets no player. Without a
    // model, the avatar id stays 0 and the social id empty.
    if (accountId != 0) {
        std::uint32_t avatarId = 0;
        std::string socialId;
        if (const auto model = Pv2::PokerServiceManager::Instance()->GetAvatarChangerModel()) {
            model->GetRankAvatarId(accountId, avatarId);
            model->GetRankFbId(accountId, socialId);
        }
        avatar->SetPlayer(accountId, socialId);
        avatar->ShowAvatarId(avatarId);
    }
    // Podium and rows share one count, so the names don't clash: the podium takes m_avatar0 to
    // m_avatar2, and the first possible row is m_avatar3.
    avatar->Picture().SetName(Velkor::Sprintf("m_avatar%d", position));
    return avatar;
}

void WritePlayer(ui::View& view, const Pv2::PlayerInfo& player) {
    view.Write("name", Velkor::NarrowString(player.nickname));
    ShrinkToWidth(view.Node("name"), engine::Screen::Points(kNameWidth));
    view.Write("score", std::to_string(player.score));
}

}

bool ContestRankCell::Init(FirstThree players, bool withHeader) {
    const float width = engine::Screen::VisibleSize().width;
    // The height is still unknown, but both pictures stand on the bottom edge and can be built
    // without it. With a header 60 high and a podium 400 high, the podium moves up to 60 and the
    // cell becomes 460 high.
    SetContentSize({width, 0});
    ui::View view;
    view.Build(*this, kPodium);
    Node& podium = view.Node("podium");
    const float headerHeight = view.Node("header").ContentSize().height;
    podium.SetY(headerHeight);
    SetContentSize({width, headerHeight + podium.ContentSize().height});
    m_roomAbove = engine::Screen::Points(kRowMargin);

    // Affects the column titles alone: the header picture and its height are there in either case.
    if (withHeader) {
        Node* columns = ui::Make({"columns", ui::Node, "", "", {}, {.anchor = ui::kLeftBottom, .box = {width, headerHeight}}});
        ui::View().Build(*columns, kColumns);
        AddChild(columns);
    }
    for (std::size_t i = 0; i < players.size(); ++i) {
        Node* place = ui::Make({"winner", ui::Node, "", "", {}, {.box = {1, 1}}});
        place->SetPosition(DisplayFix::Percent(&podium, kPodiumPlaces[i]));
        place->AddChild(MakeAvatar(players[i].accountId, i, kPodiumAvatar));
        podium.AddChild(place);
        // The same view is built again for each winner with the same names, so the writes must
        // follow their own Build to reach this winner's texts.
        view.Build(*place, kWinner);
        view.Write("place", std::to_string(i + 1));
        WritePlayer(view, players[i]);
    }
    return true;
}

bool ContestRankCell::Init(int position, const Pv2::PlayerInfo& player) {
    // The sprite is made just to be measured; the row itself shows a line, not this background.
    const float height = engine::Sprite::Create(std::string(kFolder) + "ContestRank_CellBg.png")->ContentSize().height;
    SetContentSize({engine::Screen::VisibleSize().width, height + engine::Screen::Points(kRowMargin)});
    // Position 3, the first below the podium, gets extra room above it. This counts in GetCellSize
    // but not in the content size, so the row's own layout doesn't shift.
    if (position == kOnPodium) m_roomAbove = engine::Screen::Points(2 * kRowMargin);
    Contest::Underline(*this);
    ui::View view;
    view.Build(*this, kRow);
    view.Write("place", std::to_string(position + 1));
    WritePlayer(view, player);
    Node* avatar = MakeAvatar(player.accountId, static_cast<std::size_t>(position), kRowAvatar);
    avatar->SetPosition(DisplayFix::Percent(this, {0.25f, 0.5f}));
    AddChild(avatar);
    return true;
}

ContestRankPanel::ContestRankPanel() = default;
ContestRankPanel::~ContestRankPanel() = default;

bool ContestRankPanel::Init(float tabBarHeight) {
    const engine::Size visible = engine::Screen::VisibleSize();
    SetContentSize({visible.width, visible.height - tabBarHeight});
    m_table = BaseTableView::Create(ContentSize(), engine::ScrollDirection::Down);
    AddChild(m_table);
    return true;
}

void ContestRankPanel::UpdatePreRankingInfo(const Pv2::PlayerRankInfo& standing) {
    const std::span players(standing.topPlayerInfo.players);
    m_table->ClearCell();
    // Taking the first three needs a list of at least three entries, even if some of them are
    // empty.
    m_table->AddCell(ContestRankCell::create(players.first<ContestRankCell::kOnPodium>(), !ThemeInfoManager::Instance()->IsCasinoGame()));
    for (std::size_t i = ContestRankCell::kOnPodium; i < players.size(); ++i) {
        // Skipped entries leave a gap in the places instead of moving later players up: if index 5
        // is empty, place 5 is followed by place 7.
        if (players[i].accountId != 0 && !players[i].nickname.empty())
            m_table->AddCell(ContestRankCell::create(static_cast<int>(i), players[i]));
    }
    m_table->Refresh();
}

}

/*
 * Shows who sits at the table and how the game stands: a box of figures for each seat, signs on
 * the avatars, and a centred line of facts about the room. `Init` builds the nodes, `Initialize`
 * fills and shows them for a table, and `Reset` hides them. `m_initialized` remembers which of
 * these two came last, and `SetPlayPosition` and `SetFadeEffect` use it to decide what may be
 * visible. Titles and ranks find their seat by the avatar's account ID, so `UpdatePlayerInfo` has
 * to run before them.
 */
#include "games/ruv2/views/PlayerInformation.h"

#include "app/social/GoogleAnalyticsCross.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "games/ruv2/rules/Names.h"
#include "games/ruv2/views/TableSigns.h"
#include "games/ruv2/wire/Codes.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Ranks.h"
#include "lobby/notices/ActivityMessage.h"
#include "models/player/TitleSystemModel.h"
#include "ui/WebPicture.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/OrderObjectNode.h"
#include "ui/texts/TextFit.h"

namespace Ruv2 {

using namespace engine;
using PvMobile::DisplayFix;
using Table::SeatMarks;
using Velkor::Sprintf;

namespace {

constexpr char kFolder[] = "CommonResource/CommonGameUI/PlayerInfo/";
// The leading slash makes a view take the path as it is, instead of looking in the view's own
// folder. `UpdateWindLimit` cuts it off, as it creates the sprite without a view.
constexpr char kCoin[] = "/CommonResource/CommonUI/UserInfo/CommonUI_User_Coin.png";
constexpr char kTitles[] = "CommonResource/Lobby/RecordManager/Title_Id/";
constexpr ui::WebPictures kTitlePictures{"TitleInfoIcon"};

// The avatars' z order of 3 lies between the local player's box at 2 and the opponents' boxes at
// 4. So the local avatar is drawn over its box, and an opponent's box over the avatar.
constexpr Table::SeatLook kSeatLook = {
    .owner = "PlayerInformation",
    .places = {{{0.5f, 0.32f}, {0.86f, 0.45f}, {0.5f, 0.62f}, {0.14f, 0.45f}}},  // places of the info boxes; the avatars follow them
    .scales = {0.8f, 0.8f, 0.8f, 0.8f},
    .avatarZ = 3,
    .dimOpacity = 220,
    .fadeOutSeconds = 0.5f,
};

// clang-format off
/// Places in the info boxes, as fractions of their size: first for the local player, then for opponents.
constexpr struct { Vec2 money, score, level, levelWithRank, rank, coin; } kBoxes[] = {
    {{0.71f, 0.23f}, {0.71f, 0.48f}, {0.7f, 0.75f}, {0.7f, 0.80f}, {0.7f, 0.66f}, {0.52f, 0.23f}},
    {{0.50f, 0.25f}, {0.50f, 0.50f}, {0.5f, 0.79f}, {0.5f, 0.85f}, {0.5f, 0.70f}, {0.15f, 0.25f}},
};
/// Places as fractions: of the info box (`avatar`), of the avatar (`remind`), and of the screen (`last`).
constexpr struct { Vec2 avatar, remind, last; } kPlaces[kSeats] = {
    {{0.220f, 0.47f}, { 0.85f, 0.9f}, {0.500f, 0.296f}},
    {{0.605f, 1.37f}, {-0.40f, 0.9f}, {0.884f, 0.510f}},
    {{0.500f, 1.37f}, { 0.95f, 0.9f}, {0.500f, 0.680f}},
    {{0.395f, 1.37f}, { 0.95f, 0.9f}, {0.116f, 0.510f}},
};
// clang-format on

constexpr std::pair<Rule, const char*> kRuleTexts[] = {
    {RULE_THREE_OF_A_KIND, "可打三條"}, {RULE_FREE_FIRST_LEAD, "梅花3不需先出"}, {RULE_LAST_THREE_DOUBLES, "梅花3最後出加倍"}};

}

PlayerInformation::PlayerInformation() = default;
PlayerInformation::~PlayerInformation() = default;

bool PlayerInformation::Init(ChangeZorder changeZorder) {
    if (!SeatLayer::Init(kSeatLook)) return false;
    m_changeZorder = std::move(changeZorder);
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"backdrop",  ui::Picture, "IMG_PLAYER_INFO_BG.png",                   "", ui::kBottom,    {.anchor = ui::kBottom, .z = -1}},
        {"ruleBg",    ui::Picture, "/GameResource/Ruv2/PlayerInfo/RuleBg.png", "", {0.5f, 0.218f}},
        {"rules",     ui::Text,    "",                                         "", {0.5f, 0.035f}, {.size = 30, .font = FONT_BOLD, .colour = {83, 121, 217}, .z = 5}},
        {"themeInfo", ui::Node,    "",                                         "", {0.5f, 0.135f}, {.z = 5}},
    }});
    // clang-format on
    for (auto& row : m_themeInfoRows) m_view.Node("themeInfo").AddChild(row = OrderObjectNode::Create());
    // The counter isn't part of the view's table. It is added to the same layer under the name
    // "counter", so that `m_view` can find it like the other nodes.
    m_pokerCounter = PokerCounter::create();
    m_pokerCounter->SetPosition(OnScreen({0.73f, 0.942f}));
    AddChild(m_pokerCounter, 0, "counter");
    for (const char* name : {"backdrop", "ruleBg", "rules", "themeInfo", "counter"}) AddToPeek(m_view.Node(name));
    // The seats must exist before `Reset`, which hides their boxes and places the avatars relative
    // to them.
    for (int seat = 0; seat < kSeats; ++seat) BuildSeat(seat);
    Reset();
    SetFadeEffect(true, false);
    return true;
}

// Builds two groups of nodes into one view, the box on this layer and the signs on the avatar, so
// later code reaches both by name. "level" and "title" share a place, because a title picture
// takes the place of the level text.
void PlayerInformation::BuildSeat(int seat) {
    ui::View& view = m_seats[seat];
    const auto& box = kBoxes[seat != 0];
    const char* const ground = seat == 0 ? "IMG_SELF_PLAYER_INFO_BG_V2.png" : "IMG_OTHER_PLAYER_INFO_BG_V2.png";
    // clang-format off
    view.Build(*this, {kFolder, {
        {"infoBox", ui::Picture, ground, "",        kSeatLook.places[seat], {.z = seat == 0 ? 2 : 4}},
        {"money",   ui::Text,    "",     "infoBox", box.money, {.size = 34, .font = FONT_BOLD}},
        {"score",   ui::Text,    "",     "infoBox", box.score, {.size = 34, .font = FONT_BOLD, .colour = {255, 180, 0}}},
        {"level",   ui::Text,    "",     "infoBox", box.level, {.size = 40, .font = PvMobile::FONT_BOLD_OBLIQUE}},
        {"title",   ui::WebPicture, "",  "infoBox", box.level},
        {"coin",    ui::Picture, kCoin,  "infoBox", box.coin,  {.scale = 0.8f}},
        {"rank",    ui::Text,    "",     "infoBox", box.rank,  {.font = FONT_BOLD, .hidden = true}},
    }});
    // These nodes are children of the avatar and move with it, for instance to the results. The
    // remaining-cards sign of seat 1 is on the left of its avatar (x = -0.40), since that seat is
    // near the right edge of the screen.
    view.Build(Avatar(seat), {GameFile("PlayerInfo/"), {
        {"remind",    ui::Picture, "RemindBg.png",  "",          kPlaces[seat].remind, {.anchor = ui::kLeftTop, .scale = 1.25f, .z = 3}},
        {"count",     ui::Text,    "0",             "remind",    {0.55f, 0.55f}, {.font = FONT_BOLD}},
        {"pauseBg",   ui::Picture, "PauseBg.png",   "",          {-0.1f, 0.9f},  {.flipX = true, .z = 3, .hidden = true}},
        {"pauseText", ui::Picture, "PauseText.png", "pauseBg",   {0.52f, 0.65f}},
        {"namePlate", ui::Picture, "/CommonResource/CommonGameUI/PlayerInfo/IMG_NICKNAME_BG.png", "", {0.5f, 0.18f}, {.scale = 1.25f, .z = 2, .hidden = true}},
        {"nickname",  ui::Text,    "",              "namePlate", ui::kCentre,    {.font = FONT_BOLD, .colour = {240, 240, 240}, .outline = ui::kBlack, .outlineWidth = 1}},
    }});
    // clang-format on
    view.Node("remind").SetPassesOpacity(true);
    AddToPeek(view.Node("infoBox"));
    AddToPeek(view.Node("namePlate"));
}

// --- A table

void PlayerInformation::Initialize(const std::array<UserInfo, kSeats>& bySeat, const RoomBasicInfo& room) {
    // Set first, as `SetFadeEffect` and `SetPlayPosition` keep everything hidden while it is
    // false.
    m_initialized = true;
    for (int seat = 0; seat < kSeats; ++seat) UpdatePlayerInfo(seat, bySeat[seat]);
    SetRoomInfo(room);
    ShowFigures(true);
}

// The score restarts at 0. The avatar receives the account ID here, which `UpdateTitle` and
// `UpdatePlayerRank` later search for.
void PlayerInformation::UpdatePlayerInfo(int seat, const UserInfo& user) {
    SetFigures(seat, user.money, 0);
    SetPlayerNickName(seat, user.nickname);
    SetPlayerLevel(seat, static_cast<int>(user.level));
    Avatar(seat).SetPlayer(user.accountId, user.userText);
    Avatar(seat).SetVisible(true);
}

void PlayerInformation::SetPlayerNickName(int seat, const std::wstring& nickname) {
    Table::WriteNickname(m_seats[seat].Text("nickname"), nickname, 8);
}

// Levels up to `kLastGrade` appear as text, and a level for which the model has a title name
// appears as a picture. The view is reused for each player who takes this seat, so both are shown
// or hidden every time.
void PlayerInformation::SetPlayerLevel(int seat, int level) {
    ui::View& view = m_seats[seat];
    const std::string title = Pv2::TitleSystemModel::GetTitleName(level);
    view.Write("level", GetLevelName(level));
    view.Show("level", level <= kLastGrade);
    view.Show("title", !title.empty());
    view.WebPicture("title").ResetStatus();  // it may still be loading the previous player's title
    if (!title.empty()) view.WebPicture("title").SetTextureWithFile(kTitles + title);
}

// Replaces the level with a title picture from the web. Players who aren't in the list, or whose
// title ID is 4 or lower, keep what `SetPlayerLevel` showed. Because that function sets both nodes
// again, this one has to come after it. ID 12, for example, requests "Title_Id_12.png".
void PlayerInformation::UpdateTitle(const std::vector<Pv2::TitleInfo>& titles) {
    constexpr std::uint32_t kLastWithoutPicture = 4;
    for (int seat = 0; seat < kSeats; ++seat) {
        const auto title = std::ranges::find(titles, Avatar(seat).AccountId(), &Pv2::TitleInfo::accountId);
        if (title == titles.end() || title->titleId <= kLastWithoutPicture) continue;
        const std::string name = Sprintf("Title_Id_%d", title->titleId);
        m_seats[seat].Hide("level");
        m_seats[seat].Show("title");
        m_seats[seat].WebPicture("title").SendRequest({.url = kTitlePictures.Address(name), .name = name + ".png"});
    }
}

void PlayerInformation::SetFigures(int seat, std::int32_t money, std::int32_t score) {
    ui::View& view = m_seats[seat];
    Table::WriteMoney(view, money);
    // A negative number brings its own minus sign, so only the others need a prefix: 250 gives
    // "+250", 0 gives "+0" and -30 stays "-30".
    view.Write("score", (score < 0 ? "" : "+") + std::to_string(score));
}

void PlayerInformation::Reset() {
    // Must come before `SetPlayPosition`, which would otherwise make the avatars visible again.
    m_initialized = false;
    Marks().ClearPlayerState();
    Marks().Clear(SeatMarks::Crown);
    Marks().SetHourglasses();
    for (int seat = 0; seat < kSeats; ++seat) Avatar(seat).SetVisible(false);
    // The rows are hidden one by one, because `ShowFigures` only switches their parent. After
    // `Initialize`, a row stays hidden until its own update function shows it.
    for (const auto& row : m_themeInfoRows) row->SetVisible(false);
    SetPlayPosition();
    ShowFigures(false);
}

void PlayerInformation::ShowFigures(bool on) {
    for (int seat = 0; seat < kSeats; ++seat) {
        m_seats[seat].Show("infoBox", on);
        // The local player's name plate stays hidden.
        m_seats[seat].Show("namePlate", on && seat != 0);
    }
    for (const char* name : {"ruleBg", "rules", "themeInfo", "counter"}) m_view.Show(name, on);
}

// `ruleFlags` is a set of bits. The texts of the rules that are on are joined with " / ", in the
// order of `kRuleTexts`; with none on, the line is empty.
void PlayerInformation::SetRoomInfo(const RoomBasicInfo& room) {
    WriteRow(THEME_INFO_ROOM, true, "每張", std::to_string(room.scorePerCard), "分");
    std::string rules;
    for (const auto& [rule, text] : kRuleTexts) {
        if (room.ruleFlags & rule) rules += (rules.empty() ? "" : " / ") + std::string(text);
    }
    m_view.Write("rules", rules);
}

void PlayerInformation::UpdateRoundInfo(const std::string& roundText) { WriteRow(THEME_INFO_ROUND, true, "", roundText, "局"); }

void PlayerInformation::UpdateMagnification(bool show, int times) {
    WriteRow(THEME_INFO_MAGNIFICATION, show, "加倍項目", Sprintf("X%d", times), "倍");
}

// `WriteRow` has already placed the rows, but without the coin. The coin makes this row wider, so
// the rows have to be placed again to stay centred.
void PlayerInformation::UpdateWindLimit(bool show, std::int64_t limit) {
    Sprite* coin = Sprite::Create(std::string(kCoin).substr(1));
    coin->SetScale(0.8f);
    WriteRow(THEME_INFO_WIN_LIMIT, show, "贏牌上限", std::to_string(limit), "").AddSprite(coin);
    UpdateThemeInfoPos();
}

// Rebuilds one row from up to three labels, with the value in yellow between white words. Empty
// texts get no label. The row is returned so that the caller can add more to it.
OrderObjectNode& PlayerInformation::WriteRow(ThemeInfoType type, bool show, const char* before, const std::string& value,
                                             const char* after) {
    OrderObjectNode& row = *m_themeInfoRows[type];
    row.ClearNodes();
    for (const auto& [text, colour] : {std::pair<std::string, Rgb>{before, kWhite}, {value, {250, 191, 3}}, {after, kWhite}}) {
        if (!text.empty()) row.AddLabel(text, FONT_BOLD, Screen::Points(24), colour, AlignY::Centre);
    }
    // Visibility has to be set before the placing, which only counts visible rows.
    row.SetVisible(show);
    UpdateThemeInfoPos();
    return row;
}

// Centres the visible rows around x = 0. Starting the width at `-gap` cancels the gap counted
// before the first row. With a gap of 50 and rows of 100 and 60, the width is -50 + 150 + 110 =
// 210, so the rows start at -105 and 45 and end at 105.
void PlayerInformation::UpdateThemeInfoPos() {
    const float gap = Screen::Points(50);
    float width = -gap;
    for (const auto& row : m_themeInfoRows) width += row->IsVisible() ? gap + row->ContentSize().width : 0;
    float x = -width / 2;
    for (const auto& row : m_themeInfoRows) {
        if (!row->IsVisible()) continue;
        row->SetAnchor(ui::kLeft);
        // `exchange` gives the row the current x and moves x on to the start of the next one. The
        // left anchor makes x the row's left edge.
        row->SetPosition(std::exchange(x, x + row->ContentSize().width + gap), 0);
    }
}

// In rank mode the level and the title move up and shrink to make room for the rank below them.
// For the local player they go from 0.75 to 0.80 of the box's height, with the rank at 0.66.
// Turning the mode off restores the normal places and sizes.
void PlayerInformation::UpdatePlayerRank(const std::vector<Pv2::RankOrderInfo>& ranks, bool rankMode) {
    for (int seat = 0; seat < kSeats; ++seat) {
        ui::View& view = m_seats[seat];
        const auto& box = kBoxes[seat != 0];
        for (const char* name : {"level", "title"})
            view.Node(name).SetPosition(DisplayFix::Percent(&view.Node("infoBox"), rankMode ? box.levelWithRank : box.level));
        view.Text("level").SetFontSize(Screen::Points(rankMode ? 34 : 40));
        view.Node("title").SetScale(rankMode ? 0.9f : 1);
        view.Write("rank", Table::RankText(Table::RankOf(ranks, Avatar(seat).AccountId())));
        view.Show("rank", rankMode);
    }
}

// --- A round

void PlayerInformation::SetPlayPosition() {
    for (int seat = 0; seat < kSeats; ++seat) {
        const Node& box = m_seats[seat].Node("infoBox");
        // The place is a fraction of the box and is then converted to the coordinates of the box's
        // parent. So the avatar follows the box, and a height of 1.37 puts it above an opponent's
        // box. This also brings avatars back after the results have moved them.
        Avatar(seat).SetPosition(box.ToParent().Apply(DisplayFix::Percent(&box, kPlaces[seat].avatar)));
        Avatar(seat).SetScale(kSeatLook.scales[seat]);
        Avatar(seat).SetVisible(m_initialized);
        m_seats[seat].Hide("remind");
    }
}

void PlayerInformation::SetRemind(int seat, int count) {
    if (!IsSeat(seat)) return;
    m_seats[seat].Write("count", std::to_string(count));
    m_seats[seat].Show("remind");
    // The mark for the last card is added once. While it exists, further calls with a count of 1
    // only update the number.
    if (count != 1 || m_lastCardMarks[seat]) return;
    PvMobile::ActivityMessage::Instance()->SetEnableShow(false);
    ShowLastAction(seat);
}

// Pulses without end. `ScaleTo` sets a fixed size on each round, so the shrinking by 0.8 doesn't
// add up: the local player's mark swings between 1.2 and 0.96, an opponent's between 0.8 and 0.64.
void PlayerInformation::ShowLastAction(int seat) {
    m_lastCardMarks[seat] = AddPicture(*this, GameFile("PlayerInfo/Last.png"), OnScreen(kPlaces[seat].last), seat == 0 ? -1 : 0);
    m_lastCardMarks[seat]->RunAction(Forever(Sequence({BackOut(ScaleTo(0.5f, seat == 0 ? 1.2f : 0.8f)), ScaleBy(0.5f, 0.8f)})));
}

void PlayerInformation::SetReminds(int count) {
    for (int seat = 0; seat < kSeats; ++seat) SetRemind(seat, count);
}

void PlayerInformation::RemoveLast() {
    for (auto& mark : m_lastCardMarks) Table::Remove(mark);
}

void PlayerInformation::PlayPauseEffect(int seat) {
    if (!IsSeat(seat)) return;
    // Only one seat shows the pause sign at a time. This also stops the old endless actions, so
    // that a repeated call doesn't stack them.
    HidePauseEffect();
    m_seats[seat].Show("pauseBg");
    for (const char* name : {"pauseBg", "pauseText"})
        m_seats[seat].Node(name).RunAction(Forever(Sequence({ScaleTo(0, 0), BounceOut(ScaleTo(0.5f, 1)), Delay(3)})));
}

void PlayerInformation::HidePauseEffect() {
    for (ui::View& view : m_seats) {
        for (const char* name : {"pauseBg", "pauseText"}) view.Node(name).StopAllActions();
        // The text is a child of the background and disappears with it.
        view.Hide("pauseBg");
    }
}

// --- The results

void PlayerInformation::UpdateRoundResult(int seat, const RoundResultUserInfo& result) {
    if (IsSeat(seat)) SetFigures(seat, result.money, result.roundScore);
}

void PlayerInformation::SetRoundResultPosition(const std::vector<Vec2>& places) {
    MoveAvatars(places, 0.6f);
    ShowFigures(false);
    HidePauseEffect();
    // `ShowFigures` doesn't cover these signs, as they belong to the avatars, which stay visible
    // in the results.
    for (ui::View& view : m_seats) view.Hide("remind");
}

// Takes a copy of the places because it shifts them right by half an avatar's width. A place of
// zero is passed on unchanged, so it still reads as zero in `MoveAvatars`.
void PlayerInformation::SetResultPosition(std::vector<Vec2> places) {
    for (Vec2& place : places) {
        if (place != Vec2()) place.x += Avatar(0).ContentSize().width / 2;
    }
    MoveAvatars(places, 0.5f);
}

// --- The peek: while the player holds a finger on an opponent's avatar, more information is visible

void PlayerInformation::SetFadeEffect(bool fadeIn, bool quick) {
    for (const auto& row : m_themeInfoRows) row->SetPassesOpacity(true);
    // The figures must be visible before they can fade in. When fading out they stay visible until
    // `OnSetFadeEffectEnd` hides them.
    if (fadeIn) ShowFigures(m_initialized);
    SeatLayer::SetFadeEffect(fadeIn, quick);
}

// Raises the layer for the peek through the callback given to `Init`. `OnSetFadeEffectEnd` lowers
// it again.
void PlayerInformation::OnPeekBegan() {
    PvMobile::GoogleAnalyticsCross::Instance()->SendEvent("Play", "Click", "Play_PlayerInformation", 0);
    m_changeZorder(true);
}

// Runs after the fade, so nothing vanishes abruptly. Of the avatars, only the local player's is
// hidden; the opponents' stay, ready for the next touch.
void PlayerInformation::OnSetFadeEffectEnd() {
    m_changeZorder(false);
    Avatar(0).SetVisible(false);
    ShowFigures(false);
}

}

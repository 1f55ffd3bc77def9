/*
 * Builds the pop-up that announces a new level and returns it unattached, so the caller has to add
 * it to a node. `GetLevelUp` first reduces the prize list to what can be drawn, then lays out the
 * frame, the level's mark and the heading, and lets `AddAward` place each prize. The number of
 * prizes left after that reduction selects the layout, so filtering has to come before anything is
 * positioned. Closing is left to the caller's slot; nothing here hides or removes the pop-up.
 */
#include "games/ruv2/views/results/LevelUp.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "games/ruv2/rules/Names.h"
#include "games/ruv2/views/Assets.h"
#include "models/player/TitleSystemModel.h"
#include "net/records/PrizeCode.h"

namespace Ruv2 {

using namespace engine;
using Pv2::PrizeKind;

namespace {

// clang-format off
/// By the number of prizes. Places are fractions of the pop-up.
constexpr struct { Vec2 heading; float scale, cashScale; Vec2 places[4]; } kLayouts[] = {
    {{0.535f, 0.500f}, 2.10f, 1.60f, {{0.74f, 0.30f}}},
    {{0.500f, 0.520f}, 1.80f, 1.75f, {{0.53f, 0.30f}, {0.81f, 0.30f}}},
    {{0.480f, 0.550f}, 1.65f, 1.45f, {{0.65f, 0.43f}, {0.50f, 0.19f}, {0.80f, 0.19f}}},
    {{0.480f, 0.585f}, 1.00f, 1.45f, {{0.54f, 0.46f}, {0.80f, 0.46f}, {0.54f, 0.20f}, {0.80f, 0.20f}}},
};
// clang-format on

constexpr std::pair<PrizeKind, const char*> kIcons[] = {{PrizeKind::Money, "RefillWheel_Item_iCoin.png"},
                                                        {PrizeKind::Diamond, "RefillWheel_Item_Diamond.png"},
                                                        {PrizeKind::Cash, "RefillWheel_Item_Money.png"}};

// Fill and outline of the heading.
constexpr Rgb kCream{255, 255, 206}, kOrange{255, 128, 0};

// `count` must be from 1 to 4, as `count - 1` picks the layout. `GetLevelUp` ensures this by
// cutting the list to four and by not calling this for an empty one.
void AddAward(Node& popup, const Pv2::LevelAward& award, std::size_t index, std::size_t count) {
    Pv2::PrizeCode code;
    // A kind that can't be parsed becomes `None`, and the prize is still shown, with the gift
    // picture.
    const PrizeKind kind = code.TryParse(award.kind) ? code.Kind() : PrizeKind::None;
    // Kinds missing from the table, `Vitem` among them, leave this at the end and get the gift
    // picture.
    const auto icon = std::ranges::find(kIcons, kind, &std::pair<PrizeKind, const char*>::first);
    const auto& layout = kLayouts[count - 1];
    const ui::Look text{.size = 32, .font = FONT_BOLD, .outline = ui::kBlack};
    ui::View view;
    // clang-format off
    view.Build(popup, {"CommonResource/RefillWheel/", {
        {"award", ui::Node,    "",                                                                  "",      layout.places[index], {.box = {100, 100}}},
        {"icon",  ui::Picture, icon == std::end(kIcons) ? "RefillWheel_Item_Gift.png" : icon->second, "award", ui::kCentre,
                               {.box = {60, 60}, .scale = kind == PrizeKind::Cash ? layout.cashScale : layout.scale}},
        {"name",  ui::Text,    "",                                                                  "award", ui::kBottom, text},
        {"count", ui::Text,    "",                                                                  "award", {0.5f, kind == PrizeKind::Vitem ? -0.35f : 0}, text},
    }});
    // clang-format on
    if (kind == PrizeKind::Vitem) view.Write("name", Velkor::NarrowString(award.name));
    // Only a `Vitem` has its name written. Its count then moves down to -0.35, below the name; for
    // other kinds the count takes the bottom edge itself. A value of 5 reads "X 5".
    view.Write("count", Velkor::Sprintf("X %d", award.value));
}

}

Node* GetLevelUp(const Pv2::LevelAwardInfo& award, Slot onClose) {
    // Marks up to this level are drawn at scale 2, those from 37 on at 1.7.
    constexpr int kLastLargeMark = 36;
    // Works on a copy, as the caller's record is const and entries are about to be dropped.
    std::vector<Pv2::LevelAward> awards = award.awards;
    // Titles aren't drawn as prizes; a title has its own picture above the mark, chosen by level.
    std::erase_if(awards, [](const Pv2::LevelAward& one) { return one.kind == "title"; });
    // One layout exists per count, so prizes after the fourth are dropped. With a title and five
    // other prizes, five remain and four are shown. `min` also keeps `resize` from adding empty
    // prizes to a shorter list. If only a title was won, the list is empty and the heading
    // encourages the player instead.
    awards.resize(std::min(awards.size(), std::size(kLayouts)));
    const std::string mark = "/" + GetMarkName(award.level);
    const std::string title = award.level > kLastGrade ? "Title_Id/" + Pv2::TitleSystemModel::GetTitleName(award.level) : "";

    Node* root = Node::Create();
    ui::View view;
    // clang-format off
    view.Build(*root, {GameFile("LevelUpInfo/"), {
        {"popup",      ui::Picture,  "LevelUp_Bg.png",                  "",      ui::kCentre},
        {"levelClose", ui::MenuItem, "LevelUp_Close_{Normal,Push}.png", "popup", {0.94f, 0.78f}},
    }});
    // A second call because these pictures come from another folder. It has to follow the first,
    // since "markBox" and "heading" name "popup" as their parent.
    view.Build(*root, {"CommonResource/Lobby/RecordManager/", {
        {"markBox",   ui::Node,    "",                      "popup",   {0.22f, 0.35f}, {.box = {220, 220}}},
        {"glow",      ui::Picture, "Recoud_GrayMarkBg.png", "markBox", ui::kCentre},
        {"mark",      ui::Picture, mark,                    "markBox", ui::kCentre,    {.scale = award.level <= kLastLargeMark ? 2 : 1.7f}},
        {"levelName", ui::Text,    "",                      "markBox", {0.5f, -0.1f},  {.size = 50, .font = FONT_BOLD}},
        {"title",     ui::Picture, title,                   "markBox", {0.5f, 1.1f},   {.scale = 1.3f}},
        {"heading",   ui::Text,    awards.empty() ? "提 升 等 級 可 以\n獲 得 更 多 獎 勵\n請 繼 續 加 油 ！" : "獲得獎勵",
                                                            "popup",   awards.empty() ? Vec2{0.7f, 0.35f} : kLayouts[awards.size() - 1].heading,
                                   {.size = awards.empty() ? 45.f : 36.f, .font = FONT_BOLD, .colour = kCream, .outline = kOrange, .outlineWidth = 3}},
    }});
    // clang-format on
    view.Write("levelName", GetLevelName(award.level));
    view.OnClick("levelClose", std::move(onClose));
    Node& popup = view.Node("popup");
    // Prizes become children of the pop-up, so they shrink and grow with it.
    for (std::size_t i = 0; i < awards.size(); ++i) AddAward(popup, awards[i], i, awards.size());

    // Shrinks to a tenth, then opens to 0.9, its final scale. The music follows 2.4 s after the
    // start.
    popup.RunAction(Sequence({ScaleTo(0.15f, 0.1f), ScaleTo(0.25f, 0.9f), Delay(2), Call([] { PlayCommonMusic("MusicResult.mp3"); })}));
    // A pulse that repeats every 2 s: the glow is reset to nothing, grows for 1.5 s while fading
    // in for 1 s and out for 0.5 s, then rests for 0.5 s.
    view.Node("glow").RunAction(
        Forever(Sequence({ScaleTo(0, 0), Together({ScaleTo(1.5f, 1.2f), Sequence({FadeIn(1), FadeOut(0.5f)})}), Delay(0.5f)})));
    return root;
}

}

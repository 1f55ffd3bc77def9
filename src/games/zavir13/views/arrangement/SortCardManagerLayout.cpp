/*
 * Builds the board's nodes once, from `Init`, and connects the buttons to their callbacks. The top
 * holds the countdown and the suggestions, a strip below it holds the slots and the row of cards,
 * and the bottom holds the send and type buttons. Nodes are found by name, so a parent has to be
 * built before its children, and the rest of the class relies on the same names. Rows take sizes
 * in pixels, while nodes report theirs in points; `Screen::ContentScale` converts between them.
 */
#include <cmath>

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/widgets/LookItem.h"
#include "games/table/views/Idioms.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/arrangement/ArrangeRow.h"
#include "games/zavir13/views/arrangement/ShockManager.h"
#include "games/zavir13/views/arrangement/SortCardManager.h"
#include "games/zavir13/views/arrangement/Trick.h"
#include "ui/effects/CountDownBar.h"
#include "ui/layers/MaskLayer.h"

namespace Zavir13 {

using namespace engine;
using std::to_string;

namespace {

const std::string kFolder = std::string(kPlayFolder) + "CardResource/";
constexpr char kOrnament[] = "/CommonResource/CommonGameUI/ChangeCard/IMG_FLOWER_TATTOO.png";
constexpr float kSlotScale = 0.626f;

// Describes how a pile looks. The fan is given for the right half, and `BuildPile` mirrors it to
// the left. The first pile has only three slots, so its third offset stays zero and isn't read.
struct PileLook {
    const char* picture;
    const char* heading;
    float x;                  // position of the middle slot, as a fraction of the node "strip"
    std::array<Vec2, 3> fan;  // offsets of the middle slot, the slots beside it, and the outer slots, in sizes of a slot
};
// clang-format off
constexpr PileLook kPileLooks[kPiles] = {
    {"IMG_SORTCARD_1ST_DEI", "第一墩", 0.125f, {{{}, {0.687f, -0.080f}}}},
    {"IMG_SORTCARD_2ND_DEI", "第二墩", 0.435f, {{{}, {0.720f, -0.027f}, {1.44f, -0.128f}}}},
    {"IMG_SORTCARD_3RD_DEI", "第三墩", 0.810f, {{{}, {0.720f, -0.027f}, {1.44f, -0.128f}}}},
};
// clang-format on
constexpr const char* kTypePictures[] = {"Pair",       "TwoPair",   "Triples",     "Straight",
                                         "SameFlower", "FullHouse", "FourOfAKind", "GrandStraight"};

/// Returns a picture's size in pixels, the unit of `ui::Row`.
Size SizeOf(const std::string& picture) { return Sprite::Create(picture)->ContentSize() * Screen::ContentScale(); }
Size ScreenPixels() { return Screen::VisibleSize() * Screen::ContentScale(); }

}

bool SortCardManager::Init(const Hand& hand, int seconds, Calls calls) {
    if (!Layer::Init()) return false;
    Velkor::Trace::WriteInfo("SortCardManager::Initialize");
    m_calls = std::move(calls);
    // This has to come before the panels are built, because the top panel asks how many groups
    // there are.
    m_suggestions.emplace(hand);
    SetName("board");
    // The background
    AddTable(*this, -2);
    AddChild(MaskLayer::CreateMaskLayer({0, 0, 0, 140}), -1);
    BuildTopPanel(seconds);
    BuildSuggestions();
    BuildStrip(hand);
    BuildBottom();
    // Both updates need the finished board: the first writes into the suggestion buttons' texts,
    // and the second reads the cards in the hand row and enables the type buttons.
    SetSortCardsBtnLabel();
    CheckChoiceSet();
    return true;
}

// Joins kind and number into the node's name, so `Button("type", 3)` finds `type3`. The kinds in
// use are `suggestion`, `type` and `pile`.
LookItem& SortCardManager::Button(const char* kind, int index) { return m_view.MenuItem(kind + to_string(index)); }

void SortCardManager::BuildTopPanel(int seconds) {
    const Size screen = ScreenPixels(), ground = SizeOf(kFolder + "IMG_SORTCARD_BLUE_BG.png");
    const Size button = SizeOf(kFolder + "IMG_SORTCARD_EXTEND_TIME_NORMAL.png"),
               clock = SizeOf("CommonResource/CountDownBar/CounterBack.png");
    // The bottom area takes what the top leaves. The top counts just 0.9 of the background's
    // height, so that picture hangs into the bottom area by a tenth: 500 pixels high on a 1200
    // pixel screen gives areas of 450 and 750.
    const Size top{screen.width, 0.9f * ground.height}, bottom{screen.width, screen.height - top.height};
    const Size extension{1.1f * button.width, 1.05f * (clock.height + button.height)};
    // Puts the extension and page buttons in the middle of the gaps beside the background. With a
    // screen of 2000 pixels and a background of 1400, each gap is 300 wide, and 0.25 * (1 - 0.7) =
    // 0.075 of the screen is 150 pixels.
    const float margin = 0.25f * (1 - ground.width / screen.width);
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"top",       ui::Node,     "",                                                      "",          ui::kTop,           {.anchor = ui::kTop, .box = top}},
        {"bottom",    ui::Node,     "",                                                      "",          ui::kBottom,        {.anchor = ui::kBottom, .box = bottom}},
        {"ground",    ui::Picture,  "IMG_SORTCARD_BLUE_BG.png",                              "top",       ui::kTop,           {.anchor = ui::kTop}},
        {"extension", ui::Node,     "",                                                      "top",       {margin, 0.5f},     {.box = extension}},
        {"extend",    ui::MenuItem, "IMG_SORTCARD_EXTEND_TIME_{NORMAL,PUSH,DISABLE}.png",    "extension", ui::kBottom,        {.anchor = ui::kBottom}},
        {"page",      ui::MenuItem, "IMG_SORTCARD_MORE_SORT_CARD_{NORMAL,PUSH,DISABLE}.png", "top",       {1 - margin, 0.4f}},
        {"pageLeft",  ui::Picture,  kOrnament,                                               "page",      ui::kLeftBottom,    {.anchor = ui::kLeftBottom, .flipX = true, .z = -1}},
        {"pageRight", ui::Picture,  kOrnament,                                               "page",      ui::kRightBottom,   {.anchor = ui::kRightBottom, .z = -1}},
    }});
    // clang-format on
    m_view.OnClick("extend", {this, &SortCardManager::ExtraPeriodCallback});
    m_view.MenuItem("extend").SetTouchArea({-0.05f, -0.1f, 1.1f, 5.1f});  // includes the clock above the button
    m_view.OnClick("page", {this, &SortCardManager::SortFlushCallback});
    m_view.MenuItem("page").SetEnabled(std::ssize(m_suggestions->Groups()) > kPageSize);

    m_countdown = PvMobile::CountDownBar::Create();
    m_countdown->SetAnchor(ui::kTop);
    m_countdown->SetPosition(DisplayFix::Top(&m_view.Node("extension")));
    m_view.Node("extension").AddChild(m_countdown, 0, "clock");
    // The callback reads the slots and the hand row, which `BuildStrip` creates later in `Init`,
    // so `Start` mustn't call it immediately.
    m_countdown->Start(0, static_cast<float>(seconds), {this, &SortCardManager::OnSortCardTimeUp}, false);
}

void SortCardManager::BuildSuggestions() {
    constexpr ui::Look kHeading = Bold(32, {191, 247, 255}, Rgb{36, 49, 107}, 2, ui::kTop),
                       kType = Bold(40, {243, 238, 208}, Rgb{72, 20, 4}, 3);
    constexpr ui::Look kNumber{.anchor = ui::kTop, .font = Table::kGoldFont};
    const auto add = [this](const ui::Row& row) { m_view.Build(*this, {kFolder, {row}}); };
    for (int pile = 0; pile < kPiles; ++pile)
        add({"heading", ui::Text, kPileLooks[pile].heading, "ground", {0.25f * (pile + 1), 0.98f}, kHeading});
    for (int k = 0; k < kPageSize; ++k) {
        const std::string name = "suggestion" + to_string(k);
        const Vec2 place{0.5f, 0.83f - 0.27f * k};
        add({name, ui::MenuItem, "IMG_SORTCARD_SORT_CARD_{NORMAL,PUSH,DISABLE}.png", "ground", place, {.anchor = ui::kTop}});
        m_view.OnClick(name, {this, [this, k] { SortCardCallback(k); }});
        m_view.MenuItem(name).SetTouchArea({-0.1f, 0, 1.2f, k == 0 ? 2 : 1.3f});
        for (int pile = 0; pile < kPiles; ++pile)
            add({"typeName" + to_string(k * kPiles + pile), ui::Text, "", name, {0.185f + 0.32f * pile, 0.5f}, kType});
    }
    for (int group = 0; group < kNumberedGroups; ++group) {
        // Three numbers share each place, one for each page, and `SetSortCardsBtnLabel` shows
        // those of the current page. Group 4 reads "5" and stands in the second row, at 0.823 -
        // 0.272 = 0.551.
        const Vec2 place{0.06f, 0.823f - 0.272f * (group % kPageSize)};
        add({"number" + to_string(group), ui::BitmapText, to_string(group + 1), "ground", place, kNumber});
    }
}

void SortCardManager::BuildStrip(const Hand& hand) {
    const Size tile = SizeOf(kFolder + "IMG_SORTCARD_TRICK_BG.png"), strip{ScreenPixels().width, tile.height};
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"strip",       ui::Node,    "",                          "bottom", ui::kTop,    {.anchor = ui::kTop, .box = strip}},
        {"stripLeft",   ui::Picture, kOrnament,                   "strip",  {0, 0.15f},  {.anchor = ui::kLeftBottom, .flipX = true}},
        {"stripRight",  ui::Picture, kOrnament,                   "strip",  {1, 0.15f},  {.anchor = ui::kRightBottom}},
        {"pileButtons", ui::Node,    "",                          "strip",  ui::kCentre, {.box = strip, .z = 2}},
    }});
    // clang-format on
    const int tiles = tile.width > 0 ? static_cast<int>(std::ceil(strip.width / tile.width)) : 0;  // 0 if the picture is missing
    // Covers the whole width and lets the last tile hang over the edge: a strip of 1000 pixels and
    // tiles of 300 need ceil(3.33) = 4 tiles, at 0, 300, 600 and 900.
    for (int index = 0; index < tiles; ++index) {
        const ui::Look look{.anchor = ui::kLeft, .offset = {index * tile.width, 0}, .z = -1};
        m_view.Build(*this, {kFolder, {{"stripTile", ui::Picture, "IMG_SORTCARD_TRICK_BG.png", "strip", ui::kLeft, look}}});
    }
    for (int pile = 0; pile < kPiles; ++pile) BuildPile(pile);
    m_handRow = ArrangeRow::Create(hand, this);
    m_view.Node("strip").AddChild(m_handRow);
    m_foulShock = AddWarning("foul", "ShowCard/husband_withPic.png");
    m_dumpShock = AddWarning("dump", "CardResource/IMG_SORTCARD_RETRY.png");

    // Move the row of cards to the middle of the remaining space.
    const float card = m_handRow->Entries().front().m_cardSprite->ContentSize().height * kHandScale;
    // All heights here are in points. With 600 for the bottom area, 200 for the strip, 60 for a
    // pile button and 160 for a card, 600 - 156 - 60 - 160 = 224 is spare, and the row moves down
    // by 112. If nothing is spare, it stays where it is.
    const float spare = m_view.Node("bottom").ContentSize().height - 0.78f * m_view.Node("strip").ContentSize().height -
                        Button("pile", 0).ContentSize().height - card;
    if (spare > 0) m_handRow->FixCardPostion({0, -0.5f * spare});
}

void SortCardManager::BuildPile(int pile) {
    const PileLook& look = kPileLooks[pile];
    const std::string slotPicture = kFolder + "IMG_SORTCARD_TRICK.png", name = "pile" + to_string(pile);
    const Size slot = SizeOf(slotPicture) * kSlotScale;
    const Vec2 middle{look.x, 0.805f};
    Node& strip = m_view.Node("strip");
    for (int place = 0; place < PK13_PILE_SIZE[pile]; ++place) {
        // `apart` counts from the middle slot: -2 to 2 in a pile of five, -1 to 1 in a pile of
        // three. Its size picks the offset, and its sign the side.
        const int index = kPileStart[pile] + place, apart = place - PK13_PILE_SIZE[pile] / 2;
        const Vec2 fan = look.fan[std::abs(apart)];
        const ui::Look turned{.anchor = ui::kTop, .scale = kSlotScale, .rotation = PK13_SLOT_ROTATION[index]};
        Node* picture = ui::Make({"slot" + to_string(index), ui::Picture, slotPicture, "", {}, turned});
        picture->SetPosition(DisplayFix::Percent(&strip, middle) + DisplayFix::Points(slot.At(apart < 0 ? -fan.x : fan.x, fan.y)));
        m_slots[index] = Trick::itemFromNormalSprite(index, picture, this);
        strip.AddChild(m_slots[index]);
    }
    // The pile's button lies exactly over its mark, since `pileButtons` has the same box as the
    // strip and is centred on it, so `middle` means the same point in both. It starts hidden and
    // appears when the raised cards fit into the pile.
    const std::string picture = look.picture;
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"pileMark", ui::Picture,  picture + ".png",               "strip",       middle, {.offset = slot.At(0, -0.5f)}},
        {name,       ui::MenuItem, picture + "_{NORMAL,PUSH}.png", "pileButtons", middle, {.offset = slot.At(0, -0.5f), .hidden = true}},
    }});
    // clang-format on
    m_view.OnClick(name, {this, [this, pile] { OnChoiceSetToSlotCallback(pile); }});
}

Strong<ShockManager> SortCardManager::AddWarning(const char* name, const char* picture) {
    Node& strip = m_view.Node("strip");
    Node* warning = ui::Make({name, ui::Picture, picture}, kPlayFolder);
    warning->SetPosition(DisplayFix::Center(&strip));
    ShockManager* shock = ShockManager::Create();
    shock->AddShockObject(warning, true);
    // At 1, the warning is above the slots and the row of cards, which have the default order, and
    // below the pile buttons at 2.
    strip.AddChild(shock, 1);
    return shock;
}

void SortCardManager::BuildBottom() {
    const std::string folder = std::string(kPlayFolder) + "SortCardBtn/SortCardBtn_";
    const Size bottom = m_view.Node("bottom").ContentSize() * Screen::ContentScale(), button = SizeOf(folder + "Pair_Normal.png");
    // Centres the buttons in the space under the strip. With a strip of 200 and a bottom area of
    // 800, y is 0.5 * (1 - 0.25) = 0.375, or 300 from the bottom, the middle of the remaining 600.
    const float y = 0.5f * (1 - m_view.Node("strip").ContentSize().height / m_view.Node("bottom").ContentSize().height);
    const Size types{kTypeButtons * 0.88f * button.width, button.height};  // the buttons overlap
    // clang-format off
    m_view.Build(*this, {kFolder, {
        {"sendPanel",   ui::Node,     "",                                       "bottom",    ui::kCentre, {.box = bottom, .hidden = true}},
        {"send",        ui::MenuItem, "IMG_SORTCARD_DISCARD_{NORMAL,PUSH}.png", "sendPanel", {0.75f, y}},
        {"recycle",     ui::MenuItem, "IMG_SORTCARD_RECYCLE_{NORMAL,PUSH}.png", "sendPanel", {0.25f, y}},
        {"typeButtons", ui::Node,     "",                                       "bottom",    ui::kBottom, {.anchor = ui::kBottom, .box = types}},
    }});
    // clang-format on
    m_view.OnClick("send", {this, &SortCardManager::SendCardCallback});
    m_view.OnClick("recycle", {this, &SortCardManager::RecycleCardsCallback});
    for (int type = 0; type < kTypeButtons; ++type) {
        const std::string name = "type" + to_string(type), pictures = kTypePictures[type] + std::string("_{Normal,Selected,Disabled}.png");
        // Buttons are an eighth of the box apart, which is 0.88 of a button's width: at 100 pixels
        // wide, they start 88 pixels apart.
        const Vec2 place{static_cast<float>(type) / kTypeButtons, 0.5f};
        m_view.Build(*this, {folder, {{name, ui::MenuItem, pictures, "typeButtons", place, {.anchor = ui::kLeft, .offset = {-6, -6}}}}});
        m_view.OnClick(name, {this, [this, type] { OnChoiceSetCallback(type); }});
    }
}

}

/*
 * Builds a panel for every seat and keeps panels, avatars, marks and the turn arrow in step with
 * the game. Create stores the player list before it calls Reset, because Reset ends in
 * SetPlayPosition, which reads that list. Initialize then writes the nicknames, sets the avatars
 * and turns on m_isInitialised, the flag by which SetPlayPosition shows or hides the seats. The
 * two result functions move the avatars and hide the panels, and SetPlayPosition shows the panels
 * again for the next round.
 */
#include "games/fantan/views/ProfileManager.h"

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "games/fantan/stage/PlayerManager.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/TableInfo.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Ranks.h"
#include "ui/motion/ChangeSpriteColor.h"

namespace Fantan {

using namespace engine;
using Table::SeatMarks;
using Velkor::Sprintf;

namespace {

// Places and scales are indexed by view. GetAvatarPlace hands out these same places, so a change
// here also reaches its callers.
constexpr Table::SeatLook kSeatLook = {
    .owner = "PlayerInformation",
    .places = {{{0.16f, 0.24f}, {0.845f, 0.78f}, {0.5f, 0.88f}, {0.155f, 0.78f}}},
    .scales = {0.8f, 0.63f, 0.63f, 0.63f},
    .hourglassScale = 1.9f,
};

// Panel and arrow are fractions of the screen. The bob is vertical for the rotations 180 and 0 and
// horizontal for 90 and -90, so a new rotation needs a bob that fits it.
struct SeatPlaces {
    Vec2 panel, arrow;
    float rotation;
    Vec2 bob;
};

/// The upper part of a player's panel.
struct PanelHead {
    const char* plate;
    // Both heights are fractions of the panel's height, measured like the places in
    // CreatePlayerInfo.
    float plateY, nicknameY, iconScale;
};

// clang-format off
constexpr SeatPlaces kPlaces[kSeats] = {
    {{0.500f, 0.320f}, {0.76f, 0.394f}, 180, { 0, 15}},
    {{0.845f, 0.540f}, {0.80f, 0.550f},  90, {15,  0}},
    {{0.500f, 0.635f}, {0.36f, 0.806f},   0, { 0, 15}},
    {{0.155f, 0.540f}, {0.19f, 0.550f}, -90, {15,  0}},
};
// UpdatePlayerRank uses a bool as the index, so the order of the two rows matters. The heights and
// the scale of the first row repeat what CreatePlayerInfo builds; change them in both places.
constexpr PanelHead kHeads[] = {  // outside a contest, and in one
    {"player_name_bg.png",         0.850f, 0.850f, 1},
    {"ContestPlay_NicknameBg.png", 0.805f, 0.875f, 0.6f},
};
// clang-format on

std::string RowIcon(int suit, bool isLit) { return Sprintf(isLit ? "finished%d" : "unfinished%d", suit); }

// The text may take up 66% of the panel's width: a panel 200 wide leaves 132 for it.
void WriteOnPanel(ui::View& panel, const char* name, const std::string& text) {
    Table::WriteToFit(panel, name, text, 0.66f * panel.Node("panel").ContentSize().width);
}

}

ProfileManager* ProfileManager::Create(std::shared_ptr<const PlayerManager> players, Callback<void(bool)> onPeek) {
    auto* profiles = Make<ProfileManager>();
    profiles->m_playerManager = std::move(players);
    profiles->m_onPeek = std::move(onPeek);
    profiles->Reset();
    return profiles;
}

ProfileManager::ProfileManager() = default;
ProfileManager::~ProfileManager() = default;

bool ProfileManager::Init() {
    if (!SeatLayer::Init(kSeatLook)) return false;
    for (int view = 0; view < kSeats; ++view) CreatePlayerInfo(view);
    m_tableInfo = TableInfo::Create();
    AddChild(m_tableInfo, 3, "tableInfo");
    AddToPeek(*m_tableInfo);
    m_view.Build(*this, {kTableFolder, {{"turnArrow", ui::Picture, "Target.png", "", ui::kCentre, {.z = -2, .hidden = true}}}});
    return true;
}

Vec2 ProfileManager::GetAvatarPlace(int view) { return kSeatLook.places.at(view); }

void ProfileManager::CreatePlayerInfo(int view) {
    ui::View& panel = m_panels[view];
    const char* ground = view == 0 ? "PlayerInfo/IMG_SELF_PLAYER_INFO_BG.png" : "PlayerInfo/IMG_OTHER_PLAYER_INFO_BG.png";
    // clang-format off
    panel.Build(*this, {"CommonResource/CommonGameUI/", {
        {"panel",      ui::Picture, ground,                              "",      kPlaces[view].panel},
        {"plate",      ui::Picture, "PlayerInfo/IMG_NICKNAME_BG.png",    "panel", {0.50f, 0.85f}},
        {"nickname",   ui::Text,    "",                                  "panel", {0.50f, 0.85f}, Bold(24, {240, 240, 240})},
        {"rank",       ui::Text,    "",                                  "panel", {0.50f, 0.75f}, Bold(24, {250, 254, 155})},
        {"cumulation", ui::Text,    "",                                  "panel", {0.50f, 0.40f}, Bold(34, {255, 180, 0})},
        {"money",      ui::Text,    "",                                  "panel", {0.56f, 0.17f}, Bold(34)},
        {"coin",       ui::Picture, "Result/AwardIcoin.png",             "panel", {0.14f, 0.17f}, {.scale = 0.6f}},
    }});
    // clang-format on
    Node& root = panel.Node("panel");
    // Each of the four views builds a node called "panel", so the nodes get different names in the
    // tree. Later code still asks the view for "panel".
    root.SetName(Sprintf("panel%d", view));
    for (int suit = 0; suit < kSuits; ++suit) {
        const std::string file = kTableFolder + Sprintf("FT_Complete%02d.png", suit);
        // Both versions of an icon lie on the same spot, and ShowFTSuccess makes one of them
        // visible. The suits stand at 0.2, 0.4, 0.6 and 0.8 of the panel's width.
        for (const bool isLit : {false, true}) {
            Sprite* icon = isLit ? nullptr : PvMobile::ChangeSpriteColor::CreateGraySprite(file, 0.6f);
            // If no grey picture could be made, the coloured one takes its place, so that the
            // later lookups by name still find a node.
            if (!icon) icon = Sprite::Create(file);
            icon->SetPosition(DisplayFix::Percent(&root, {0.2f + 0.2f * suit, 0.63f}));
            root.AddChild(icon, 1, RowIcon(suit, isLit));
        }
    }
    AddToPeek(root);
}

// --- A game

void ProfileManager::Reset() {
    // This must come before SetPlayPosition below, which then hides the avatars, the panels and
    // the table text.
    m_isInitialised = false;
    SetPeekEnabled(false);
    SetShowTargetIsVisible(false);
    for (int view = 0; view < kSeats; ++view) Avatar(view).ClearPlayer();
    m_tableInfo->RemoveAllChildren();
    Marks().ClearPlayerState();
    Marks().SetHourglasses();
    SetPlayPosition();
}

void ProfileManager::Initialize() {
    // Views are counted along the list, so Players() must be in view order and hold no more than
    // kSeats entries.
    int view = 0;
    for (const GamePlayerData& player : m_playerManager->Players()) {
        WriteOnPanel(m_panels[view], "nickname", m_playerManager->GetLengthedNicknameById(player.Id()));
        Avatar(view++).SetPlayer(player.m_accountId, player.m_fbId);
    }
    // The arrow starts each game in the centre, and its first move to a player begins there.
    m_view.Node("turnArrow").SetPosition(DisplayFix::Center());
    m_isInitialised = true;
    SetPlayPosition();
}

void ProfileManager::UpdatePlayerMoney() {
    int view = 0;
    for (const GamePlayerData& player : m_playerManager->Players()) {
        WriteOnPanel(m_panels[view], "money", std::to_string(player.m_iCoin));
        // The view advances only here, after both texts of the player are written.
        WriteOnPanel(m_panels[view++], "cumulation", Table::SignedText(player.m_cumulation));
    }
}

void ProfileManager::UpdatePlayerRank(std::span<const Pv2::RankOrderInfo> ranks, bool isContest) {
    // The exchange stores the new value and also tells whether it differs from the old one. Rank
    // texts are written on every call, but the plates and icons are rearranged only after a
    // change.
    const bool changes = std::exchange(m_isContest, isContest) != isContest;
    const std::vector<std::uint32_t> accounts = m_playerManager->AccountIds();
    for (std::size_t view = 0; view < m_panels.size(); ++view) {
        ui::View& panel = m_panels[view];
        // A seat beyond the end of the account list gets rank 0 instead of a read past the end.
        panel.Write("rank", Table::RankText(view < accounts.size() ? Table::RankOf(ranks, accounts[view]) : 0));
        panel.Show("rank", isContest);
        if (!changes) continue;
        const PanelHead& head = kHeads[isContest];
        const float height = panel.Node("panel").ContentSize().height;
        panel.Picture("plate").SetPicture(std::string(kTableFolder) + head.plate);
        panel.Node("plate").SetY(head.plateY * height);
        panel.Node("nickname").SetY(head.nicknameY * height);
        // One counter covers suits and versions: icon 5 is suit 2 (5 / 2) and lit (5 % 2 = 1).
        for (int icon = 0; icon < 2 * kSuits; ++icon) panel.Node("panel").Need(RowIcon(icon / 2, icon % 2))->SetScale(head.iconScale);
    }
}

// --- A round

void ProfileManager::SetPlayPosition() {
    Marks().Clear(SeatMarks::Crown);
    for (int view = 0; view < kSeats; ++view) {
        SetPlayingPosition(view);
        Avatar(view).SetVisible(m_isInitialised);
        ShowFTSuccess(view);
    }
    UpdatePlayerMoney();
    UpdatePlayerInfo(m_isInitialised);
}

void ProfileManager::UpdatePlayerInfo(bool shows) {
    for (ui::View& panel : m_panels) panel.Show("panel", shows);
    m_tableInfo->SetVisible(shows);
}

void ProfileManager::ShowFTSuccess(int view) {
    Node& panel = m_panels.at(view).Node("panel");
    for (int suit = 0; suit < kSuits; ++suit) {
        // For a finished row GetIsFT is true, so the lit icon matches and shows while the grey one
        // hides; otherwise it is the other way round.
        for (const bool isLit : {false, true}) panel.Need(RowIcon(suit, isLit))->SetVisible(isLit == m_playerManager->GetIsFT(view, suit));
    }
}

void ProfileManager::ShowTargetAndWaiting(int view) {
    const SeatPlaces& places = kPlaces[view];
    Node& arrow = m_view.Node("turnArrow");
    arrow.SetVisible(true);
    // The bobbing for the previous player may still be running and would pull against the new
    // move.
    arrow.StopAllActions();
    arrow.SetScale(1.2f);
    // The arrow moves and turns together for 0.3 seconds, and only then bobs, so that the bob
    // swings about the final place.
    arrow.RunAction(Sequence({Together({MoveTo(0.3f, DisplayFix::Percent(places.arrow)), RotateTo(0.3f, places.rotation)}),
                              Repeat(Table::ToAndFro(0.5f, places.bob), 100)}));
}

// --- Results

void ProfileManager::SetResultPosition(const std::vector<Vec2>& places) {
    UpdatePlayerMoney();
    MoveAvatars(places, 0.6f);
    UpdatePlayerInfo(false);
    HideDim();
}

void ProfileManager::SetFinalResultPosition(std::vector<Vec2> places, float scale) {
    for (Vec2& place : places) {
        // (0, 0) means that the player has no row, so it must not be shifted. The width of avatar
        // 0 serves for all: if it is 100, a place at x = 300 becomes 350.
        if (place != Vec2()) place.x += Avatar(0).ContentSize().width / 2;
    }
    SetPeekEnabled(false);
    Marks().Clear(SeatMarks::Hourglass);
    Marks().Clear(SeatMarks::RedMan);
    MoveAvatars(places, scale);
    UpdatePlayerInfo(false);
    HideDim();
}

}

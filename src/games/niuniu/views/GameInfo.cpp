/*
 * Brings the players to the table and shows the banker, the bets and the amounts won or lost.
 * OnRoomInfo starts a round: it stores the own seat, which Relative needs to turn server seats
 * into screen seats, and the largest bet, which scales the chip stacks. It then seats the players
 * and leaves the rest of the opening to a timed sequence on this node. Bets and results later fill
 * the chips and amount slots of the same seats. A result is only stored on arrival and appears
 * when ShowResult is called.
 */
#include "games/niuniu/views/GameInfo.h"

#include <cstdlib>

#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "games/niuniu/views/Assets.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Sounds.h"
#include "net/IUserClient.h"
#include "ui/texts/TextFit.h"

namespace NiuNiu {
namespace {

using namespace engine;
using namespace PvMobile;

constexpr float kAvatarScale = 0.6f;
constexpr Vec2 kBankerMarkOffset{-36, 34};  // from the avatar's middle
constexpr std::size_t kNameCharacters = 7;
constexpr int kChipsZ = 1, kAmountZ = 2, kStatusZ = 3;

/// The places outside the screen from which the avatars move in, by server seat.
constexpr Vec2 kEntryPlaces[kSeats] = {{0.5f, -0.3f}, {1.2f, 0.4f}, {0.8f, 1.3f}, {0.2f, 1.3f}, {-0.2f, 0.4f}};

// A stack takes these in order, so its first four chips differ in colour; a fifth is past the end
// and gets a random one.
constexpr const char* kChips[] = {"BlueChip.png", "RedChip.png", "GreenChip.png", "BlackChip.png"};

// clang-format off
const ui::Rows kName{"", {
    {"nickname", ui::Text, "", "", {0.5f, -0.16f}, {.size = 30, .outline = ui::kBlack, .outlineWidth = 3}},
}};
const ui::Rows kBetPlate{GameFile("GameInfo/"), {
    {"coin",  ui::Picture, "BetSymbol.png", "", {0.14f, 0.5f}, {.scale = 0.75f}},
    {"money", ui::Text,    "",              "", {0.62f, 0.5f}, {.colour = {247, 238, 0}}},
}};
// clang-format on

const char* GetChipType(std::size_t index) { return kChips[index < std::size(kChips) ? index : lrand48() % std::size(kChips)]; }

Node* CreateBetPlate(std::uint32_t money) {
    Node* plate = ui::Make({"betPlate", ui::Picture, "BetBg.png"}, kBetPlate.folder);
    ui::View view;
    view.Build(*plate, kBetPlate);
    Table::WriteMoney(view, money);
    return plate;
}

// Zero counts as not won here and takes the blue font, like a loss.
Node* CreateResultValue(std::int32_t money) {
    const char* font = money > 0 ? Table::kGoldFont : Table::kBlueFont;
    return ui::Make({"resultValue", ui::BitmapText, Table::SignedText(money), "", {}, {.font = font}});
}

}

bool GameInfo::Init(std::shared_ptr<Pv2::IUserClient> userClient, Node* host) {
    if (!Layer::Init()) return false;
    m_userClient = std::move(userClient);
    InitAvatar();
    AddChild(m_bankerMark = ui::Make({"bankerMark", ui::Picture, "BankerMark.png"}, GameFile("")));
    AddChild(m_status = StatusView::Create(), kStatusZ);
    // The result panel hangs on the host, not on this layer, so kResultZ orders it among the
    // host's children.
    host->AddChild(m_resultPanel = ResultPanel::Create(), kResultZ);
    HideAvatar();
    return true;
}

void GameInfo::InitAvatar() {
    for (Seat& seat : m_seats) {
        seat.avatar = FramedAvatar::Create();
        seat.avatar->SetScale(kAvatarScale);
        ui::View view;
        view.Build(*seat.avatar, kName);
        seat.name = &view.Text("nickname");
        AddChild(seat.avatar);
    }
}

void GameInfo::Reset() {
    HideAvatar();
    ClearState();
    HideResult();
}

void GameInfo::Matching() {
    HideAvatar();
    m_status->Matching();
}

// --- The players

void GameInfo::HideAvatar() {
    // The opening sequence runs on this node. Without this stop, its remaining steps would still
    // move the avatars and show the banker after a reset or in the next round.
    StopAllActions();
    m_bankerMark->SetVisible(false);
    m_bankerSeat.reset();
    for (Seat& seat : m_seats) {
        seat.avatar->StopAllActions();
        seat.avatar->SetVisible(false);
    }
}

void GameInfo::OnRoomInfo(const RoomInfo& room) {
    const GamePlayerInfo own = room.FindInfoByAccountId(m_userClient->GetAccountId());
    // Relative() reads m_ownSeat, so it must be set before the loop below seats anyone.
    m_ownSeat = own.seat;
    m_isBanker = own.isBanker;
    m_largestBet = room.LargestBet();
    // This also clears m_bankerSeat, so it has to come before the loop that sets it.
    HideAvatar();

    std::vector<std::uint32_t> accountIds;
    for (const GamePlayerInfo& player : room.players) {
        accountIds.push_back(player.accountId);
        // The local player is seated even when not in the round, the others only if they are. The
        // avatar ids are requested for everyone in the room.
        if (player.seat == m_ownSeat || player.state == GamePlayerInfo::kInRound) SeatPlayer(player);
        if (player.isBanker) m_bankerSeat = Relative(player.seat);
    }
    FramedAvatar::RequestAvatarIds(accountIds);
    OpenRound();
}

void GameInfo::SeatPlayer(const GamePlayerInfo& player) {
    Seat& seat = m_seats[Relative(player.seat)];
    Table::WriteNickname(*seat.name, player.seat == m_ownSeat ? m_userClient->GetNickname() : player.nickname, kNameCharacters);
    seat.avatar->SetPlayer(player.accountId, GetFbId(player.accountId));
    seat.avatar->SetPosition(OnScreen(kEntryPlaces[player.seat]));
    seat.avatar->SetVisible(true);
}

// The list can come before or after the room info: it is kept for SeatPlayer to look up, and
// avatars that already have a player are updated at once.
void GameInfo::OnFBInfo(const FBInfoList& list) {
    m_fbIds = list;
    for (Seat& seat : m_seats) seat.avatar->SetSocialId(GetFbId(seat.avatar->AccountId()));
}

// An account that isn't in the list gets an empty id.
std::string GameInfo::GetFbId(std::uint32_t accountId) const {
    const auto found = std::ranges::find(m_fbIds.players, accountId, &GamePlayerFBInfo::accountId);
    return found == m_fbIds.players.end() ? "" : found->fbId;
}

void GameInfo::OpenRound() {
    const auto faceEachOther = [this] {
        MoveAvatars(&SeatPlaces::facing);
        m_status->ShowFighting();
    };
    const auto sitDown = [this] {
        MoveAvatars(&SeatPlaces::avatar);
        ClearState();
    };
    m_status->ShowReady();
    // The avatars set off for the facing places at 0.4 s and for their seats at 1.0 s. Each move
    // takes 0.2 s, so they have arrived when the banker's mark appears at 1.4 s.
    RunAction(Sequence(
        {Delay(0.4f), Call({this, faceEachOther}), Delay(0.6f), Call({this, sitDown}), Delay(0.4f), Call({this, &GameInfo::ShowBanker})}));
}

// `place` selects which column of kSeatPlaces to use, so one function serves both moves. Hidden
// avatars are moved too.
void GameInfo::MoveAvatars(Vec2 SeatPlaces::* place) {
    for (int seat = 0; seat < kSeats; ++seat) m_seats[seat].avatar->RunAction(MoveTo(0.2f, OnScreen(kSeatPlaces[seat].*place)));
}

void GameInfo::ShowBanker() {
    constexpr float kSeconds = 0.25f;
    if (!m_bankerSeat) return;
    m_bankerMark->SetPosition(OnScreen(kSeatPlaces[*m_bankerSeat].avatar) + DisplayFix::Points(kBankerMarkOffset));
    // The mark starts at three times its size and shrinks onto the avatar while it fades in.
    m_bankerMark->SetScale(3);
    m_bankerMark->SetOpacity(0);
    m_bankerMark->SetVisible(true);
    m_bankerMark->RunAction(Together({FadeIn(kSeconds), ScaleTo(kSeconds, 1)}));
}

// --- Bets and results

void GameInfo::OnPlayerBetResult(const PlayerBetResult& bet) {
    constexpr float kSeconds = 0.5f;
    const int seat = Relative(bet.seat);
    // The local player's own bet shows as chips only, without a plate.
    if (bet.seat != m_ownSeat) ShowAmount(seat, CreateBetPlate(bet.money));

    Strong<Node>& chips = m_seats[seat].chips;
    // A further bet from the same seat replaces the stack instead of adding a second one.
    Table::Remove(chips);
    chips = CreateChips(bet.money);
    chips->SetPosition(OnScreen(kSeatPlaces[seat].avatar));
    chips->SetScale(0.01f);
    chips->SetOpacity(0);
    AddChild(chips, kChipsZ);
    chips->RunAction(Together({FadeIn(kSeconds), ScaleTo(kSeconds, 0.7f), MoveTo(kSeconds, OnScreen(kSeatPlaces[seat].chips))}));
    Table::PlayCommonSound("SoundChip.mp3");
}

// Creates one chip, and another one for each quarter of the largest bet that `money` reaches.
Node* GameInfo::CreateChips(std::uint32_t money) const {
    constexpr std::uint64_t kQuarters = 4;
    constexpr int kScatter = 32;
    // With a largest bet of 1000, a bet of 200 gives 1 chip, 600 gives 1 + 2400 / 1000 = 3, and
    // 1000 or more gives 5. The comparison also keeps a largest bet of 0 away from the division,
    // and the 64-bit factor keeps the product from overflowing.
    const std::uint64_t count = 1 + (money >= m_largestBet ? kQuarters : kQuarters * money / m_largestBet);
    Node* stack = ui::Make({"chips", ui::Node, "", "", {}, {.box = {kScatter, kScatter}}});
    // The caller fades the stack node, and the chips must fade with it.
    stack->SetPassesOpacity(true);
    for (std::size_t i = 0; i < count; ++i) {
        Node* chip = ui::Make({"", ui::Picture, GetChipType(i)}, "Lua/CrossCommonResource/Chip/");
        chip->SetPosition(DisplayFix::Points(Vec2{static_cast<float>(lrand48() % kScatter), static_cast<float>(lrand48() % kScatter)}));
        stack->AddChild(chip);
    }
    return stack;
}

void GameInfo::ShowAmount(int seat, Node* amount) {
    Table::Remove(m_seats[seat].amount);
    const Vec2 place = OnScreen(kSeatPlaces[seat].amount);
    const float toFace = std::abs(place.x - OnScreen(kSeatPlaces[seat].avatar).x);
    // The amount is centred on its place, so each half may reach only to the avatar's edge. With
    // 150 points between the middles and an avatar 120 wide, the limit is 300 - 120 = 180: a half
    // of 90 ends 60 from the avatar's middle, which is its edge.
    ShrinkToWidth(*amount, 2 * toFace - m_seats[seat].avatar->BoundingBox().size.width);
    amount->SetPosition(place);
    AddChild(m_seats[seat].amount = amount, kAmountZ);
}

void GameInfo::ShowResult() {
    for (const WinLostInfo& entry : m_result.seats) ShowAmount(Relative(entry.seat), CreateResultValue(entry.money));
    m_resultPanel->ShowResult(Classify(m_result));
}

void GameInfo::HideResult() {
    m_resultPanel->HideResult();
    for (Seat& seat : m_seats) {
        Table::Remove(seat.amount);
        Table::Remove(seat.chips);
    }
}

}

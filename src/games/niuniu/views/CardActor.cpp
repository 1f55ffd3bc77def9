/*
 * Plays the result of a round as one timed sequence of actions for each hand. `OnGameResult`
 * clears the old hands, works out the banker's screen seat and starts the sequences together, with
 * a longer first delay for the banker. The local player's and the banker's hands move into the
 * shared node `m_closeUp` and back again. The end of the banker's close-up reports the result to
 * the layer.
 */
#include "games/niuniu/views/CardActor.h"

#include "app/gateway/UserApplication.h"
#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "games/niuniu/room/Events.h"
#include "games/niuniu/rules/Hands.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/Places.h"
#include "games/table/views/Idioms.h"
#include "net/records/UserRecords.h"

namespace NiuNiu {
namespace {

using namespace engine;
using namespace PvMobile;

constexpr Vec2 kBankerCloseUp{0.5f, 0.53f}, kOwnCloseUp{0.5f, 0.45f};

// Seconds from one step of a hand to the next
constexpr float kBeforeSqueeze = 1.25f, kSqueeze = 1.75f, kOpen = 1.25f, kBeforeBadge = 0.45f, kBadge = 1.75f, kBeforeTies = 0.375f;
// How many seconds later than the players' hands the banker's hand begins to open
constexpr float kOwnBankWaits = 5.25f, kOtherBankWaits = 7.75f;

// clang-format off
const ui::Rows kCloseUp{GameFile("GameInfo/"), {
    {"spotlight",     ui::Picture, "SpotLight.png"},
    {"bankerSqueeze", ui::Picture, "MinCardBg.png", "",              {0.5f, 0.75f}},
    {"",              ui::Text,    "莊 家 瞇 牌",   "bankerSqueeze", ui::kCentre,   {.size = 40}},
}};
// clang-format on

}

bool CardActor::Init(Node* host) {
    if (!Layer::Init()) return false;
    m_closeUp = Node::Create();
    m_closeUp->SetName("closeUp");
    m_closeUp->SetVisible(false);
    AddMask(*m_closeUp, 170);
    m_view.Build(*m_closeUp, kCloseUp);
    // The close-up hangs on the host, not on this layer, so that it can have its own depth there.
    // `Reset` therefore has to hide it separately.
    host->AddChild(m_closeUp, kCloseUpZ);
    return true;
}

void CardActor::Reset() {
    // The actions must stop before the hands are removed, since the pending steps still use the
    // entries of `m_hands`.
    StopAllActions();
    m_closeUp->SetVisible(false);
    for (Strong<HandView>& hand : m_hands) Table::Remove(hand);
}

void CardActor::OnGameResult(SeatIndex ownSeat, const GameResult& result) {
    Reset();
    // Must be set before the loop: `ShowHandCard` reads it for the delay and for the choice of
    // close-ups.
    m_bankerSeat = RelativeSeat(result.Banker()->seat, ownSeat);
    for (const WinLostInfo& entry : result.seats) {
        // `Reset` has emptied the places, so a filled one means that the seat occurs twice in the
        // result. Only its first entry is dealt.
        if (const int seat = RelativeSeat(entry.seat, ownSeat); !m_hands[seat]) ShowHandCard(entry.hand, seat);
    }
}

void CardActor::ShowHandCard(const tagHAND_CARD& cards, int seat) {
    HandView* hand = m_hands[seat] = HandView::Create(cards, kSeatPlaces[seat].cards);
    hand->SetName("hand" + std::to_string(seat));
    AddChild(hand);
    hand->FlyInDealCard(seat == kOwnSeat);

    const auto step = [hand](void (HandView::*method)()) { return Call({hand, method}); };
    const auto closeUpStep = [&](void (CardActor::*method)(int)) {
        return IsSpecialShow(seat) ? Call({this, [this, method, seat] { (this->*method)(seat); }}) : nullptr;
    };
    // From `MinCard` on, a hand takes 1.75 + 1.25 + 0.45 + 1.75 = 5.2 seconds. Both waits are
    // longer than that, so the banker starts after the others have finished, and the two close-ups
    // never need `m_closeUp` at the same time. If you lengthen a step, check the waits, too.
    const float turn = seat != m_bankerSeat ? 0 : seat == kOwnSeat ? kOwnBankWaits : kOtherBankWaits;
    // clang-format off
    RunAction(Sequence({
        Delay(HandView::kDealSeconds + kBeforeSqueeze + turn), closeUpStep(&CardActor::BeginCloseUp), step(&HandView::MinCard),
        Delay(kSqueeze),     step(&HandView::FlipCard),
        Delay(kOpen),        step(&HandView::ReorderCard),
        Delay(kBeforeBadge), step(&HandView::ShowResult), closeUpStep(&CardActor::NiuTypeSound),
        Delay(kBadge),       closeUpStep(&CardActor::EndCloseUp),
    }));
    // clang-format on
}

void CardActor::BeginCloseUp(int seat) {
    const Vec2 place = seat == m_bankerSeat ? kBankerCloseUp : kOwnCloseUp;
    m_view.Node("spotlight").SetPosition(OnScreen(place));
    m_view.Show("bankerSqueeze", seat == m_bankerSeat);
    m_closeUp->SetVisible(true);
    m_closeUp->AddChild(m_hands[seat]);
    m_hands[seat]->ComeClose(place);
}

void CardActor::EndCloseUp(int seat) {
    m_closeUp->SetVisible(false);
    AddChild(m_hands[seat]);
    m_hands[seat]->GoBack();
    // The banker's hand is the last to finish, so only its end announces the result. The marks for
    // ties follow 0.375 seconds later.
    if (seat != m_bankerSeat) return;
    RunAction(Sequence({Delay(kBeforeTies), Call({this, &CardActor::CheckCardKind})}));
    Events::Send(RoomEvent::kShowResult);
}

void CardActor::NiuTypeSound(int seat) {
    const CardKind kind = m_hands[seat]->Kind();
    if (kind == KIND_NO_BULL) return PlayOwnSound("NoNiu.mp3");
    const bool isWoman = UserApplication::sharedUserApplication()->GetUserProfile().gender == 'F';
    // The voice follows the local user's gender, for the banker's hand as well. A kind with the
    // value 7 plays "Man_Niu_07.mp3" or "Woman_Niu_07.mp3".
    PlayOwnSound(Velkor::Sprintf(isWoman ? "Woman_Niu_%02d.mp3" : "Man_Niu_%02d.mp3", static_cast<int>(kind)));
}

// If the banker and a player have the same kind of hand, the highest card decides. This marks it in both hands.
void CardActor::CheckCardKind() {
    HandView& banker = *m_hands[m_bankerSeat];
    for (HandView* hand : m_hands) {
        // Places without a hand are skipped. If several players tie with the banker, the banker's
        // card is marked once for each of them.
        if (!hand || hand == &banker || hand->Kind() != banker.Kind()) continue;
        hand->MarkHighestCard();
        banker.MarkHighestCard();
    }
}

}

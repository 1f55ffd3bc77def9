/*
 * Connects the hand, the cards on the table and the covered cards, and moves played cards between
 * them. `TurnAlarm` opens the local player's turn, and `SendCardData` only sends a request: the
 * card leaves the hand when `ReceivePutCard` is called. That starts a flight, and `PutCardFinish`
 * updates the table when it lands. `m_isWaiting` blocks a second request in the same turn.
 */
#include "games/fantan/views/PlayCardManager.h"

#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/CardManager.h"
#include "games/fantan/views/CoverPiles.h"
#include "games/fantan/views/HandCardsButton.h"
#include "games/fantan/views/SeaView.h"

namespace Fantan {

using namespace engine;
using Table::CardNode;
namespace Trace = Velkor::Trace;

namespace {

// From back to front: a flying card passes over the hand and the table, but under the buttons.
enum Depth { kSeaZ, kCoversZ, kHandZ, kFlightZ, kButtonsZ };

// clang-format off
const ui::Rows kButtons{kTableFolder, {
    {"autoOn",      ui::MenuItem, "AutoEnabled.png",                  "", {0.04f, 0.941f}, {.z = kButtonsZ}},
    {"autoOff",     ui::MenuItem, "AutoDisabled.png",                 "", {0.04f, 0.941f}, {.z = kButtonsZ}},
    {"autoMessage", ui::MenuItem, "AutoPlay_{,Selected_}Message.png", "", {0.50f, 0.156f}, {.z = kButtonsZ}},
}};
// clang-format on

}

PlayCardManager* PlayCardManager::Create(std::shared_ptr<const CardGen> rules, const Hand& cards, bool isAutomatic, Requests requests) {
    auto* control = Make<PlayCardManager>();
    control->m_cardGen = std::move(rules);
    control->m_requests = std::move(requests);
    control->Initialize(cards);
    // Must follow `Initialize`, because it shows and hides buttons that are built there.
    control->SetAutoPlay(isAutomatic);
    return control;
}

PlayCardManager::PlayCardManager() = default;
PlayCardManager::~PlayCardManager() { Trace::WriteInfo("PlayCardManager::~PlayCardManager"); }

void PlayCardManager::Initialize(const Hand& cards) {
    Trace::WriteInfo("PlayCardManager::Initialize");
    m_sea = SeaView::Create();
    m_covers = CoverPiles::Create();
    m_hand = HandCardsButton::Create(cards, {this, &PlayCardManager::SendCardData});
    AddChild(m_sea, kSeaZ, "sea");
    AddChild(m_covers, kCoversZ, "covers");
    AddChild(m_hand, kHandZ, "hand");
    m_view.Build(*this, kButtons);
    // All three buttons share one handler, since each click just reverses the current mode.
    for (const ui::Row& button : kButtons.rows) m_view.OnClick(button.name, {this, &PlayCardManager::onClickAutoPlay});
}

// --- The local player's turn

void PlayCardManager::RefreshHandCard(Cards playable) {
    m_playable = std::move(playable);
    m_hand->RefreshHandCard(m_playable);
}

void PlayCardManager::TurnAlarm() {
    // With a single card left there is nothing to choose, so the hand stays locked, as it does in
    // automatic play.
    m_hand->SetLocked(m_isAutomatic || m_cardGen->GetCardsLeft(kOwnSeat) == 1);
    m_isWaiting = false;
}

Card PlayCardManager::ChooseCard() const {
    const std::optional<Card> chosen = m_hand->GetSelectCard();
    // The flag is added to the player's choice as well as to the rules' suggestion. `value_or`
    // evaluates its argument in any case, so `SetCoverCard` runs even if a card is chosen.
    if (m_playable.empty()) return chosen.value_or(m_cardGen->SetCoverCard(CardGen::COVER_BY_PRIORITY)) | kCovered;
    // A chosen card is playable here, because `RefreshHandCard` clears the selection and disables
    // the cards that don't fit.
    return chosen.value_or(m_cardGen->GetBestCard(m_playable, CardGen::PLAY_BY_PRIORITY));
}

void PlayCardManager::SendCardData() {
    // Returns if a card was already sent in this turn or a card has been put down since.
    // `TurnAlarm` clears the flag.
    if (std::exchange(m_isWaiting, true)) return;
    m_hand->SetLocked(true);
    const Card card = ChooseCard();
    m_requests.play(card);
    Trace::WriteInfo(",GameInfo,--------------------自己出牌花色[%d] 數字[%d] cover[%d]", SuitOf(card), RankOf(card), IsCovered(card));
}

// --- Automatic play

void PlayCardManager::ClickAutoPlay(bool on) {
    if (on != m_isAutomatic) onClickAutoPlay();
}

void PlayCardManager::onClickAutoPlay() {
    Trace::WriteInfo("PlayCardManager::onClickAutoPlay");
    Trace::WriteInfo(m_isAutomatic ? "我不要自動代打" : "我要自動代打");
    // Only asks for the change and shows it on the buttons. `m_isAutomatic` keeps its value until
    // `SetAutoPlay` is called.
    m_requests.automatic(!m_isAutomatic);
    ShowAutoPlay(!m_isAutomatic);
    PlayClick();
}

void PlayCardManager::SetAutoPlay(bool on) {
    m_isAutomatic = on;
    ShowAutoPlay(on);
}

void PlayCardManager::ShowAutoPlay(bool on) {
    m_view.Show("autoOn", !on);
    m_view.Show("autoOff", on);
    m_view.Show("autoMessage", on);
}

// --- Flights

// An opponent's cards are taken alternately from both ends of the hand.
Vec2 PlayCardManager::TakeFromSeat(Card card, int view) {
    // If the card isn't in the hand, the flight starts at the bottom edge of the screen.
    if (view == kOwnSeat) return m_hand->TakeCard(card).value_or(DisplayFix::Percent(ui::kBottom));
    Table::DealFan::SeatCards& backs = m_backs[view];
    // Without card backs to take from, the card starts at the pile itself.
    if (backs.empty()) return m_covers->GetTarget(view);
    const Vec2 place = backs.back()->Position();
    // With 13 backs left the first one goes, with 12 the last one, and so on.
    const auto taken = backs.size() % 2 == 1 ? backs.begin() : backs.end() - 1;
    (*taken)->SetVisible(false);
    backs.erase(taken);
    return place;
}

void PlayCardManager::ReceivePutCard(Card card, int view, bool closesUp) {
    m_hand->SetLocked(true);
    m_isWaiting = m_cardFlies = true;  // the server may have played for the local player, so their turn is over

    const bool covers = IsCovered(card);
    // A covered card flies face down, even the local player's own; `AddOwn` shows that one face up
    // after it lands.
    CardNode* flying = covers ? CardNode::CreateBack() : CardNode::Create(CardManager::FaceOf(card));
    flying->SetAnchor(ui::kBottom);
    flying->SetScale(HandCardsButton::kCardScale);
    flying->SetPosition(TakeFromSeat(card, view));
    AddChild(flying, kFlightZ, "flying");

    Action* flight = nullptr;
    if (covers) {
        if (view == kOwnSeat) Trace::WriteInfo(" 蓋牌動畫 ");
        // The target for the own seat depends on the number of cards already in the row. It is the
        // same place that `AddOwn` uses later, as the count doesn't change until then.
        flight = Sequence({MoveTo(0.3f, m_covers->GetTarget(view)), ScaleTo(0.2f, CoverPiles::GetScale(view))});
    } else {
        flying->SetMarked(true);
        // The card lands after 0.2 seconds, stays marked for 0.4, and then shrinks to the size of
        // the cards on the table.
        flight = Sequence({MoveTo(0.2f, m_sea->GetSeaPokerPos(card)), Delay(0.4f), Call([flying] { flying->SetMarked(false); }),
                           ScaleTo(0.2f, SeaView::kCardScale)});
    }
    // `PutCardFinish` runs before `RemoveSelf`, so the card is drawn in its new place before the
    // flying one disappears.
    flying->RunAction(Sequence({flight, Call({this, [=, this] { PutCardFinish(card, view, closesUp); }}), RemoveSelf()}));
    PlayOwnSound(covers ? "SoundCoverCard.mp3" : "SoundSendCard.mp3");
}

void PlayCardManager::PutCardFinish(Card card, int view, bool closesUp) {
    m_cardFlies = false;
    // The table is redrawn from the rules, not from `card`, so the rules must have recorded the
    // play by the time the card lands.
    m_sea->RefreshSeaPoker(*m_cardGen);
    if (closesUp) m_sea->FinishFanTanSeaPokerShow(SuitOf(card));
    if (view != kOwnSeat) return m_covers->SetCount(view, m_cardGen->GetCoveredCount(view));
    // Closes the gap that `TakeCard` left in the hand during the flight.
    m_hand->ResetAllPos();
    if (!IsCovered(card)) return;
    Trace::WriteInfo(" 加到蓋牌 ");
    m_covers->AddOwn(card);
}

}

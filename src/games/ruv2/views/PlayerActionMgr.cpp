/*
 * Shows plays, passes, the exchange and the end of a round as timed animations, and hides backs in
 * a seat's hand to match the cards it puts down. `Discard` prepares the exchange: it fills
 * `played` and `playedSpots`, which `ChangeCard` animates and `OnChangeCardEnd` finishes. `m_busy`
 * goes up when one of the longer animations starts and down in its last timer or callback, so a
 * change to an action's duration usually needs a change to its timer too. `FlyOutCard` leaves
 * `m_flownSeat` for `ShockCardEffect`, so it has to run first.
 */
#include "games/ruv2/views/PlayerActionMgr.h"

#include <algorithm>

#include "app/device/DeviceCross.h"
#include "engine/pictures/Particles.h"
#include "games/ruv2/views/ShowPlayerCard.h"
#include "games/ruv2/wire/PlayRecords.h"
#include "games/table/views/Sounds.h"

namespace Ruv2 {

using namespace engine;
using Table::CardNode;

namespace {

// clang-format off
/// Places are fractions of the screen; `towardsSeat` is in points.
constexpr struct {
    Vec2 rowBase, pass, fire, towardsSeat;
    // Seat 1 fills its row from the right: one card takes slot 4, two take 3 and 4, three take 2
    // to 4. Seat 3 starts at slot 0.
    int firstSlot[4];  // place of the first card in the seat's row, from 0 (left) to 4, by the number of cards
} kPlaces[kSeats] = {
    {{0.395f, 0.484f}, {0.489f, 0.406f}, {0.500f, 0.000f}, {0, -50}, {0, 2, 1, 1}},
    {{0.579f, 0.609f}, {0.880f, 0.550f}, {0.916f, 0.703f}, {50, 0},  {0, 4, 3, 2}},
    {{0.395f, 0.734f}, {0.489f, 0.735f}, {0.500f, 0.937f}, {0, 50},  {0, 2, 2, 1}},
    {{0.218f, 0.609f}, {0.100f, 0.550f}, {0.083f, 0.703f}, {-50, 0}, {0, 0, 0, 0}},
};

/// The places of one, two and five played cards. Three cards take the middle places of the five.
constexpr struct { Vec2 one, two[2], five[5]; } kFans[kSeats] = {
    {{0.493f, 0.381f}, {{0.484f, 0.381f}, {0.515f, 0.381f}},
     {{0.445f, 0.362f}, {0.472f, 0.375f}, {0.500f, 0.381f}, {0.527f, 0.375f}, {0.554f, 0.362f}}},
    {{0.770f, 0.468f}, {{0.755f, 0.468f}, {0.786f, 0.468f}},
     {{0.716f, 0.450f}, {0.743f, 0.462f}, {0.770f, 0.468f}, {0.797f, 0.462f}, {0.825f, 0.450f}}},
    {{0.493f, 0.640f}, {{0.484f, 0.640f}, {0.515f, 0.640f}},
     {{0.445f, 0.621f}, {0.472f, 0.634f}, {0.500f, 0.640f}, {0.527f, 0.634f}, {0.554f, 0.621f}}},
    {{0.229f, 0.468f}, {{0.213f, 0.468f}, {0.244f, 0.468f}},
     {{0.175f, 0.450f}, {0.202f, 0.462f}, {0.229f, 0.468f}, {0.256f, 0.462f}, {0.283f, 0.450f}}},
};

// The order matters: `FlyInCard` uses `homeRun` as index 0 or 1, and index 2 for `clubThree`.
constexpr struct { const char *title, *ground, *voice; float groundY, titleY; } kWins[] = {
    {"WinByNormal.png",    "WinByNormalBg.png",    "SoundWinByNormal.mp3",    0.500f, 0.468f},
    {"WinByHomerun.png",   "WinByHomerunBg.png",   "SoundWinByHomeRun.mp3",   0.562f, 0.437f},
    {"WinByClubThree.png", "WinByClubThreeBg.png", "SoundWinByClubThree.mp3", 0.500f, 0.437f},
};
// clang-format on

constexpr float kSlotStep = 0.052f;

// Signed distance from the centre of the row, in steps: -0.5 and 0.5 for two cards, -1, 0 and 1
// for three. `count` must be at least 1, as `count - 1` is unsigned.
float FromMiddle(std::size_t index, std::size_t count) { return static_cast<float>(index) - static_cast<float>(count - 1) / 2; }

/// Returns the position of a card in a seat's row of `count` cards.
Vec2 GetCardPosition(int seat, std::size_t index, std::size_t count) {
    const auto& places = kPlaces[seat];
    // Up to three cards use the table. Longer rows are centred on slot 2, so five cards take slots
    // 0 to 4 and four take 0.5 to 3.5.
    const float slot = count < std::size(places.firstSlot) ? places.firstSlot[count] + index : 2 + FromMiddle(index, count);
    return OnScreen(places.rowBase + Vec2{kSlotStep * slot, 0});
}

// The shift for a pair is added after `OnScreen`, so it is in points, not a fraction of the
// screen.
Vec2 GetExchangePosition(int seat, std::size_t index, std::size_t count) {
    return GetCardPosition(seat, index, count) + Vec2{count == 2 ? 13.f : 0, 0};
}

Action* GetShowDiscardAction(Vec2 target) {
    return Together({MoveTo(0.2f, target),
                     Sequence({EaseOut(ScaleTo(0.15f, 1.2f)), EaseOut(ScaleTo(0.2f, 1)), Delay(0.45f), EaseOut(ScaleTo(0.06f, 0.8f))})});
}

}

PlayerActionMgr::PlayerActionMgr() = default;
PlayerActionMgr::~PlayerActionMgr() = default;

bool PlayerActionMgr::Init() {
    if (!Layer::Init()) return false;
    for (int seat = 0; seat < kSeats; ++seat) {
        m_seats[seat].passSign = AddPicture(*this, GameFile("CardEffect/PassAction.png"), OnScreen(kPlaces[seat].pass));
        m_seats[seat].passSign->SetVisible(false);
    }
    // The text at 20 stays above the played cards, and the winning hand at 30 above both.
    AddChild(m_cardBack = ShowPlayerCard::Create(), 0);
    AddChild(m_cardText = ShowPlayerCard::Create(), 20);
    AddChild(m_fire = Particles::CreateSun(GameFile("fire.png")));
    AddChild(m_lastHand = Node::Create(), 30, "lastHand");
    // The fire stays off until `LaunchFire` restarts it.
    m_fire->Stop();
    return true;
}

// `at` throws if the seat doesn't exist. `takeFromEnd` is reset so that the first back taken from
// a new hand is the front one.
void PlayerActionMgr::AssignCards(int seat, Row backs) {
    m_seats.at(seat).held = std::move(backs);
    m_seats.at(seat).takeFromEnd = false;
}

void PlayerActionMgr::Clear(int seat) {
    if (!IsSeat(seat)) return;
    // `playedSpots` isn't emptied here, so it can be longer than `played` afterwards.
    for (const auto& card : std::exchange(m_seats[seat].played, {})) card->RemoveFromParent();
    m_seats[seat].passSign->SetVisible(false);
}

void PlayerActionMgr::Clear() {
    for (int seat = 0; seat < kSeats; ++seat) Clear(seat);
    m_lastHand->RemoveAllChildren();
}

// --- Plays

int PlayerActionMgr::Discard(int seat, const Cards& cards, PokerHandType type, bool exchange) {
    if (!IsSeat(seat)) return 0;
    Clear(seat);
    // An opponent's exchanged cards stay secret: the table gets `kMostExchanged` backs, however
    // many `cards` holds.
    const bool isHidden = exchange && seat != 0;
    const std::size_t count = isHidden ? kMostExchanged : cards.size();
    TakeBacks(m_seats[seat], count, exchange);
    for (std::size_t i = 0; i < count; ++i)
        AddChild(m_seats[seat].played.emplace_back(isHidden ? CardNode::CreateBack() : CardNode::Create(FaceOf(cards[i]))));
    DiscardEffect(seat, exchange);

    const bool hasTopCard = std::ranges::count(cards, Ruv2Card{SPADES, RANK_2}) > 0;
    m_cardBack->ShowBackImage(type, seat, hasTopCard);
    m_cardText->ShowText(type, seat, cards.size() > 1 && cards[0].rank == RANK_2, hasTopCard);
    return static_cast<int>(m_seats[seat].held.size());
}

// Takes cards from the two ends by turns, so that the others stay in the middle.
void PlayerActionMgr::TakeBacks(Seat& seat, std::size_t count, bool exchange) {
    // The copy lets an exchange hide backs without losing them: `held` still has them for
    // `OnChangeCardEnd` to show again. A normal play replaces `held` with the shortened copy.
    Row left = seat.held;
    for (; count > 0 && !left.empty(); --count) {
        // `exchange` returns the old flag and flips it. From A B C D E with the flag false, three
        // cards take A, E and B, which leaves C and D. The flag outlasts the call, so the next
        // play goes on at the other end.
        const auto back = std::exchange(seat.takeFromEnd, !seat.takeFromEnd) ? left.end() - 1 : left.begin();
        (*back)->SetVisible(false);
        left.erase(back);
    }
    if (!exchange) seat.held = std::move(left);
}

void PlayerActionMgr::DiscardEffect(int seat, bool exchange) {
    const auto& fan = kFans[seat];
    const Row& cards = m_seats[seat].played;
    const std::size_t count = cards.size();
    const bool isFan = count == 2 || count == 3 || count == 5;
    // Only an exchange fills this again. After a normal play it stays empty, so `ChangeCard`
    // doesn't move those cards.
    m_seats[seat].playedSpots.clear();
    for (std::size_t i = 0; i < count; ++i) {
        CardNode& card = *cards[i];
        const Vec2 slot = exchange ? GetExchangePosition(seat, i, count) : GetCardPosition(seat, i, count);
        card.SetScale(0.1f);
        card.SetPosition(slot + kPlaces[seat].towardsSeat);
        if (exchange) {
            const Vec2 spot = m_seats[seat].playedSpots.emplace_back(slot - Vec2{0, 5});
            card.RunAction(Together({MoveTo(0.2f, spot), EaseOut(ScaleTo(0.2f, seat == 0 ? 0.8f : 0.9f))}));
            continue;
        }
        const float out = isFan ? FromMiddle(i, count) : 0;
        // Three cards use an offset of (5 - 3) / 2 = 1, so they take places 1 to 3 of the five.
        const Vec2 target = !isFan ? fan.one : count == 2 ? fan.two[i] : fan.five[i + (5 - count) / 2];
        // Cards turn around their lower edge, which spreads them like a fan: five cards turn by
        // -15, -7.5, 0, 7.5 and 15 degrees.
        card.SetAnchor(ui::kBottom);
        card.SetRotation(out * (count == 2 ? 6 : 7.5f));
        // After 0.86 + 1 seconds the card sinks below z order 0, where newly played cards are
        // added.
        card.RunAction(Sequence({GetShowDiscardAction(OnScreen(target)), Delay(1), Call([](Node* played) { played->SetLocalZ(-1); })}));
    }
}

void PlayerActionMgr::Pass(int seat) {
    if (!IsSeat(seat)) return;
    Sprite& sign = *m_seats[seat].passSign;
    sign.SetVisible(true);
    // A sign that is still growing from an earlier pass would otherwise have two scalings at once.
    sign.StopAllActions();
    sign.SetScale(0.01f, 1);
    sign.RunAction(ElasticOut(ScaleTo(0.5f, 1)));
    Table::PlayCommonSound("SoundPass.mp3");
}

// --- The exchange

void PlayerActionMgr::ChangeCard(const Cards& received) {
    m_busy = true;
    for (const auto& card : m_seats[0].played) card->SetLocalZ(-10);
    for (const Seat& seat : m_seats) {
        // The sizes can differ after a normal play or after `Clear`, so only cards that have a
        // remembered spot move.
        for (std::size_t i = 0; i < std::min(seat.played.size(), seat.playedSpots.size()); ++i)
            seat.played[i]->RunAction(
                Sequence({Delay(0.3f), MoveTo(0.5f, OnScreen({0.489f, 0.593f})), Delay(0.5f), MoveTo(0.5f, seat.playedSpots[i])}));
    }
    // Fires after 0.3 + 0.5 + 0.5 seconds, just as the cards are about to leave the middle. The
    // list is captured by value because the caller's may be gone by then.
    Once("exchange", 1.3f, {this, [this, received] { OnChangeCard(received); }});
}

void PlayerActionMgr::OnChangeCard(const Cards& received) {
    // The received cards replace those the local player gave away. If nothing was received, the
    // given cards stay and travel back to their own spots.
    if (!received.empty()) Clear(0);
    for (std::size_t i = 0; i < received.size(); ++i) {
        CardNode* card = m_seats[0].played.emplace_back(CardNode::Create(FaceOf(received[i])));
        card->SetScale(0.8f);
        card->SetPosition(OnScreen({0.489f, 0.593f}));
        card->RunAction(MoveTo(0.5f, GetExchangePosition(0, i, received.size())));
        AddChild(card, -10);
    }
    // Without received cards, 0.5 seconds is just the rest of the way back. New cards need the
    // same time to arrive and then rest for another 0.5.
    Once("exchanged", received.empty() ? 0.5f : 1, {this, &PlayerActionMgr::OnChangeCardEnd});
}

void PlayerActionMgr::OnChangeCardEnd() {
    for (const Seat& seat : m_seats) {
        for (const auto& back : seat.held) back->SetVisible(true);
    }
    m_busy = false;
}

// --- The end of a round

void PlayerActionMgr::LaunchFire(Vec2 from, Vec2 to) {
    // The fire is placed before it restarts, so no sparks appear at its previous position. The
    // whole flight takes 0.5 + 0.15 seconds.
    m_fire->RunAction(Sequence({Delay(0.5f), Table::Sound(Table::CommonSound("SoundFlyCard.mp3")), Place(from),
                                Call({m_fire.Get(), &Particles::Restart}), MoveTo(0.15f, to)}));
}

void PlayerActionMgr::OnEffectEnd() {
    m_busy = false;
    m_fire->Stop();
}

void PlayerActionMgr::FlyOutCard(int seat) {
    // Stored before the checks, so `ShockCardEffect` skips this seat even if it has no cards to
    // fly out.
    m_flownSeat = seat;
    if (!IsSeat(seat) || m_seats[seat].held.empty()) return;
    m_busy = true;
    // The backs become thin streaks: seat 2's grow along y, the others' along x.
    const auto stretch = [seat](float length) { return seat == 2 ? ScaleTo(0.1f, 0.1f, length) : ScaleTo(0.1f, length, 0.1f); };
    for (const auto& back : m_seats[seat].held) {
        back->RunAction(Sequence(
            {Delay(0.5f), Together({FadeTo(0.1f, 100), MoveBy(0.1f, {0, 200}), stretch(1)}), Together({FadeOut(0.1f), stretch(5)})}));
    }
    LaunchFire(OnScreen(kPlaces[seat].fire), {m_seats[seat].held.front()->Position().x, 1000});
    // Matches the backs, which need 0.5 + 0.1 + 0.1 seconds.
    Once("effect", 0.7f, {this, &PlayerActionMgr::OnEffectEnd});
}

void PlayerActionMgr::ShockCardEffect() {
    m_busy = true;
    for (int seat = 1; seat < kSeats; ++seat) {
        if (seat == m_flownSeat) continue;
        for (const auto& back : m_seats[seat].held) AddShockCard(*back);
    }
    PlayShockEffect({this, &PlayerActionMgr::OnEffectEnd});
    PvMobile::PlaySound(Table::kStampSound);
}

void PlayerActionMgr::FlyInCard(const Cards& cards, bool clubThree, bool homeRun) {
    m_lastHand->RemoveAllChildren();
    if (cards.empty()) return;
    m_busy = true;
    // The moment the cards have settled: 0.5 delay, 0.25 for the spin, which outlasts the move,
    // and 0.12 to grow to full size. The background and the title start then, and everything fades
    // together after another 1.1 seconds.
    constexpr float kLanded = 0.87f;  // seconds
    // `clubThree` wins over `homeRun` if both are set.
    const auto& win = kWins[clubThree ? 2 : homeRun];

    Sprite* ground = AddPicture(*m_lastHand, GameFile("LastHand/") + win.ground, OnScreen({0.5f, win.groundY}));
    ground->SetOpacity(0);
    ground->RunAction(Sequence({Delay(kLanded), FadeIn(0.5f), Delay(0.6f), FadeOut(0.2f)}));
    for (std::size_t i = 0; i < cards.size(); ++i) {
        // Moves a pair right by 0.035 - 0.026 = 0.009 of the width, to 0.483 and 0.535.
        const float pairShift = cards.size() == 2 ? 0.035f - kSlotStep / 2 : 0;
        const Vec2 target = OnScreen({0.5f + kSlotStep * FromMiddle(i, cards.size()) + pairShift, 0.615f});
        CardNode* card = CardNode::Create(FaceOf(cards[i]));
        card->SetScale(3);
        card->SetPosition(OnScreen({0.5f, 1.406f}));
        card->SetVisible(false);
        card->RunAction(Sequence({Delay(0.5f), ShowNode(), Together({MoveTo(0.15f, target), ScaleTo(0.15f, 0.5f), RotateBy(0.25f, -1080)}),
                                  ScaleTo(0.12f, 1), Delay(1.1f), FadeOut(0.2f)}));
        m_lastHand->AddChild(card);
    }
    Sprite* title = AddPicture(*m_lastHand, GameFile("LastHand/") + win.title, OnScreen({0.5f, win.titleY}));
    title->SetScale(2.5f);
    title->SetVisible(false);
    title->RunAction(Sequence({Delay(kLanded), ShowNode(), Table::Sound(std::string("CommonResource/Speech/") + win.voice),
                               BounceOut(ScaleTo(0.5f, 1)), Delay(0.6f), FadeOut(0.2f)}));
    LaunchFire(OnScreen({0.5f, 1.5f}), OnScreen(ui::kCentre));
    // The burst comes just before the cards reach their places at 0.65 seconds. `m_busy` also ends
    // here, while the cards and the title are still being animated.
    Once("effect", 0.62f, {this, &PlayerActionMgr::OnFlyInCardEnd});
}

void PlayerActionMgr::OnFlyInCardEnd() {
    OnEffectEnd();
    Particles* burst = Particles::CreateExplosion(GameFile("fire.png"));
    Particles::Settings& settings = burst->Set();
    settings.life = {0.15f};
    settings.startSize.value = 15;
    settings.endSize.value = 5;
    settings.speed = {350, 300};
    std::ranges::copy(std::array{1.f, 0.f, 0.f, 0.5f}, settings.startColour);
    std::ranges::copy(std::array{1.f, 1.f, 1.f, 0.f}, settings.endColour);
    for (float* variance : {settings.startColourVariance, settings.endColourVariance})
        std::ranges::copy(std::array{1.f, 1.f, 1.f, 0.5f}, variance);
    burst->SetPosition(OnScreen({0.52f, 0.562f}));
    burst->SetScale(PvMobile::DeviceCross::Instance()->CheckDeviceIsPad() ? 2 : 1);
    // The burst removes itself. The faded cards and pictures stay in `m_lastHand` until `Clear` or
    // the next `FlyInCard`.
    burst->SetRemovedWhenFinished(true);
    m_lastHand->AddChild(burst);
}

}

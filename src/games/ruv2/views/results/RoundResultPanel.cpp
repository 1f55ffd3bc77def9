/*
 * Presents one round's result as a row per player, revealed in stages: cards, signets, then the
 * winner and bankrupt marks. `RoundResultPanel::ShowResult` creates the rows and works out one
 * shared timeline, and passes each `ResultData` the delay at which its next stage starts. Nothing
 * waits for a stage to finish, so the delays must cover the durations used inside the rows.
 * `SetData` has to run before a row's other stages, since it builds the ground they draw on.
 */
#include "games/ruv2/views/results/RoundResultPanel.h"

#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/pictures/Progress.h"
#include "engine/tree/Layer.h"
#include "games/ruv2/views/Assets.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace Ruv2 {

using namespace engine;

namespace {

constexpr Table::ResultRowLook kRowLook{.head = {0.09f, 0.6f}, .name = {0.09f, 0.095f}, .nameAnchor = ui::kCentre};
// Indexed by `Ruv2Signet`, so the order must follow that enum.
constexpr const char* kSignets[SIGNET_COUNT] = {"SIGNET_NINE_UP.png", "SIGNET_RUV2.png", "SIGNET_THIRTEEN_UP.png",
                                                "SIGNET_END_DISCARD_THREE.png", "SIGNET_HOMERUN.png"};
constexpr float kFirstCard = 0.3f, kNextCard = 0.05f, kNextSignet = 0.65f, kLastStamps = 0.15f;  // seconds

void OnSoundStamp() { PvMobile::PlaySound(Table::kStampSound); }

}

// --- ResultData

Vec2 ResultData::At(Vec2 fractions) { return PvMobile::DisplayFix::Percent(&Ground(), fractions); }

void ResultData::SetData(const RoundResultUserInfo& user, bool isOwn) {
    Build(kRowLook, isOwn, isOwn, Velkor::NarrowString(user.nickname), user.resultValue2);
    Table::WriteNickname(*Ground().FindOf<Label>("nickname"), user.nickname, 9);
    for (const Ruv2Card card : user.cards) {
        // The number of cards already added gives both place and time. The fifth card has i = 4,
        // so it sits at x = 0.42 and turns over at 0.5 s.
        const auto i = static_cast<float>(m_cards.size());
        Node* picture = m_cards.emplace_back(AddPicture(Ground(), FaceOf(card).SmallPicture(), At({0.2f + 0.055f * i, 0.65f})));
        // Invisible until its delay has passed; the cards would otherwise all be seen at once.
        picture->SetOpacity(0);
        picture->RunAction(Sequence({Delay(kFirstCard + kNextCard * i), Together({Turn(kNextCard, 180, 180), FadeIn(kNextCard)})}));
    }
}

void ResultData::ShowSignets(Ruv2Signet signet, const MagnificationInfo& info, float delay) {
    // Slots count the signets this row has earned, not their kind, so a row has no gaps: x is
    // 0.28, then 0.48, then 0.68. The z order falls from 10, which keeps an earlier stamp in front
    // of a later one.
    const int slot = m_signetCount++;
    Sprite* stamp = AddPicture(Ground(), GameFile("Result/signet/") + kSignets[signet], At({0.28f + 0.2f * slot, 0.2f}), 10 - slot);
    stamp->SetScale(4);
    stamp->SetPassesOpacity(true);
    // The multiplier badge is added only while `magnificationOff` is 0.
    if (info.magnificationOff == 0) {
        ui::View badge;
        badge.Build(*stamp, {GameFile("Result/signet/"),
                             {
                                 {"badge", ui::Picture, "SIGNET_MAGNIFICATION.png", "", ui::kRightTop},
                                 {"times", ui::Text, "", "badge", {0.7f, 0.5f}, {.size = 30, .colour = {255, 136, 56}}},
                             }});
        badge.Write("times", std::to_string(info.magnification));
        // Needed on the badge as well as on the stamp, so that the opacity reaches the number
        // inside the badge.
        badge.Node("badge").SetPassesOpacity(true);
    }
    Table::StampIn(*stamp, delay, [] { OnSoundStamp(); });
}

void ResultData::ShowWinner(float delay) {
    constexpr float kWipe = 0.25f;
    Progress* banner = Progress::Create(Sprite::Create(GameFile("Result/winner.png")));
    banner->SetPosition(At({0.5f, 0.7f}));
    banner->RunAction(Sequence({Delay(delay), Table::Sound("CommonResource/Sound/SoundWinner.mp3"), ProgressTo(kWipe, 100)}));
    Ground().AddChild(banner, 0, "winner");
    // The stars wait until the banner has been wiped in fully.
    ShowStars(delay + kWipe);
}

void ResultData::ShowBankrupt(float delay) {
    // The callback belongs to the bankrupt animation, so the cards turn grey along with the
    // stamp's sound.
    ShowBankruptAct(delay, {this, [this] {
                                for (const auto& card : m_cards) card->SetColour({180, 180, 180});
                                OnSoundStamp();
                            }});
}

// --- RoundResultPanel

void RoundResultPanel::ShowResult(const std::array<int, kSeats>& seats, std::uint32_t ownAccountId, const RoundResultInfo& result,
                                  const MagnificationInfo& info) {
    Velkor::Trace::WriteInfo("RoundResultPanel::ShowResult");
    m_isShowing = true;
    AddChild(ColourLayer::Create({0, 0, 0, 180}));
    // Holds just the rows created in this call. The user pointers refer into `result` and are not
    // kept after it returns.
    std::vector<std::pair<ResultData*, const RoundResultUserInfo*>> rows;
    float delay = kFirstCard;
    for (int i = 0; i < kSeats; ++i) {
        const RoundResultUserInfo& user = result.users[i];
        // `seats[i]` is the row for user i. A negative value means no row, and a row that exists
        // already is left as it is. Rows 0, 1 and 2 sit at heights 0.755, 0.505 and 0.255.
        if (seats[i] < 0 || m_rows[seats[i]]) continue;
        ResultData* row = m_rows[seats[i]] = ResultData::Create();
        row->SetPosition(OnScreen({0.5f, 0.755f - 0.25f * seats[i]}));
        row->SetData(user, user.accountId == ownAccountId);
        AddChild(row, 0, "resultRow" + std::to_string(seats[i]));
        rows.emplace_back(row, &user);
        // The longest hand sets the time. With 13 cards the last one starts at 0.9 s and takes
        // 0.05 s, so the signets can begin at 0.95 s.
        delay = std::max(delay, kFirstCard + kNextCard * user.cards.size());
    }

    // Each kind of signet appears in all rows at the same time.
    for (int signet = 0; signet < SIGNET_COUNT; ++signet) {
        bool isShown = false;
        for (const auto& [row, user] : rows) {
            if (!EarnsSignet(Ruv2Signet(signet), user->cards, result.signetFlag2, result.signetFlag1)) continue;
            row->ShowSignets(Ruv2Signet(signet), info, delay);
            isShown = true;
        }
        // A kind that nobody earned takes no time. After 13 cards and two earned kinds, the stamps
        // come at 0.95 and 1.6 s, and the final marks at 2.4 s.
        if (isShown) delay += kNextSignet;
    }
    for (const auto& [row, user] : rows) {
        if (user->accountId == result.winnerAccountId) row->ShowWinner(delay + kLastStamps);
        if (user->money == 0) row->ShowBankrupt(delay + kLastStamps);
    }
}

std::vector<Vec2> RoundResultPanel::GetAvatarPosition() const {
    std::vector<Vec2> places;
    // A missing row still adds an entry, (0, 0), so that an index in the list remains the row's
    // number.
    for (const auto& row : m_rows) places.push_back(row ? row->GetAvatarPosition() : Vec2());
    return places;
}

}

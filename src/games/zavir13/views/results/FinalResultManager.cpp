/*
 * Shows the ranking at the end of a game and collects one answer, to play on or to leave.
 * `Initialize` has to come first: it builds the view, the empty rows and the countdown, after
 * which `SetData` or `SetForceFinishData` fills the rows and records the avatar places. Buttons,
 * countdown and message box all lead to `ContinueSelected` or `LeaveSelected`, where
 * `m_choiceMade` lets just the first answer through to `Choose` and `m_onChosen`.
 */
#include "games/zavir13/views/results/FinalResultManager.h"

#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/widgets/LookItem.h"
#include "games/zavir13/rules/Showdown.h"
#include "games/zavir13/stage/PlayerManager.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/results/FinalResultData.h"
#include "ui/effects/CountDownBar.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace Zavir13 {

using namespace engine;
using Table::kSeats;
namespace Trace = Velkor::Trace;

namespace {

const std::string kFolder = "CommonResource/CommonGameUI/Result/";
constexpr ui::Look kCaption = Bold(35, {185, 176, 220}, ui::kBlack);
// The coin and the words both start at this point, and `AddTotalCaption` then moves them apart
// around it.
constexpr Vec2 kTotalCaptionPlace{0.65f, 0.81f};

// clang-format off
const ui::Rows kRows{kFolder, {
    {"finalGround",  ui::Picture,  "/CommonResource/Lobby/LobbyBg.png",    "", ui::kCentre},
    {"finalTitle",   ui::Picture,  "FinalResult_Title.png",                "", {0.500f, 0.99f},    {.anchor = ui::kTop}},
    {"nameCaption",  ui::Text,     "暱稱",                                 "", {0.300f, 0.81f},    kCaption},
    {"totalCaption", ui::Text,     "本場結算",                             "", kTotalCaptionPlace, kCaption},
    {"totalCoin",    ui::Picture,  "AwardIcoin.png",                       "", kTotalCaptionPlace, {.scale = 0.6f}},
    {"continue",     ui::MenuItem, "result_btn_continue_{dark,light}.png", "", {0.625f, 0.01f},    {.anchor = ui::kBottom}},
    {"leaveGame",    ui::MenuItem, "result_btn_leave_{dark,light}.png",    "", {0.375f, 0.01f},    {.anchor = ui::kBottom}},
}};
// clang-format on

}

FinalResultManager* FinalResultManager::Create(Callback<void()> onChosen) {
    auto* manager = Make<FinalResultManager>();
    manager->m_onChosen = std::move(onChosen);
    return manager;
}

FinalResultManager::FinalResultManager() { Trace::WriteInfo("FinalResultManager::FinalResultManager"); }
FinalResultManager::~FinalResultManager() { Trace::WriteInfo("FinalResultManager::~FinalResultManager"); }

void FinalResultManager::Initialize(const Offer& offer) {
    Clear();
    m_offer = offer;
    // Must follow `Clear`, which sets `m_choiceMade` to true and would block both buttons.
    m_choiceMade = m_continue = false;
    m_avatarPlaces.assign(kSeats, {});
    m_view.Build(*this, kRows);
    m_view.OnClick("continue", {this, &FinalResultManager::ContinueSelected});
    m_view.OnClick("leaveGame", {this, &FinalResultManager::LeaveSelected});
    AddTotalCaption();
    for (int row = 0; row < kSeats; ++row) {
        m_rows[row] = FinalResultData::Create();
        // Rows are 1.5 row heights apart: with a height of 100, the second is 150 points below the
        // first and the third 300.
        m_rows[row]->SetPosition(DisplayFix::Percent({0.5f, 0.72f}) - m_rows[row]->ContentSize().At(0, 1.5f * row));
        AddChild(m_rows[row], 0, "finalRow" + std::to_string(row));
    }
    m_countdown = PvMobile::CountDownBar::Create();
    AddChild(m_countdown);
    // Uses the view and `m_countdown`, so both must exist by now.
    SetContinueBtn();
}

// Centres the coin and the words as a group.
void FinalResultManager::AddTotalCaption() {
    Node &words = m_view.Node("totalCaption"), &coin = m_view.Node("totalCoin");
    const float middle = DisplayFix::Percent(kTotalCaptionPlace).x;
    // With widths of 140 and 60, `half` is 105: the group spans 210 points, which leaves a gap of
    // 10 between coin and words. `BoundingBox` takes the coin's scale of 0.6 into account.
    const float half = 1.05f * (words.BoundingBox().size.width + coin.BoundingBox().size.width) / 2;
    coin.SetAnchor(ui::kLeft);
    coin.SetX(middle - half);
    words.SetAnchor(ui::kRight);
    words.SetX(middle + half);
}

void FinalResultManager::SetContinueBtn() {
    if (!m_offer.mayContinue) OnlyLeaveBtn();
    m_countdown->Start(0, m_offer.mayContinue ? 20 : 10, {0.85f, 0.15f}, {this, &FinalResultManager::OnResultTimeup}, false);
}

void FinalResultManager::OnlyLeaveBtn() {
    m_view.Hide("continue");
    m_view.Node("leaveGame").SetPosition(DisplayFix::Percent({0.5f, 0.01f}));
}

void FinalResultManager::SetData(const PlayerManager& players, const taPK13_GAME_FINISH& finish) {
    Trace::WriteInfo("FinalResultManager::SetData");
    for (int rank = 0; rank < kSeats; ++rank) {
        const Table::PlayerId id = finish.ids[rank];
        // `ids`, `points`, `money` and `rank` belong together by index. The row is the player's
        // seat, and `FillRow` drops the entry if that is not a valid one.
        FillRow(players.SeatOf(id), players, id, rank, finish.points[rank], GetContinueState(id, finish.money[rank], finish.continueCode));
    }
}

void FinalResultManager::SetForceFinishData(const PlayerManager& players, const taPK13_GAME_FORCE_FINISH& finish) {
    Trace::WriteInfo("FinalResultManager::SetForceFinishData");
    for (int rank = 0, others = 0; rank < kSeats; ++rank) {
        const Table::PlayerId id = finish.ids[rank];
        // Rows don't depend on seats here, so a player who has none still gets a row. If the local
        // player comes second, the first player gets row 1, the local player `kOwnSeat` and the
        // third player row 2.
        FillRow(players.IsSelf(id) ? kOwnSeat : ++others, players, id, rank, finish.points[rank], Table::CONTINUE_NO_COINS);
    }
}

void FinalResultManager::FillRow(int row, const PlayerManager& players, Table::PlayerId id, int rank, std::int32_t total,
                                 Table::ContinueCode state) {
    if (!Table::IsSeat(row)) return;
    m_rows[row]->SetData({players.GetLengthedNicknameById(id), players.IsSelf(id), players.GetGendaerById(id), rank, total, state});
    // Stored by seat and not by row, because `SetForceFinishData` can put a player into a row that
    // differs from the seat.
    if (const int seat = players.SeatOf(id); seat != PlayerManager::kNoSeat) m_avatarPlaces[seat] = m_rows[row]->GetAvatarPosition();
}

/// The returned code is only used for the trace. `CONTINUE_AUTO_ASSIGNED` stands for all other cases, even if the server doesn't assign the
/// tables.
Table::ContinueCode FinalResultManager::GetContinueState(Table::PlayerId id, std::int32_t money, std::uint8_t continueCode) const {
    // The order of the tests matters: a missing player counts as disconnected whatever the money
    // says, and without money `continueCode` is not looked at.
    if (!Table::IsPlayer(id)) return Table::CONTINUE_DISCONNECTED;
    if (money <= 0) return Table::CONTINUE_NO_COINS;
    return m_offer.serverAssignsTables && continueCode == Table::CONTINUE_POSSIBLE ? Table::CONTINUE_POSSIBLE
                                                                                   : Table::CONTINUE_AUTO_ASSIGNED;
}

void FinalResultManager::ContinueSelected() {
    // The message box of `OnResultTimeup` can be open while the buttons still work, so a second
    // answer may arrive.
    if (m_choiceMade) return;
    Trace::WriteInfo("FinalResultManager::ContinueSelected");
    PvMobile::LoadingView::Instance()->AlphaLoading();
    Choose(true);
}

void FinalResultManager::LeaveSelected() {
    if (m_choiceMade) return;
    Trace::WriteInfo("FinalResultManager::LeaveSelected");
    Choose(false);
}

void FinalResultManager::Choose(bool continues) {
    PlayClick();
    m_choiceMade = true;
    m_continue = continues;
    m_view.MenuItem("continue").SetEnabled(false);
    m_view.MenuItem("leaveGame").SetEnabled(false);
    m_countdown->Stop();
    // Comes last, with `m_continue` already set, because the listener may read `Continues` or call
    // `Clear`, which drops the view and the countdown used above.
    m_onChosen();
}

void FinalResultManager::OnResultTimeup() {
    // If the player may not continue, or the base score or the number of rounds is 0, the end of
    // the time counts as leaving. Otherwise it decides nothing by itself and asks.
    if (!m_offer.mayContinue || m_offer.baseScore == 0 || m_offer.rounds == 0) return LeaveSelected();
    const std::string question = Velkor::Sprintf("墩值 : %d, %d 局\n%s", m_offer.baseScore, m_offer.rounds, "是否進行下一局？");
    PvMobile::AskPlayer(question, {this, &FinalResultManager::ContinueSelected}, {this, &FinalResultManager::LeaveSelected});
}

void FinalResultManager::Clear() {
    Trace::WriteInfo("FinalResultManager::Clear");
    RemoveAllChildren();
    m_view = {};
    // `m_rows` and `m_countdown` hold strong references, so removing the children alone would not
    // release them. `m_avatarPlaces` stays until the next `Initialize`.
    m_rows = {};
    m_countdown = nullptr;
    m_choiceMade = true;  // ignore the answer to a message box that is still open
}

}

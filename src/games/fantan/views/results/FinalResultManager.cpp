/*
 * Fills the sheet of the final result and keeps the player's choice. Both kinds of finish record
 * go through Fill, which adds the lines in the server's order but stores the avatar places by
 * view. The first tap on a button fixes the choice, and the owner reads it with GetReJoin once
 * onTap is called.
 */
#include "games/fantan/views/results/FinalResultManager.h"

#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/fantan/stage/PlayerManager.h"
#include "games/fantan/views/Assets.h"

namespace Fantan {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

/// For the trace only.
int GetContinueState(Table::PlayerId id, std::int32_t money, int status) {
    constexpr Table::PlayerId kLastDropped = 99;
    Log(Velkor::Sprintf("FinalResultManager::GetContinueState status[%d]", status));
    // The order of the tests decides: a dropped player without money is reported as disconnected.
    // Ids up to 99 count as dropped.
    if (id <= kLastDropped) return Table::CONTINUE_DISCONNECTED;
    if (money <= 0) return Table::CONTINUE_NO_COINS;
    return status <= Table::CONTINUE_AUTO_ASSIGNED ? status : -1;
}

}

FinalResultManager* FinalResultManager::Create(bool mayContinue, Callback<void()> onTap) {
    auto* panel = Make<FinalResultManager>();
    panel->m_onTap = std::move(onTap);
    panel->Initialize(mayContinue);
    return panel;
}

FinalResultManager::~FinalResultManager() {
    Trace::WriteInfo("FinalResultManager::~FinalResultManager");
    Trace::WriteInfo("FinalResultManager::Clear");
}

void FinalResultManager::Initialize(bool mayContinue) {
    Trace::WriteInfo("FinalResultManager::Initialize");
    // Every place starts as (0, 0), which stands for a player without a line.
    m_avatarPoints.resize(kSeats);
    m_sheet.Build(*this, {.titleParent = "page", .titleY = 0.92f}, mayContinue, {this, &FinalResultManager::ContinueSelected},
                  {this, &FinalResultManager::LeaveSelected});
}

// --- The lines

void FinalResultManager::SetData(const PlayerManager& players, const taFT_GAME_FINISH& finish) {
    // The shared fields are packed into the smaller record by position, so this order must match
    // its members. Only the continue state needs the full record, and the lambda reads it there.
    Fill(players, {finish.ids, finish.scores, finish.points},
         [&](int line) { return GetContinueState(finish.ids[line], finish.money[line], finish.continueCode); });
}

void FinalResultManager::SetForceFinishData(const PlayerManager& players, const taFT_GAME_FORCE_FINISH& finish) {
    Trace::WriteInfo("FinalResultManager::SetForceFinishData");
    Fill(players, finish, [](int) { return Table::CONTINUE_DISCONNECTED; });
}

// Needs no player list: the line number also serves as the view.
void FinalResultManager::SetFakeData() {
    for (int line = 0; line < kSeats; ++line)
        m_avatarPoints[line] = AddLine(line, {.nickname = "QQQQ", .isSelf = line == 0, .total = 50, .experience = 44}).GetAvatarPos();
}

void FinalResultManager::Fill(const PlayerManager& players, const taFT_GAME_FORCE_FINISH& lines,
                              const std::function<int(int line)>& continueState) {
    // The music depends on whether the local player is the first in the record.
    PlayResultMusic(players.IsSelf(lines.ids[0]));
    for (int line = 0; line < kSeats; ++line) {
        const Table::PlayerId id = lines.ids[line];
        // The record's points become the total and its scores the experience.
        FinalResultData& data = AddLine(line, {players.GetLengthedNicknameById(id), players.IsSelf(id), players.GetGendaerById(id), line,
                                               lines.points[line], lines.scores[line], continueState(line)});
        // A player who has no seat still gets a line, but no avatar place, since kNoSeat is not a
        // valid index.
        if (const int view = players.GetView(id); view != PlayerManager::kNoSeat) m_avatarPoints[view] = data.GetAvatarPos();
    }
}

FinalResultData& FinalResultManager::AddLine(int line, const FinalResultData::Figures& figures) {
    FinalResultData* data = FinalResultData::Create();
    data->SetData(figures, m_sheet.Page().ContentSize());
    m_sheet.AddLine(*data, kSeats - 1 - line);
    return *data;
}

// --- The choice

void FinalResultManager::Select(bool continues) {
    // Later taps leave m_reJoin alone. It is set before m_onTap runs, so the callback already sees
    // the decision.
    if (!std::exchange(m_selected, true)) {
        PlayClick();
        if (!continues) Trace::WriteInfo("FinalResultManager::XSelected");
        m_reJoin = continues;
    }
    m_onTap();
}

}

/*
 * Handles roulette commands on the thread on which they arrive. OnCommand finds the handler in
 * kCommands; Store puts new content into m_data, and Tell reports which part has changed. Since
 * other threads may read the data or replace the listener meanwhile, m_mutex guards both, but it
 * isn't held while the listener runs.
 */
#include "models/table/RouletteModel.h"

#include "core/trace/Trace.h"

namespace Pv2 {

// The template arguments choose the member to fill and the change to report, so one function
// serves five table entries and OnResult.
template <class Wire, auto member, RouletteModel::Change change>
void RouletteModel::Store(const Wire& value) {
    {
        // The inner block ends this lock before Tell, which locks the same non-recursive mutex and
        // would otherwise deadlock.
        std::lock_guard lock(m_mutex);
        m_data.*member = value;
    }
    Tell(change);
}

// clang-format off
const CommandTable<RouletteModel> RouletteModel::kCommands = {
    {RouletteCode::Info,      &RouletteModel::Store<ClientRoulettePlayerInfo, &Data::player, Change::Info>},
    {RouletteCode::Plate,     &RouletteModel::Store<RouletteBeginInfo, &Data::plate, Change::Plate>},
    {RouletteCode::Result,    &RouletteModel::OnResult},
    {RouletteCode::Leave,     &RouletteModel::ResetData},
    {RouletteCode::NextRound, &RouletteModel::Store<std::uint32_t, &Data::roundValue, Change::NextRound>},
    {RouletteCode::Double,    &RouletteModel::Store<std::uint16_t, &Data::doubleValue, Change::Doubled>},
    {RouletteCode::Coins,     &RouletteModel::Store<std::uint16_t, &Data::coinValue, Change::Coins>},
    {RouletteCode::Notice,    &RouletteModel::OnNotice},
};
// clang-format on

RouletteModel::RouletteModel(IUserClient*, IGameClient* gameClient) : m_channel(PassType::Roulette, 1, gameClient) {}

void RouletteModel::SetListener(std::weak_ptr<RouletteModelCallbacks> listener) {
    std::lock_guard lock(m_mutex);
    m_listener = std::move(listener);
}

RouletteModel::Data RouletteModel::GetData() const {
    std::lock_guard lock(m_mutex);
    return m_data;
}

bool RouletteModel::IsRouletteScoreValid() const {
    std::lock_guard lock(m_mutex);
    return m_data.player.value1 && m_data.player.value2 && m_data.player.value3;
}

void RouletteModel::ResetData() {
    std::lock_guard lock(m_mutex);
    // The player, plate, result and roundValue stay as they are, and no change is reported.
    m_data.doubleValue = m_data.coinValue = 0;
}

void RouletteModel::OnCommand(const Command& command) {
    if (kCommands.TryDispatch(*this, command.Type(), command.Content())) return;
    Velkor::Trace::Report("WARNING", "OnCommand", "Unknown Roulette Command Type ").Info(" Command Type : %u", command.Type());
}

void RouletteModel::OnResult(std::uint32_t first, std::uint32_t second) {
    Store<decltype(Data::result), &Data::result, Change::Result>({first, second});
}

void RouletteModel::Tell(Change change) {
    std::unique_lock lock(m_mutex);
    // The shared pointer keeps the listener alive during the call, even if its owner lets go of
    // it. Unlocking before the call lets the callback use GetData or SetListener.
    const auto listener = m_listener.lock();
    lock.unlock();
    if (listener) listener->OnRouletteChange(change);
}

}

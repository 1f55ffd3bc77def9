/*
 * Keeps the client's copy of the slot machine's data and passes news to the listener.
 * `ProcessCommand` takes commands from the queue, and `kCommands` leads each to its handler;
 * handlers that keep data store it before they tell the listener. Settings from an older server
 * turn on `m_legacy`, which decides which pair of money commands is reported. The rankings are a
 * model of their own, which sends its commands through this one and gets the answers from
 * `OnRanking`.
 */
#include "models/chance/PokerSlotModel.h"

#include "models/base/Lookup.h"

namespace Pv2 {
namespace {

// Values that older servers don't send. The pay table has the win in percent of the bet, for two and for three equal symbols. Its rows are
// the symbols 2 to 8.
constexpr std::uint32_t kOldPayTable[][2] = {{500, 2500}, {300, 1500}, {150, 750}, {90, 450}, {60, 300}, {40, 200}, {20, 100}};
constexpr std::uint32_t kOldBigBox = 20000, kOldSmallBox = 4000;

// The old commands bring only two values, so the mode stays `None` and the other fields are fixed.
PokerSlotMoneyChange OldChange(std::uint32_t value1, std::uint32_t value2) { return {PokerSlotMode::None, 6, value1, value2, 1}; }

}

// clang-format off
const CommandTable<PokerSlotModel> PokerSlotModel::kCommands = {
    {SlotCode::BetResult,     &PokerSlotModel::OnBetResult},
    {SlotCode::Prize,         &PokerSlotModel::OnPrize},
    {SlotCode::JackPot,       &PokerSlotModel::OnJackPot},
    {SlotCode::Box,           &PokerSlotModel::OnBox},
    {SlotCode::OldSettings,   &PokerSlotModel::CheckOldVersion},
    {SlotCode::OldDecrease,   &PokerSlotModel::OnOldDecrease},
    {SlotCode::OldIncrease,   &PokerSlotModel::OnOldIncrease},
    {SlotCode::JackPots,      &PokerSlotModel::OnJackPots},
    {SlotCode::Running,       &PokerSlotModel::OnRunning},
    {SlotCode::JackPotFlags,  &PokerSlotModel::OnJackPotFlags},
    {SlotCode::Decrease,      &PokerSlotModel::OnDecrease},
    {SlotCode::Increase,      &PokerSlotModel::OnIncrease},
    {SlotCode::Settings,      &PokerSlotModel::OnSettings},
    {SlotCode::PayTable,      &PokerSlotModel::OnPayTable},
    {SlotCode::JackPotNotice, &PokerSlotModel::OnJackPotNotice},
    {SlotCode::Ranking,       &PokerSlotModel::OnRanking},
};
// clang-format on

PokerSlotModel::PokerSlotModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceModelHost* host)
    : PokerServiceModel(std::move(serviceClient), PokerServiceType::Slot, host) {}

void PokerSlotModel::Start() {
    RequestPokerSlot();
    // Each start replaces the rankings. From then on `GetSlotRankingModel` looks in the new ones,
    // not in those that a screen may still hold.
    m_rankings = std::make_shared<RankingMultipleModel>();
    // A screen may hold the rankings longer than this model lives.
    m_rankings->SetRankingCmdSender([self = weak_from_this()](const Command& command) {
        if (const auto model = self.lock()) static_cast<PokerSlotModel&>(*model).SendSlotRankingCommand(command);
    });
    m_rankings->SetCallBackDelegate(this);
    RequestSlotRank();
}

void PokerSlotModel::ProcessCommand() { ProcessNext(kCommands); }

void PokerSlotModel::RequestPokerSlot() {
    // This check covers both requests. If the service is away, `NoteQuestion` isn't reached
    // either, so the attempt doesn't count as a request.
    if (!SendWhileAvailable(Command(SlotCode::AskRunning), " RequestPokerSlot m_serviceClient not Running %d")) return;
    SendCommand(Command(SlotCode::AskSettings));
    NoteQuestion();
}

void PokerSlotModel::PlayerBet(PokerSlotMode mode) {
    const auto* const setting = FindBy(m_settings, &PokerSlotNewSetting::mode, mode);
    // The amount comes from the setting of the mode, not from the caller. If the machine isn't
    // running or the mode has no setting, nothing is sent.
    if (m_running && setting) SendCommand(Command(SlotCode::Bet, PokerSlotPlayerBetData{mode, setting->bet}));
}

// The result points into `m_settings`, so a bet changed through it is the one that `PlayerBet`
// sends for this mode. Null if the current mode has no setting.
PokerSlotNewSetting* PokerSlotModel::GetPokerSlotSetting() { return FindBy(m_settings, &PokerSlotNewSetting::mode, m_currentMode); }

PokerSlotPrizeSetting PokerSlotModel::GetPokerSlotPrizeSetting(PokerSlotMode mode) const {
    const auto* const table = FindBy(m_payTables, &PokerSlotPrizeSetting::mode, mode);
    return table ? *table : PokerSlotPrizeSetting();
}

std::uint32_t PokerSlotModel::GetSlotJPAmount(PokerSlotMode mode) const {
    // The jackpot list takes precedence over the settings. With 1000 in the setting and 1200 in
    // the list the result is 1200, and a listed 0 counts too.
    if (const auto* const jackPot = FindBy(m_jackPots, &PokerSlotJPAmount::mode, mode)) return jackPot->amount;
    const auto* const setting = FindBy(m_settings, &PokerSlotNewSetting::mode, mode);
    return setting ? setting->jpAmount : 0;
}

bool PokerSlotModel::GetSlotJPFlag(PokerSlotMode mode) const {
    const auto* const entry = FindBy(m_jackPotFlags, &PokerSlotJPBroadcastFlag::mode, mode);
    return entry && entry->flag;
}

std::shared_ptr<RankingBaseModel> PokerSlotModel::GetSlotRankingModel(PokerSlotMode mode) const {
    // The rankings are filed under the number of the mode.
    return m_rankings ? m_rankings->GetRankingModelByOrderId(static_cast<unsigned>(mode)) : nullptr;
}

std::string PokerSlotModel::GetSlotRankingWebLink(PokerSlotMode mode) const {
    const auto ranking = GetSlotRankingModel(mode);
    // Without a ranking, the link is that of a newly made ranking model, so the caller needs no
    // check for null.
    return ranking ? ranking->GetWebLink() : RankingBaseModel().GetWebLink();
}

void PokerSlotModel::RequestSlotRank() {
    if (m_rankings) m_rankings->RequestAllRankingList();
}

// Received commands

void PokerSlotModel::OnDecrease(const PokerSlotDecreaseMoney& change) {
    // In legacy mode `OnOldDecrease` reports the loss instead. Each of the two ignores what the
    // other handles, so a server that sends both commands doesn't cause two reports.
    if (!m_legacy) m_listener.Tell(&Callbacks::OnPlayerDecreaseMoney, change);
}

void PokerSlotModel::OnIncrease(const PokerSlotIncreaseMoney& change) {
    if (!m_legacy) m_listener.Tell(&Callbacks::OnPlayerIncreaseMoney, change);
}

void PokerSlotModel::OnOldDecrease(std::uint32_t value1, std::uint32_t value2) {
    if (m_legacy) m_listener.Tell(&Callbacks::OnPlayerDecreaseMoney, OldChange(value1, value2));
}

void PokerSlotModel::OnOldIncrease(std::uint32_t value1, std::uint32_t value2) {
    if (m_legacy) m_listener.Tell(&Callbacks::OnPlayerIncreaseMoney, OldChange(value1, value2));
}

void PokerSlotModel::CheckOldVersion(const PokerSlotPlayerSlotSetting& settings) {
    // Settings that are already there win: a repeated old list neither adds its entries twice nor
    // turns on `m_legacy`.
    if (!m_settings.empty()) return;
    m_legacy = true;
    for (const PokerSlotSetting& old : settings) {
        m_settings.push_back(
            {old.mode, old.bet, old.jpAmount, old.diamonds, old.mode == PokerSlotMode::Big ? kOldBigBox : kOldSmallBox, 1});
        PokerSlotPrizeSetting& table = m_payTables.emplace_back(PokerSlotPrizeSetting{old.mode, {}});
        SlotSymbol symbol = kSlotBoxSymbol;
        for (const auto& [two, three] : kOldPayTable) {
            // The symbol advances once per row, before the first of its two entries. The first row
            // gives symbol 2: two of them pay 500 percent, so a bet of 1000 wins 5000, and three
            // pay 2500 percent. The seven rows make fourteen entries for each mode.
            table.symbols.push_back({++symbol, 2, two, 1});
            table.symbols.push_back({symbol, 3, three, 1});
        }
    }
    m_listener.Tell(&Callbacks::InitPokerSlotSetting);
}

void PokerSlotModel::OnRunning(bool running) {
    m_running = running;
    // The state is stored in any case, since `PlayerBet` depends on it, but the listener isn't
    // told before there are settings.
    if (!m_settings.empty()) m_listener.Tell(&Callbacks::OnPokerSlotRunning, running);
}

void PokerSlotModel::OnJackPots(const PokerSlotJP& amounts) {
    // Stored first, so a listener that calls `GetSlotJPAmount` from the callback gets the new
    // amount. The list is replaced as a whole; a mode that is missing from it falls back to its
    // setting.
    m_jackPots = amounts;
    m_listener.Tell(&Callbacks::OnPokerSlotJP, amounts);
}

void PokerSlotModel::OnJackPotFlags(const PokerSlotJPFlag& flags) {
    // This also replaces the whole list, so a mode that the new one leaves out has no flag any
    // more.
    m_jackPotFlags = flags;
    m_listener.Tell(&Callbacks::OnPokerSlotJpFlag, flags);
}

void PokerSlotModel::OnJackPotNotice(const PokerSlotJPNotify& notice) {
    // The callback carries no data, so the notice must be in place before the listener hears of
    // it.
    m_lastJackPot = notice;
    m_listener.Tell(&Callbacks::OnPokerSlotGotJPNotify);
}

void PokerSlotModel::OnRanking(Velkor::MemoryReader& content) {
    // The content is itself a complete command, which is unwrapped here for the rankings. Without
    // rankings it is dropped.
    if (m_rankings) m_rankings->OnRankingCommand(content.ReadObject<Command>());
}

// The rankings call this, because `Start` makes this model their delegate.
void PokerSlotModel::OnSlotMultipleInfo(unsigned orderId, MultipleInfo info) {
    m_listener.Tell(&Callbacks::OnPokerSlotMultipleInfo, orderId, info);
}

}

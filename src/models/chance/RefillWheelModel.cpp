/*
 * Runs the prize wheel: it requests the two plates, gathers answers that come in parts, tracks how
 * far each plate has got, and tells the screen which prizes there are and where a spin stops. Each
 * call of `ProcessCommand` hands one queued command to its handler, which stores the data before
 * it tells the listener. The answer to a request for the free plate, even a refusal, makes the
 * model request the paid plate and the big prizes. So one `RequestFreePlate` is enough to load the
 * whole wheel.
 */
#include "models/chance/RefillWheelModel.h"

#include "core/trace/Trace.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"
#include "net/records/UserRecords.h"

namespace Pv2 {
namespace {

using Callback = RefillWheelModelCallback;
using Type = RefillWheelPrizeType;
using Velkor::Trace::WriteInfo;

constexpr char kNoPlateService[] = " RequestPlate m_serviceClient not Running %d";

}

// clang-format off
const CommandTable<RefillWheelModel> RefillWheelModel::kCommands = {
    {WheelCode::FreePlate, &RefillWheelModel::OnFreePlate},
    {WheelCode::PayPlate,  &RefillWheelModel::OnPayPlate},
    {WheelCode::Spun,      &RefillWheelModel::OnSpun,                "REFILL_S2U_REPLY_PLATE"},
    {WheelCode::NoPlate,   &RefillWheelModel::OnNoPlate,             "REFILL_S2U_NO_PLATE"},
    {WheelCode::Charged,   &RefillWheelModel::OnChargeDiamondResult, "REFILL_U2S_REQ_CHARGE_DIAMOND_RESULT"},
    {WheelCode::BigPrizes, &RefillWheelModel::OnBigPrizes},
};
// clang-format on

RefillWheelModel::RefillWheelModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceModelHost* host)
    : PokerServiceModel(std::move(serviceClient), PokerServiceType::RefillWheel, host) {}

// Handles at most one command per call. A plate that arrives in three parts therefore needs three
// calls before the listener hears of it.
void RefillWheelModel::ProcessCommand() {
    Command command;
    if (!m_commands.TryPopFront(command)) return;
    WriteInfo("RefillWheelModel Cmd: %d", command.Type());
    kCommands.TryDispatch(*this, command.Type(), command.Content());
}

// Requests

void RefillWheelModel::RequestFreePlate() {
    // If the command can't be sent, the state stays as it was, so the screen doesn't wait for an
    // answer that won't come.
    if (SendWhileAvailable(Command(WheelCode::AskFreePlate), kNoPlateService)) m_free.state = Asked;
}

void RefillWheelModel::RequestPayPlate() {
    // Leaving here also skips the request for the big prizes, which would meet the same
    // unavailable service.
    if (!SendWhileAvailable(Command(WheelCode::AskPayPlate), kNoPlateService)) return;
    SendCommand(Command(WheelCode::AskBigPrizes));
    m_pay.state = Asked;
}

void RefillWheelModel::RequestDiamondFall() {
    // The price comes from the stored paid plate, so that plate has to be loaded first.
    const Command spin(WheelCode::Spin, DiamondComsuptionInfo{.amount = m_pay.price});
    if (SendWhileAvailable(spin, " RequestNextFall m_serviceClient not Running %d")) m_free.state = SpinAsked;
}

void RefillWheelModel::SendResult(const RefillWheelPrizeInfo& prize) { SendCommand(Command(WheelCode::Stopped, prize)); }
// Uses the same code as `SendResult`. The missing prize is what tells the two apart.
void RefillWheelModel::SendPlayEnd() { SendCommand(Command(WheelCode::Stopped)); }

// The model's data

const RefillWheelModel::Plate* RefillWheelModel::FindPlate(Type type) const {
    // Both free types share one plate, so callers have to sort its prizes by `prizeType`
    // themselves.
    if (type == Type::Free || type == Type::FreeExtra) return &m_free;
    return type == Type::Pay ? &m_pay : nullptr;
}

// `FindPlate` can't return null here, because the condition lets just `Free` and `Pay` through.
int RefillWheelModel::GetDataState(Type type) const { return type == Type::Free || type == Type::Pay ? FindPlate(type)->state : NotAsked; }

bool RefillWheelModel::GetPlateInfo(RefillWheelPlateInfo& out, Type type) const {
    // Copies only the `RefillWheelPlateInfo` part. The plate's `state` is left out and has to be
    // read through `GetDataState`.
    if (const Plate* const plate = FindPlate(type)) out = *plate;
    return out.status == 1;
}

bool RefillWheelModel::GetPrizeInfoList(Prizes& out, Type type) const {
    const Plate* const plate = FindPlate(type);
    out = plate ? plate->prizes : Prizes();
    // Say the free plate holds prizes of the types Free, FreeExtra and Free: asking for `Free`
    // gives two prizes, and `FreeExtra` gives one. The paid plate is returned unfiltered.
    if (plate == &m_free) std::erase_if(out, [&](const RefillWheelPrizeInfo& prize) { return prize.prizeType != type; });
    return !out.empty();
}

bool RefillWheelModel::GetFallPrizeInfo(Prizes& out, int& fallIndex, Type type) const {
    out.clear();
    RefillWheelPlateInfo plate;
    if (!GetPlateInfo(plate, type)) return false;
    fallIndex = static_cast<int>(plate.fallIndex);
    // The index counts all prizes of the plate, not the filtered list from `GetPrizeInfoList`.
    // With the types Free, FreeExtra, Free and index 1, asking for `FreeExtra` gives that prize,
    // while `Free` gives false, although `fallIndex` is still set to 1. An index past the end also
    // gives false.
    if (plate.fallIndex < plate.prizes.size() && plate.prizes[plate.fallIndex].prizeType == type) out = {plate.prizes[plate.fallIndex]};
    return !out.empty();
}

bool RefillWheelModel::GetBigPrizeInfo(Prizes& out) const {
    out = m_bigPrizes;
    return !out.empty();
}

bool RefillWheelModel::IsNewRefill() {
    DailyRefillResult refill;
    const bool isTaken = m_serviceClient && m_serviceClient->GetUserClient()->TakeDailyRefillResult(refill);
    // The -1 makes the test for 0 below fail when there was no result to take.
    if (!isTaken) refill.amount = -1;
    WriteInfo("IsNewRefill Return:%d Amount:%d", int{isTaken}, refill.amount);
    return refill.amount == 0;
}

// Received commands

bool RefillWheelModel::Collect(const Command& part, Plate& plate) {
    // Until the last part is in, the plate keeps its old prizes and state, so a screen doesn't see
    // half a plate.
    if (!m_collector.Receive(part)) return false;
    m_collector.AssignTo(plate.prizes);
    m_collector.Reset();
    static_cast<RefillWheelPlateHint&>(plate) = m_collector.GetTrailer();
    plate.state = plate.status == 1 ? Ready : NotReady;
    return true;
}

// Runs before the listener is told, so during that callback the paid plate has already been
// requested.
void RefillWheelModel::Notice(std::uint32_t value) {
    m_hasNotice = true;
    m_noticeValue = value;
    RequestPayPlate();
}

void RefillWheelModel::OnFreePlate(const Command& part) {
    if (!Collect(part, m_free)) return;
    Notice(m_free.value5);
    m_listener.Tell(&Callback::OnRecvFreePlate);
}

void RefillWheelModel::OnPayPlate(const Command& part) {
    if (Collect(part, m_pay)) m_listener.Tell(&Callback::OnRecvPayPlate);
}

void RefillWheelModel::OnSpun(const RefillWheelPlateHint& hint) {
    // Overwrites just the hint. The prizes stay, because this answer carries none.
    static_cast<RefillWheelPlateHint&>(m_pay) = hint;
    m_pay.state = SpinAnswered;
    m_listener.Tell(&Callback::OnRecvReplyPlate);
}

void RefillWheelModel::OnNoPlate(std::uint32_t value) {
    m_free.state = NotReady;
    Notice(value);
    m_listener.Tell(&Callback::OnRecvNoPlate);
}

void RefillWheelModel::OnChargeDiamondResult(const DiamondComsuptionResult& result) {
    m_charge = result;
    if (result.result == 4 || result.result == 12) {  // the plate is out of date
        // With status 0 and no prizes, `GetPlateInfo` and `GetPrizeInfoList` return false for the
        // paid plate until a new one arrives.
        m_pay.status = 0;
        m_pay.prizes.clear();
        RequestPayPlate();
    }
    m_listener.Tell(&Callback::OnRecvChargeDiamondResult);
}

void RefillWheelModel::OnBigPrizes(const RefillWheelValuablePlatePrize& prizes) {
    m_bigPrizes = prizes;
    m_listener.Tell(&Callback::OnRecvValuablePlatePrize);
}

}

/*
 * Holds one gift offer at a time, with a countdown on the tick clock. OnOffer stores the gift and
 * starts the countdown, ProcessCommand reports its end, and RequestRecvGift claims the gift. The
 * result clears the gift, so that the next offer starts afresh.
 */
#include "models/offers/GodsendModel.h"

#include "core/time/TickClock.h"

namespace Pv2 {

using Velkor::TickClock;

const CommandTable<GodsendModel> GodsendModel::kCommands = {
    {GODSEND_OFFER, &GodsendModel::OnOffer},
    {GODSEND_CLAIM, &GodsendModel::OnResult},
};

void GodsendModel::ProcessCommand() {
    if (IsRecvGiftNotice() && m_deadline && TickClock::Now() >= *m_deadline) {
        // Without a deadline the check above fails, so the end of the countdown is reported once
        // per offer.
        m_deadline.reset();
        m_listener.Tell(&GodsendModelCallbacks::OnGiftTimeUp);
    }
    ProcessNext(kCommands);
}

void GodsendModel::AskHaveGift() { SendGodsendCommand(Command(GODSEND_ASK)); }

void GodsendModel::RequestRecvGift() {
    if (!IsRecvGiftNotice() || std::exchange(m_claimSent, true)) return;
    SendGodsendCommand(Command(GODSEND_CLAIM, m_gift.giftId));
    m_deadline.reset();
}

void GodsendModel::SendGodsendCommand(const Command& command) { SendWhileAvailable(command, "Godsend not Running %d"); }

void GodsendModel::ClearGiftInfo() {
    m_gift.Clear();
    m_claimSent = false;
}

bool GodsendModel::GetIsGiftTime() const { return IsRecvGiftNotice() && m_deadline && TickClock::Now() < *m_deadline; }

void GodsendModel::OnOffer(const GiftInfo& gift) {
    constexpr std::uint32_t kLeastSeconds = 30;
    if (gift.giftId == 0 || gift.giftId == m_gift.giftId) return;
    m_gift = gift;
    m_claimSent = false;  // an unanswered claim of the last gift must not block this one
    // An offer of 29 seconds is dropped along with the gift it replaced; one of 30 is kept.
    if (gift.seconds < kLeastSeconds) return m_gift.Clear();
    // The countdown is in milliseconds, so 45 seconds add 45000.
    m_deadline = TickClock::Now() + std::uint64_t{gift.seconds} * 1000;
    m_listener.Tell(&GodsendModelCallbacks::OnRecvGiftInfo);
}

void GodsendModel::OnResult(std::uint8_t result) {
    ClearGiftInfo();
    m_result = result;
    m_listener.Tell(&GodsendModelCallbacks::OnRecvGiftResult);
}

}

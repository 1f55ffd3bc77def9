/*
 * Keeps the sign-in calendar and follows a request to sign until its outcome is known.
 * RequestDoSign opens the claim; the spending result or a new calendar answers it. If neither
 * comes in time, ProcessCommand asks for the calendar again.
 */
#include "models/player/SignInModel.h"

#include "core/trace/Trace.h"
#include "net/IServiceClientForUser.h"

namespace Pv2 {

const CommandTable<SignInModel> SignInModel::kCommands = {
    {SIGN_IN_S2U_TABLE, &SignInModel::OnTable},
    {SIGN_IN_S2U_SPENT, &SignInModel::OnSpent},
    {SIGN_IN_S2U_PRIZE, &SignInModel::OnPrize},
    {SIGN_IN_S2U_NEW_TABLE, &SignInModel::OnNewTable},
};

void SignInModel::ProcessCommand() {
    ProcessNext(kCommands);
    // Checked after the next command has been handled, as that may be the answer that settles the
    // claim.
    if (IsServiceAvailable() && m_claim.IsOverdue()) RequestAttendanceData();
}

void SignInModel::RequestAttendanceData() { SendSignInCommand(Command(SIGN_IN_U2S_TABLE)); }

bool SignInModel::RequestDoSign(const tagMjClientCoinSpend& request) {
    if (!SendSignInCommand(Command(SIGN_IN_U2S_SIGN, request))) return false;
    // The claim opens only once the command is sent, so a failed request doesn't leave the model
    // waiting for an answer.
    m_claim.Sent();
    return true;
}

bool SignInModel::SendSignInCommand(const Command& command) {
    if (SendWhileAvailable(command)) return true;
    Velkor::Trace::WriteWarning("SignInModel::SendSignInCommand: not Running %d",
                                m_serviceClient ? m_serviceClient->GetState() : ServiceUserState::NotAvailable);
    return false;
}

void SignInModel::OnTable(const ATTENDANCE_TABLE_INFO& table) {
    m_claim.TableCame();
    Keep(table);
    m_listeners.Tell(&SignInModelCallbacks::OnRecvSignInInfo, table);
}

void SignInModel::OnSpent(const tagMjServerCoinSpendDetail& detail) {
    const bool isPaid = detail.result != tagMjServerCoinSpendDetail::kFailed;
    // Other kinds of spending don't settle the claim or change the calendar, but listeners still
    // hear of them.
    if (detail.spendType == kSpendTypeSignIn) {
        m_claim.Answered();
        if (isPaid) Book(detail.signKind);
    }
    if (detail.signKind == SIGN_KIND_TODAY && isPaid) m_signedToday = true;
    m_listeners.Tell(&SignInModelCallbacks::OnRecvMessageData, detail);
}

/// Marks today or a claimed reward in the stored calendar. The service sends a new calendar, too, but a page may open before it arrives.
void SignInModel::Book(std::uint32_t signKind) {
    // If today is already marked, the new calendar has arrived first, and has counted the day.
    if (signKind == SIGN_KIND_TODAY && !std::exchange(m_table.signedToday, true)) ++m_table.signedCount;
    // Each kind in this range has one bit: SIGN_KIND_WEEK sets 1, the kind after it sets 2. The
    // range check keeps other values from giving a meaningless shift.
    if (signKind >= SIGN_KIND_WEEK && signKind <= SIGN_KIND_MONTH)
        m_table.extraRewardMask |= static_cast<std::uint8_t>(1 << (signKind - SIGN_KIND_WEEK));
}

void SignInModel::OnNewTable(const ATTENDANCE_TABLE_INFO& table) {
    m_claim.Answered();
    Keep(table);
    m_listeners.Tell(&SignInModelCallbacks::OnRecvUpdateSigninData, table);
}

void SignInModel::Keep(const ATTENDANCE_TABLE_INFO& table) {
    m_table = table;
    // The service's calendar overrides the mark that OnSpent may have set, so a new day's calendar
    // can clear it.
    m_signedToday = table.signedToday;
    m_hasTable = true;
}

}

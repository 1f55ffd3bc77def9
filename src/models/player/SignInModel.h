#pragma once
#include "models/base/OpenClaim.h"
#include "models/base/PokerServiceModel.h"
#include "models/wire/player/SignInRecords.h"

namespace Pv2 {

class SignInModelCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvSignInInfo(ATTENDANCE_TABLE_INFO) {}
    // When the player has signed for a day or claimed a reward, all three of these functions are called, in any order. If the service
    // refuses the request, only `OnRecvMessageData` is called.
    virtual void OnRecvMessageData(tagMjServerCoinSpendDetail) {}
    virtual void OnRecvSignInResult(MJ_EXTRA_MESSAGE) {}
    virtual void OnRecvUpdateSigninData(ATTENDANCE_TABLE_INFO) {}

protected:
    ~SignInModelCallbacks() = default;
};

/// The sign-in calendar: once a day, the player signs for the day and gets a reward.
class SignInModel : public PokerServiceModel {
public:
    using PokerServiceModel::PokerServiceModel;
    void Start() override { RequestAttendanceData(); }  // the service may have sent the calendar before this model existed
    void Stop() override { m_listeners.Clear(); }
    void ProcessCommand() override;
    void SetCallback(SignInModelCallbacks* listener) { m_listeners.Add(listener); }
    void RemoveCallback(const SignInModelCallbacks* listener) { m_listeners.Remove(listener); }

    void RequestAttendanceData();
    bool RequestDoSign(const tagMjClientCoinSpend& request);  // returns false if the service isn't available

    bool GetIsHaveSigninData() const { return m_hasTable; }
    bool GetIsTodaySignIn() const { return m_signedToday; }
    bool IsClaimOpen() const { return m_claim.IsOpen(); }  // true while the result of the last request to sign is unknown
    const ATTENDANCE_TABLE_INFO& GetTable() const { return m_table; }
    std::shared_ptr<IUserClient> GetUserData() const { return GetUserClient(); }

private:
    static const CommandTable<SignInModel> kCommands;
    bool SendSignInCommand(const Command& command);
    void OnTable(const ATTENDANCE_TABLE_INFO& table);
    void OnSpent(const tagMjServerCoinSpendDetail& detail);
    void OnPrize(const MJ_EXTRA_MESSAGE& prize) { m_listeners.Tell(&SignInModelCallbacks::OnRecvSignInResult, prize); }
    void Book(std::uint32_t signKind);
    void OnNewTable(const ATTENDANCE_TABLE_INFO& table);
    void Keep(const ATTENDANCE_TABLE_INFO& table);

    Listeners<SignInModelCallbacks> m_listeners;
    ATTENDANCE_TABLE_INFO m_table;
    bool m_hasTable = false;
    bool m_signedToday = false;
    OpenClaim m_claim;
};

}

#pragma once
#include <string>

#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "ui/View.h"

namespace PvMobile {

/// Where a signed-in player stands: it signs in at the base server, shows who plays, and goes back to the login stage when the
/// connection ends.
class LobbyStage : public StageBase, public GameStage {
public:
    static LobbyStage* Create();

    void StageBegin() override;
    void StageProcess(float) override;
    void StageEnd() override;
    void KeyBackClicked() override { OnLeaveGame(); }
    void UpdateUserMoney() override;

    void OnConnectFailed(bool& reconnect, std::uint32_t& delayMs) override;
    void OnAccessDenied() override;
    void OnDisconnected() override;
    void OnMoneyChange() override { UpdateUserMoney(); }

private:
    void Connect() const;
    void ShowPlayer();
    void OnLeaveGame();  // signs out
    void Leave(const std::string& message);

    ui::View m_view;
    bool m_shown = false;
    bool m_leaving = false;
};

}

/*
 * Holds the steps that several screens share when the player leaves: logging and sorting the
 * server's answer, recognising one leave reason, and changing the music.
 */
#include "games/mahjong/room/Leaving.h"

#include "app/SoundController.h"
#include "app/gateway/UserApplication.h"
#include "core/trace/Trace.h"
#include "ui/Sounds.h"

namespace LumoMJ {

namespace Trace = Velkor::Trace;

bool TraceQuitAnswer(const Mj::TableQuitAck& answer) {
    Trace::WriteInfo("INFO: %s - isQuitSuccess:%d ", "OnAssignTableQuit", static_cast<int>(answer.result));
    // The result is logged before this check, so even ignored answers leave a trace.
    if (answer.reqData == 0) {
        Trace::WriteInfo("INFO: %s - req.reqData:%d ", "OnAssignTableQuit", answer.reqData);
        return false;
    }
    // A refused request still returns true, since it is an answer that the caller has to handle.
    if (answer.result == Mj::GQRA_FAIL) Trace::WriteWarning("GAME_QUIT_FAIL!!");
    return true;
}

bool HasLeftWithLobbyNotice() {
    constexpr Pv2::LeaveGameReason kReason{25};
    return PvMobile::UserApplication::sharedUserApplication()->GetLeaveReason(PvMobile::GameClient::Mahjong) == kReason;
}

void SwitchToLobbyMusic() {
    SoundController::Instance()->StopBackGroundMusic();
    PvMobile::PlayLobbyMusic();
}

}

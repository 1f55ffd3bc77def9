#pragma once
#include "ui/layers/MsgBoxMgr.h"

// The two message boxes that nearly everybody wants. `MsgBoxMgr` has the other styles.
namespace PvMobile {

/// With OK alone.
void TellPlayer(const std::string& text, engine::Slot onOk = {}, std::uint32_t stageId = MsgBoxMgr::kCurrentStage);
/// With OK alone, in the lobby, about something that has happened to him. Who loses the link before he has answered is told again in the
/// next lobby.
void TellNews(const std::string& text, engine::Slot onOk = {});
/// With OK and Cancel. Who taps again before it shows is asked once: he mustn't pay twice.
void AskPlayer(const std::string& text, engine::Slot onOk = {}, engine::Slot onCancel = {},
               std::uint32_t stageId = MsgBoxMgr::kCurrentStage);
/// About a payment or claim, once the page shows what the platform has of him now.
void TellOfNoAnswer();
/// About one that wasn't sent.
void TellOfBusyServer();

/// Adds a panel above all that the stage has, but for a box that waits for its answer.
void AddBelowBox(engine::Node& stage, engine::Node& panel);

}

#pragma once
#include "ui/layers/MsgBoxMgr.h"

// Shortcuts for the usual message boxes, and a function for panels behind an open one. `MsgBoxMgr` has the other styles.
namespace PvMobile {

/// Shows a text with an OK button.
void TellPlayer(const std::string& text, engine::Slot onOk = {}, std::uint32_t stageId = MsgBoxMgr::kCurrentStage);
/// Shows a text with an OK button in the lobby, for something that has happened to the player. If the connection is lost before they press
/// OK, the message is shown again after they have signed in.
void TellNews(const std::string& text, engine::Slot onOk = {});
/// Asks a question with OK and Cancel. A double tap that requests it twice shows it only once, so that the player doesn't pay twice.
void AskPlayer(const std::string& text, engine::Slot onOk = {}, engine::Slot onCancel = {},
               std::uint32_t stageId = MsgBoxMgr::kCurrentStage);
/// Says that the platform hasn't answered a payment or claim, and that the numbers on the page are valid. Update them before the call.
void TellOfNoAnswer();
/// Says that the server is busy, for example when a payment or claim couldn't be sent.
void TellOfBusyServer();

/// Adds a panel in front of everything in the stage, except for a message box that is open.
void AddBelowBox(engine::Node& stage, engine::Node& panel);

}

/*
 * Wraps the message box manager in short calls with a fixed style, and places panels relative to
 * an open box.
 */
#include "ui/layers/Boxes.h"

#include "ui/layout/SceneNodes.h"

namespace PvMobile {

namespace {

constexpr int kOk = 1, kOkAndCancel = 2;  // see `sMsgData::style`

}

void TellPlayer(const std::string& text, engine::Slot onOk, std::uint32_t stageId) {
    MsgBoxMgr::GetInstance()->RequestMsgBox(kOk, text, std::move(onOk), stageId);
}

void TellNews(const std::string& text, engine::Slot onOk) { MsgBoxMgr::GetInstance()->RequestNews(text, std::move(onOk)); }

void AskPlayer(const std::string& text, engine::Slot onOk, engine::Slot onCancel, std::uint32_t stageId) {
    MsgBoxMgr::GetInstance()->RequestOnce(kOkAndCancel, text, std::move(onOk), std::move(onCancel), stageId);
}

void TellOfNoAnswer() { TellPlayer("伺服器沒有回應，請以現在顯示的數量為準。"); }
void TellOfBusyServer() { TellPlayer("伺服器忙碌中\n請稍後再試"); }

void AddBelowBox(engine::Node& stage, engine::Node& panel) {
    // The panel goes to the front first and the box is raised after it; the other way round, the
    // panel would cover the box. Only direct children of the stage are searched, and the first
    // visible box is raised.
    AddOnTop(stage, panel);
    const auto& children = stage.Children();
    const auto box = std::ranges::find_if(children, [](const auto& child) { return child->IsVisible() && dynamic_cast<MsgBox*>(&*child); });
    if (box != children.end()) AddOnTop(stage, **box);
}

}

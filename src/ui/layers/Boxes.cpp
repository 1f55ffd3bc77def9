#include "ui/layers/Boxes.h"

namespace PvMobile {

namespace {

constexpr int kOk = 1, kOkAndCancel = 2;  // styles

}

void TellPlayer(const std::string& text, engine::Slot onOk, std::uint32_t stageId) {
    MsgBoxMgr::GetInstance()->RequestMsgBox(kOk, text, std::move(onOk), stageId);
}

void AskPlayer(const std::string& text, engine::Slot onOk, engine::Slot onCancel, std::uint32_t stageId) {
    MsgBoxMgr::GetInstance()->RequestMsgBox(kOkAndCancel, text, std::move(onOk), std::move(onCancel), stageId);
}

}

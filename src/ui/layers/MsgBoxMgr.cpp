/*
 * Queues requests for message boxes and feeds them one by one to a single MsgBox. Request ties
 * each one to a stage id, and Process, run by the game loop, takes the first that fits the current
 * stage. m_ready is the gate between them: Process closes it before showing a box, and
 * MsgBox::Hide or a change of stage opens it again. Requests for other stages stay in the queue
 * until their stage is current or they are cleared.
 */
#include "ui/layers/MsgBoxMgr.h"

#include <algorithm>

#include "app/device/DeviceCross.h"
#include "app/gateway/GameStage.h"
#include "app/gateway/GameStageId.h"
#include "core/Singleton.h"
#include "core/trace/Trace.h"
#include "engine/input/Input.h"
#include "engine/tree/Scene.h"

namespace PvMobile {

MsgBoxMgr* MsgBoxMgr::GetInstance() { return Velkor::Singleton<MsgBoxMgr>::Instance(); }

MsgBoxMgr::~MsgBoxMgr() {
    Velkor::Trace::WriteInfo("~MsgBoxMgr");
    if (m_box) m_box->RemoveFromParent();
}

void MsgBoxMgr::RequestMsgBox(int style, const std::string& text, engine::Slot onOk, std::uint32_t stageId) {
    RequestMsgBox(style, text, std::move(onOk), {}, stageId);
}

void MsgBoxMgr::RequestMsgBox(int style, const std::string& text, engine::Slot onOk, engine::Slot onCancel, std::uint32_t stageId) {
    Request({style, text, std::move(onOk), std::move(onCancel), stageId});
}

void MsgBoxMgr::RequestOnce(int style, const std::string& text, engine::Slot onOk, engine::Slot onCancel, std::uint32_t stageId) {
    Request({style, text, std::move(onOk), std::move(onCancel), stageId, /*dropsRepeats*/ true});
}

void MsgBoxMgr::RequestNews(const std::string& text, engine::Slot onOk) {
    Request({1, text, std::move(onOk), {}, STAGE_LOBBY, /*dropsRepeats*/ true, /*isNews*/ true});
}

void MsgBoxMgr::AskToLeave(const std::string& text, engine::Slot onOk, engine::Slot onCancel) {
    Request({2, text, std::move(onOk), std::move(onCancel), kCurrentStage, /*dropsRepeats*/ true, false, /*asksToLeave*/ true});
}

void MsgBoxMgr::Request(sMsgData request) {
    if (m_locked) return;
    // The current stage is resolved when the request is made, not when it is shown. A box
    // requested in stage 5 therefore doesn't appear in stage 6 if the stage changes while it
    // waits.
    if (request.stageId == kCurrentStage) request.stageId = m_stageId;
    m_queue.PushBack(std::move(request));
}

void MsgBoxMgr::WithdrawLeaveQuestion() {
    m_queue.EraseIf(&sMsgData::asksToLeave);
    if (!m_box || !m_box->IsShowMsgBox() || !m_box->Request().asksToLeave) return;
    // Hides the box without calling onOk or onCancel, so the page gets no answer to a withdrawn
    // question.
    m_box->Hide();
    engine::Input::RefuseTaps();  // the player may be about to press a button of the question, and would hit what is behind it
}

std::string MsgBoxMgr::UnreadNews() const {
    std::string all = m_box && m_box->IsShowMsgBox() && m_box->Request().isNews ? m_box->Request().text : "";
    // A text that the result already contains is left out: with "A" on the screen and "A" and "B"
    // waiting, the result is "A" and "B" on two lines.
    for (const sMsgData& waiting : m_queue.GetSnapshot()) {
        if (waiting.isNews && all.find(waiting.text) == all.npos) all += (all.empty() ? "" : "\n") + waiting.text;
    }
    return all;
}

void MsgBoxMgr::Process() {
    sMsgData request;
    // TakeFirstOf must stay last in this condition, because it removes the request from the queue.
    // If it ran before the other checks, a request would be lost while the delay is on or another
    // box is open.
    if (m_delayShow || !m_ready || !m_stage || !m_queue.TakeFirstOf(m_stageId, request)) return;
    const auto isRepeat = [&](const sMsgData& other) { return other.stageId == request.stageId && other.text == request.text; };
    if (request.dropsRepeats) m_queue.EraseIf(isRepeat);
    m_ready = false;
    if (!m_box) m_box = MsgBox::Create();
    m_box->Show(request, m_look, *m_stage);
    DeviceCross::Instance()->CollapseKeypad();
}

void MsgBoxMgr::CloseTopBox() {
    if (m_box && m_box->IsShownIn(m_stage)) m_box->Hide();
}

void MsgBoxMgr::UpdateMsgBoxText(const std::string& text) {
    if (m_box) m_box->UpdateMsgBoxText(text);
}

bool MsgBoxMgr::IsShowMsgBox() const { return HaveStageMsg() || (m_box && m_box->IsShowMsgBox()); }

bool MsgBoxMgr::HaveStageMsg() const {
    const auto waiting = m_queue.GetSnapshot();
    return std::any_of(waiting.begin(), waiting.end(), [&](const sMsgData& request) { return request.stageId == m_stageId; });
}

bool MsgBoxMgr::Queue::TakeFirstOf(std::uint32_t stageId, sMsgData& out) {
    if (IsEmpty()) return false;
    bool taken = false;
    Change([&] {
        const auto first = std::find_if(m_sequence.begin(), m_sequence.end(), [&](const sMsgData& r) { return r.stageId == stageId; });
        // The queue may have changed since the check for emptiness, and may hold only requests for
        // other stages. This return leaves just the lambda, so `taken` carries the result out.
        if (first == m_sequence.end()) return;
        out = std::move(*first);
        m_sequence.erase(first);
        taken = true;
    });
    return taken;
}

void MsgBoxMgr::Queue::EraseIf(const std::function<bool(const sMsgData&)>& isMeant) {
    Change([&] { std::erase_if(m_sequence, isMeant); });
}

void MsgBoxMgr::ClearAll() { m_queue.Clear(); }
void MsgBoxMgr::Clear(std::uint32_t stageId) {
    m_queue.EraseIf([&](const sMsgData& request) { return request.stageId == stageId; });
}

void MsgBoxMgr::SetNowGameStage(GameStage* stage, std::uint32_t id) {
    // Gives null if the stage isn't a scene, and Process then shows nothing.
    m_stage = dynamic_cast<engine::Scene*>(stage);
    SetNowGameStage(id);
}

void MsgBoxMgr::SetNowGameStage(std::uint32_t id) {
    m_stageId = id;
    // A box can disappear together with its old stage without Hide being called. Unless the gate
    // is opened here, the queue would then stay blocked.
    m_ready = true;
}

engine::Scene* MsgBoxMgr::GetNowGameStage() const { return m_stage; }

}

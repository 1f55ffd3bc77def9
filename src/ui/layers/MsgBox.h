#pragma once
#include <string>

#include "engine/Callback.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/Label.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/Menu.h"

namespace engine {
class Scene;
}

namespace PvMobile {

/// One request for a message box. Any thread may make one.
struct sMsgData {
    int style = 0;  // 0: no button; 1: OK; 2: OK and Cancel; 3: a single Cancel; 4: the same, with a line of progress
    std::string text;
    engine::Slot onOk;  // called by the first or only button, also if that is Cancel
    engine::Slot onCancel;
    std::uint32_t stageId = 0;
    bool dropsRepeats = false;  // when this message is shown, waiting requests with the same text and stage are dropped
    bool isNews = false;        // from `TellNews`: shown again if the connection is lost before the player presses OK
    bool asksToLeave = false;   // from `MsgBoxMgr::AskToLeave`: asks whether to leave a page, and can be withdrawn
};

/// Layout and style of a message box. Places are fractions of its background, lengths are in pixels.
struct MsgObjData {
    engine::Vec2 oneButton{0.32f, 0.2f}, ok{0.47f, 0.12f}, cancel{0.22f, 0.12f};
    engine::Vec2 textAlone{0.32f, 0.59f}, text{0.36f, 0.59f}, progress{0.32f, 0.35f};  // `textAlone` is for boxes without a button
    engine::Size textBox{530, 0};
    int fontSizeAlone = 40, fontSize = 38;
    engine::AlignX alignX = engine::AlignX::Left;
    engine::AlignY alignY = engine::AlignY::Centre;
    engine::Rgb textColour;
    std::string font = "STHeitiTC-Medium";
};

/// The message box itself. It darkens the screen and blocks all touches behind it. `MsgBoxMgr` creates one, and uses it for every request.
class MsgBox : public engine::Layer {
public:
    static MsgBox* Create(const std::string& sheetName = {});  // the default is "CommonResource/MSG_BOX"
    using Layer::Init;
    bool Init(std::string sheetName);

    void Show(const sMsgData& request, const MsgObjData& look, engine::Scene& stage);
    void UpdateMsgBoxText(const std::string& text);  // changes the line of progress, which only boxes of style 4 have
    void Hide();
    bool IsShowMsgBox() const { return m_shown && m_stage; }  // false if its stage doesn't exist any more
    bool IsShownIn(const engine::Scene* stage) const { return m_stage && m_stage.Get() == stage; }
    const sMsgData& Request() const { return m_request; }  // the request that was shown last

protected:
    bool OnTouchBegan(engine::Touch&) override { return IsVisible(); }

private:
    void AddMainMsg(const MsgObjData& look);
    void CreateBox(const MsgObjData& look);
    void AddThisLayer(engine::Scene& stage);
    void Answer(const engine::Slot& handler, engine::Object* sender);

    sMsgData m_request;
    engine::Weak<engine::Scene> m_stage;
    bool m_shown = false;
    bool m_keyboardsHidden = false;
    engine::Strong<engine::Sprite> m_background;
    engine::Strong<engine::SpriteFrame> m_okFrames[2], m_cancelFrames[2];  // normal, pressed
    engine::Strong<engine::Menu> m_menu;
    engine::Strong<engine::Label> m_message, m_progress;
};

}

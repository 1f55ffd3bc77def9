/*
 * Shows one request at a time as a text with up to two buttons over a darkened screen, reusing the
 * layer, its labels and its button pictures. Show stores the request first, because the text and
 * the menu are built from it, and then puts the layer on top of the stage. A press goes through
 * Answer, which runs the handler and then Hide. Hide reports to MsgBoxMgr, which shows no further
 * request in this stage until then.
 */
#include "ui/layers/MsgBox.h"

#include "app/device/KeyboardMgr.h"
#include "core/Random.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/input/Covers.h"
#include "engine/input/Input.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/Label.h"
#include "engine/tree/Scene.h"
#include "engine/widgets/LookItem.h"
#include "ui/Sounds.h"
#include "ui/buttons/MouseSense.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"

namespace PvMobile {

using engine::Label;
using engine::Sprite;
using engine::SpriteFrames;

namespace {

constexpr int kStyleWithProgress = 4;
constexpr float kFieldHeight = 298;  // pixels of the background picture that are free for the text

Label* MakeLabel(const MsgObjData& look, float fontSize) {
    return Label::Create({}, look.font, fontSize, DisplayFix::Points(look.textBox), look.alignX, look.alignY);
}

/// Shrinks a text that is too high for the box, as texts from the platform may be. Its lines then hold more characters.
void FitIntoField(Label& message, engine::Size box) {
    // Starts at full size for each text, so the shrinking of an earlier message isn't kept. At 95
    // percent, a box 530 wide is set to about 558, which is 530 again after scaling. A text that
    // is still too high at 5 percent stays at that size.
    for (int percent = 100; percent > 0; percent -= 5) {
        message.SetScale(static_cast<float>(percent) / 100);
        message.SetBox(DisplayFix::Points(box / message.Scale()));
        if (message.BoundingBox().size.height <= engine::Screen::Points(kFieldHeight)) return;
    }
}

}

MsgBox* MsgBox::Create(const std::string& sheetName) { return engine::Make<MsgBox>(sheetName); }

bool MsgBox::Init(std::string sheetName) {
    if (!Layer::Init()) return false;
    if (sheetName.empty()) sheetName = "CommonResource/MSG_BOX";
    const std::string sheet = sheetName + ".plist";
    // The frames are fetched between adding and removing the sheet. The strong references then
    // keep them for CreateBox, which needs them for each request with buttons.
    SpriteFrames::AddSheet(sheet);
    m_background = Sprite::Create("MSG_BG.png");
    m_okFrames[0] = SpriteFrames::Need("OK_01.png");
    m_okFrames[1] = SpriteFrames::Need("OK_02.png");
    m_cancelFrames[0] = SpriteFrames::Need("CANCEL_01.png");
    m_cancelFrames[1] = SpriteFrames::Need("CANCEL_02.png");
    const auto decorate = [&](const std::string& frame, engine::Vec2 place, float scale) {
        auto* sprite = Sprite::Create(frame);
        sprite->SetScale(scale);
        sprite->SetPosition(DisplayFix::Percent(m_background, place));
        m_background->AddChild(sprite);
    };
    decorate(Velkor::Sprintf("MSG_STAR%02d.png", Velkor::GenRandomUint(0, 2)), {0.85f, 0.5f}, 0.75f);
    decorate("MSG_COIN.png", {0.85f, 0.4f}, 1);
    SpriteFrames::RemoveSheet(sheet);

    AddChild(engine::ColourLayer::Create({0, 0, 0, 200}), -1);
    AddChild(m_background);
    SetTakesTouches(true);
    PvMobile::StopWheel(*this);
    return true;
}

void MsgBox::Show(const sMsgData& request, const MsgObjData& look, engine::Scene& stage) {
    m_request = request;
    AddMainMsg(look);
    CreateBox(look);
    AddThisLayer(stage);
    engine::Covers::Add(*this);  // again for each request, or a double tap on one message could also answer the next
    SetVisible(true);
}

void MsgBox::AddMainMsg(const MsgObjData& look) {
    const bool alone = m_request.style == 0;
    if (!m_message) {
        m_message = MakeLabel(look, engine::Screen::Points(static_cast<float>(alone ? look.fontSizeAlone : look.fontSize)));
        m_message->SetOutline(engine::kBlack, 2);
        m_background->AddChild(m_message, 2);
        m_progress = MakeLabel(look, static_cast<float>(look.fontSize));
        m_progress->SetTextColour(engine::kYellow);
        m_progress->SetOutline(engine::kBlack, 2);
        m_background->AddChild(m_progress);
    }
    m_message->SetText(m_request.text);
    FitIntoField(*m_message, look.textBox);
    m_message->SetTextColour(look.textColour);
    m_message->SetPosition(DisplayFix::Percent(m_background, alone ? look.textAlone : look.text));
    m_progress->SetPosition(DisplayFix::Percent(m_background, look.progress));
    m_progress->SetVisible(m_request.style == kStyleWithProgress);
}

void MsgBox::CreateBox(const MsgObjData& look) {
    m_background->SetPosition(DisplayFix::Center());
    // The buttons depend on the style, so the menu of the previous request is dropped. Style 0
    // leaves m_menu null.
    if (m_menu) m_menu->RemoveFromParent();
    m_menu = nullptr;
    if (m_request.style == 0) return;

    std::vector<engine::MenuItem*> items;
    const auto add = [&](const engine::Strong<engine::SpriteFrame>(&frames)[2], engine::Vec2 place, const engine::Slot& handler) {
        auto* item = engine::LookItem::Create(Sprite::Create(frames[0]), Sprite::Create(frames[1]), nullptr,
                                              {this, [this, handler](engine::Object* sender) { Answer(handler, sender); }});
        item->SetPosition(DisplayFix::Percent(m_background, place));
        // The name follows the position in the list, not the picture: the single Cancel of style 3
        // is called boxOk too.
        item->SetName(items.empty() ? "boxOk" : "boxCancel");
        items.push_back(item);
    };
    // Style 1 gives one OK, style 2 gives OK and Cancel in their own places, and styles 3 and 4
    // give one Cancel in the place for a single button.
    const bool isOk = m_request.style <= 2, isPair = m_request.style == 2;
    add(isOk ? m_okFrames : m_cancelFrames, isPair ? look.ok : look.oneButton, m_request.onOk);
    if (isPair) add(m_cancelFrames, look.cancel, m_request.onCancel);
    m_menu = engine::Menu::Create(items);
    m_background->AddChild(m_menu, 1);
}

void MsgBox::AddThisLayer(engine::Scene& stage) {
    m_stage = &stage;
    m_shown = true;
    // HideKeyboards stands on the left so that it runs each time. The old flag is kept because a
    // box can be shown again without a Hide in between, and the keyboards hidden for the first one
    // must still come back.
    m_keyboardsHidden = KeyboardMgr::Instance()->HideKeyboards() || m_keyboardsHidden;
    engine::Input::CancelTouches();  // or a finger that is already down would press its button behind the box
    AddOnTop(stage, *this);
}

void MsgBox::UpdateMsgBoxText(const std::string& text) {
    if (m_request.style != kStyleWithProgress || !m_progress) return;
    m_progress->SetVisible(true);
    m_progress->SetText(text);
}

void MsgBox::Answer(const engine::Slot& handler, engine::Object* sender) {
    // The reference points into the callback of the pressed button, which can be destroyed if the
    // handler causes the menu to be replaced. The copy stays valid during the call.
    const engine::Slot call = handler;
    PlayClick();
    call(sender);
    Hide();  // also if the handler has changed the stage
}

void MsgBox::Hide() {
    // A stage that is gone leaves nothing to hide, but the manager must still be told, or it would
    // go on waiting for this box.
    if (m_stage) {
        if (std::exchange(m_keyboardsHidden, false)) KeyboardMgr::Instance()->ShowKeyboards();
        m_shown = false;
        SetVisible(false);
    }
    MsgBoxMgr::GetInstance()->OnBoxHidden();
}

}

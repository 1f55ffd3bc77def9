/*
 * Shows queued notices one at a time on a strip. `OnFrame` drives it: when the strip is free, it
 * takes a notice into `m_current`, resets the parts, fills in text and icons, and starts the fade.
 * The strip's visibility marks it as busy, from `ShowMessage` until the last action hides it.
 * `m_isInterrupted` tells whether the current notice has already gone back to the queue, so that
 * it is returned only once.
 */
#include "lobby/notices/ActivityMessageView.h"

#include <algorithm>

#include "app/web/WebSprite.h"
#include "engine/motion/Action.h"
#include "engine/tree/ClippingNode.h"
#include "lobby/pages/WebPage.h"
#include "models/StarAgent.h"
#include "script/LuaConnecter.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

using engine::Vec2;

constexpr float kFadeTime = 0.3f;
constexpr float kScriptDuration = 2;
constexpr Vec2 kLeftPlace{0.085f, 0.5f}, kRightPlace{0.915f, 0.5f};

// How the icons of one kind of notice look. A row without places uses the usual ones at the left
// and right.
struct Icons {
    MessageType type;
    ActivityMessageView::IconType which;
    float scale;
    const char* picture;  // null for the notice's own picture
    Vec2 left = kLeftPlace, right = kRightPlace;
};

// clang-format off
const ui::Rows kStrip{"CommonResource/Activity/", {
    {"strip",     ui::Picture,    "Message/Activity_Message_Bg_black.png",      "",      ui::kTop,       {.offset = {0, -140}, .opacity = 0, .hidden = true}},
    {"leftIcon",  ui::WebPicture, "Button/ActivityPanel_Button_BoxMission.png", "strip", kLeftPlace},
    {"rightIcon", ui::WebPicture, "Button/ActivityPanel_Button_BoxMission.png", "strip", kRightPlace},
    {"message",   ui::Text,       "",                                           "strip", {0.174f, 0.5f}, {.anchor = ui::kLeft, .size = 25}},
    {"state",     ui::Text,       "",                                           "strip", {0.95f, 0.5f},  {.anchor = ui::kRight, .size = 25}},
    {"centred",   ui::Text,       "",                                           "strip", ui::kCentre,    {.size = 27, .align = engine::AlignX::Centre}},
}};

constexpr auto kLeft = ActivityMessageView::ICON_LEFT, kBoth = ActivityMessageView::ICON_BOTH;
// `MESSAGE_TYPE_STAR` has no row, because `SetStar` draws it. A type that is missing here shows
// its text without icons.
const Icons kIcons[] = {
    {MESSAGE_TYPE_PRIZE_ACTIVITY, kLeft, 1,     "CommonResource/Activity/Button/ActivityPanel_Button_PrizeActivity.png"},
    {MESSAGE_TYPE_BOX_MISSION,    kLeft, 1,     "CommonResource/Activity/Button/ActivityPanel_Button_BoxMission.png"},
    {MESSAGE_TYPE_MISSION,        kLeft, 1,     "CommonResource/Activity/Button/ActivityPanel_Button_Mission.png",    {0.065f, 0.5f}},
    {MESSAGE_TYPE_EMOTICON,       kLeft, 0.5f,  nullptr},
    {MESSAGE_TYPE_ICOIN,          kBoth, 0.65f, "CommonResource/Deposit/IMG_DEPOSIT_ICOIN_01.png",                    {0.085f, 0.6f}, {0.915f, 0.6f}},
    {MESSAGE_TYPE_DIAMOND,        kBoth, 0.65f, "CommonResource/Deposit/IMG_DEPOSIT_DIAMOND_01.png"},
    {MESSAGE_TYPE_BOX,            kBoth, 1,     "CommonResource/Activity/Button/ActivityPanel_Button_BoxMission.png", {0.075f, 0.5f}, {0.935f, 0.5f}},
    {MESSAGE_TYPE_GOLDEN_POINT,   kBoth, 1.5f,  "CommonResource/Activity/IMG_GOLDEN_POINT.png",                       {0.075f, 0.5f}, {0.935f, 0.5f}},
};
// clang-format on

}

bool ActivityMessageView::Init() {
    m_view.Build(*this, kStrip);
    m_strip = &m_view.Node("strip");
    // The fades act on the strip alone. It has to pass its opacity on, or the text and icons
    // wouldn't fade with it.
    m_strip->SetPassesOpacity(true);
    WantFrames();
    RegisterLua();
    return true;
}

// If the view goes away in the middle of a notice, the notice returns to the queue for a later
// view. An interrupted one is already there and would appear twice. `m_strip` is null if `Init`
// never ran.
ActivityMessageView::~ActivityMessageView() {
    if (m_strip && m_strip->IsVisible() && !m_isInterrupted) ActivityMessage::Instance()->AddMessage(m_current);
}

void ActivityMessageView::RegisterLua() {
    LuaConnecter& scripts = *LuaConnecter::GetInstance();
    m_luaNode = scripts.RegisterNode("ActivityMessageView", this);
    m_luaFunction = scripts.RegisterFunction("ActivityMessageView::AddMessageFromLua", {this, &ActivityMessageView::AddMessageFromLua});
}

// Scripts supply only the type and the two texts. With no picture, a star or emoticon notice from
// a script shows text alone.
void ActivityMessageView::AddMessageFromLua(const engine::ScriptValue& table) {
    ActivityMessage::Instance()->AddMessage(static_cast<MessageType>(table.Get("MessageType").ToInt()), table.Get("message").ToText(),
                                            table.Get("state").ToText(), "", 0, kScriptDuration);
}

void ActivityMessageView::OnFrame(float) {
    ActivityMessage& notices = *ActivityMessage::Instance();
    if (!notices.GetEnableShow() || WebPage::IsOpen()) {  // a web page would cover the notice
        // The strip stays visible while it fades out, so this point is reached again on the next
        // frames. Without the test of `m_isInterrupted`, each of them would restart the fade and
        // queue the notice again.
        if (m_strip->IsVisible() && !m_isInterrupted && !m_current.message.empty()) InterruptMessage();
        return;
    }
    // `GetMessage` must come last, because it removes the notice from the queue. If it ran while
    // the strip was busy or the queue held, it would overwrite `m_current` and the notice would be
    // lost.
    if (m_strip->IsVisible() || notices.IsHeld() || !notices.GetMessage(m_current)) return;
    InitView();
    SetText();
    SetIcons();
    ShowMessage();
}

// The methods that follow show only the parts they need, so whatever the last notice used has to
// be hidden first. The star is built anew for each notice and is therefore removed, not hidden.
void ActivityMessageView::InitView() {
    for (const char* part : {"leftIcon", "rightIcon", "message", "state", "centred"}) m_view.Hide(part);
    if (m_star) m_star->RemoveFromParent();
    m_star = nullptr;
}

void ActivityMessageView::SetText() {
    if (m_current.message.empty()) return;
    const auto show = [&](const char* label, const std::string& text) {
        m_view.Write(label, text);
        m_view.Show(label);
    };
    const float width = m_strip->ContentSize().width;
    // A notice without a second text uses the centred label, at most 0.7 of the strip's width.
    if (m_current.state.empty()) {
        show("centred", m_current.message);
        return ShrinkToWidth(m_view.Node("centred"), 0.7f * width);
    }
    show("message", m_current.message);
    show("state", m_current.state);
    // The state must be written before this, as its width is measured here. On a strip 600 wide
    // with a state of 100, the message may take 450 - 100 = 350. It starts at 104.4 and ends by
    // 454.4, while the state begins at 570 - 100 = 470, so they don't touch.
    ShrinkToWidth(m_view.Node("message"), 0.75f * width - m_view.Node("state").ContentSize().width);
}

void ActivityMessageView::SetIcons() {
    if (m_current.type == MESSAGE_TYPE_STAR) return SetStar();
    const auto icons = std::ranges::find(kIcons, m_current.type, &Icons::type);
    if (icons == std::end(kIcons)) return;
    // The places are set for each notice, since the one before may have moved the icons: 0.6 of
    // the height for one kind, 0.5 for the others.
    m_view.Node("leftIcon").SetPosition(DisplayFix::Percent(m_strip, icons->left));
    m_view.Node("rightIcon").SetPosition(DisplayFix::Percent(m_strip, icons->right));
    SetIcon(icons->which, icons->scale, icons->picture ? icons->picture : m_current.picture);
}

void ActivityMessageView::SetIcon(IconType which, float scale, const std::string& picture) {
    if (picture.empty()) return;  // notices of scripts have none
    const auto set = [&](WebSprite& icon) {
        icon.SetVisible(true);
        icon.setResolutionPolicy(ResolutionPolicy::None);
        icon.SetTextureWithFile(picture);
        icon.SetScale(scale);
    };
    // Each test rules out only the opposite side, so `ICON_BOTH` passes both.
    if (which != ICON_RIGHT) set(m_view.WebPicture("leftIcon"));
    if (which != ICON_LEFT) set(m_view.WebPicture("rightIcon"));
}

// Shows the part of the star's picture that lies under the stencil, at the left icon's place.
// `value` selects the offset that brings the right part of the picture there.
void ActivityMessageView::SetStar() {
    if (m_current.picture.empty()) return;
    auto* stencil = engine::Sprite::Create("CommonResource/Avatar/IMG_AVATAR_CHANGER_BG_00_SMALL.png");
    stencil->SetScale(1.5f);
    stencil->SetPosition(DisplayFix::Percent(m_strip, kLeftPlace));
    auto* star = engine::Sprite::Create(m_current.picture);
    star->SetScale(0.5f);
    star->SetAnchor(ui::kTop);
    star->SetPosition(DisplayFix::Points(StarAgent::Instance()->GetUserIconPos(m_current.value) + Vec2{0, 40}));

    m_star = engine::ClippingNode::Create(stencil);
    // The clipping node stands between the strip and the picture, so it too must pass the opacity
    // on for the star to fade.
    m_star->SetPassesOpacity(true);
    m_star->AddChild(star);
    m_strip->AddChild(m_star);
}

void ActivityMessageView::ShowMessage() {
    using namespace engine;
    m_isInterrupted = false;
    m_strip->SetVisible(true);
    // A duration of 3 takes 0.3 + 3 + 0.3 = 3.6 seconds in all. `HideNode` has to end the
    // sequence, because `OnFrame` takes no new notice while the strip is visible.
    m_strip->RunAction(Sequence({FadeIn(kFadeTime), Delay(m_current.duration), FadeOut(kFadeTime), HideNode()}));
}

// The running sequence is stopped first, or its own fades would go on beside the new one. The
// notice joins the end of the queue, behind those already waiting, and later runs for its full
// duration again.
void ActivityMessageView::InterruptMessage() {
    m_isInterrupted = true;
    m_strip->StopAllActions();
    m_strip->RunAction(engine::Sequence({engine::FadeOut(kFadeTime), engine::HideNode()}));
    ActivityMessage::Instance()->AddMessage(m_current);
}

}

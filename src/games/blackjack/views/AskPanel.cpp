/*
 * Builds and animates a question with two buttons and a countdown. `Init` creates the parts once
 * and leaves the panel hidden; `Show` and `Hide` scale them in and out one after another. Both
 * buttons and the end of the countdown lead to `Answer`, which uses `m_isOpen` to let only one of
 * them through.
 */
#include "games/blackjack/views/AskPanel.h"

#include "engine/motion/Action.h"
#include "engine/pictures/NineSlice.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/Widget.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"
#include "ui/layout/DisplayFix.h"

namespace BlackJack {

using namespace engine;
using namespace PvMobile;

namespace {

constexpr char kButtonFolder[] = "CommonResource/CommonUI/LobbyGame/";
constexpr float kStagger = 0.05f, kGrow = 0.2f;  // seconds
// The panel's height in pixels. The heights at which its parts are placed are fractions of it. The picture of the strip is smaller, so that
// it doesn't cover the cards.
constexpr float kHeight = 300;
constexpr float kClockScale = 0.8f;
constexpr float kFaceLift = 7;  // pixels; raises a button's picture, so that it surrounds the caption

}

bool AskPanel::Init(const Entry& entry) {
    m_entry = entry;
    NineSlice* strip = NineSlice::Create(GameFile("Menu/AskBg.png"));
    strip->SetContentSize({DisplayFix::GetParentSize(nullptr).width, strip->ContentSize().height});
    strip->SetAnchor(ui::kLeftBottom);
    // The size has to be set before the parts are placed, because their positions are fractions of
    // it.
    SetContentSize({strip->ContentSize().width, Screen::Points(kHeight)});
    AddChild(strip);

    Widget* cover = Widget::Create();  // keeps touches from the controls behind the strip
    cover->SetContentSize(strip->ContentSize());
    cover->SetAnchor(ui::kLeftBottom);
    cover->SetTouchEnabled(true);
    AddChild(cover);

    const ui::Look look{.size = entry.fontSize, .colour = {246, 246, 246}, .outline = Rgb{9, 50, 12}, .outlineWidth = 3};
    m_view.Build(*this, {"", {{"question", ui::Text, entry.question, "", {0.5f, 0.42f}, look}}});
    // Has to exist before `CreateButton` runs, which looks it up by name.
    AddChild(Menu::Create(), 0, "answers");
    m_countDown = CountDownBar::Create();
    m_countDown->SetPosition(DisplayFix::Percent(this, {0.85f, 0.3f}));
    AddChild(m_countDown);
    m_items = {CreateButton("no", entry.secondButtonText, "CommonUI_LobbyGame_YellowBtnEnable.png", {0.4f, 0.18f}, entry.onSecondButton),
               CreateButton("yes", entry.firstButtonText, "CommonUI_LobbyGame_YellowBtnNormal.png", {0.6f, 0.18f}, entry.onFirstButton),
               &m_view.Node("question"), m_countDown.Get()};
    SetVisible(false);
    return true;
}

Node* AskPanel::CreateButton(const char* name, const std::string& text, const char* picture, Vec2 place, engine::Slot action) {
    const ui::Row row{"", ui::NineSlice, picture, "", {}, {.anchor = ui::kLeftBottom, .box = {140, 90}}};
    // Two separate nodes with the same look, one for each state of the button.
    Node *normal = ui::Make(row, kButtonFolder), *pressed = ui::Make(row, kButtonFolder);
    LookItem* button = LookItem::Create(normal, pressed, nullptr, {this, [this, action = std::move(action)] { Answer(action); }});
    for (Node* face : {normal, pressed}) face->SetY(Screen::Points(kFaceLift));
    button->SetPosition(DisplayFix::Percent(this, place));
    Child("answers")->AddChild(button, 0, name);
    ui::View().Build(*button, {"", {{"caption", ui::Text, text, "", {0.5f, 0.6f}, {.size = 56, .colour = {15, 19, 17}}}}});
    return button;
}

void AskPanel::Show() {
    // Set before the countdown starts, since `Answer` ignores calls while the panel is closed.
    m_isOpen = true;
    SetVisible(true);
    if (m_entry.countdown > 0) m_countDown->Start(0, m_entry.countdown, {this, [this] { Answer(m_entry.onTimeUp); }}, false);
    for (std::size_t i = 0; i < m_items.size(); ++i) {
        Node& item = *m_items[i];
        // Also cancels a `Hide` that is still running. Otherwise its last step would make the
        // reopened panel invisible.
        item.StopAllActions();
        item.SetScale(0);
        const float scale = &item == m_countDown.Get() ? kClockScale : 1;
        // Each item starts 0.05 seconds after the one before, so the fourth starts after 0.15 and
        // is done after 0.35 seconds.
        item.RunAction(Sequence({Delay(kStagger * static_cast<float>(i)), ExponentialOut(ScaleTo(kGrow, scale))}));
    }
}

void AskPanel::Hide() {
    // The flag drops at once, while the parts are still shrinking, so a late touch has no effect
    // and a second call doesn't restart the animation.
    if (!std::exchange(m_isOpen, false)) return;
    m_countDown->Stop();
    for (std::size_t i = 0; i < m_items.size(); ++i) {
        // Only the last item hides the panel, as it finishes last: 0.15 seconds of delay and two
        // steps of 0.2 make 0.55 seconds.
        Action* last = i + 1 == m_items.size() ? Call({this, [this] { SetVisible(false); }}) : nullptr;
        m_items[i]->StopAllActions();
        m_items[i]->RunAction(Sequence(
            {Delay(kStagger * static_cast<float>(i)), ExponentialIn(ScaleBy(kGrow, 0.2f)), ExponentialOut(ScaleTo(kGrow, 0)), last}));
    }
}

void AskPanel::Answer(const engine::Slot& action) {
    if (!m_isOpen) return;
    // Closes first, so that the action may open the panel again without having it closed
    // afterwards.
    Hide();
    action(this);
}

}

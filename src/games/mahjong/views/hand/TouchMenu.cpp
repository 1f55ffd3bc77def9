/*
 * Shows a bar of six action buttons, plays their clips and passes a click on as an event with the
 * button's index. The owner first sets up the buttons it wants, as pressable or blocked, and
 * starts the bar's animation; later it slides the bar away or hides the buttons. Whether a button
 * is enabled decides if the pointer may change its clip. The mask is shown and hidden together
 * with the bar's animations.
 */
#include "games/mahjong/views/hand/TouchMenu.h"

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/IndexButton.h"

namespace LumoMJ {

using PvMobile::AnimButton;
using State = PvMobile::MouseObj::State;

namespace {

constexpr int kSlideTag = 1;

// clang-format off
constexpr struct {
    // The rows must stand in the order of MenuAction, because Init uses the row number as the
    // index of the button.
    const char *name, *look;
} kButtons[MENU_COUNT] = {
    {"Btn_EAT",  "Csd/Play/PlayBtnInfo/ChiBtn.csb"},
    {"Btn_PON",  "Csd/Play/PlayBtnInfo/PonBtn.csb"},
    {"Btn_GON",  "Csd/Play/PlayBtnInfo/GonBtn.csb"},
    {"Btn_TIN",  "Csd/Play/PlayBtnInfo/TingBtn.csb"},
    {"Btn_HU",   "Csd/Play/PlayBtnInfo/HuBtn.csb"},
    {"Btn_PASS", "Csd/Play/PlayBtnInfo/PassBtn.csb"},
};
// clang-format on

// The clips of a button.
constexpr char kWaiting[] = "1", kHovered[] = "2", kPressed[] = "3", kChosen[] = "4";

}

bool TouchMenu::Init() {
    const std::string file = GameFile("Csd/Play/PlayBtnInfo/BtnInfo.csb");
    Node& root = LoadScene(file);
    AddChild(&root);
    m_bar = Animated(root, file);
    m_buttonNode = NodeIn(root, "BtnNode");
    m_highlight = Animated(root, "TouchBtn", GameFile("Csd/Play/PlayBtnInfo/Btn_BackLight.csb"));
    m_highlight.HideAndRest();
    for (int index = 0; index < MENU_COUNT; ++index) {
        m_buttons[index] = InitBtn(root, kButtons[index].name, index, GameFile(kButtons[index].look), {this, &TouchMenu::OnClickMenu});
        m_buttons[index]->OnStateChange({this, &TouchMenu::OnBtnStateChange});
    }
    HideButtons();
    m_mask = NodeIn(root, "MenuMask");
    m_mask->SetContentSize({engine::Screen::VisibleSize().width, m_buttons[MENU_EAT]->ContentSize().height});
    m_mask->SetVisible(false);
    return true;
}

void TouchMenu::PlayAnimateType(int index) {
    AnimButton& button = *m_buttons.at(index);
    button.SetVisible(true);
    button.SetEnabled(true);
    button.runAnim(kWaiting, true);
}

void TouchMenu::BlockBtn(int index) {
    AnimButton& button = *m_buttons.at(index);
    button.SetVisible(true);
    button.SetEnabled(false);
    button.runAnim(kPressed, false);
}

// BlockBtn also checks the index: its at() throws for MENU_NOTHING, so the plain subscript after
// it is in range. The chosen clip then replaces the pressed one.
void TouchMenu::ShowChosen(int index) {
    BlockBtn(index);
    m_buttons[index]->runAnim(kChosen, false);
}

void TouchMenu::HideButtons() {
    for (const auto& button : m_buttons) button->SetVisible(false);
}

void TouchMenu::RunBtnAction() {
    // A slide still under way would otherwise hide the newly shown buttons and the mask when it
    // ends.
    m_buttonNode->StopActionByTag(kSlideTag);
    m_mask->SetVisible(true);
    m_bar.PlayClip("show");
}

void TouchMenu::SlideAway() {
    constexpr float kSlide = 0.2f;
    m_buttonNode->RunAction(engine::Sequence({engine::MoveTo(kSlide, {300, m_buttonNode->Position().y}),
                                              engine::Call({this,
                                                            [this] {
                                                                HideButtons();  // some buttons are still on the screen
                                                                BtnClose(false);
                                                            }})}),
                            kSlideTag);
}

void TouchMenu::OnBtnStateChange(Object* sender, State state) {
    auto& button = static_cast<AnimButton&>(*sender);
    // A blocked or chosen button must keep its clip when the pointer passes over it.
    if (!button.IsEnabled()) return;
    if (state == State::Pressed) button.runAnim(kPressed, false);
    if (state == State::Hover) button.runAnim(kHovered, false);
    if (state == State::Normal) button.runAnim(kWaiting, true);
}

void TouchMenu::OnClickMenu(Object* sender) {
    Velkor::Trace::WriteInfo("INFO: %s", "OnClickMenu");
    PlayButtonClick();
    engine::Events::Send(PlayEvent::kClickButton, ButtonIndex(sender));

    const auto& button = static_cast<AnimButton&>(*sender);
    // Tested after the event was sent: a button that is still on the screen gets no highlight.
    if (button.IsVisible()) return;
    // Adds half the button's size: position (100, 0) and size 80 by 60 give (140, 30).
    m_highlight->SetPosition(button.Position() + button.ContentSize().At(0.5f, 0.5f));
    m_highlight.ShowAndPlay();
}

}

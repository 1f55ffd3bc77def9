/*
 * Lays out a framed question with two buttons and a clock, and shows or hides it as a whole.
 * `Init` builds the frame first, because the caller's rows and both buttons are attached to it.
 * The owner sets the click handlers through `Yes` and `No`. A click alone doesn't close the panel,
 * so the handlers have to call `Close`.
 */
#include "games/zavir13/views/QuestionPanel.h"

#include "engine/widgets/Menu.h"
#include "games/zavir13/views/Assets.h"
#include "ui/buttons/TextButton.h"
#include "ui/effects/CountDownBar.h"

namespace Zavir13 {

namespace {

const std::string kFolder = "CommonResource/CommonGameUI/ChangeCard/";
constexpr engine::Size kFrame{610, 280};

engine::LookItem* AddAnswer(engine::Node& frame, const std::string& ground, const std::string& word, float wordLift, float x) {
    constexpr float kDisabledBrightness = 0.6f;
    engine::LookItem* button = PvMobile::TextButton::itemWithImageText(kFolder + ground + "_NORMAL.png", kFolder + ground + "_PUSH.png",
                                                                       word, {}, false, 255, {0, wordLift}, kDisabledBrightness);
    // Without pictures, the player sees no button, and the clock answers the question.
    if (!button) button = engine::LookItem::Create(engine::Node::Create());
    // The position is a fraction of the frame, not of the screen. In a frame 610 wide, the no
    // button at 0.3 is at 183 and the yes button at 0.7 is at 427.
    button->SetPosition(DisplayFix::Percent(&frame, {x, 0.2f}));
    frame.AddChild(engine::Menu::Create({button}));
    return button;
}

}

QuestionPanel::QuestionPanel() = default;
QuestionPanel::~QuestionPanel() = default;

bool QuestionPanel::Init(const Look& look, const ui::Rows& rows) {
    // One view is used for both `Build` calls, so that the caller's rows can name "frame" as their
    // parent.
    ui::View view;
    // clang-format off
    view.Build(*this, {kFolder, {
        {"frame",     ui::Node,    "",                             "",      {0.5f, look.height}, {.box = kFrame}},
        {"ground",    ui::Picture, "IMG_CHANGE_CARD_BLACK_BG.png", "frame", ui::kCentre,         {.box = kFrame}},
        {"upperLine", ui::Picture, "IMG_CHANGE_CARD_LINE.png",     "frame", ui::kTop,            {.anchor = ui::kTop,    .box = {kFrame.width, 0}}},
        {"lowerLine", ui::Picture, "IMG_CHANGE_CARD_LINE.png",     "frame", ui::kBottom,         {.anchor = ui::kBottom, .box = {kFrame.width, 0}}},
    }});
    // clang-format on
    view.Build(*this, rows);
    m_noButton = AddAnswer(view.Node("frame"), "IMG_CHANGE_CARD_NO", look.noWord, look.wordLift, 0.3f);
    m_yesButton = AddAnswer(view.Node("frame"), "IMG_CHANGE_CARD_YES", look.yesWord, look.wordLift, 0.7f);
    m_noButton->SetName(look.name + "No");
    m_yesButton->SetName(look.name + "Yes");
    m_countdown = PvMobile::CountDownBar::Create();
    AddChild(m_countdown);
    SetVisible(false);
    return true;
}

void QuestionPanel::Ask(float seconds, engine::Slot onTimeUp) {
    m_countdown->Start(0, seconds, {0.81f, 0.4f}, std::move(onTimeUp), false);
    SetVisible(true);
}

// The clock is stopped as well as hidden; otherwise it could still run out and call `onTimeUp`
// after the question has been answered.
void QuestionPanel::Close() {
    m_countdown->Stop();
    SetVisible(false);
}

}

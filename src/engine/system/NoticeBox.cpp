/*
 * Queues messages in a single overlay and shows the front one. The first `Show` creates the
 * overlay and its touch listener; later calls only add to the queue. `Close` drops the front
 * message, then either builds the next one or takes the overlay down.
 */
#include "engine/system/NoticeBox.h"

#include "engine/Loop.h"
#include "engine/system/Paper.h"

namespace engine {
namespace {

constexpr int kTouchPriority = -60000;  // claims touches before everything else
constexpr float kWidth = 560, kEdge = 28, kTitleSize = 30;

// Gives null if there is no overlay in this place or if it isn't a `NoticeBox`.
NoticeBox* Present() { return dynamic_cast<NoticeBox*>(Loop::Overlay(Loop::Over::Everything)); }

}

void NoticeBox::Show(const std::string& message, const std::string& title) {
    NoticeBox* box = Present();
    const bool isNew = !box;
    if (isNew) {
        box = Make<NoticeBox>();
        Loop::SetOverlay(box, Loop::Over::Everything);
        box->m_touches = TouchListener::Create();
        box->m_touches->swallows = true;
        // Claims every touch, also outside the paper, so that nothing behind the box reacts.
        box->m_touches->began = {box, [] { return true; }};
        box->m_touches->ended = {box, [box](Touch& touch) {
                                     const Rect button{{}, box->m_button->ContentSize()};
                                     if (button.Contains(touch.LocationIn(*box->m_button))) Close();
                                 }};
        Input::Add(box->m_touches, kTouchPriority);
        box->Enter();
    }
    box->m_notices.push_back({message, title});
    // Needs the notice in the queue already, because `ShowFirst` reads its front.
    if (isNew) box->ShowFirst();
}

void NoticeBox::ShowFirst() {
    const auto& [message, title] = m_notices.front();
    RemoveAllChildren();
    AddChild(ColourLayer::Create({0, 0, 0, 120}));

    Label* const head = Paper::Text(title, kTitleSize, kWidth - 2 * kEdge);
    Label* const body = Paper::Text(message, Paper::kTextSize, kWidth - 2 * kEdge);
    // The four edges are above the title, below the title, below the message and below the button.
    // Texts 36 and 60 high give 36 + 60 + 58 + 112 = 266.
    const float height = head->ContentSize().height + body->ContentSize().height + Paper::kButtonHeight + 4 * kEdge;
    auto* paper = ColourLayer::Create(Paper::kGround, {kWidth, height});
    const Vec2 middle = Screen::VisibleOrigin() + Screen::VisibleSize().At(0.5f, 0.5f);
    paper->SetPosition(middle - Vec2{kWidth / 2, height / 2});
    AddChild(paper);

    float top = height - kEdge;
    for (Label* label : {head, body}) {
        label->SetAnchor(0.5f, 1);
        label->SetPosition(kWidth / 2, top);
        paper->AddChild(label);
        top -= label->ContentSize().height + kEdge;
    }
    m_button = Paper::Button("ok", "OK");
    m_button->SetPosition((kWidth - m_button->ContentSize().width) / 2, kEdge);
    paper->AddChild(m_button);
}

bool NoticeBox::Close() {
    NoticeBox* const box = Present();
    if (!box) return false;
    box->m_notices.pop_front();
    if (box->m_notices.empty()) {
        Input::Remove(box->m_touches);
        box->Exit();
        box->CleanUp();
        // Comes last, because `box` is a plain pointer that doesn't keep the object alive.
        Loop::SetOverlay(nullptr, Loop::Over::Everything);
    } else {
        box->ShowFirst();
    }
    return true;
}

}

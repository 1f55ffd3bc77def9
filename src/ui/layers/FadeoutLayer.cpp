/*
 * Shows queued notices one at a time in a single strip that is used again for each. A new message
 * joins the queue and tries to play; if a notice is showing, it waits. When the strip has faded,
 * its callback plays the next one, until the queue is empty and the strip stays hidden.
 */
#include "ui/layers/FadeoutLayer.h"

#include "app/names/SharedNames.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

namespace {

constexpr engine::Rgba kBackground{0, 0, 0, 170}, kText{254, 254, 242};
constexpr float kHoldTime = 3, kFadeTime = 1;

engine::Action* FadeAway(engine::Callback<void(engine::Node*)> then = {}) {
    // A notice takes four seconds in all: three at full strength and one to fade.
    return engine::Sequence({engine::Delay(kHoldTime), engine::FadeTo(kFadeTime, 0), engine::Call(std::move(then))});
}

}

bool FadeoutLayer::Init(int width, int height) {
    if (!Layer::Init()) return false;
    const engine::Size size{static_cast<float>(width), static_cast<float>(height)};
    m_background = engine::ColourLayer::Create(kBackground, size);
    m_background->SetAnchor(0.5f, 0.5f);
    m_background->SetPosition(DisplayFix::Percent({0.5f, 0.8f}));
    m_background->SetVisible(false);
    AddChild(m_background);

    m_message = engine::Label::Create("", FONT_CHINESE, engine::Screen::Points(32), size, engine::AlignX::Centre, engine::AlignY::Centre);
    m_message->SetTextColour(kText);
    m_message->SetPosition(DisplayFix::Center(m_background));
    m_background->AddChild(m_message);
    return true;
}

void FadeoutLayer::AddMessage(const std::string& message) {
    m_waiting.push_back(message);
    Play();
}

void FadeoutLayer::Play() {
    // This check comes before the one for `m_playing`, so a call with an empty queue hides even a
    // notice that is still showing.
    if (m_waiting.empty()) return Stop();
    if (m_playing) return;
    const std::string message = std::move(m_waiting.front());
    m_waiting.pop_front();
    Show(message);
}

void FadeoutLayer::Show(const std::string& message) {
    m_playing = true;
    m_background->StopAllActions();  // after `Stop`, the last notice may still be fading
    m_message->StopAllActions();
    m_background->SetVisible(true);
    // The last fade left both opacities at 0. The strip returns to its own 170, not to 255, to
    // stay translucent.
    m_background->SetOpacity(kBackground.a);
    m_message->SetOpacity(255);
    m_message->SetText(message);
    // Strip and text fade separately, but only the strip reports the end, so each notice starts
    // the next one once.
    m_background->RunAction(FadeAway({this, &FadeoutLayer::OnFaded}));
    m_message->RunAction(FadeAway());
}

void FadeoutLayer::OnFaded() {
    m_playing = false;
    m_background->SetVisible(false);
    Play();
}

void FadeoutLayer::Stop() {
    m_waiting.clear();
    m_playing = false;
    m_background->SetVisible(false);
}

}

/*
 * Shows the seconds left until m_endTick, worked out from the clock on every frame. Start sets the
 * end and asks for frames; DrawNumber calls Stop when the time has run out.
 */
#include "games/zavir13/views/CountdownNumber.h"

#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "games/zavir13/views/Assets.h"

namespace Zavir13 {

namespace {

std::int64_t Now() { return static_cast<std::int64_t>(Velkor::TickClock::Now()); }

}

bool CountdownNumber::Init() {
    m_label = ui::MakeText("", Bold(kUsualSize, ui::kYellow));
    AddChild(m_label, 0, "number");
    SetVisible(false);
    return true;
}

void CountdownNumber::Start(int seconds, float fontSize) {
    m_endTick = Now() + std::max(seconds * std::int64_t{1000}, std::int64_t{1});
    m_label->SetFontSize(engine::Screen::Points(fontSize));
    SetVisible(true);
    WantFrames();
}

void CountdownNumber::Stop() {
    SetVisible(false);
    WantFrames(false);
}

void CountdownNumber::DrawNumber() {
    // The cast cuts towards zero: 2500 ms left gives 3.5 and shows 3. Anything between -1 and 1
    // gives 0, and from 2000 ms past the end the number is negative.
    const auto number = static_cast<int>(static_cast<double>(m_endTick - Now()) / 1000 + 1);
    m_label->SetText(std::to_string(std::max(number, 0)));
    if (number < 0) Stop();
}

}

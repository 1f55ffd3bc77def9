/*
 * Counts whole seconds for each seat from the time that passes between calls of Process(), and
 * acts when seat 0 falls below zero. SetAlarm() starts a countdown, and Fire() hands its end to
 * the menu, the hand, a callback or an event. All seats share one kind and one threshold.
 */
#include "games/mahjong/views/hud/AlarmControl.h"

#include "core/time/AwakeLimit.h"
#include "core/trace/Trace.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/Clock.h"

namespace LumoMJ {

using engine::Events;
namespace Trace = Velkor::Trace;

AlarmControl::AlarmControl() = default;
AlarmControl::~AlarmControl() = default;

bool AlarmControl::Init(Clock* clock) {
    m_clock = clock;
    return true;
}

void AlarmControl::SetTimeOutFun(TouchModeMenu* menu, TouchMj* hand, engine::Callback<void()> step) {
    m_menu = menu;
    m_hand = hand;
    m_step = std::move(step);
}

void AlarmControl::SetAlarm(int threshold, int kind, int seconds, int seat) {
    m_seats = {};
    m_threshold = threshold;
    m_kind = kind;
    // With `seconds` at 10, the count starts at 11, shows 0 after 11 seconds and fires at -1,
    // after 12.
    ResetAlarm(seconds + 1, seat);
    if (!m_clock) return;
    m_clock->Stop();
    if (seconds + 1 <= threshold) m_clock->PlayClock(seconds + 1);
}

void AlarmControl::SetTurnAlarm(Kind kind, int seconds, int seat) { SetAlarm(std::min(gp->turnSeconds, 4), kind, seconds, seat); }

void AlarmControl::ResetAlarm(int seconds, int seat) {
    // Must come first, as Reset() keeps the seat's open state as it finds it.
    m_seats.at(seat).open = true;
    Reset(seconds, seat);
}

void AlarmControl::Reset(int seconds, int seat) {
    m_seats.at(seat) = {IsOpen(seat), seconds, 0};
    m_countedUntil = Velkor::TickClock::Now();  // the time before the reset mustn't count
}

void AlarmControl::Close(int seat) {
    m_kind = CloseOnly;
    m_seats.at(seat) = {};
}

void AlarmControl::CloseAll() {
    m_kind = CloseOnly;
    m_seats = {};
    if (m_clock) m_clock->EndClock();
}

// Yields at most one second per call and keeps the rest. After a frame of 2.5 seconds, 1.5 remain,
// so the next call yields another second.
bool AlarmControl::IsNextSecond(float dt, int seat) {
    float& fraction = m_seats[seat].fraction;
    fraction += dt;
    if (fraction < 1) return false;
    fraction -= 1;
    return true;
}

void AlarmControl::Process(float dt) {
    // Count the full length of a slow frame, as the server does. But don't count time in another app: commands that arrived meanwhile
    // haven't been read yet, and may have ended the player's turn.
    const std::uint64_t since = m_countedUntil;
    // HasSlept() also moves `m_countedUntil` forward, so the difference is the milliseconds since
    // the last call.
    if (!Velkor::HasSlept(m_countedUntil)) dt = static_cast<float>(m_countedUntil - since) / 1000;
    for (int seat = 0; seat < kSeats; ++seat) {
        if (!IsOpen(seat) || !IsNextSecond(dt, seat)) continue;
        const int remaining = --m_seats[seat].remaining;
        if (seat != 0) continue;
        if (remaining <= m_threshold && m_clock) m_clock->PlayClock(remaining);
        if (remaining >= 0) continue;
        // Close() runs after the handler, so a countdown that the handler starts for seat 0 ends
        // at once.
        Fire();
        Close(0);
    }
}

// `Nothing` has no case, so such a countdown ends without any effect.
void AlarmControl::Fire() {
    switch (m_kind) {
        case CloseOnly:
            return CloseAll();
        case OwnTurn:
            if (m_hand) m_hand->TimeOutFun();
            return;
        case Menu:
            if (m_menu) m_menu->TimeOutFun();
            return;
        case Step:
            return m_step();
        case BloodyLack:
            Trace::WriteInfo("************BLOODY_LACK_TIMEOUT************");
            Events::Send(PlayEvent::kLackTimeOut);
            return Events::Send(PlayEvent::kLackTimeOut2);
        case BloodyExchange:
            return Trace::WriteInfo("************BLOODY_CTC_TIMEOUT************");
        case Exchange:
            return EndExchange();
    }
}

void AlarmControl::EndExchange() {
    Trace::WriteInfo("************TW16_CTC_TIMEOUT************");
    if (PlayDataMgr::Instance()->getisChangeCardEnd()) return;
    Events::Send(PlayEvent::kChangeCardEnd, m_hand ? m_hand->Exchange().HandIn("Process") : Mj::MjChangeCardData());
}

}

#include "ui/texts/RollNumber.h"

#include "core/text/Format.h"
#include "core/time/TickClock.h"
#include "engine/text/BitmapText.h"
#include "ui/layout/SceneNodes.h"

namespace PvMobile {

using engine::Vec2;
using Velkor::TickClock;

namespace {

constexpr char kTimer[] = "roll";

}

RollNumber* RollNumber::Create() { return engine::Make<RollNumber>(); }

void RollNumber::Init(const std::string& bitmapFont, const std::string& text, engine::AlignX align) {
    Init(engine::BitmapText::Create(text, bitmapFont, 0, align));
    AddChild(m_text);
}

void RollNumber::Init(const std::string& digitStrip, engine::Size digit, Vec2 position) {
    Init(engine::BitmapText::CreateFromStrip("", digitStrip, static_cast<int>(digit.width), static_cast<int>(digit.height)));
    AddChild(m_text);
    m_text->SetAnchor(0, 0);
    m_digitWidth = digit.width;
    m_position = position;
}

void RollNumber::Init(engine::Node* text) {
    m_text = text;
    m_digitWidth = 0;
}

void RollNumber::Show(bool on) {
    if (m_text) m_text->SetVisible(on);
}

void RollNumber::SetRollSecond(std::int64_t from, std::int64_t to, float seconds, int digits) {
    const double length = std::max(seconds, 0.0f) * 1000.0;
    SetWay(Way::Timed, from, to, length > 0 ? static_cast<double>(to - from) / length : 0, digits);
    m_last = TickClock::Now();
    m_arrival = m_last + static_cast<std::uint64_t>(length);
    if (length > 0) return;
    m_rolling = false;
    m_current = static_cast<double>(to);
    Display();
}

void RollNumber::SetRollSpeed(std::int64_t from, std::int64_t to, float step, int digits) { SetWay(Way::Steps, from, to, step, digits); }

void RollNumber::SetWay(Way way, std::int64_t from, std::int64_t to, double speed, int digits) {
    m_way = way;
    m_current = static_cast<double>(from);
    m_end = to;
    m_speed = speed;
    m_digits = std::clamp(digits, 0, 20);
    m_rolling = true;
}

void RollNumber::Start(engine::Slot onEnd) {
    m_onEnd = std::move(onEnd);
    if (m_rolling) Display();
    Every(kTimer, 1 / 60.0f, {this, &RollNumber::Process});
}

void RollNumber::Stop() {
    EndTimer(kTimer);
    m_rolling = false;
    const engine::Slot onEnd = std::exchange(m_onEnd, {});  // the callback may start the next roll
    onEnd(this);
}

void RollNumber::DirectSetNumber(std::int64_t number) {
    m_current = static_cast<double>(number);
    Display();
    Stop();
}

void RollNumber::Process() {
    if (!m_rolling) return;
    double step = m_speed;
    bool arrived = false;
    if (m_way == Way::Timed) {
        const std::uint64_t now = TickClock::Now();
        if (now == m_last) return;
        step *= static_cast<double>(now - m_last);
        m_last = now;
        arrived = now >= m_arrival;
    }
    const auto end = static_cast<double>(m_end);
    const double next = m_current + step;
    arrived = arrived || !(step > 0 ? next < end : step < 0 && next > end);
    m_current = arrived ? end : next;
    Display();
    if (arrived) Stop();
}

void RollNumber::Display() {
    if (!m_text) return;
    const std::string pattern = m_digits ? "%0" + std::to_string(m_digits) + "d" : "%d";
    const std::string text = Velkor::Sprintf(pattern, static_cast<std::int64_t>(m_current));
    WriteText(m_text, text);
    if (m_digitWidth > 0) {
        const float share = m_align == engine::AlignX::Left ? 0 : m_align == engine::AlignX::Centre ? 0.5f : 1;
        m_text->SetPosition(m_position - Vec2{static_cast<float>(text.size()) * m_digitWidth * share, 0});
    }
}

}

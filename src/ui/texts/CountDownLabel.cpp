/*
 * Shows the time left until a fixed end on a tick clock. `Start` computes the end and requests
 * frames, and each frame derives the remaining time anew, so delayed frames cause no error that
 * adds up. The text is rewritten when the whole second changes, and the frames stop once the time
 * is up.
 */
#include "ui/texts/CountDownLabel.h"

#include "app/names/SharedNames.h"
#include "core/text/Format.h"
#include "core/time/TickClock.h"
#include "engine/text/BitmapText.h"

using std::chrono::seconds;
using Velkor::TickClock;
using Velkor::TimeSpan;

CountDownLabel* CountDownLabel::create(const std::string& bitmapFontFile) {
    return engine::Make<CountDownLabel>(engine::BitmapText::Create("", bitmapFontFile), nullptr);
}

CountDownLabel* CountDownLabel::create(const std::string& fontName, int fontSize) {
    return engine::Make<CountDownLabel>(nullptr, engine::Label::Create("", fontName, static_cast<float>(fontSize)));
}

bool CountDownLabel::Init(engine::BitmapText* bitmapText, engine::Label* label) {
    m_bitmapText = bitmapText;
    m_label = label;
    m_format = PvMobile::COUNT_DOWN_FORMAT;
    AddChild(Text());
    return true;
}

engine::Node* CountDownLabel::Text() const { return m_label ? m_label.Get() : static_cast<engine::Node*>(m_bitmapText.Get()); }

void CountDownLabel::Start(TimeSpan span) {
    // The clock counts milliseconds. A negative span becomes zero; converted to unsigned, it would
    // wrap.
    m_end = TickClock::Now() + static_cast<std::uint64_t>(std::max<std::int64_t>(0, span.Duration().count() / 1000));
    m_started = true;
    // No remaining time equals -1, so the text is set at once, even if the new time equals the
    // old.
    m_shownSeconds = -1;
    WantFrames();
    ShowRemaining();
}

void CountDownLabel::Stop() { m_end = TickClock::Now(); }

bool CountDownLabel::IsTimeUp() const { return TickClock::Now() >= m_end; }

TimeSpan CountDownLabel::GetRemainTime() const {
    if (!m_started) return seconds(2147483);
    const std::uint64_t now = TickClock::Now();
    // Rounds down: with 1999 milliseconds left it gives 1, and the last second shows as 0.
    return seconds(now < m_end ? (m_end - now) / 1000 : 0);
}

void CountDownLabel::ShowRemaining() {
    // Doesn't return here, because the final zero still has to be shown.
    if (IsTimeUp()) WantFrames(false);
    const std::int64_t left = GetRemainTime().TotalSeconds();
    if (left == m_shownSeconds) return;
    m_shownSeconds = left;
    const std::int64_t second = left % 60, minute = left / 60 % 60, hours = left / 3600;
    // 90061 seconds give 1 day, 1 hour, 1 minute and 1 second. If the pattern doesn't accept four
    // values, the hours include the days: 25, 1 and 1.
    const Velkor::FormatArgument withDays[] = {hours / 24, hours % 24, minute, second};
    std::string text;
    if (!Velkor::TryFormat(text, m_format, withDays)) text = Velkor::FillText(m_format, hours, minute, second);
    m_label ? m_label->SetText(text) : m_bitmapText->SetText(text);
}

engine::Size CountDownLabel::GetSize() const { return Text()->ContentSize(); }

void CountDownLabel::SetAnchor(engine::Vec2 anchor) { Text()->SetAnchor(anchor); }

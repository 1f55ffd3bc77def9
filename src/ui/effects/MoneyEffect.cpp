/*
 * Draws an amount as a row of single-digit bitmap labels that can hop one after another. Setting a
 * value splits it into digits, last digit first, and lays out one label for each. A jump repeats
 * that layout first, so it starts from the resting places. Labels are created on demand and later
 * only hidden, so a label's index is its digit's place counted from the right.
 */
#include "ui/effects/MoneyEffect.h"

#include <cmath>

#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/text/BitmapText.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

using namespace engine;

bool MoneyEffect::Init(std::int64_t value, const std::string& font, int spacing, int minDigits) {
    m_font = font;
    m_digitSize = BitmapText::Create("0", font)->ContentSize();
    m_spacing = static_cast<float>(spacing);
    m_minDigits = static_cast<std::size_t>(std::max(minDigits, 1));
    SetValue(value);
    return true;
}

void MoneyEffect::SetValue(std::int64_t value) {
    CountDigits(value);
    CountArtDigits();
}

void MoneyEffect::CountDigits(std::int64_t value) {
    m_digits.clear();
    // 305 gives 5, 0, 3. A negative amount becomes 0, which gives no digits here, so only the
    // padding below makes a zero appear.
    for (value = std::max<std::int64_t>(value, 0); value > 0; value /= 10) m_digits.push_back(static_cast<int>(value % 10));
    if (m_digits.size() < m_minDigits) m_digits.resize(m_minDigits);
}

/// Divides the width equally among the digits, and centres each one in its part. Labels that aren't needed are hidden.
void MoneyEffect::CountArtDigits() {
    const auto count = static_cast<float>(m_digits.size());
    SetContentSize(
        {Screen::Points(std::trunc(count * m_digitSize.width + (count - 1) * m_spacing)), Screen::Points(std::trunc(m_digitSize.height))});
    while (m_labels.size() < m_digits.size()) {
        m_labels.push_back(BitmapText::Create("", m_font));
        AddChild(m_labels.back());
    }
    for (std::size_t i = 0; i < m_labels.size(); ++i) {
        BitmapText& label = *m_labels[i];
        const bool shows = i < m_digits.size();
        label.StopAllActions();  // or a running jump would end below the new place
        label.SetOpacity(255);
        label.SetVisible(shows);
        // Index 0 is the last digit, so it gets the rightmost part: of three digits, it is centred
        // at 2.5 / 3 of the width and the first digit at 0.5 / 3.
        label.SetPosition(DisplayFix::Percent(this, {shows ? (count - static_cast<float>(i) - 0.5f) / count : 0.5f, 0.5f}));
        if (shows) label.SetText(std::to_string(m_digits[i]));
    }
}

void MoneyEffect::JumpMoney() {
    CountArtDigits();
    SetVisible(true);
    const Vec2 up{0, Screen::Points(35)};
    for (std::size_t i = 0; i < m_labels.size(); ++i) {
        m_labels[i]->SetOpacity(0);
        // The two moves cancel out, which brings each label back to its place.
        m_labels[i]->RunAction(
            Sequence({Delay(0.05f * static_cast<float>(i)), Together({FadeIn(0.15f), MoveBy(0.15f, up)}), MoveBy(0.15f, -up)}));
    }
}

}

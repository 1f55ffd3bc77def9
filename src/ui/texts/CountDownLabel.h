#pragma once
#include <string>

#include "core/time/DateTime.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"

/// A text that counts a time down to zero.
class CountDownLabel : public engine::Node {
public:
    static CountDownLabel* create(const std::string& bitmapFontFile);
    static CountDownLabel* create(const std::string& fontName, int fontSize);
    using Node::Init;
    bool Init(engine::BitmapText* bitmapText, engine::Label* label);

    /// A printf pattern for hours, minutes and seconds. If it has four directives, the first one is for the days.
    void SetFormat(const std::string& format) { m_format = format; }
    void Start(Velkor::TimeSpan span);
    void Stop();  // sets the time to zero
    bool IsTimeUp() const;
    Velkor::TimeSpan GetRemainTime() const;        // whole seconds; before the first start, 2147483 (INT32_MAX milliseconds)
    engine::Size GetSize() const;                  // size of the text
    void SetAnchor(engine::Vec2 anchor) override;  // the anchor of the text, not of this node
    using Node::SetAnchor;

protected:
    void OnFrame(float) override { ShowRemaining(); }

private:
    void ShowRemaining();
    engine::Node* Text() const;

    engine::Strong<engine::BitmapText> m_bitmapText;  // either this or `m_label` is null
    engine::Strong<engine::Label> m_label;
    std::string m_format;
    bool m_started = false;
    std::uint64_t m_end = 0;
    std::int64_t m_shownSeconds = -1;
};

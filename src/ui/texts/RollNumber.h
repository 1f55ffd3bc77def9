#pragma once
#include <string>

#include "engine/text/Label.h"

namespace PvMobile {

/// A number that rolls to another one, as jackpots and winnings do. Choose its text, set the way, and start it. It rolls while it is in
/// the scene.
class RollNumber : public engine::Node {
public:
    static RollNumber* Create();
    using Node::Init;
    void Init(const std::string& bitmapFont, const std::string& text, engine::AlignX align);
    void Init(const std::string& digitStrip, engine::Size digit, engine::Vec2 position);
    void Init(engine::Node* text);  // one of the caller's, of whatever kind

    // Of a digit strip; both show with the next number.
    void SetAlignment(engine::AlignX align) { m_align = align; }  // which of its sides is at the position; the right one unless set
    void UpdatePosition(engine::Vec2 position) { m_position = position; }
    void Show(bool on);

    /// Shorter numbers get zeros in front up to `digits`; 0: none. In 0 seconds it is there at once, and nothing rolls.
    void SetRollSecond(std::int64_t from, std::int64_t to, float seconds, int digits);
    void SetRollSpeed(std::int64_t from, std::int64_t to, float step, int digits);  // a step each 1/60 second
    void Start(engine::Slot onEnd = {});
    /// Where it is. Calls `onEnd`, as arriving does.
    void Stop();
    void DirectSetNumber(std::int64_t number);  // and stops

private:
    enum class Way { None, Timed, Steps };

    void SetWay(Way way, std::int64_t from, std::int64_t to, double speed, int digits);
    void Process();
    void Display();

    engine::Weak<engine::Node> m_text;
    float m_digitWidth = 0;  // of a strip
    engine::Vec2 m_position;
    engine::AlignX m_align = engine::AlignX::Right;
    int m_digits = 8;

    Way m_way = Way::None;
    bool m_rolling = false;
    double m_current = 0;
    double m_speed = 0;  // a millisecond or a step
    std::int64_t m_end = 0;
    std::uint64_t m_arrival = 0, m_last = 0;
    engine::Slot m_onEnd;
};

}

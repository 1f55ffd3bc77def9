#pragma once
#include <string>

#include "engine/text/Label.h"

namespace PvMobile {

/// A number that counts up or down to another one, for example for jackpots. Call `Init`, then `SetRollSecond` or `SetRollSpeed`, and then
/// `Start`. It only counts while it is part of the scene.
class RollNumber : public engine::Node {
public:
    static RollNumber* Create();
    using Node::Init;
    void Init(const std::string& bitmapFont, const std::string& text, engine::AlignX align);
    void Init(const std::string& digitStrip, engine::Size digit, engine::Vec2 position);
    void Init(engine::Node* text);  // shows the number in a text node of the caller, of any kind

    // `SetAlignment` and `UpdatePosition` are only for numbers from a digit strip, and take effect when the next number is shown.
    void SetAlignment(engine::AlignX align) { m_align = align; }  // side of the number that is at the position; right by default
    void UpdatePosition(engine::Vec2 position) { m_position = position; }
    void Show(bool on);

    /// Numbers with fewer than `digits` digits get zeros in front. If `seconds` is 0, the number `to` is shown immediately.
    void SetRollSecond(std::int64_t from, std::int64_t to, float seconds, int digits);
    void SetRollSpeed(std::int64_t from, std::int64_t to, float step, int digits);  // adds `step` 60 times per second
    void Start(engine::Slot onEnd = {});
    /// Stops at the current number. Calls `onEnd`, as when the count has ended.
    void Stop();
    void DirectSetNumber(std::int64_t number);  // shows the number and stops

private:
    enum class Way { None, Timed, Steps };

    void SetWay(Way way, std::int64_t from, std::int64_t to, double speed, int digits);
    void Process();
    void Display();

    engine::Weak<engine::Node> m_text;
    float m_digitWidth = 0;  // 0 unless the text is a digit strip
    engine::Vec2 m_position;
    engine::AlignX m_align = engine::AlignX::Right;
    int m_digits = 8;

    Way m_way = Way::None;
    bool m_rolling = false;
    double m_current = 0;
    double m_speed = 0;  // change per millisecond or per step
    std::int64_t m_end = 0;
    std::uint64_t m_arrival = 0, m_last = 0;
    engine::Slot m_onEnd;
};

}

#pragma once
#include "engine/text/Label.h"

namespace Zavir13 {

/// Whole seconds that count down; the 0 stays for two seconds. Hidden until it is started.
class CountdownNumber : public engine::Node {
public:
    static constexpr float kUsualSize = 64;

    static CountdownNumber* Create() { return engine::Make<CountdownNumber>(); }
    bool Init() override;

    void Start(int seconds, float fontSize = kUsualSize);
    void Reset(int seconds) { m_endTick += seconds * std::int64_t{1000}; }  // so many more
    void Stop();

private:
    void OnFrame(float) override { DrawNumber(); }
    void DrawNumber();

    engine::Strong<engine::Label> m_label;
    std::int64_t m_endTick = 0;
};

}

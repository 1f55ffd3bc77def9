#pragma once
#include "engine/text/Label.h"

namespace Zavir13 {

/// A countdown in whole seconds. The 0 stays visible for two seconds. Hidden until it is started. Only the gallery uses it.
class CountdownNumber : public engine::Node {
public:
    static constexpr float kUsualSize = 64;

    static CountdownNumber* Create() { return engine::Make<CountdownNumber>(); }
    bool Init() override;

    void Start(int seconds, float fontSize = kUsualSize);
    void Reset(int seconds) { m_endTick += seconds * std::int64_t{1000}; }  // adds time
    void Stop();

private:
    void OnFrame(float) override { DrawNumber(); }
    void DrawNumber();

    engine::Strong<engine::Label> m_label;
    std::int64_t m_endTick = 0;
};

}

#pragma once
#include <deque>
#include <string>

#include "engine/text/Label.h"
#include "engine/tree/Layer.h"

namespace PvMobile {

/// Shows notices in a strip near the top of the screen, one after another. Each fades away.
class FadeoutLayer : public engine::Layer {
public:
    static FadeoutLayer* Create(int width, int height) { return engine::Make<FadeoutLayer>(width, height); }
    using Layer::Init;
    bool Init(int width, int height);

    void AddMessage(const std::string& message);
    void Play();
    void Stop();  // also drops the waiting notices

private:
    void Show(const std::string& message);
    void OnFaded();

    engine::Strong<engine::ColourLayer> m_background;
    engine::Strong<engine::Label> m_message;
    std::deque<std::string> m_waiting;
    bool m_playing = false;
};

}

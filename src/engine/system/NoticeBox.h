#pragma once
#include <deque>

#include "engine/tree/Layer.h"

namespace engine {

/// Shows messages that the player must read, one after the other, in front of everything else. They stay when the scene changes.
class NoticeBox : public Layer {
public:
    static void Show(const std::string& message, const std::string& title);
    static bool Close();  // closes the message on the screen, as its button does; returns false if there is none

private:
    struct Notice {
        std::string message, title;
    };

    void ShowFirst();

    std::deque<Notice> m_notices;
    Strong<Node> m_button;
    Strong<TouchListener> m_touches;
};

}

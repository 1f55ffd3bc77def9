#pragma once
#include <deque>

#include "engine/tree/Layer.h"

namespace engine {

/// Messages that must be read, whatever scene comes meanwhile: one after the other over everything, while the frames go on.
class NoticeBox : public Layer {
public:
    static void Show(const std::string& message, const std::string& title);
    static bool Close();  // the present one, as its button does; false: there is none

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

#pragma once
#include <string>
#include <vector>

#include "app/web/WebObject.h"
#include "core/Alive.h"
#include "engine/motion/Scheduler.h"

namespace PvMobile {

inline constexpr char KEY_TITLE_SCHEDULE[] = "KEY_TITLE_SCHEDULE";

/// Short messages from the platform, of which a screen can show one at random. No screen of the app does.
class TitleAssetsManager {
public:
    void RequestConfig();                        // a failed download leaves the messages as they are
    void ParseMessage(const std::string& path);  // reads JSON, also inside "<xml>"; does nothing without a file
    bool GetTitleMsg(std::string& out) const;    // a random message; false and an empty text if there is none

private:
    void OnSuccess();

    std::vector<std::string> m_titleMessages;
    WebObject m_webObject;
    engine::Timers m_timers;
    Velkor::Alive m_alive;
};

}

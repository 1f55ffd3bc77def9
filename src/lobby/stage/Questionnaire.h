#pragma once
#include <cstdint>

#include "core/Alive.h"

namespace engine {
struct HttpAnswer;
}

namespace PvMobile {

/// Asks the web site whether there is a questionnaire for the player. The day of the month on which they last saw it is stored for their
/// account, or 0 if there is none. `UserPreferences::CheckShowQuestion` reads it.
class Questionnaire {
public:
    void CheckQuestion(std::uint32_t accountId);
    static void NoteSeenToday();

private:
    void OnRequestCallBack(const engine::HttpAnswer& answer);

    Velkor::Alive m_alive;
};

}

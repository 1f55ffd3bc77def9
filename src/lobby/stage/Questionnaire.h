#pragma once
#include <cstdint>

#include "core/Alive.h"

namespace engine {
struct HttpAnswer;
}

namespace PvMobile {

/// Asks the web site whether there is a questionnaire for the player, and stores the answer for their account: 0 if there is none,
/// otherwise the day of the month on which the player last opened the questionnaire. A new questionnaire starts with yesterday's day,
/// because the lobby marks it with a red dot while the number is less than today's. On the first of a month it starts with 32, and has no
/// dot. `UserPreferences::CheckShowQuestion` reads the number.
class Questionnaire {
public:
    void CheckQuestion(std::uint32_t accountId);
    static void NoteSeenToday();

private:
    void OnRequestCallBack(const engine::HttpAnswer& answer);

    Velkor::Alive m_alive;
};

}

#pragma once
#include <cstdint>

#include "core/Alive.h"

namespace engine {
struct HttpAnswer;
}

namespace PvMobile {

/// Asks the platform's web site whether there is a questionnaire for the player, and stores a number for their account: 0 if there is none,
/// otherwise the day of the month on which the player last opened the questionnaire. `UserPreferences::CheckShowQuestion` returns the
/// number.
///
/// While the number is less than today's day, the lobby marks the questionnaire with a red dot. So a new questionnaire starts with
/// yesterday's day. On the first of a month that would be 0, which means that there is none. Then it starts with 32, and gets no dot.
class Questionnaire {
public:
    void CheckQuestion(std::uint32_t accountId);
    static void NoteSeenToday();

private:
    void OnRequestCallBack(const engine::HttpAnswer& answer);

    Velkor::Alive m_alive;
};

}

#pragma once
#include <cstdint>

#include "core/Alive.h"

namespace engine {
struct HttpAnswer;
}

namespace PvMobile {

/// Asks the web site whether the player has a questionnaire to fill in. What is stored for his account, and read by
/// `UserPreferences::CheckShowQuestion`, is the day of the month on which he last saw it; 0: there is none.
class Questionnaire {
public:
    void CheckQuestion(std::uint32_t accountId);
    static void NoteSeenToday();

private:
    void OnRequestCallBack(const engine::HttpAnswer& answer);

    Velkor::Alive m_alive;
};

}

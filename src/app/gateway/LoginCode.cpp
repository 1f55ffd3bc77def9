/*
 * Spreads one arriving code over all open requests. `Ask` puts a weak reference into `s_waiting`
 * before it sends the query, and `Answer` empties that list and calls back each question that
 * still has an owner. Emptying `use` is what closes a request.
 */
#include "app/gateway/LoginCode.h"

#include "app/gateway/UserApplication.h"
#include "app/settings/AppConstants.h"
#include "core/time/TimedBool.h"
#include "engine/motion/Scheduler.h"

namespace PvMobile {

struct LoginCode::Question {
    void Answer(const std::string& code) { std::exchange(use, {})(code); }  // the callback may destroy this object

    Use use;
    Velkor::TimedBool limit;
    engine::Timers timers;
};

std::vector<std::weak_ptr<LoginCode::Question>> LoginCode::s_waiting;

LoginCode LoginCode::Ask(Use use) {
    LoginCode asked;
    asked.m_question = std::make_shared<Question>();
    asked.m_question->use = std::move(use);
    s_waiting.push_back(asked.m_question);
    UserApplication::sharedUserApplication()->QueryLcEncode(ConfigCross::GAME_KIND, false);
    return asked;
}

LoginCode LoginCode::Ask(Use use, int seconds) {
    LoginCode asked = Ask(std::move(use));
    Question& question = *asked.m_question;
    // 30 seconds become a limit of 30000 ms, which `Answer` checks in case the timer is late.
    question.limit.Start(static_cast<std::uint32_t>(seconds) * 1000);
    question.timers.Once("limit", static_cast<float>(seconds), [&question] { question.Answer(""); });
    return asked;
}

LoginCode::operator bool() const { return m_question && m_question->use; }

void LoginCode::Answer(const std::string& code) {
    // The list is taken out first, so a callback that asks again joins a new list and waits for
    // the next code.
    for (const auto& waiting : std::exchange(s_waiting, {})) {
        // The timer doesn't run while the app is in the background, so the limit may have passed without it.
        if (const auto question = waiting.lock()) question->Answer(question->limit.IsDue() ? "" : code);
    }
}

}

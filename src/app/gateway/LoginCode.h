#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/Callback.h"

namespace PvMobile {

/// A question to the platform for a login code, by which its web pages and the host's store know the player. A member of whoever asks: it
/// ends with him, when he asks anew, and when he ends it because the player has left.
///     m_loginCode = LoginCode::Ask({this, &MyPage::OpenQuestionView});
/// One answer serves all who wait. A question that the platform refuses gets none, and waits on for the next code that anybody asks for.
/// Main thread only.
class LoginCode {
public:
    using Use = engine::Callback<void(const std::string& code)>;

    [[nodiscard]] static LoginCode Ask(Use use);
    [[nodiscard]] static LoginCode Ask(Use use, int seconds);  // when they are over, an empty code is the answer
    LoginCode() = default;
    LoginCode(LoginCode&&) = default;
    LoginCode& operator=(LoginCode&&) = default;

    void End() { m_question = nullptr; }
    explicit operator bool() const;  // it waits for its answer

    static void Answer(const std::string& code);  // from the application's core

private:
    struct Question;

    static std::vector<std::weak_ptr<Question>> s_waiting;

    std::shared_ptr<Question> m_question;
};

}

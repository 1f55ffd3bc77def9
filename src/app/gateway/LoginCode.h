#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/Callback.h"

namespace PvMobile {

/// A request to the platform for a login code, which tells its web pages and the host's store who the player is.
/// The page that needs the code keeps the request as a member:
///     m_loginCode = LoginCode::Ask({this, &MyPage::OpenQuestionView});
/// The request ends without a callback when this member is destroyed, replaced by a new request, or ended with `End`.
/// One code answers all open requests. If the platform refuses a request, no code arrives: the request stays open until a code arrives for
/// another request, or until its time limit, if it has one. Main thread only.
class LoginCode {
public:
    using Use = engine::Callback<void(const std::string& code)>;

    [[nodiscard]] static LoginCode Ask(Use use);
    [[nodiscard]] static LoginCode Ask(Use use, int seconds);  // if no code arrives in this time, `use` gets an empty text
    LoginCode() = default;
    LoginCode(LoginCode&&) = default;
    LoginCode& operator=(LoginCode&&) = default;

    void End() { m_question = nullptr; }
    explicit operator bool() const;  // true while the request is open

    static void Answer(const std::string& code);  // called by the application object when a code arrives

private:
    struct Question;

    static std::vector<std::weak_ptr<Question>> s_waiting;

    std::shared_ptr<Question> m_question;
};

}

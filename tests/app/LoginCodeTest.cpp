#include "app/gateway/LoginCode.h"

#include <gmock/gmock.h>

#include "support/Headless.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::ElementsAre, testing::IsEmpty;

namespace {

struct Asker {
    LoginCode code;
    std::vector<std::string> heard;

    LoginCode::Use Note() {
        return [this](const std::string& text) { heard.push_back(text); };
    }
};

}

TEST(LoginCode, OneAnswerServesAllRequestsThatAreStillOpen) {
    Headless app;
    Asker first, second, ended, twice;
    first.code = LoginCode::Ask([&](const std::string& code) {
        first.heard.push_back(code);
        ended.code.End();
        first.code = LoginCode::Ask(first.Note());
    });
    for (Asker* asker : {&second, &ended, &twice, &twice}) asker->code = LoginCode::Ask(asker->Note());
    {
        const LoginCode gone = LoginCode::Ask([](const std::string&) { ADD_FAILURE() << "this request has been destroyed"; });
    }

    LoginCode::Answer("a");
    EXPECT_FALSE(second.code);
    EXPECT_TRUE(first.code);
    LoginCode::Answer("b");
    EXPECT_THAT(first.heard, ElementsAre("a", "b"));
    EXPECT_THAT(second.heard, ElementsAre("a"));
    EXPECT_THAT(twice.heard, ElementsAre("a"));
    EXPECT_THAT(ended.heard, IsEmpty());
}

TEST(LoginCode, RequestGetsAnEmptyCodeWhenItsTimeIsOver) {
    Headless app;
    Asker open, inBackground;
    open.code = LoginCode::Ask(open.Note(), 10);
    app.Run(9.9s);
    EXPECT_THAT(open.heard, IsEmpty());
    app.Run(200ms);
    LoginCode::Answer("late");
    EXPECT_THAT(open.heard, ElementsAre(""));

    inBackground.code = LoginCode::Ask(inBackground.Note(), 10);
    Velkor::TickClock::Advance(10000);  // the app runs no frame meanwhile
    LoginCode::Answer("late");
    EXPECT_THAT(inBackground.heard, ElementsAre(""));
}

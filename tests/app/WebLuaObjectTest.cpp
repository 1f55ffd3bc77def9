/*
 * Tests the download queue that scripts use: the order of requests, their repetition, cancelling,
 * refused protocols and the form of a POST. Requests go to a practice web server, which notes the
 * paths it is asked for. Callbacks note how each download ended, so a test can compare what was
 * asked with what was reported. Nothing moves unless `Process` runs once per frame.
 */
#include <gmock/gmock.h>

#include "app/web/WebLuaObject.h"
#include "tests/support/Headless.h"
#include "tests/support/PracticeWeb.h"

using PvMobile::WebLuaObject;
using testing::ElementsAre;

namespace {

struct Queue {
    Queue() { Velkor::TickClock::RunFaster(10); }

    // Both callbacks add to `ended`, so its order is the order in which downloads finished. The
    // tag serves as path and as the name for cancelling.
    void Load(const std::string& tag, int attempts = 3, std::uint32_t priority = 10) {
        queue.loadAsset(
            tag, web.platform.Url("/" + tag), [this, tag](const std::string& bytes) { ended.push_back(tag + '=' + bytes); },
            [this, tag](const std::string&) { ended.push_back(tag + " failed: " + queue.GetErrorBuffer()); }, attempts, priority);
    }
    void Run() {
        app.RunUntil([&] {
            queue.Process();
            // An empty URL means that no request is left.
            return queue.GetRequestURL().empty();
        });
    }
    std::vector<std::string> Asked() {
        std::vector<std::string> asked;
        for (const auto& heard : web.platform.TakeHeard()) asked.push_back(heard.user);
        return asked;
    }

    Headless app{Headless::Running};
    PracticeWeb web;
    std::vector<std::string> ended;
    // Declared last and so destroyed first, while `ended`, which its callbacks write to, still
    // exists.
    WebLuaObject queue;
};

}

TEST(WebLuaObject, FailedRequestIsRepeatedBeforeOthersOfTheSamePriority) {
    Queue q;
    for (const char* page : {"/a", "/b", "/first"})
        q.web.platform.Page(page, [](const auto& request) { return practice::web::Answer{200, request.path}; });
    // Refuses "/a" once with status 500. Its second attempt comes before "/b", although that was
    // already waiting.
    q.web.platform.Fault({practice::Fault::Refuse, 500, "web", 0, "/a", 1});
    q.Load("a");
    q.Load("b");
    q.Load("missing", 2);
    q.Load("cancelled");
    // Added last but asked first: a lower number goes ahead of the default 10.
    q.Load("first", 1, 1);
    // Still waiting at this point, so it is never asked for and neither callback runs.
    q.queue.StopLoadingByURL("cancelled");
    q.Run();
    EXPECT_THAT(q.Asked(), ElementsAre("/first", "/a", "/a", "/b", "/missing", "/missing"));
    EXPECT_THAT(q.ended, ElementsAre("first=/first", "a=/a", "b=/b", "missing failed: HTTP status 404"));
}

TEST(WebLuaObject, RefusesPlainHttpToOtherMachines) {
    Queue q;
    q.queue.loadAsset(
        "package", "http://packages.example/Lobby.zip", {}, [&](const std::string&) { q.ended.push_back(q.queue.GetErrorBuffer()); }, 1);
    q.web.platform.Page("/moved",
                        [](const auto&) { return practice::web::Answer{302, "", "", {{"Location", "http://packages.example/"}}}; });
    // The first address is allowed; only the redirect leads to plain HTTP elsewhere, and it must
    // be refused as well.
    q.Load("moved", 1);
    q.Run();
    // Without its first letter, the word matches in either case.
    EXPECT_THAT(q.ended, ElementsAre(testing::HasSubstr("rotocol"), testing::HasSubstr("rotocol")));
}

TEST(WebLuaObject, SendsFormsAsTheyAre) {
    Queue q;
    q.web.platform.Page("/form", [](const auto& request) {
        return practice::web::Answer{200, request.method + ' ' + request.headers.at("x-kind") + ' ' + request.body};
    });
    std::string answer;
    // "2%20" must not be encoded again to "2%2520". The fields are sent in the order of their
    // names, not as listed here.
    q.queue.loadHTTPRequest(q.web.platform.Url("/form"), {{"b", "2%20"}, {"a", "1"}}, {"X-Kind: form"}, engine::HttpRequest::Method::Post,
                            [&](const std::string& bytes) { answer = bytes; }, {});
    q.Run();
    EXPECT_EQ(answer, "POST form a=1&b=2%20");
}

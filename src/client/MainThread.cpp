#include "client/MainThread.h"

#include <future>

#include "engine/Loop.h"

namespace {

// Answers when nobody holds it any more: after the question, after its exception, or when the queue was dropped.
struct Answer {
    std::promise<void> done;
    std::shared_ptr<std::string> text = std::make_shared<std::string>();
    ~Answer() { done.set_value(); }
};

}

std::string AskMainThread(std::function<std::string()> question, std::chrono::seconds patience) {
    if (engine::Loop::IsMainThread()) return question();
    auto answer = std::make_shared<Answer>();
    const std::future<void> done = answer->done.get_future();
    const std::shared_ptr<std::string> text = answer->text;
    engine::Loop::Post([answer = std::move(answer), question = std::move(question)] { *answer->text = question(); });
    const bool came = done.wait_for(patience) == std::future_status::ready;
    return came ? *text : std::string();
}

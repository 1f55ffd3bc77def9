#include "client/MainThread.h"

#include <memory>

#include "core/threads/Mutex.h"
#include "engine/Loop.h"

namespace {

struct Answer {
    std::string text;
    Velkor::WaitableBool isThere;
};

}

std::string AskMainThread(std::function<std::string()> question, std::chrono::seconds patience) {
    if (engine::Loop::IsMainThread()) return question();
    const auto answer = std::make_shared<Answer>();
    // The wait ends when the posted function is destroyed: after it has run or thrown an exception, or when the queue is dropped.
    std::shared_ptr<Answer> asked(answer.get(), [answer](Answer*) { answer->isThere = true; });
    engine::Loop::Post([asked = std::move(asked), question = std::move(question)] { asked->text = question(); });
    return answer->isThere.WaitUntil(std::chrono::steady_clock::now() + patience) ? answer->text : std::string();
}

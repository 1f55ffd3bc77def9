/*
 * Makes a call and turns an exception from it into trace lines and a flag. The constructor does
 * all the work, so the object afterwards only holds the outcome: whether something was caught and,
 * unless the function returns void, its result.
 */
#pragma once
#include <functional>
#include <optional>
#include <type_traits>
#include <utility>

#include "core/trace/Exception.h"

namespace Velkor {

class ExceptionCatcherBase {
public:
    bool IsCaught() const { return m_caught; }

protected:
    template <class Call>
    void Run(Call&& call) {
        try {
            call();
        } catch (...) {
            // Must stay inside the catch block, since `OnCatch` throws the current exception
            // again.
            OnCatch();
        }
    }

private:
    void OnCatch();
    void OnCatchVelkorException(const Exception& exception);
    void OnCatchStdException(const std::exception& exception);
    void OnCatchUnknown();

    bool m_caught = false;
};

/// Calls a function in the constructor, and traces any exception from it:
/// `ExceptionCatcher call(&Client::Step, client); if (!call.IsCaught()) Use(call.GetResult());`
template <class R>
class ExceptionCatcher : public ExceptionCatcherBase {
public:
    template <class F, class... Args>
    explicit ExceptionCatcher(F&& function, Args&&... args) {
        Run([&] { m_result.emplace(std::invoke(std::forward<F>(function), std::forward<Args>(args)...)); });
    }
    /// Call this only if nothing was caught.
    R& GetResult() { return *m_result; }

private:
    // Empty if the call threw. Thanks to the optional, `R` needs no default constructor.
    std::optional<R> m_result;
};

template <>
class ExceptionCatcher<void> : public ExceptionCatcherBase {
public:
    template <class F, class... Args>
    explicit ExceptionCatcher(F&& function, Args&&... args) {
        Run([&] { std::invoke(std::forward<F>(function), std::forward<Args>(args)...); });
    }
};

// Finds `R` from the call, since the constructor's parameters don't contain it. A function that
// returns `const std::string&` gives `ExceptionCatcher<std::string>`, so the result is a copy, and
// one that returns nothing selects the specialization for void.
template <class F, class... Args>
ExceptionCatcher(F&&, Args&&...) -> ExceptionCatcher<std::decay_t<std::invoke_result_t<F, Args...>>>;

}

#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// A static method of the Java host. The signature is written as the Java machine has it.
struct HostMethod {
    std::string_view className;  // "com/orvel/utility/…"
    std::string_view name;
    std::string_view signature;
};

using HostValue = std::variant<std::monostate, bool, std::int32_t, std::int64_t, float, std::string, std::vector<std::uint8_t>>;

/// Calls into the Java host, from any thread. Texts cross as real UTF-16. A missing method or an exception there gives the
/// default. Without a Java machine, functions set by `Answer` stand in for the host.
class JavaHost {
public:
    /// `machine` is a JavaVM*; `anyClass` a jclass whose loader finds the application's classes on native threads.
    static void Attach(void* machine, void* anyClass);
    static void Detach();

    static HostValue Call(const HostMethod& method, const std::vector<HostValue>& arguments, HostValue otherwise);
    static bool Has(const HostMethod& method);

    using Answerer = std::function<HostValue(const std::vector<HostValue>&)>;
    static void Answer(std::string_view className, std::string_view name, Answerer answerer);
    static void ForgetAnswers();
};

}

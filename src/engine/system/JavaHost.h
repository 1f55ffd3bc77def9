#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// A static method of the host app.
struct HostMethod {
    std::string_view className;  // such as "com/orvel/utility/GameConfig"
    std::string_view name;
    std::string_view signature;  // in JNI's notation, such as "(Ljava/lang/String;)V"
};

using HostValue = std::variant<std::monostate, bool, std::int32_t, std::int64_t, float, std::string, std::vector<std::uint8_t>>;

/// Calls static methods of the host app. May be used on any thread. If the method is missing or throws an exception, `Call` returns
/// `otherwise`. If there is no Java machine, as in tests, the functions that `Answer` has set are called instead.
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

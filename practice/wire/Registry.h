#pragma once
#include <map>
#include <memory>

namespace practice {

/// A register of all classes that derive from one base class, by key. A static object in the file of each class registers it:
///     const Room::Kind s_kind = Room::Kind::Of<EchoRoom>("Echo");
template <class Key, class Module, class... Arguments>
class Registry {
public:
    using Make = std::unique_ptr<Module> (*)(Arguments...);

    Registry(Key key, Make make) { All()[std::move(key)] = make; }

    template <class Kind>
    static Registry Of(Key key) {
        return {std::move(key), [](Arguments... arguments) -> std::unique_ptr<Module> {
                    return std::make_unique<Kind>(std::forward<Arguments>(arguments)...);
                }};
    }

    static std::map<Key, Make>& All() {
        static std::map<Key, Make> all;
        return all;
    }
};

}

#pragma once
#include <map>
#include <memory>
#include <stdexcept>

#include "core/text/Format.h"

namespace practice {

/// A register of classes with a common base class, by key. A static object in the file of each class registers it:
///     const Room::Kind s_kind = Room::Kind::Of<EchoRoom>("Echo");
template <class Key, class Module, class... Arguments>
class Registry {
public:
    using Make = std::unique_ptr<Module> (*)(Arguments...);

    Registry(Key key, Make make) {
        if (!All().emplace(key, make).second) throw std::logic_error(Velkor::Sprintf("two files enter a kind called \"%s\"", key));
    }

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

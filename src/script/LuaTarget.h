#pragma once
#include <string>

namespace Velkor {
class FieldVisitor;
}

namespace PvMobile {

/// The name of a script's function. It is global if only `func` is set. Otherwise it belongs to the global table `target`, or to the table
/// `target` inside the global table `object`.
struct LuaTarget {
    std::string object, target, func;

    void Fields(Velkor::FieldVisitor& v);
};

}

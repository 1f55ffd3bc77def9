#pragma once
#include <string>

namespace Velkor {
class FieldVisitor;
}

namespace PvMobile {

/// Names a script's function: a global one, one of the global table `target`, or one of the table `target` inside `object`.
struct LuaTarget {
    std::string object, target, func;

    void Fields(Velkor::FieldVisitor& v);
};

}

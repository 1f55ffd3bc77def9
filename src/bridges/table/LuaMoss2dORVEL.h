#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// A node with one grey or brightened picture, for scripts.
class LuaMoss2dORVEL : public engine::Node {
public:
    static void RegisterLua();
};

}

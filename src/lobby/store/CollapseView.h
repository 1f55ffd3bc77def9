#pragma once
#include <string>

#include "core/Singleton.h"

namespace PvMobile {

/// Offers a player who is short of money the coins that he lacks.
class CollapseView {
public:
    static CollapseView* GetInstance() { return Velkor::Singleton<CollapseView>::Instance(); }

    bool Show(int /*neededAmount*/, const std::string& /*title*/, bool /*showMore*/) { return false; }  // false: there is no offer
    void updateAndroid(float) {}
};

}

#pragma once
#include "engine/tree/Node.h"

namespace PvMobile {

/// The top bar's way to the store, and to its offer while there is one.
class DepositFavorMenu : public engine::Node {
public:
    static DepositFavorMenu* create(engine::Slot /*openOffer*/, engine::Node* /*place on the top bar*/) {
        return engine::Make<DepositFavorMenu>();
    }
};

}

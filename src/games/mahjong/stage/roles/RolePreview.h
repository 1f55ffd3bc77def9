#pragma once
#include "engine/widgets/EditBox.h"

namespace LumoMJ {

class SeatRoles;

/// A tool for those who make the figures: the arrow keys, or a number and the pad's Enter, give every seat an outfit and a motion.
class RolePreview : public engine::Node {
public:
    /// `rebuild` makes the figures anew from the player records. The roles outlive the tool.
    static RolePreview* Create(SeatRoles& roles, engine::Callback<void()> rebuild) { return engine::Make<RolePreview>(roles, rebuild); }
    using Node::Init;
    bool Init(SeatRoles& roles, engine::Callback<void()> rebuild);

private:
    void OnKey(int code);
    void Move(int step);
    void Dress(int outfit);

    SeatRoles* m_roles = nullptr;
    engine::Callback<void()> m_rebuild;
    engine::Strong<engine::EditBox> m_box;
    int m_motion = 1;
};

}

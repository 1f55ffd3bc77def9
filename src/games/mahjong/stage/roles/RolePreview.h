#pragma once
#include "engine/widgets/EditBox.h"

namespace LumoMJ {

class SeatRoles;

/// A tool for artists who draw figures. Up and down change the outfit of all four figures at the table, left and right their motion.
/// The number pad's Enter key shows the outfit whose number is in the text field.
class RolePreview : public engine::Node {
public:
    /// `rebuild` is called after the outfits in the player records have changed. `roles` must outlive the tool.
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

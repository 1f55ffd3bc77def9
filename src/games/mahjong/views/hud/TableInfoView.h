#pragma once
#include "engine/tree/Node.h"

namespace LumoMJ {

/// The table's stakes and rules, shown while the player touches an opponent.
class TableInfoView : public engine::Node {
public:
    bool Init() override;

    virtual void setTableInfo() { m_root->StopAllActions(); }
    void switchTableInfo();
    void closeTableInfo();

protected:
    engine::Strong<engine::Node> m_root, m_goldCard, m_changeCard;
};

class TableInfoView16 : public TableInfoView {
public:
    void setTableInfo() override;  // reads the stakes and rules from `gp` and `PlayDataMgr`
};

}

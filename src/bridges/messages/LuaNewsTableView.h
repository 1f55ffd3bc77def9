#pragma once
#include "core/time/TimedBool.h"
#include "ui/lists/BaseTableView.h"

namespace PvMobile {

/// A small framed news board for a script's screen. It usually turns its pages by itself.
class LuaNewsTableView : public engine::Node {
public:
    static void RegisterLua();

    void InitView(int layerType);

private:
    void TurnPageWhenDue();

    engine::Strong<BaseTableView> m_tableView;
    Velkor::TimedBool m_nextPage;
};

}

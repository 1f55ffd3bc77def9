/*
 * Sets up an empty table that scrolls down in a node near the bottom of its parent, and logs each
 * notice from the model.
 */
#include "lobby/missions/deposits/LimitedDepositPanel.h"

#include "core/trace/Trace.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/BaseTableView.h"

namespace PvMobile {

bool LimitedDepositPanel::Init(const engine::Rect& rect, engine::Size parentSize, std::shared_ptr<Pv2::LimitedDepositModel> model) {
    m_model = std::move(model);
    SetAnchor(0.5f, 0);
    // The anchor is the bottom middle, so a parent 600 high puts the lower edge at 24.
    SetPosition(parentSize.At(0.5f, 0.04f));
    SetContentSize(DisplayFix::Points(rect.size));

    BaseTableView* const table = BaseTableView::Create(ContentSize(), engine::ScrollDirection::Down);
    table->SetTableAnchorPoint({});
    table->SetTablePosition({});
    AddChild(table);
    return true;
}

void LimitedDepositPanel::OnRecvMissionNotify(const std::vector<Pv2::LimitedDepositPrize>&) {
    Velkor::Trace::WriteInfo("S2U_SEND_LIMITED_DEPOSIT_DATA_CALLBACK");
}

}

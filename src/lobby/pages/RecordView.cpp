/*
 * Fills the dynamic layer of the records page with a mask and a titled board, whose pictures and
 * places come from a table.
 */
#include "lobby/pages/RecordView.h"

#include "app/names/LobbyLayerType.h"
#include "lobby/pages/LayerFacade.h"
#include "ui/View.h"
#include "ui/layers/MaskLayer.h"

namespace PvMobile {
namespace {

// clang-format off
const ui::Rows kRows{"CommonResource/Lobby/RecordManager/", {
    {"board",    ui::Mirrored, "Record_Bg.png",       "",      ui::kCentre},
    {"titleBar", ui::Mirrored, "Record_Title_Bg.png", "board", {0.5f, 0.919f}},
    {"title",    ui::Picture,  "Record_Title.png",    "board", {0.5f, 0.922f}},
}};
// clang-format on

}

// The delegate has no parameter name and isn't passed on, so it has no effect on the page.
RecordView* RecordView::create(RecordPageDelegate*) { return MakePage<RecordView>(); }

RecordView::RecordView() : SwitchLayer("LOBBY_RECORD_VIEW", LOBBY_LAYER_RECORD) {}

void RecordView::Create() {
    addChildDynamicLayer(MaskLayer::CreateMaskLayer());
    ui::View().Build(*GetDynamicLayer(), kRows);
}

}

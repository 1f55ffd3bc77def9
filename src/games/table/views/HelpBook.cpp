/*
 * Shows help pages in a frame over a mask, one page at a time, with page dots and a close button.
 * `MakePage` builds a single page, and the finished pages go to `Create`, which passes them to
 * `Init` to be wrapped in the cells of a paged table. `Init` leaves the book hidden; after that,
 * `Show` switches the book and its mask together.
 */
#include "games/table/views/HelpBook.h"

#include "engine/scenes/SceneFile.h"
#include "ui/Sounds.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/BaseTableView.h"

namespace Table {

using namespace engine;
using namespace PvMobile;

namespace {

const std::string kFolder = "Lua/CrossCommonResource/HelpView/";

// Has the same size as the table that holds it, so that one cell fills the view and paging moves
// by a whole help page.
class PageCell : public BaseCell {
public:
    Size GetCellSize() override { return DisplayFix::Points(HelpBook::kPageSize); }
};

}

Node* HelpBook::MakePage(const ui::Rows& rows, const std::string& sceneFile) {
    Node* page = sceneFile.empty() ? nullptr : SceneFile::Load(sceneFile);
    // Also reached when the scene file yields no node: the rows then go onto an empty node of the
    // page's size.
    if (!page) page = ui::Make({"", ui::Node, "", "", {}, {.anchor = ui::kLeftBottom, .box = kPageSize}});
    ui::View().Build(*page, rows);
    return page;
}

HelpBook* HelpBook::Create(const std::vector<Node*>& pages, Vec2 framePlace) { return Make<HelpBook>(pages, framePlace); }

HelpBook::HelpBook() = default;
HelpBook::~HelpBook() = default;

bool HelpBook::Init(const std::vector<Node*>& pages, Vec2 framePlace) {
    SetName("helpBook");
    SetContentSize(DisplayFix::GetParentSize(nullptr));
    SetAnchor(ui::kCentre);
    SetPosition(DisplayFix::Center());
    m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 130});
    AddChild(m_mask);
    m_view.Build(*this, {kFolder, {{"helpFrame", ui::Mirrored, "HelpView_Bg.png", "", framePlace}}});
    Node& frame = m_view.Node("helpFrame");

    BaseTableView* book = BaseTableView::Create(DisplayFix::Points(kPageSize), ScrollDirection::Across);
    book->EnablePaged(true);
    book->SetDotMenuImg(kFolder + "HelpView_Page_Unselected.png", kFolder + "HelpView_Page_Selected.png");
    book->SetDotMenuPosition(&frame, DisplayFix::Percent(&frame, {0.5f, 0.08f}));
    for (Node* page : pages) {
        auto* cell = Make<PageCell>();
        cell->AddChild(page);
        book->AddCell(cell);
    }
    book->Refresh();
    AddChild(book);

    // The close button is added last, so that it is in front of the pages.
    const Vec2 corner = frame.BoundingBox().origin + frame.ContentSize().At(0.956f, 0.94f);
    m_view.Build(*this, {"CommonResource/Activity/", {{"helpClose", ui::MenuItem, "ActivityPanel_CloseBtn_{Normal,Push}.png"}}});
    // The corner is derived from the frame's box, so the button follows `framePlace`. The frame
    // and the button are both children of this node and share its coordinates.
    m_view.Node("helpClose").SetPosition(corner);
    m_view.OnClick("helpClose", {this, &HelpBook::OnClickHideHelp});
    // Called directly and not through `OnClickHideHelp`, which would play a click while the book
    // is being created.
    HideHelp();
    return true;
}

void HelpBook::Show(bool on) {
    SetVisible(on);
    m_mask->ShowMaskLayer(on);
}

void HelpBook::OnClickShowHelp(Object*) {
    ShowHelp();
    PlayClick();
}

void HelpBook::OnClickHideHelp(Object*) {
    HideHelp();
    PlayClick();
}

}

/*
 * Builds a framed, paged list of news and turns its pages on a timer. `InitView` creates the mask,
 * the frame, the clipping window and the list, fills the list, and then starts the interval and
 * the repeating check. The check and the list share a restart flag, which begins a new interval
 * after a page turn.
 */
#include "bridges/messages/LuaNewsTableView.h"

#include "app/names/LobbyLayerType.h"
#include "app/settings/UserPreferences.h"
#include "engine/tree/ClippingNode.h"
#include "lobby/news/NewsCell.h"
#include "lobby/news/NewsController.h"
#include "script/LuaBridges.h"
#include "script/LuaConnecter.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

constexpr std::uint32_t kPageInterval = 5000;  // ms
// Horizontal fraction of the frame. The window and the dots both use it, so they stay in line with
// each other.
constexpr float kMiddle = 0.4933f;

std::string Picture(const char* part) { return std::string("CommonResource/CommonGameUI/IMG_MAIN_LAYER_NEWS_") + part + ".png"; }

}

void LuaNewsTableView::RegisterLua() {
    using Self = LuaNewsTableView;
    OpenLuaNode<Self>("LuaNewsTableView")
        .Has({
            {"InitView", &Self::InitView},
            {"SetAnchorPoint", [](Self& self, const engine::ScriptValue& point) { self.SetAnchor(LuaConnecter::ConvertVec2(point)); }},
            {"SetPosition", [](Self& self, const engine::ScriptValue& point) { self.SetPosition(LuaConnecter::ConvertVec2(point)); }},
        });
}

void LuaNewsTableView::InitView(int layerType) {
    // Lets a script call this function again: the old board goes before the new one is added.
    RemoveAllChildren();
    auto* frame = engine::Sprite::Create(Picture("BG"));
    SetContentSize(frame->ContentSize());
    auto* mask = MaskLayer::CreateMaskLayer({0, 0, 0, 0}, ContentSize());
    mask->onlyColourArea = true;
    mask->SetAnchor(0.5f, 0.5f);
    mask->SetPosition(DisplayFix::Center(this));
    AddChild(mask);
    frame->SetPosition(DisplayFix::Center(this));
    AddChild(frame);

    auto* stencil = engine::Sprite::Create(Picture("MASK"));
    // The list and the cells' default picture take the stencil's size, so that a page fits the
    // visible window.
    const engine::Size size = stencil->ContentSize();
    auto* window = engine::ClippingNode::Create(stencil);
    window->SetPosition(DisplayFix::Percent(frame, {kMiddle, 0.5716f}));
    frame->AddChild(window);

    m_tableView = BaseTableView::Create(size, engine::ScrollDirection::Across);
    m_tableView->SetTableAnchorPoint({0.5f, 0.5f});
    m_tableView->SetTablePosition({});
    m_tableView->EnablePaged(true);
    m_tableView->SetIsLockPage(true);
    m_tableView->SetDotMenuImg(Picture("DOT_DARK"), Picture("DOT_LIGHT"));
    m_tableView->SetDotMenuPosition(frame, DisplayFix::Percent(frame, {kMiddle, 0.1144f}));
    window->AddChild(m_tableView);

    std::vector<NewsPageEntry> pages;
    NewsController::Instance()->GetNewsPageEntry(pages, static_cast<LOBBY_LAYER_TYPE>(layerType));
    for (const NewsPageEntry& page : pages)
        m_tableView->AddCell(NewsCell::Create({WebSprite::Create(Picture("DEFAULT"), {{}, size}), page}));
    m_tableView->Refresh();
    // Without pages the default picture fills the window in place of a cell.
    if (pages.empty()) window->AddChild(engine::Sprite::Create(Picture("DEFAULT")));

    m_nextPage.Start(kPageInterval);
    Every("LuaNewsTableView::TurnPageWhenDue", 0.5f, {this, &LuaNewsTableView::TurnPageWhenDue});
}

void LuaNewsTableView::TurnPageWhenDue() {
    // Read at each check, so a change of this preference stops or resumes the turning without a
    // new `InitView`.
    if (UserPreferences::Instance()->FindIsBoolEnabled("IsAppleTest")) return;
    // The flag has priority over the interval. If a page turns at 5.0 s, the check at 5.5 s only
    // restarts the interval, and the next turn comes at about 10.5 s.
    if (m_tableView->GetIsNeedRestartTime()) {
        m_nextPage.Restart();
        m_tableView->SetIsNeedRestartTime(false);
    } else if (m_nextPage.IsDue()) {
        m_tableView->MoveNextPage();
        m_tableView->SetIsNeedRestartTime(true);
    }
}

}

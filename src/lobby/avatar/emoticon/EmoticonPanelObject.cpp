/*
 * Builds and controls the tab of one set of emotes. Its parts are created here, but the panel adds
 * them to its own nodes, then fills the table and the date text. The button can't be used until
 * the set's icon is there, either from the device at once or later from the web.
 */
#include "lobby/avatar/emoticon/EmoticonPanelObject.h"

#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "engine/system/Files.h"
#include "engine/widgets/LookItem.h"
#include "lobby/avatar/emoticon/EmoticonCell.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

using engine::LookItem, engine::Screen;

namespace {

constexpr float kIconShare = 0.9f;  // size of the icon, as a fraction of the button

std::string Picture(const char* name) { return std::string(kEmoticonFolder) + name; }

}

bool EmoticonPanelObject::Init(const EmoticonObjectEntry& entry, engine::Slot onTab, engine::Slot onIconLoaded) {
    m_onIconLoaded = std::move(onIconLoaded);
    const std::string normal = Picture("Emoticon_Menu_Normal.png"), selected = Picture("Emoticon_Menu_Selected.png");
    // Index 0 is the tab when it isn't selected, index 1 when it is. The selected one looks the
    // same while pressed.
    const std::vector<engine::MenuItem*> items{LookItem::CreateFromFiles(normal, selected), LookItem::CreateFromFiles(selected, selected)};
    m_button = engine::ToggleItem::Create(items, std::move(onTab));
    m_button->SetTag(entry.role.roleId);
    m_button->SetName("tab" + entry.roleName);
    // Must come before `AddIcon`, which enables the button immediately if the icon is on the
    // device.
    m_button->SetEnabled(false);
    for (engine::MenuItem* item : items) AddIcon(*item, entry);

    m_table = BaseTableView::Create({Screen::VisibleSize().width, Screen::Points(EmoticonCell::kSide)}, engine::ScrollDirection::Across);
    m_table->EnablePaged(true);
    m_table->SetDotMenuImg(Picture("Emoticon_PageDot_Normal.png"), Picture("Emoticon_PageDot_Selected.png"));
    m_table->SetVisible(false);

    m_dateInfo = ui::MakeText("", {.size = 30, .colour = ui::kRed});
    m_dateInfo->SetAnchor(ui::kRight);
    return true;
}

void EmoticonPanelObject::AddIcon(engine::Node& item, const EmoticonObjectEntry& entry) {
    const std::string name = entry.TabIcon();
    if (name.empty()) return;
    WebSprite* const icon = WebSprite::Create();
    const engine::Size room = item.ContentSize();
    // Fits the icon to the shorter side. For a button of 100 x 80 and a cell side of 160 points,
    // the scale is 0.9 * 80 / 160 = 0.45.
    icon->SetScale(kIconShare * std::min(room.width, room.height) / Screen::Points(EmoticonCell::kSide));
    icon->SetPosition(DisplayFix::Center(&item));
    item.AddChild(icon, 1);
    if (engine::Files::Exists(entry.LocalFile(name))) {
        icon->SetTextureWithFile(entry.LocalFile(name));
        m_isInit = true;
        m_button->SetEnabled(true);
        return;
    }
    // Both looks of the button have their own icon, and the first to arrive enables the button.
    icon->SetSuccessCallback({this, &EmoticonPanelObject::OnWebImgLoaded});
    icon->SendRequest({entry.Address(name), name, ""});
}

void EmoticonPanelObject::OnWebImgLoaded() {
    m_isInit = true;
    m_button->SetEnabled(true);
    m_onIconLoaded(this);
}

void EmoticonPanelObject::InitTable(const EmoticonObjectEntry& entry, const engine::Callback<void(BaseCell*)>& onFace) {
    m_table->ClearCell();
    for (const Pv2::FacialData& face : entry.role.facials) {
        EmoticonCell* const cell = EmoticonCell::create(entry, face);
        cell->SetCallback(onFace);
        m_table->AddCell(cell);
    }
    m_table->Refresh();
}

void EmoticonPanelObject::SetDateInfo(const EmoticonObjectEntry& entry) {
    const auto until = [](const std::string& when) { return Velkor::Sprintf("使用期限：%s", when); };
    // A set that can be used without having been paid for has no end date, so the text says that
    // it is unlimited.
    if (entry.IsEnableUse())
        m_dateInfo->SetText(until(entry.paid ? entry.paidUntil.Format("%Y/%m/%d") : "無期限"));
    else if (entry.IsLimited())
        m_dateInfo->SetText(Velkor::Sprintf("%s即可取得", Velkor::NarrowString(entry.role.text3)));
    else
        m_dateInfo->SetText(until("尚未購買"));
}

void EmoticonPanelObject::SetSelected(bool selected) {
    m_button->SetIndex(selected ? 1 : 0);
    m_dateInfo->SetVisible(selected);
    m_table->SetVisible(selected);
    // The tables of all tabs lie at the same place, so only the selected one may take touches.
    m_table->SetTouchEnable(selected);
}

void EmoticonPanelObject::RemoveFromPanel() {
    // The members still hold the three nodes, so they live on until this object is destroyed.
    m_button->RemoveFromParent();
    m_table->RemoveFromParent();
    m_dateInfo->RemoveFromParent();
}

}

/*
 * Builds one button of the "more" menu; the cell takes its picture's size first, so that the
 * picture can then be centred in it.
 */
#include "lobby/menus/MoreMenuCell.h"

#include "ui/layout/DisplayFix.h"

namespace PvMobile {

bool MoreMenuCell::Init(const AddItemImage& item) {
    if (!BaseCell::Init()) return false;
    m_item = item;
    m_icon = engine::Sprite::Create(item.image.imgNormal);
    SetName("more" + std::to_string(item.type));
    SetContentSize(m_icon->ContentSize());
    m_icon->SetPosition(DisplayFix::Center(this));
    AddChild(m_icon);
    return true;
}

}

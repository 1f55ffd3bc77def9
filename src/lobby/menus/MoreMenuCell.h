#pragma once
#include "engine/pictures/Sprite.h"
#include "lobby/LobbyRecords.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

/// One button of the "more" menu, as large as its picture. Its name is "more" and the button's number.
class MoreMenuCell : public BaseCell {
public:
    static MoreMenuCell* Create(const AddItemImage& item) { return engine::Make<MoreMenuCell>(item); }
    using BaseCell::Init;
    bool Init(const AddItemImage& item);

    TOP_BUTTON_TYPE GetType() const { return m_item.type; }
    engine::Sprite* GetIcon() const { return m_icon; }

    engine::Size GetCellSize() override { return ContentSize(); }
    void Selected() override { m_icon->SetPicture(m_item.image.imgPush); }
    void UnSelected() override { m_icon->SetPicture(m_item.image.imgNormal); }

private:
    AddItemImage m_item;
    engine::Strong<engine::Sprite> m_icon;
};

}

#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/tree/Node.h"
#include "lobby/LobbyRecords.h"
#include "ui/View.h"

class BaseTableView;

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

/// The "more" menu: a column of tool buttons that slides in from the right. Some buttons can have a red dot, for example for unread
/// letters.
class MoreMenu : public engine::Node {
public:
    static MoreMenu* Create() { return engine::Make<MoreMenu>(); }
    MoreMenu();
    ~MoreMenu() override;

    /// `onClick` is called with the tapped cell.
    void CreateMoreItem(engine::Slot onClick, const std::vector<AddItemImage>& items, std::shared_ptr<Pv2::IUserClient> userClient);
    void UpdateMoreMenu(const std::vector<AddItemImage>& items);
    void MainProcess(float dt);

    void Switch();         // opens or closes the menu, with the click sound
    void CloseMoreMenu();  // does nothing if the menu is closed
    bool GetIsOpen() const { return m_isOpen; }

    TOP_BUTTON_TYPE GetObjectType(const engine::Object* cell) const;
    void SetAddExtraStateVisible(TOP_BUTTON_TYPE type, ITEM_IMAGE_STATE mark, bool visible);
    bool GetAddExtraStateVisible(TOP_BUTTON_TYPE type, ITEM_IMAGE_STATE mark) const;

    /// True if the player has opened the mail page since the last letter without an attachment arrived.
    bool mailOpened = false;

private:
    void InitMoreMenu();
    void AddCells(const std::vector<AddItemImage>& items);
    void AddMark(engine::Node* icon, TOP_BUTTON_TYPE type) const;
    engine::Node* IconOf(TOP_BUTTON_TYPE type) const;
    void TellBottomBar();
    void Open();
    void Close();
    engine::Vec2 OffScreen() const;

    engine::Slot m_onClick;
    std::shared_ptr<Pv2::IUserClient> m_userClient;
    ui::View m_view;
    engine::Strong<engine::Node> m_screenMask, m_panel;
    engine::Strong<BaseTableView> m_table;
    bool m_isOpen = false;
    bool m_mailMarkShown = false, m_boxMarkShown = false;
    std::map<LOBBY_LAYER_TYPE, bool> m_barDots;  // the red dots that the bottom bar shows, by page
};

}

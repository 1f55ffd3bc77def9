#pragma once
#include <map>
#include <memory>
#include <vector>

#include "core/time/TimedBool.h"
#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "lobby/LobbyRecords.h"

namespace engine {
class Label;
class LookItem;
class Node;
}

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

/// A row of tool buttons along the top edge, with the number of unread letters. The lobby always hides it, and shows
/// `UserInfoMenuV2` instead.
class CommonLobbyMenu {
public:
    enum COMMON_LOBBY_MENU_TYPE { FULL_TOP_MENU = 0, EMPTY_MENU = 1 };

    CommonLobbyMenu(engine::Node& parent, COMMON_LOBBY_MENU_TYPE kind);
    ~CommonLobbyMenu();

    /// `onClick` is called with the tapped item. `reserveFirstSlot` leaves the place at the right edge free for the "more" button.
    void CreateTopMenu(engine::Slot onClick, const std::vector<AddItemImage>& items, bool reserveFirstSlot,
                       std::shared_ptr<Pv2::IUserClient> userClient);
    void UpdateTopMenu(const std::vector<AddItemImage>& items, bool hasMore);
    void SetVisible(bool visible, COMMON_LOBBY_MENU_TYPE kind);
    void MainProcess(float dt);

    engine::LookItem* GetItem(TOP_BUTTON_TYPE type) const;  // null if there is none
    TOP_BUTTON_TYPE GetObjectType(const engine::Object* item) const;
    void SetAddExtraStateVisible(TOP_BUTTON_TYPE type, ITEM_IMAGE_STATE mark, bool visible);
    bool GetAddExtraStateVisible(TOP_BUTTON_TYPE type, ITEM_IMAGE_STATE mark) const;

private:
    void CreateTopItem(const AddItemImage& entry, int slot);
    static engine::Vec2 GetTopItemPosition(const engine::Node& item, int slot);
    void AddMailCount(engine::Node& item);
    void ShowMailCount(int count);

    engine::Strong<engine::Node> m_top, m_bottom, m_menu;
    engine::Strong<engine::Node> m_badge;
    engine::Strong<engine::Label> m_count;
    engine::Slot m_onClick;
    std::shared_ptr<Pv2::IUserClient> m_userClient;
    Velkor::TimedBool m_refresh;
};

}

#pragma once
#include <functional>

#include "engine/widgets/ImageWidget.h"
#include "models/items/VitemManager.h"
#include "ui/View.h"

namespace PvMobile {

inline constexpr char kLobbyGameFolder[] = "CommonResource/CommonUI/LobbyGame/";

/// An item's picture in its frame. While a finger holds it, a bubble tells of the item.
class ItemFrame : public engine::ImageWidget {
public:
    enum FrameSize { Big, Small };
    enum Bubble { StackDescription, Description, Source };

    /// Into the parent, at those fractions of it.
    static ItemFrame* AddTo(engine::Node& parent, FrameSize size, engine::Vec2 place, int z = 0);
    void ShowItem(std::uint32_t vitemId, Bubble bubble);

private:
    void OnItemTableClicked(engine::WidgetTouch touch, std::uint32_t vitemId, Bubble bubble);

    engine::Strong<engine::Node> m_bubble;
};

/// Into the row's "name", which leaves the next column free.
void WriteItemName(ui::View& row, const std::string& name);

}

#pragma once
#include <functional>

#include "engine/widgets/ImageWidget.h"
#include "models/items/VitemManager.h"
#include "ui/View.h"

namespace PvMobile {

inline constexpr char kLobbyGameFolder[] = "CommonResource/CommonUI/LobbyGame/";

/// An item's picture in a frame. While the player touches it, a bubble with information about the item shows.
class ItemFrame : public engine::ImageWidget {
public:
    enum FrameSize { Big, Small };
    enum Bubble { StackDescription, Description, Source };

    /// Creates a frame in the parent. `place` is in fractions of the parent's size.
    static ItemFrame* AddTo(engine::Node& parent, FrameSize size, engine::Vec2 place, int z = 0);
    void ShowItem(std::uint32_t vitemId, Bubble bubble);

private:
    void OnItemTableClicked(engine::WidgetTouch touch, std::uint32_t vitemId, Bubble bubble);

    engine::Strong<engine::Node> m_bubble;
};

/// Writes the name into the row's text "name", and shrinks it if it would reach into the next column.
void WriteItemName(ui::View& row, const std::string& name);

}

/*
 * Shows an item's picture in a frame and, while the frame is touched, a bubble with a text about
 * the item. `AddTo` creates the frame in its parent, and `ShowItem` then loads the picture and
 * binds the touch handler to one item and one kind of bubble. On a touch, `OnItemTableClicked`
 * picks the style from `kBubbles` and has `MakeBubble` build the bubble.
 */
#include "lobby/finance/ItemFrame.h"

#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/NineSlice.h"
#include "ui/WebPicture.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {

using namespace engine;

namespace {

// The look of one kind of bubble. `words` is a pointer to a member, so the table can say which
// text of an item to show before the item is known.
struct BubbleStyle {
    const char* picture;
    const char* pattern;
    std::wstring VitemInfo::* words;
    float fontSize, width;  // size of the letters, and greatest width of a line, where 0 means no limit
    Size margin;
    Vec2 place;  // position in the frame
    float indent;
};

constexpr char kStackBubble[] = "CommonResource/CommonUI/LobbyGame/CommonUI_LobbyGame_Props_Description.png";
constexpr char kPlainBubble[] = "CommonResource/Finance/Property_Description.png";
// The part of the picture that stretches when a bubble grows, while the corners keep their size.
// Both bubble pictures share it.
constexpr Rect kBubbleMiddle{50, 25, 282, 82};

// clang-format off
constexpr BubbleStyle kBubbles[] = {  // by `ItemFrame::Bubble`
    {kStackBubble, "%s",          &VitemInfo::text2, 32, 330, {35, 50}, {95, 43}, 40},
    {kPlainBubble, "%s",          &VitemInfo::text2, 32, 330, {50, 50}, {95, 43}, 40},
    {kPlainBubble, "獲得來源:%s", &VitemInfo::text3, 24, 0,   {50, 50}, {58, 29}, 30},
};
// clang-format on

Node* MakeBubble(const BubbleStyle& style, const VitemInfo& item) {
    // The text is made first, because the bubble's size is the text's measured size plus the
    // margin.
    Label* const text = ui::MakeText(Velkor::Sprintf(style.pattern, Velkor::NarrowString(item.*style.words)),
                                     {.size = style.fontSize, .colour = ui::kYellow, .box = {style.width, 0}});
    const Size margin = DisplayFix::Points(style.margin);
    const Size size{text->ContentSize().width + margin.width, text->ContentSize().height + margin.height};
    text->SetAnchor(ui::kLeft);
    text->SetPosition(DisplayFix::Points(Vec2{style.indent, 0}).x, size.height / 2);

    Node* const bubble = NineSlice::Create(style.picture, kBubbleMiddle);
    bubble->SetName("bubble");
    bubble->SetContentSize(size);
    bubble->SetAnchor(ui::kLeft);
    bubble->SetPosition(DisplayFix::Points(style.place));
    // Lets the text fade in together with the bubble.
    bubble->SetPassesOpacity(true);
    bubble->AddChild(text);
    bubble->SetOpacity(0);
    bubble->RunAction(FadeIn(0.2f));
    return bubble;
}

}

ItemFrame* ItemFrame::AddTo(Node& parent, FrameSize size, Vec2 place, int z) {
    const char* const picture = size == Big ? "CommonUI_LobbyGame_GreenBigGrid.png" : "CommonUI_LobbyGame_GreenSmallGrid.png";
    ItemFrame* const frame = Make<ItemFrame>(std::string(kLobbyGameFolder) + picture);
    frame->SetAnchor(ui::kCentre);
    frame->SetPosition(DisplayFix::Percent(&parent, place));
    parent.AddChild(frame, z);
    return frame;
}

void ItemFrame::ShowItem(std::uint32_t vitemId, Bubble bubble) {
    SetName("item" + std::to_string(vitemId));
    WebSprite* const picture = WebSprite::Create();
    // The picture's area is set to the frame's size, so the frame has to have its own size by now.
    picture->SetTextureRect({{}, ContentSize()}, ResolutionPolicy::Stretch);
    picture->SetPosition(DisplayFix::Center(this));
    AddChild(picture);
    ui::LoadWebPicture(*picture, ui::kItemPictures, std::to_string(vitemId));

    SetTouchEnabled(true);
    // Touches also go on to what lies beneath, so that a list can still be scrolled from here.
    SetSwallowsTouches(false);
    OnTouch({this, [=, this](Object*, WidgetTouch touch) { OnItemTableClicked(touch, vitemId, bubble); }});
}

void ItemFrame::OnItemTableClicked(WidgetTouch touch, std::uint32_t vitemId, Bubble bubble) {
    if (touch == WidgetTouch::Moved) return;
    // The old bubble goes on a new touch as well as at the end of one, so there is never more than
    // one. A mere movement has already returned above and keeps it.
    if (m_bubble) std::exchange(m_bubble, nullptr)->RemoveFromParent();
    VitemInfo item;
    if (touch != WidgetTouch::Began || !VitemManager::Instance()->FindVitemInfo(vitemId, item)) return;
    m_bubble = MakeBubble(kBubbles[bubble], item);
    AddChild(m_bubble, 1);
}

void WriteItemName(ui::View& row, const std::string& name) {
    constexpr float kWidth = 0.19f;  // as a fraction of the screen's width
    row.Write("name", name);
    // Measures the name that was just written, so it must follow `Write`. On a screen 1280 wide,
    // the limit is 0.19 * 1280, about 243.
    ShrinkToWidth(row.Node("name"), kWidth * Screen::VisibleSize().width);
}

}

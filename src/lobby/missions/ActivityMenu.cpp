/*
 * Keeps one highlight behind the menu's items and slides it to the item passed to `SelectEffect`.
 * `SelectFirstMenu` hides it when no item is visible.
 */
#include "lobby/missions/ActivityMenu.h"

#include "engine/motion/Action.h"

namespace PvMobile {

bool ActivityMenu::Init(const std::vector<MxMenuItemImageTag*>& items) {
    if (!MxMenuTag::Init(items)) return false;
    m_highlight = engine::LookItem::CreateFromFiles("CommonResource/Activity/Button/ActivityPanel_Button_Slider.png");
    m_highlight->SetEnabled(false);
    m_highlight->SetVisible(false);
    AddChild(m_highlight, -1);
    return true;
}

void ActivityMenu::SelectFirstMenu() {
    if (GetVisibleCount() == 0) return m_highlight->SetVisible(false);
    ChildOf<MxMenuItemImageTag>(GetFirstIndex())->Selected();
}

void ActivityMenu::SelectEffect(MxMenuItemImageTag* item) {
    m_highlight->SetAnchor(item->Anchor());
    m_highlight->SetVisible(true);
    // Ends a slide that is still running, so that two moves don't pull the highlight to different
    // places.
    m_highlight->StopAllActions();
    m_highlight->RunAction(engine::MoveTo(0.1f, item->Position()));
}

}

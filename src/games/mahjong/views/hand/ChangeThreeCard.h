#pragma once
#include <array>

#include "engine/Events.h"
#include "games/mahjong/views/Scene.h"
#include "ui/buttons/AnimButton.h"

namespace LumoMJ {

class TouchMj;

/// Marks the opponents who are still choosing tiles for the exchange, and hands in the tiles that the local player has picked. This class
/// is for the thirteen-tile game; `ChangeThreeCard16` adds the buttons.
class ChangeThreeCard : public engine::Node {
public:
    enum MenuIndex { Choose = 2, NoChoice = 3 };

    ChangeThreeCard();
    ~ChangeThreeCard() override;
    using Node::Init;
    virtual bool Init(std::uint32_t userId, TouchMj* hand);

    virtual void ShowText();
    virtual void setChangeCardAmount(int) {}
    void setTouchEnable(bool on) { m_touchEnabled = on; }
    bool isTouchEnable() const { return m_touchEnabled; }
    void setDetermineOpen(bool open);

    virtual void SendSelectMjCard();
    virtual void AutoSendSelectMjCard();
    virtual void NoChoiceMjCard() {}

    void BtnVisible() { m_bar->SetVisible(false); }  // hides the buttons, despite the name
    void CloseOtherText(int view);
    virtual void ChangeTextTitle() {}
    virtual void CloseText();

protected:
    virtual void CheckBtnStautus(int) {}
    void OnEnter() override;
    void OnExit() override { m_picked.End(); }
    void ShowMarks();

    engine::Weak<TouchMj> m_hand;
    engine::Strong<engine::Node> m_root, m_bar;
    engine::Strong<PvMobile::AnimButton> m_choose, m_noChoice;  // null in the thirteen-tile game

private:
    std::uint32_t m_userId = 0;
    std::array<Animated, 4> m_marks;  // by screen seat; the local player has none
    bool m_touchEnabled = false;
    engine::Subscription m_picked;
};

class ChangeThreeCard16 : public ChangeThreeCard {
public:
    using ChangeThreeCard::Init;
    bool Init(std::uint32_t userId, TouchMj* hand) override;

    void ShowText() override;
    void SendSelectMjCard() override;
    void AutoSendSelectMjCard() override { SendSelectMjCard(); }
    void NoChoiceMjCard() override;
    void ChangeTextTitle() override { m_text.PlayClip("Text1"); }
    void CloseText() override;

private:
    void initBtn();
    void CheckBtnStautus(int picks) override;
    void OnClickMenu(engine::Object* sender);

    Animated m_text;
};

}

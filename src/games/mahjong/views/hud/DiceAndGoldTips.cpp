/*
 * Shows the dice result and the gold cards in a panel, each introduced by an animation and a short
 * explanation. BuildTips() must run first, as it finds the nodes that everything else uses. Dice
 * go from ZoomInDice() to getDice() when the banner's animation ends. Cards are kept in `m_cards`,
 * and ShowIcon() draws them one slot at a time. Closing the panel forgets both, so a new round
 * starts empty.
 */
#include "games/mahjong/views/hud/DiceAndGoldTips.h"

#include "core/trace/Trace.h"
#include "engine/pictures/Sprite.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/tiles/TilePictures.h"
#include "ui/layout/SceneNodes.h"

namespace LumoMJ {

using namespace engine;
using PvMobile::WriteText;
namespace Trace = Velkor::Trace;

namespace {

constexpr float kTurnUp = 0.5f;  // seconds from one gold card to the next, and until an added one shows its face
constexpr int kLaterTag = 1;     // tag of the action that hides the banner about equal dice

bool CountsGold() { return PlayDataMgr::Instance()->getGoldCardTai() != 0; }

}

void DiceAndGoldTips::BuildTips(Node& root) {
    m_panel = NodeIn(root, "DiceAndGoleTips");
    m_panel->SetLocalZ(285);
    m_goldFrame = NodeIn(*m_panel, "TipsGoldFrame");
    // Read before any card is added, because later widths are worked out from it.
    m_baseWidth = m_goldFrame->ContentSize().width;
    BuildGoldCards();

    m_diceFrame = NodeIn(*m_panel, "TipsDiceFrame");
    m_die = Animated(*m_diceFrame, "Dice", GameFile("Csd/Play/Tips/TipsDice.csb"));
    m_dieEffect = Animated(root, "DiceEffect", GameFile("Csd/Play/Tips/Waidice.csb"));
    m_dieEffect.HideAndRest();
    m_dieEffect.OnLastFrame({&root, [this] { m_dieEffect->SetVisible(false); }});
    m_dieZoom = Animated(root, "DiceZoomIn", GameFile("Csd/Play/Tips/DiceZoomIn.csb"));
    openDiceAndGoldTips(false);
}

void DiceAndGoldTips::BuildGoldCards() {
    for (std::size_t i = 0; i < m_slots.size(); ++i)
        m_slots[i] = Animated(*m_goldFrame, Velkor::Sprintf("Card%d", i), GameFile("Csd/Play/Tips/TipsCard.csb"));
    const float width = NodeIn(*m_slots[0], "Icon")->ContentSize().width;
    // The distance between cards is the scaled icon width plus a gap of 4. An icon of 50 at scale
    // 0.8 gives 44.
    m_cardStep = width * m_slots[0]->ScaleX() + 4;
    Trace::WriteInfo("[%s] m_GoldenCardWidth:%d, m_GoldCard[i]->getScaleX():%d, width:%d", "GameItem", m_cardStep, m_slots[0]->ScaleX(),
                     width);
}

void DiceAndGoldTips::openDiceAndGoldTips(bool open) {
    m_open = open;
    m_panel->SetVisible(open);
    if (!open) {
        // Cards that are still waiting to turn up run as actions of the panel, and would otherwise
        // appear after it has closed.
        m_panel->StopAllActions();
        m_diceShown = false;
        m_cards.clear();
        m_die.Rest();
        m_dieZoom.HideAndRest();
        for (const Animated& slot : m_slots) slot.HideAndRest();
        m_goldFrame->SetContentSize({m_baseWidth, m_goldFrame->ContentSize().height});
    }
    // Dice announced while the panel was closed appear when it opens.
    m_diceFrame->SetVisible(m_diceShown);
    m_goldFrame->SetVisible(open && CountsGold());
}

// --- The dice

void DiceAndGoldTips::ZoomInDice(int die, int multiple) {
    m_diceShown = true;
    WriteText(*m_dieZoom, "NumberPow", std::to_string(multiple));
    WriteText(m_diceFrame->Find("DiceNum"), std::to_string(die));
    WriteText(*m_diceFrame, "Num", std::to_string(multiple));
    // The banner may still be fading from an earlier throw, and that action would hide it in the
    // middle of the new one.
    m_dieZoom->StopActionByTag(kLaterTag);
    m_dieZoom->SetOpacity(255);
    m_dieZoom.ShowAndPlay();
    m_dieZoom.OnLastFrame({m_panel.Get(), [this, die] { getDice(die); }});
}

void DiceAndGoldTips::getDice(int die) {
    // Comes before the test of `m_open`, so the banner disappears even if the panel has been
    // closed meanwhile.
    m_dieZoom->RunAction(Sequence({Delay(1), FadeOut(0.5f), HideNode()}), kLaterTag);
    if (!m_open) return;
    m_dieEffect.ShowAndPlay();
    m_diceFrame->SetVisible(true);
    m_die.Rest(die);
    Trace::WriteInfo("[%s] dicePow %d", "getDice", die);
    PopUp(*NodeIn(*m_diceFrame, "Tips"));
}

// --- The gold cards

void DiceAndGoldTips::ZoomInGoldCards(const std::vector<Mj::Tile>& cards) {
    m_goldFrame->SetVisible(CountsGold());
    // Stored here as well, because getGoldCards() returns before storing them if the panel is
    // closed.
    m_cards = cards;
    getGoldCards(cards, true, false);
}

void DiceAndGoldTips::getGoldCards(const std::vector<Mj::Tile>& cards, bool replace, bool instant) {
    // An empty list is allowed when replacing, but adding needs a first card.
    if (!m_open || (!replace && cards.empty())) return;
    if (replace)
        m_cards = cards;
    else
        m_cards.push_back(cards.front());
    if (m_cards.size() > m_slots.size()) return;

    replace ? ReplaceGoldCards(instant) : AddGoldCard(m_cards.size() - 1);
    // The base width already holds one card, so three cards add two steps. The minimum of 1 keeps
    // the unsigned subtraction from wrapping round when there are none.
    const auto more = static_cast<float>(std::max<std::size_t>(m_cards.size(), 1) - 1);
    m_goldFrame->SetContentSize({m_baseWidth + more * m_cardStep, m_goldFrame->ContentSize().height});
}

void DiceAndGoldTips::ReplaceGoldCards(bool instant) {
    for (std::size_t i = 0; i < m_cards.size(); ++i) {
        const Mj::Tile card = m_cards[i];
        Trace::WriteInfo("金牌 %d, type:%d, no:%d , imgIndex:%d", i, card.Suit(), card.Rank(), card.Picture());
        if (instant) {
            ShowIcon(i, true);
            continue;
        }
        const auto turnUp = [this, i] {
            ShowIcon(i, false);
            m_slots[i].OnLastFrame({m_panel.Get(), [this, i] { ShowIcon(i, true); }});
            m_slots[i].Play();
        };
        // The cards start one after another: the first at once, the third after 1 second.
        RunLater(*m_panel, kTurnUp * static_cast<float>(i), {m_panel.Get(), turnUp});
    }
    if (!m_cards.empty()) PopUp(*NodeIn(*m_goldFrame, "Tips"));
    PlayDataMgr::Instance()->setGoldCardPlayEnd(true);
}

void DiceAndGoldTips::AddGoldCard(std::size_t index) {
    Trace::WriteInfo("[LumoMJ]新增金牌: %s", m_cards[index].Text());
    Trace::WriteInfo("m_GoldCardAction[i]->setLastFrameCallFunc: %d", index);
    ShowIcon(index, false);
    // Removes the callback that ReplaceGoldCards() may have left on this slot. Here the animation
    // repeats, and the timer below decides when the face appears.
    m_slots[index].OnLastFrame({});
    m_slots[index].Play(true);
    RunLater(*m_panel, kTurnUp, {m_panel.Get(), [this, index] { ShowIcon(index, true); }});
    PopUp(*NodeIn(*m_goldFrame, "GonTips"));
}

/// Shows a gold card: its face if it is turned up, otherwise the spinning animation.
void DiceAndGoldTips::ShowIcon(std::size_t index, bool turnedUp) {
    // A delayed call may arrive after the list has been replaced by a shorter one.
    if (index >= m_cards.size()) return;
    const Animated& slot = m_slots[index];
    Sprite* icon = NodeIn<Sprite>(*slot, "Icon");
    icon->SetPicture(TileFace(m_cards[index]));
    icon->SetVisible(turnedUp);
    NodeIn(*slot, "IconAnimaion")->SetVisible(!turnedUp);
    slot->SetVisible(true);
    if (turnedUp) slot.Rest();
}

// --- The explanations

void DiceAndGoldTips::PopUp(Node& words) {
    m_mayExplain = false;
    // Also cancels the last step of an earlier run, which would allow explanations while these
    // words are still showing. A full run takes 3.5 seconds.
    words.StopAllActions();
    words.SetOpacity(0);
    words.SetVisible(true);
    words.RunAction(Sequence({FadeIn(0.5f), Delay(2), FadeOut(0.5f), HideNode(), Call({m_panel.Get(), [this] { m_mayExplain = true; }})}));
}

bool DiceAndGoldTips::Explain(Node& frame, Vec2 point, bool show) {
    if (!m_mayExplain || !m_open || !frame.IsVisible()) return false;
    // Only showing needs the point: the explanation must also disappear if the finger has slid off the frame.
    if (show && !Rect({}, frame.ContentSize()).Contains(frame.WorldToNode(point))) return false;
    Node* words = NodeIn(frame, "Tips");
    // PopUp() leaves the words faded out, so making them visible wouldn't be enough.
    words->SetOpacity(255);
    words->SetVisible(show);
    return true;
}

}

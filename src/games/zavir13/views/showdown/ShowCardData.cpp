/*
 * Lays out a player's cards as three fans and switches them between face down, face up and dimmed.
 * Each card exists twice in the same place, as a face and as a back, and turning it over only
 * changes which one is visible. SetData rebuilds everything through Clear, so nodes from an
 * earlier hand must not be kept. After that, ShowPile and ClearPile belong together as a pair for
 * each pile.
 */
#include "games/zavir13/views/showdown/ShowCardData.h"

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/table/views/Idioms.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/CardManager.h"
#include "games/zavir13/views/showdown/EffectManager.h"
#include "ui/motion/AnimationCreater.h"

namespace Zavir13 {

using namespace engine;

namespace {

constexpr float kFaceScale = 0.5975f, kBackScale = 0.6615f, kFanDegrees = 7;
constexpr Rgb kDimmed{119, 136, 153};
constexpr Vec2 kPileAnchors[kPiles] = {ui::kTop, ui::kCentre, ui::kBottom};
constexpr float kPileHeight = 1.9f;  // heights of a card; a player's piles overlap by about half, but don't reach those of other players
// Piles already shown lie behind those still waiting, and the pile being shown lies in front of
// both and of the special banner. The pile index is added to these values, so the gaps must stay
// larger than that. kCrownZ counts within a pile's node only.
constexpr int kDoneZ = 6001, kWaitingZ = 6100, kBannerZ = 6202, kShownZ = 6301, kCrownZ = 6500;

bool IsPile(int index) { return index >= 0 && index < kPiles; }

}

bool ShowCardData::Init() {
    // Any card would do here, as only the size of its picture is needed.
    m_cardPicture = CardManager::GetCardSprite({0, kTwo})->ContentSize();
    // The size must be set before Clear, which places the piles as shares of it.
    SetContentSize(Size{5 * m_cardPicture.width, 3 * m_cardPicture.height} * kFaceScale);
    Clear();
    return true;
}

void ShowCardData::Clear() {
    RemoveAllChildren();
    // The banner has just been removed with the other children. Forgetting it makes
    // ShowSpecialCardBanner create a new one rather than toggle a node outside the tree.
    m_specialBanner = nullptr;
    for (int pile = 0; pile < kPiles; ++pile) {
        m_piles[pile] = {.node = Node::Create()};
        Node& node = *m_piles[pile].node;
        // Cards lie 0.6 of a width apart, so five of them span 4 * 0.6 + 1 = 3.4 widths. The
        // formula gives 3.9, which leaves some room for their tilt.
        node.SetContentSize(Size{(0.6f * PK13_PILE_SIZE[pile] + 0.9f) * m_cardPicture.width, kPileHeight * m_cardPicture.height} *
                            kFaceScale);
        node.SetAnchor(kPileAnchors[pile]);
        node.SetPosition(DisplayFix::Percent(this, kPileAnchors[pile]));
        AddChild(&node, kWaitingZ + pile);
    }
}

void ShowCardData::SetData(const DEALLPUTCARD& arrangement, bool isOwn) {
    m_isOwn = isOwn;
    ShowAllCards(arrangement);
}

void ShowCardData::ShowAllCards(const DEALLPUTCARD& arrangement) {
    Velkor::Trace::WriteInfo("ShowCardData::ShowAllCards");
    Clear();
    for (int pile = 0; pile < kPiles; ++pile) BuildPile(pile, CardsOf(arrangement.piles[pile], pile));
    Velkor::Trace::WriteInfo("ShowCardData::ShowAllCards finish");
}

void ShowCardData::BuildPile(int pile, Cards cards) {
    constexpr float kDrops[] = {0, 0.025f, 0.075f};  // how far a card is lowered, by its distance from the middle card
    PileView& view = m_piles[pile];
    const Vec2 middle = DisplayFix::Center(view.node);
    // Counts from the middle card: five cards run from -2 to 2, tilted from -14 to 14 degrees.
    // kDrops has entries for distances up to 2, so a pile may have five cards at most.
    int apart = -static_cast<int>(cards.size() / 2);
    const auto lay = [&](Table::CardNode* card, float scale) {
        card->SetScale(scale);
        card->SetRotation(kFanDegrees * apart);
        card->SetPosition(middle + m_cardPicture.At(apart * 0.6f * kFaceScale, -kDrops[std::abs(apart)]));
        view.node->AddChild(card);
        return card;
    };
    for (const Card card : cards) {
        view.cards.emplace_back(lay(CardManager::GetCardSprite(card), kFaceScale));
        view.backs.emplace_back(lay(Table::CardNode::CreateBack(), kBackScale));
        ++apart;
    }
    ShowPileCardsBack(pile, true);

    // The crown's height is relative to the cards, because the node is much higher than they are.
    const Vec2 corner = pile == THROW_FIRST ? Vec2{1.05f, 1.1f} : ui::kRightTop;
    view.crown =
        ui::Make({"littleCrown", ui::Picture, "little_crown.png", "", {}, {.anchor = ui::kRightTop, .hidden = true}}, kEffectFolder);
    // For the first pile, 1.1 - 0.5 puts the crown's top 0.6 of a card's height above the middle
    // of the fan.
    view.crown->SetPosition(corner.x * view.node->ContentSize().width, middle.y + (corner.y - 0.5f) * kFaceScale * m_cardPicture.height);
    view.node->AddChild(view.crown, kCrownZ);
}

// An invalid pile throws here, unlike in ShowPileMask. Call ClearPile before showing the same pile
// again, because only the latest effect is remembered for removal.
void ShowCardData::ShowPile(int pile, ShowCardType type) {
    PileView& view = m_piles.at(pile);
    ShowPileMask(pile, false);
    ShowPileCardsBack(pile, false);
    view.node->SetLocalZ(kShownZ + pile);
    view.node->SetScale(1.2f);
    view.effect = EffectManager::GetEffectByType(type);
    view.effect->SetPosition(DisplayFix::Percent(view.node, {0.5f, 0.3f}));
    view.node->AddChild(view.effect);
}

void ShowCardData::ClearPile(int pile) {
    PileView& view = m_piles.at(pile);
    Table::Remove(view.effect);
    ShowPileMask(pile, true);
    view.node->SetLocalZ(kDoneZ + pile);
    view.node->SetScale(1);
}

// There is no crown until BuildPile has run, so the call does nothing before that.
void ShowCardData::ShowLittleCrown(int pile, bool show) {
    if (m_piles.at(pile).crown) m_piles[pile].crown->SetVisible(show);
}

void ShowCardData::ShowPileCardsBack(int pile, bool show) {
    // The call comes back here with valid indexes only, so the recursion ends after one level.
    if (!IsPile(pile)) return ShowAllCardsBack(false);
    for (const auto& back : m_piles[pile].backs) back->SetVisible(show);
    for (const auto& card : m_piles[pile].cards) card->SetVisible(!show);
}

void ShowCardData::ShowPileMask(int pile, bool dim) {
    if (!IsPile(pile)) return ShowAllMask(false);
    for (const auto& card : m_piles[pile].cards) card->SetTint(dim ? kDimmed : kWhite);
}

void ShowCardData::ShowAllCardsBack(bool show) {
    for (int pile = 0; pile < kPiles; ++pile) ShowPileCardsBack(pile, show);
}

void ShowCardData::ShowAllMask(bool dim) {
    for (int pile = 0; pile < kPiles; ++pile) ShowPileMask(pile, dim);
}

void ShowCardData::ShowSpecialCardsWaiting(bool show) {
    // The player's own hand only loses its dimming here, whatever the value of show. For other
    // players, show decides whether the cards lie face down.
    m_isOwn ? ShowAllMask(false) : ShowAllCardsBack(show);
    ShowSpecialCardBanner(show);
}

void ShowCardData::ShowSpecialCardBanner(bool show) {
    // Created on first use, so the movement is started once and not again each time the banner is
    // shown.
    if (!m_specialBanner) {
        m_specialBanner = ui::Make({"specialBanner", ui::Picture, "SpecialCard/IMG_SPECIAL_CARD_LABEL2.png"}, kPlayFolder);
        m_specialBanner->SetPosition(DisplayFix::Percent(this, {0.5f, 0.4f}));
        AddChild(m_specialBanner, kBannerZ);
        PvMobile::AnimationCreater::RunUpAndDown(m_specialBanner, Screen::Points(10), 0.4f);
    }
    m_specialBanner->SetVisible(show);
}

}

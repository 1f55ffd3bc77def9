/*
 * Deals the local player's hand with the shared fan animation, set up by the table of four targets
 * below. SetCardData must come before Dealing, which uses the hand stored last. Dealing adds the
 * banner, sorts a copy of the hand, turns the cards into faces and hands them to the fan together
 * with the caller's callback.
 */
#include "games/zavir13/views/Dealer.h"

#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/CardManager.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

namespace {

// clang-format off
const Table::DealLook PK13_DEAL_FAN = {
    .targets = {{
        // first          step               bow       scale    growth  rotation  tilt
        {{0.076f, 0.000f}, { 0.0713f,  0},      { 0,  0}, 1.1071f, 1,        0,      0},
        {{0.933f, 0.515f}, { 0,        0.022f}, {-1,  0}, 0.6f,    0.994f, -90,      5, Table::kRightTilts},
        {{0.656f, 0.915f}, {-0.027f,   0},      { 0, -2}, 0.6f,    1,      180,      4, Table::kEvenTilts},
        {{0.087f, 0.781f}, { 0,       -0.022f}, { 1,  0}, 0.53f,   1.005f,  90,      5, Table::kLeftTilts},
    }},
    .dealSound = "Lua/Zavir13Resource/Sound/SoundDeal.mp3",
    .turnSound = "Lua/Zavir13Resource/Sound/PutCardSound.mp3",
};
// clang-format on

}

Dealer::~Dealer() { Trace::WriteInfo("Dealer::~Dealer"); }

bool Dealer::Init() { return DealFan::Init(PK13_DEAL_FAN); }

void Dealer::SetCardData(const tagPK13_SERVER_PLAY_BASE& deal) {
    Trace::WriteInfo("Dealer::SetCardData()");
    // Kept in the order of the message; Dealing sorts a copy.
    m_cards = deal.cards;
}

void Dealer::Dealing(engine::Callback<void()> onTurnCardEnd) {
    ShowDealBanner();
    std::vector<Table::CardFace> faces;
    for (const Card card : CardManager::SortCards(m_cards)) faces.push_back(CardManager::FaceOf(card));
    Deal(std::move(faces), std::move(onTurnCardEnd));
}

void Dealer::ShowDealBanner() {
    // The view is needed only to build the banner and find it by name; the banner itself is added
    // to this node.
    ui::View view;
    view.Build(*this, {kEffectFolder, {{"dealBanner", ui::Picture, "deal_banner.png", "", {0.5f, 0.3f}, {.z = 230}}}});
    view.Node("dealBanner").RunAction(engine::FadeOut(4));
}

}

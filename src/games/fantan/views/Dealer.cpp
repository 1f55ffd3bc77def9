/*
 * Prepares the data of a round for the shared deal animation, which gets the look of the four
 * seats from here. `SetCardData` must run before `Dealing`, since both the banner and the dealt
 * faces come from the stored cards. The callback given to `Dealing` is handed on to the base
 * class, which `Finish` uses to end the deal early.
 */
#include "games/fantan/views/Dealer.h"

#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/CardManager.h"

namespace Fantan {

namespace Trace = Velkor::Trace;

namespace {

// clang-format off
const Table::DealLook kDealLook = {
    .targets = {{
        // first           step                bow       scale  growth  rotation  tilt
        {{0.073f, 0.000f}, { 0.0713f,  0},      { 0,  0}, 1.01f, 1,        0,      0},
        {{0.993f, 0.460f}, { 0,        0.022f}, {-1,  0}, 0.60f, 0.994f, -90,      5},
        {{0.656f, 0.925f}, {-0.027f,   0},      { 0, -2}, 0.60f, 1,      180,      4},
        {{0.037f, 0.724f}, { 0,       -0.022f}, { 1,  0}, 0.53f, 1.005f,  90,      5},
    }},
    .faceScale = 0.9f,
};
// clang-format on

}

bool Dealer::Init() { return DealFan::Init(kDealLook); }

void Dealer::SetCardData(const tagFT_SERVER_PLAY_BASE& deal) {
    Trace::WriteInfo("Dealer::SetCardData()");
    m_doorCard = deal.doorCard;
    m_handBytes = deal.cards;
}

void Dealer::Dealing(engine::Callback<void()> onTurnCardEnd) {
    ShowDealBanner();
    std::vector<Table::CardFace> faces;
    // The cards are sorted while they still have their values, and only then turned into faces.
    std::ranges::transform(CardManager::SortCards(m_handBytes), std::back_inserter(faces), CardManager::FaceOf);
    Deal(std::move(faces), std::move(onTurnCardEnd));
}

void Dealer::Finish() {
    Trace::WriteInfo("Dealer::Finish()");
    OnTurnCardEnd();
}

void Dealer::ShowDealBanner() {
    const std::string picture = Velkor::Sprintf("DoorCardMessage_%d.png", SuitOf(m_doorCard));
    ui::View view;
    view.Build(*this, {kTableFolder, {{"doorBanner", ui::Picture, picture, "", {0.5f, 0.35f}, {.z = 2}}}});
    // The banner stays for 3 seconds and fades for 1. Then it is hidden, but remains a child of
    // the dealer.
    view.Node("doorBanner").RunAction(engine::Sequence({engine::Delay(3), engine::FadeOut(1), engine::HideNode()}));
    // The file name for this voice has no gender, so `false` has no effect.
    PlayGameSound(Voice::DoorCard, false, SuitOf(m_doorCard));
}

}

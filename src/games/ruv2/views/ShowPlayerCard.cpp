/*
 * Plays a short effect at a player's seat, chosen by the type of hand. Both public functions take
 * a name from the same table and a place from their own list, then pass them to `ShowCardAction`.
 * There, a null name ends the call, so a gap in the table means no effect. Otherwise a picture
 * springs up, a bright copy flashes over it, and a timer clears them away.
 */
#include "games/ruv2/views/ShowPlayerCard.h"

#include "games/ruv2/views/Assets.h"

namespace Ruv2 {

using namespace engine;

namespace {

// clang-format off
/// By `PokerHandType`. Of all single cards, only the highest one has an effect.
constexpr struct { const char *picture, *caption, *captionOfTwos; } kDisplays[] = {
    {"Ruv2Image",          "Ruv2Text",          nullptr},
    {nullptr,              nullptr,             "PairText"},
    {nullptr,              nullptr,             "ThreeKindText"},
    {nullptr,              "StraightText",      "StraightRuv2Text"},
    {nullptr,              nullptr,             nullptr},  // a flush
    {nullptr,              "FullHouseText",     "FullHouseRuv2Text"},
    {"FourKindImage",      "FourKindText",      "FourKindRuv2Text"},
    {"StraightFlushImage", "StraightFlushText", "StraightFlushText"},
};
// The hand type is the index into the table, so each type below `HAND_DRAGON` needs its row, in
// the order of the enum. A dragon has no row, and `HasDisplay` turns it away.
static_assert(std::size(kDisplays) == HAND_DRAGON);
constexpr Vec2 kPicturePlaces[kSeats] = {{0.5f, 0.504f}, {0.77f, 0.582f}, {0.5f, 0.754f}, {0.229f, 0.582f}};
constexpr Vec2 kCaptionPlaces[kSeats] = {{0.5f, 0.368f}, {0.77f, 0.446f}, {0.5f, 0.625f}, {0.229f, 0.446f}};
// clang-format on

bool HasDisplay(PokerHandType type, bool hasTopCard) { return type < std::ssize(kDisplays) && (type != HAND_SINGLE || hasTopCard); }

}

void ShowPlayerCard::ShowBackImage(PokerHandType type, int seat, bool hasTopCard) {
    if (HasDisplay(type, hasTopCard)) ShowCardAction(kDisplays[type].picture, kPicturePlaces[seat]);
}

// With `firstIsTwo`, a pair shows "PairText"; without it, the entry is null and nothing appears.
void ShowPlayerCard::ShowText(PokerHandType type, int seat, bool firstIsTwo, bool hasTopCard) {
    if (HasDisplay(type, hasTopCard))
        ShowCardAction(firstIsTwo ? kDisplays[type].captionOfTwos : kDisplays[type].caption, kCaptionPlaces[seat]);
}

void ShowPlayerCard::ShowCardAction(const char* name, Vec2 place) {
    if (!name) return;
    const std::string file = GameFile("ShowPlayerCard/") + name;
    Sprite* picture = AddPicture(*this, file + ".png", OnScreen(place));
    picture->SetScale(0.01f);
    picture->RunAction(Sequence({Delay(0.2f), ElasticOut(ScaleTo(0.6f, 1)), Delay(0.7f), FadeOut(0.1f)}));
    // The bright copy lies one level higher. It starts to appear after 0.5 seconds, is full at 0.7
    // and gone at 1.0.
    Sprite* bright = AddPicture(*this, file + "Bright.png", OnScreen(place), 1);
    bright->SetOpacity(0);
    bright->RunAction(Sequence({Delay(0.5f), FadeIn(0.2f), Delay(0.2f), FadeOut(0.1f)}));
    Once("clear", 1.5f, {this, [this] { RemoveAllChildren(); }});
}

}

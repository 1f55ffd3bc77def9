/*
 * Turns a kind of voice and its numbers into the name of a sound file and plays it from the game's
 * folder, together with result music and the picture of the table.
 */
#include "games/fantan/views/Assets.h"

#include "core/Random.h"
#include "core/text/Format.h"
#include "ui/Sounds.h"

namespace Fantan {
namespace {

constexpr std::uint32_t kCoverSayings = 14;

// `gender` is 1 for male and 0 for female. A male voice with suit 2 and rank 7 gives
// "Card_1_02_07.mp3".
std::string VoiceFile(Voice voice, int gender, int number, int number2) {
    using Velkor::Sprintf;
    // clang-format off
    switch (voice) {
        case Voice::Feat:     return Sprintf("Special_%d_%02d.mp3", gender, number);
        case Voice::Card:     return Sprintf("Card_%d_%02d_%02d.mp3", gender, number, number2);
        case Voice::DoorCard: return Sprintf("DoorCard_%02d.mp3", number);
        // The saying is picked at random, so the caller's `number` has no effect here.
        case Voice::Cover:    return Sprintf("CoverCard_%d_%02d.mp3", gender, Velkor::GenRandomUint(0, kCoverSayings - 1));
        default:              return "PutCard_00.mp3";
    }
    // clang-format on
}

}

void AddTable(engine::Node& parent) {
    ui::View().Build(parent, {GameFile(""), {{"table", ui::Mirrored, "FantanTable.png", "", ui::kCentre}}});
}

void PlayOwnSound(const std::string& name) { PvMobile::PlaySound(GameFile("Sound/" + name)); }

void PlayResultMusic(bool hasWon) { PvMobile::PlayMusic(GameFile(hasWon ? "Music/MusicWinner.mp3" : "Music/MusicLoser.mp3")); }

void PlayGameSound(Voice voice, bool isMale, int number, int number2) { PlayOwnSound(VoiceFile(voice, isMale, number, number2)); }

}

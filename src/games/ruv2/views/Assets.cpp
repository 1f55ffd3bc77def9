/*
 * Loads pictures, frame animations and sounds for the views, so that callers pass only file names
 * and get ready-made nodes and actions.
 */
#include "games/ruv2/views/Assets.h"

#include "core/text/Format.h"
#include "engine/pictures/SpriteFrame.h"
#include "games/ruv2/rules/Names.h"
#include "models/PokerCommon.h"
#include "ui/Sounds.h"
#include "ui/motion/SheetLoan.h"

namespace Ruv2 {

using namespace engine;

Table::CardFace FaceOf(Ruv2Card card) { return {card.suit, static_cast<int>(Pv2::Poker::PokerCommon::Ruv2TransCrad(card.rank))}; }

Sprite* AddPicture(Node& parent, const std::string& file, Vec2 position, int z) {
    Sprite* picture = Sprite::Create(file);
    picture->SetPosition(position);
    // The child is named after the file without folder and extension: "a/b/star.png" becomes
    // "star". Without a slash, rfind gives npos, and adding 1 wraps to 0.
    const std::size_t name = file.rfind('/') + 1;
    parent.AddChild(picture, z, file.substr(name, file.rfind('.') - name));
    return picture;
}

Action* AnimateSheet(const std::string& sheet, const char* framePattern, float secondsPerFrame) {
    constexpr int kFrames = 4;
    PvMobile::SheetLoan loan;
    loan.Add(sheet);
    // Strong references keep the frames alive after the loan of the sheet ends with this function.
    std::vector<Strong<SpriteFrame>> frames;
    for (int i = 0; i < kFrames; ++i) {
        if (SpriteFrame* frame = SpriteFrames::Need(Velkor::Sprintf(framePattern, i))) frames.emplace_back(frame);
    }
    // If no frame was found, callers still get a valid action, which lasts as long as one frame.
    return frames.empty() ? Delay(secondsPerFrame) : Animate(FrameAnimation::Create(std::move(frames), secondsPerFrame));
}

void PlayCommonMusic(const std::string& name) { PvMobile::PlayMusic("CommonResource/Music/" + name); }

void CommonFunc::PlaySpeech(const PokerHand& hand) {
    if (const std::string file = GetSpeech(hand); !file.empty()) PvMobile::PlaySound("CommonResource/Speech/" + file);
}

}

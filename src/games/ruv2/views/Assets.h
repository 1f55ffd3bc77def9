#pragma once
#include <string>

#include "app/names/SharedNames.h"
#include "core/Alive.h"
#include "engine/motion/Action.h"
#include "games/ruv2/wire/Cards.h"
#include "games/table/views/CardNode.h"
#include "games/table/views/Idioms.h"
#include "games/table/wire/Records.h"
#include "ui/View.h"

// The paths of the game's own pictures and sounds, and parts that several views share.
namespace Ruv2 {

namespace ui = PvMobile::ui;
using PvMobile::FONT_BOLD;
using Table::IsSeat, Table::OnScreen;

inline std::string GameFile(const std::string& file) { return "GameResource/Ruv2/" + file; }
Table::CardFace FaceOf(Ruv2Card card);

engine::Sprite* AddPicture(engine::Node& parent, const std::string& file, engine::Vec2 position, int z = 0);
/// Returns an animation of the frames 0 to 3 of a sheet. The sheet doesn't stay loaded.
engine::Action* AnimateSheet(const std::string& sheet, const char* framePattern, float secondsPerFrame);
void PlayCommonMusic(const std::string& name);

namespace CommonFunc {
void PlaySpeech(const PokerHand& hand);
}

/// What the player wants to do. The views call these functions, and the play stage implements them.
class PlayerIntents : public Velkor::Watched {
public:
    virtual void OnSelectedCards(unsigned count) = 0;
    virtual void OnBtnDiscardClick() = 0;
    virtual void OnBtnPassClick() = 0;
    virtual void OnBtnKeepClick() = 0;
    virtual void OnBtnCancelKeepClick() = 0;
    virtual void OnBtnResetClick() = 0;
    virtual void OnBtnHandTypeClick(PokerHandType type) = 0;
    virtual void OnBtnPauseClick() = 0;
    virtual void OnBtnChangeCardClick() = 0;
    virtual void OnBtnChangeNoCardClick() = 0;
    virtual void OnBtnAutoEnabledClick() = 0;
    virtual void OnBtnAutoDisabledClick() = 0;

protected:
    ~PlayerIntents() = default;
};

}

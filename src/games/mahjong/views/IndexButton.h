#pragma once
#include "ui/buttons/AnimButton.h"

// The table's animated buttons: each is named by its index, and its states are frames of its look file.
namespace LumoMJ {

struct StateFrames {
    static constexpr int kKeep = -1;
    int normal = 0, pressed = 10, disabled = 10, hover = kKeep;
};

/// Makes a button of the scene's node. Never null.
PvMobile::AnimButton* InitBtn(engine::Node& root, std::string_view name, int index, const std::string& lookFile, engine::Slot onClick);
/// While the button is enabled.
void ShowState(engine::Object* button, PvMobile::MouseObj::State state, const StateFrames& frames);
void ShowStatesAsFrames(PvMobile::AnimButton& button, const StateFrames& frames);
/// 0 when its name is no number.
int ButtonIndex(engine::Object* button);

}

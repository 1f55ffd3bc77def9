#pragma once
#include "ui/buttons/AnimButton.h"

// Functions for the table's animated buttons. The name of such a button is its index. `ShowState` shows its state as a frame of its
// scene file.
namespace LumoMJ {

struct StateFrames {
    static constexpr int kKeep = -1;  // special frame number: the button keeps its current frame
    int normal = 0, pressed = 10, disabled = 10, hover = kKeep;
};

/// Makes a button from the node `name` below `root`. Never returns null.
PvMobile::AnimButton* InitBtn(engine::Node& root, std::string_view name, int index, const std::string& lookFile, engine::Slot onClick);
/// Shows the frame for this state. Does nothing while the button is disabled.
void ShowState(engine::Object* button, PvMobile::MouseObj::State state, const StateFrames& frames);
void ShowStatesAsFrames(PvMobile::AnimButton& button, const StateFrames& frames);
/// Returns 0 if the button's name isn't a number.
int ButtonIndex(engine::Object* button);

}

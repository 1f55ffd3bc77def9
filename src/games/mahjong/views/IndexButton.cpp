/*
 * Makes animated buttons that carry their index as their name: `InitBtn` writes it and
 * `ButtonIndex` reads it back. `ShowStatesAsFrames` hooks `ShowState` to the state changes and
 * keeps its own copy of the frame numbers.
 */
#include "games/mahjong/views/IndexButton.h"

#include <charconv>

#include "games/mahjong/views/Scene.h"

namespace LumoMJ {

using PvMobile::AnimButton;
using State = PvMobile::MouseObj::State;

AnimButton* InitBtn(engine::Node& root, std::string_view name, int index, const std::string& lookFile, engine::Slot onClick) {
    AnimButton* button = root.Need(name) ? AnimButton::GetView(&root, name) : AnimButton::Create(engine::Node::Create());
    button->SetName(std::to_string(index));
    button->setCSBFile(lookFile);
    button->OnClick(std::move(onClick));
    return button;
}

void ShowState(engine::Object* sender, State state, const StateFrames& frames) {
    auto* button = dynamic_cast<AnimButton*>(sender);
    if (!button || !button->IsEnabled()) return;
    // The state's number is the index here, so the entries must follow the order of `State`; its
    // first and last values change no frame.
    const int frameOf[] = {StateFrames::kKeep, frames.normal, frames.pressed, frames.disabled, frames.hover, StateFrames::kKeep};
    if (const int frame = frameOf[static_cast<int>(state)]; frame != StateFrames::kKeep) button->goToFrame(frame);
}

void ShowStatesAsFrames(AnimButton& button, const StateFrames& frames) {
    button.OnStateChange([frames](engine::Object* sender, State state) { ShowState(sender, state, frames); });
}

int ButtonIndex(engine::Object* button) {
    int index = 0;
    if (const auto* node = dynamic_cast<engine::Node*>(button)) {
        const std::string& name = node->Name();
        // Without leading digits `index` stays 0; "12a" gives 12.
        std::from_chars(name.data(), name.data() + name.size(), index);
    }
    return index;
}

}

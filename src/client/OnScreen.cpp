/*
 * Finds nodes on the screen by words and taps on them with injected touches. A tap needs a point,
 * which is either read from the words or is the centre of the node found. The search goes from
 * front to back through the layers that can cover each other, so that it doesn't return a node
 * that a touch couldn't reach.
 */
#include "client/OnScreen.h"

#include <cstdio>

#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/system/FrameMeter.h"
#include "engine/system/Sheet.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "engine/tree/Scene.h"
#include "engine/widgets/BitmapTextWidget.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextWidget.h"
#include "engine/widgets/Widget.h"
#include "ui/layers/MsgBox.h"

using engine::Loop;
using engine::Node;

namespace {

// The classes are tried one after another. Any other node yields an empty text and can be found
// only by its name.
std::string TextOn(const Node& node) {
    if (const auto* label = dynamic_cast<const engine::Label*>(&node)) return label->Text();
    if (const auto* label = dynamic_cast<const engine::BitmapText*>(&node)) return label->Text();
    if (const auto* button = dynamic_cast<const engine::Button*>(&node)) return button->Title();
    if (const auto* text = dynamic_cast<const engine::TextWidget*>(&node)) return text->Text();
    if (const auto* text = dynamic_cast<const engine::BitmapTextWidget*>(&node)) return text->Text();
    return {};
}

engine::Vec2 CentreOf(const Node& node) { return node.NodeToWorld(node.ContentSize().At(0.5f, 0.5f)); }

/// Returns the frontmost visible node for which `test` returns true, or null.
template <class Test>
Node* FindFrontmost(Node& node, const Test& test) {
    // A hidden node ends the search of its whole branch, even if its children are marked visible.
    if (!node.IsVisible()) return nullptr;
    const auto& children = node.Children();
    // The last child counts as the frontmost, and a node counts as behind its children. If a node
    // and its child both match, the child is returned.
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if (Node* found = FindFrontmost(**child, test)) return found;
    }
    return test(node) ? &node : nullptr;
}

/// Returns the node that touches can reach: an overlay, a message box, or else the whole scene. A page or dialog of the host may still
/// cover it.
Node* Foreground() {
    if (Node* overlay = Loop::Overlay()) return overlay;
    Node* scene = Loop::RunningScene();
    if (!scene) return nullptr;
    Node* box = FindFrontmost(*scene, [](const Node& node) { return dynamic_cast<const PvMobile::MsgBox*>(&node) != nullptr; });
    return box ? box : scene;
}

}

Node* FindOnScreen(const std::string& words) {
    const engine::FrameMeter::Aside noPlayerAsks;
    // Every text contains the empty one, so without this check the first visible node would match.
    if (words.empty()) return nullptr;
    const auto isMeant = [&](const Node& node) { return node.Name() == words || TextOn(node).find(words) != std::string::npos; };
    // This overlay blocks all else: if the words aren't on it, the result is null and the search
    // goes no further.
    if (Node* notice = Loop::Overlay(Loop::Over::Everything)) return FindFrontmost(*notice, isMeant);
    Node* const sheet = engine::Sheet::Present();
    if (Node* found = sheet ? FindFrontmost(*sheet, isMeant) : nullptr) return found;
    Node* const foreground = Foreground();
    Node* const found = foreground ? FindFrontmost(*foreground, isMeant) : nullptr;
    // A sheet may cover just a part of the screen, so nodes beside it still count. The centre
    // decides: on a sheet of 300 x 200, a centre at (150, 100) in its coordinates is covered, and
    // one at (350, 100) isn't.
    const bool isCovered = found && sheet && engine::Rect({}, sheet->ContentSize()).Contains(sheet->WorldToNode(CentreOf(*found)));
    return isCovered ? nullptr : found;
}

std::optional<engine::Vec2> PlaceOnScreen(const std::string& words) {
    // "120,45.5" is a point, but "120" yields one number and is searched as text. Anything after
    // the second number is ignored, so "1,500 coins" means the point (1, 500).
    if (engine::Vec2 at; std::sscanf(words.c_str(), "%f,%f", &at.x, &at.y) == 2) return at;
    const Node* node = FindOnScreen(words);
    if (!node) return std::nullopt;
    const engine::Vec2 centre = CentreOf(*node);
    const bool stillSlidesIn = !engine::Rect({}, engine::Screen::DesignSize()).Contains(centre);
    return stillSlidesIn ? std::nullopt : std::optional(centre);
}

bool TapOnScreen(const std::string& words) {
    const std::optional<engine::Vec2> at = PlaceOnScreen(words);
    if (!at) return false;
    engine::Input::InjectTouch(engine::Input::Phase::Began, *at);
    engine::Input::InjectTouch(engine::Input::Phase::Ended, *at);
    // True means that the touches were sent, not that a node reacted to them.
    return true;
}

#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/Callback.h"
#include "engine/tree/Layer.h"

namespace engine {

/// What a phone shows over the app by itself, for a host without such a thing: a title, words that scroll, and what there is to choose
/// from. It stands over the program and below the notices.
class Sheet : public Layer {
public:
    static constexpr int kClose = -1;

    struct Content {
        Rect frame;  // of the design area
        std::string title, words;
        std::vector<std::string> choices;  // the words of a button, or the path of a picture
    };
    /// In place of the present one. `chosen` hears the number of a choice, or `kClose`; the sheet stays until it is hidden.
    static void Show(const Content& content, Callback<void(int choice)> chosen);
    static Sheet* Present();  // null: none
    static void Hide();
    static bool PressClose();  // false: there is none

private:
    void Build(const Content& content);
    Node* LayChoices(const std::vector<std::string>& choices, float width);
    void AddControl(Node& parent, Node* control, int choice, Vec2 anchor, Vec2 position);
    void Listen();
    void Press(const Touch& touch);
    void Scroll(float distance);

    Callback<void(int)> m_chosen;
    std::vector<std::pair<Strong<Node>, int>> m_controls;
    Strong<Node> m_words;
    float m_mostScroll = 0;
    Strong<TouchListener> m_touches;
    Strong<MouseListener> m_mouse;
};

}

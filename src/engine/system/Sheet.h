#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/Callback.h"
#include "engine/tree/Layer.h"

namespace engine {

/// A simple page in front of the program, with a title, a text that scrolls, and choices. The desktop's host app shows it in place of pages
/// that a phone has, such as the store's payment page. Messages of `NoticeBox` appear in front of it.
class Sheet : public Layer {
public:
    static constexpr int kClose = -1;

    struct Content {
        Rect frame;  // place in the design area
        std::string title, words;
        std::vector<std::string> choices;  // each one is the text of a button, or the full path of a picture
    };
    /// Shows a sheet and hides the previous one. `chosen` is called with the index of each choice that the player touches, or with
    /// `kClose`. The sheet stays until `Hide` is called.
    static void Show(const Content& content, Callback<void(int choice)> chosen);
    static Sheet* Present();  // null if there is none
    static void Hide();
    static bool PressClose();  // returns false if there is no sheet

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

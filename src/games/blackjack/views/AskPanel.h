#pragma once
#include "ui/View.h"
#include "ui/effects/CountDownBar.h"

namespace BlackJack {

/// A question on a strip across the lower part of the screen. Only the first answer counts: a button, or the end of the countdown. Hidden
/// at first.
class AskPanel : public engine::Node {
public:
    struct Entry {
        float fontSize = 40;
        float countdown = 0;  // seconds; 0 means no countdown
        std::string question;
        std::string firstButtonText = "是", secondButtonText = "否";
        engine::Slot onFirstButton = {}, onSecondButton = {}, onTimeUp = {};
    };

    static AskPanel* create(const Entry& entry) { return engine::Make<AskPanel>(entry); }
    using Node::Init;
    bool Init(const Entry& entry);

    void Show();
    void Hide();  // from now on, answers are ignored

private:
    engine::Node* CreateButton(const char* name, const std::string& text, const char* picture, engine::Vec2 place, engine::Slot action);
    void Answer(const engine::Slot& action);

    Entry m_entry;
    PvMobile::ui::View m_view;
    engine::Strong<PvMobile::CountDownBar> m_countDown;
    std::vector<engine::Strong<engine::Node>> m_items;  // in the order in which they appear and disappear
    bool m_isOpen = false;
};

}

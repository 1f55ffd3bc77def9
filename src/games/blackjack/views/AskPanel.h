#pragma once
#include "ui/View.h"
#include "ui/effects/CountDownBar.h"

namespace BlackJack {

/// A question on a strip across the lower part of the screen. It is answered once: by one of its buttons, or by its clock. Hidden at first.
class AskPanel : public engine::Node {
public:
    struct Entry {
        float fontSize = 40;
        float countdown = 0;  // seconds; 0: it has no clock
        std::string question;
        std::string firstButtonText = "是", secondButtonText = "否";
        engine::Slot onFirstButton = {}, onSecondButton = {}, onTimeUp = {};
    };

    static AskPanel* create(const Entry& entry) { return engine::Make<AskPanel>(entry); }
    using Node::Init;
    bool Init(const Entry& entry);

    void Show();
    void Hide();  // no answer counts from now on

private:
    engine::Node* CreateButton(const char* name, const std::string& text, const char* picture, engine::Vec2 place, engine::Slot action);
    void Answer(const engine::Slot& action);

    Entry m_entry;
    PvMobile::ui::View m_view;
    engine::Strong<PvMobile::CountDownBar> m_countDown;
    std::vector<engine::Strong<engine::Node>> m_items;  // in the order in which they come and go
    bool m_isOpen = false;
};

}

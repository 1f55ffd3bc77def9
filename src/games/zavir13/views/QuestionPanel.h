#pragma once
#include "engine/widgets/LookItem.h"
#include "ui/View.h"

namespace PvMobile {
class CountDownBar;
}

namespace Zavir13 {

/// A question in the middle of the table, with yes, no and a clock. Hidden until it asks.
class QuestionPanel : public engine::Node {
public:
    struct Look {
        std::string name;  // the buttons are called by it and "Yes" or "No"
        float height;      // of its middle, as a fraction of the screen
        std::string noWord, yesWord;
        float wordLift = 0;  // as a fraction of the button
    };

    /// The rows lie on the node "frame".
    static QuestionPanel* Create(const Look& look, const PvMobile::ui::Rows& rows) { return engine::Make<QuestionPanel>(look, rows); }
    QuestionPanel();
    ~QuestionPanel() override;
    using Node::Init;
    bool Init(const Look& look, const PvMobile::ui::Rows& rows);

    engine::LookItem& Yes() const { return *m_yesButton; }
    engine::LookItem& No() const { return *m_noButton; }

    void Ask(float seconds, engine::Slot onTimeUp);
    void Close();

private:
    engine::Strong<engine::LookItem> m_yesButton, m_noButton;
    engine::Strong<PvMobile::CountDownBar> m_countdown;
};

}

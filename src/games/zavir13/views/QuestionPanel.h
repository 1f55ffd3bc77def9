#pragma once
#include "engine/widgets/LookItem.h"
#include "ui/View.h"

namespace PvMobile {
class CountDownBar;
}

namespace Zavir13 {

/// A question in the middle of the table, with a yes button, a no button and a clock. Hidden until `Ask` is called.
class QuestionPanel : public engine::Node {
public:
    struct Look {
        std::string name;             // prefix of the buttons' names, such as "exchange" for "exchangeYes"
        float height;                 // height of the panel's middle, as a fraction of the screen
        std::string noWord, yesWord;  // pictures with the buttons' captions
        float wordLift = 0;           // how far the captions are above the buttons' middle, as a fraction of the buttons' height
    };

    /// `rows` are the question's texts and pictures. Their parent must be the node "frame".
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

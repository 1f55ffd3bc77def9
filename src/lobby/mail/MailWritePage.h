#pragma once
#include "engine/tree/Layer.h"
#include "engine/widgets/EditBox.h"

namespace PvMobile {

/// The form for a new letter. Its three fields reach from `topLeft` to the bottom of the screen.
class MailWritePage : public engine::Layer {
public:
    static MailWritePage* create(const std::string& receiver, const std::string& title, engine::Vec2 topLeft) {
        return engine::Make<MailWritePage>(receiver, title, topLeft);
    }
    using Layer::Init;
    bool Init(const std::string& receiver, const std::string& title, engine::Vec2 topLeft);

    const std::string& GetReceiver() const { return m_receiver->Text(); }
    const std::string& GetTitle() const { return m_title->Text(); }
    const std::string& GetContent() const { return m_content->Text(); }

private:
    engine::Strong<engine::EditBox> m_receiver, m_title, m_content;
};

}

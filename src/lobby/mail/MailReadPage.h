#pragma once
#include "engine/widgets/ScrollView.h"
#include "ui/View.h"

namespace PvMobile {

/// An opened mail. Its text comes later, and is dragged where it is longer than the sheet.
class MailReadPage : public engine::Layer {
public:
    static MailReadPage* create(const std::string& senderName, const std::string& title, const std::string& date, int mailIndex,
                                engine::Size size) {
        return engine::Make<MailReadPage>(senderName, title, date, mailIndex, size);
    }
    using Layer::Init;
    bool Init(const std::string& senderName, const std::string& title, const std::string& date, int mailIndex, engine::Size size);

    void AddContent(const std::string& text);
    void EndWait() { m_sign->SetVisible(false); }  // no text comes

    const std::string& GetSenderName() const { return m_senderName; }
    const std::string& GetTitle() const { return m_title; }
    int GetMailIndex() const { return m_mailIndex; }

private:
    ui::View m_view;
    engine::Strong<engine::ScrollView> m_window;
    engine::Strong<engine::Node> m_sign;  // that the text is under way
    std::string m_senderName, m_title;
    int m_mailIndex = 0;
};

}

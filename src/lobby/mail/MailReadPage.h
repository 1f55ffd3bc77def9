#pragma once
#include "engine/widgets/ScrollView.h"
#include "ui/View.h"

namespace PvMobile {

/// An opened letter. Its text arrives later, and can be scrolled if it is long.
class MailReadPage : public engine::Layer {
public:
    static MailReadPage* create(const std::string& senderName, const std::string& title, const std::string& date, int mailIndex,
                                engine::Size size) {
        return engine::Make<MailReadPage>(senderName, title, date, mailIndex, size);
    }
    using Layer::Init;
    bool Init(const std::string& senderName, const std::string& title, const std::string& date, int mailIndex, engine::Size size);

    void AddContent(const std::string& text);
    void EndWait() { m_sign->SetVisible(false); }  // hides the loading sign

    const std::string& GetSenderName() const { return m_senderName; }
    const std::string& GetTitle() const { return m_title; }
    int GetMailIndex() const { return m_mailIndex; }

private:
    ui::View m_view;
    engine::Strong<engine::ScrollView> m_window;
    engine::Strong<engine::Node> m_sign;  // the loading sign, shown until the letter's text arrives
    std::string m_senderName, m_title;
    int m_mailIndex = 0;
};

}

#pragma once
#include <map>

#include "lobby/mail/MailCell.h"
#include "lobby/mail/MailReadPage.h"
#include "lobby/mail/MailWritePage.h"
#include "models/mail/MailModel.h"
#include "ui/lists/ExtBaseTableView.h"

namespace PvMobile {

/// The mail tab of the `CollectView`: a bar of buttons and filters over the list, which gives way to a mail that is read or written.
class MailBox : public engine::Layer, public MailModelCallMailView {
public:
    static MailBox* Create(float tabBarHeight) { return engine::Make<MailBox>(tabBarHeight); }
    using Layer::Init;
    bool Init(float tabBarHeight);

    void Refresh();                         // shows mails that have come or gone meanwhile
    bool IsBusy() const { return m_busy; }  // a send or a delete is under way

    void GetMailEvent(MAIL_EVENT event) override;
    void UpdateMailContent(int mailIndex) override;
    void UpdateMailList() override;

protected:
    bool OnTouchBegan(engine::Touch& touch) override;

private:
    enum class Page { Main, Read, Write, Running };
    using MailTable = ExtBaseTableView<MailCell, MailCellEntry>;

    void SetPage(Page page);
    void Slide(engine::Node& node, float x, float seconds, Page then);
    void FilterMailList();
    void RebuildAllMailCellEntries(const std::map<int, MailCellEntry>& kept = {});
    void Flip(bool& filter);
    void ShowTicks();
    void OnChoiceAllLetterValueChange();
    void OnMailCellClick(BaseCell* cell);
    void DoRefreshMailCellStatus(std::size_t row);
    void OpenMail(std::size_t row);

    void WriteMail();
    void ReplyMail();
    void OpenWritePage(const std::string& receiver, const std::string& title, engine::Node& leaving);
    void SendMail();
    void SendMailWithDealy();
    void DeleteMail();
    void DoDeleteSingalMail();
    void DeleteTickedMails();
    void Back();
    void CloseWritePage(float seconds);
    void CloseReadPage();

    ui::View m_view;
    engine::Strong<MailTable> m_table;
    engine::Strong<MailReadPage> m_readPage;
    engine::Strong<MailWritePage> m_writePage;
    std::vector<MAIL_DESC_DATA> m_shownHeads;  // that pass the filters, newest first
    Page m_page = Page::Main;
    engine::Vec2 m_home;  // the list's upper left corner
    bool m_busy = false;
    bool m_showPrivate = true, m_showSystem = true, m_selectAll = false;
    bool m_pickMode = false;  // the touch began in the column of tick boxes
};

}

#pragma once
#include <map>

#include "lobby/mail/MailCell.h"
#include "lobby/mail/MailReadPage.h"
#include "lobby/mail/MailWritePage.h"
#include "models/mail/MailModel.h"
#include "ui/lists/ExtBaseTableView.h"

namespace PvMobile {

/// The mail tab of `CollectView`: a bar with buttons and filters, and the list of letters. An opened letter, or the form for a new one,
/// replaces the list.
class MailBox : public engine::Layer, public MailModelCallMailView {
public:
    static MailBox* Create(float tabBarHeight) { return engine::Make<MailBox>(tabBarHeight); }
    using Layer::Init;
    bool Init(float tabBarHeight);

    void Refresh();                         // updates the list if the number of letters has changed
    bool IsBusy() const { return m_busy; }  // true while a letter is being sent, or the player is asked whether to delete one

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
    std::vector<MAIL_DESC_DATA> m_shownHeads;  // the letters that pass the filters, newest first
    Page m_page = Page::Main;
    engine::Vec2 m_home;  // the list's upper left corner
    bool m_busy = false;
    bool m_showPrivate = true, m_showSystem = true, m_selectAll = false;
    bool m_pickMode = false;  // the touch began in the column of tick boxes
};

}

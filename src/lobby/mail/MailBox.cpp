#include "lobby/mail/MailBox.h"

#include <algorithm>

#include "app/text/MultiLanguage.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/motion/Action.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

constexpr float kSlideTime = 0.2f, kSendDelay = 0.5f;
constexpr float kOneAway = -1136, kTwoAway = -2272;
constexpr int kWithoutButton = 0;  // style of a message box
constexpr char kSendTimer[] = "MailBox::SendMailWithDealy";
constexpr engine::Vec2 kTickPlace{45, 30};
constexpr ui::Look kButton{.anchor = ui::kLeftTop};

// The bar's node is as large as the screen, and its lower edge is that of the tab bar. The buttons hang down from this edge.
// clang-format off
const ui::Rows kBar{"CommonResource/Mail/", {
    {"back",        ui::MenuItem, "Mail_Btn_Back_{Normal,Selected}.png",           "",        {0.01f, 0},      kButton},
    {"write",       ui::MenuItem, "Mail_Btn_Write_{Normal,Selected}.png",          "",        {0.17f, 0},      kButton},
    {"send",        ui::MenuItem, "Mail_Btn_SendMail_{Normal,Selected}.png",       "",        {0.17f, 0},      kButton},
    {"reply",       ui::MenuItem, "Mail_Btn_Reply_{Normal,Selected}.png",          "",        {0.17f, 0},      kButton},
    {"delete",      ui::MenuItem, "Mail_Btn_Delete_{Normal,Selected,Disable}.png", "",        {0.32f, 0},      kButton},
    {"filters",     ui::Node,     "",                                              "",        {},              {.anchor = ui::kLeftBottom, .box = {1136, 640}}},
    {"all",         ui::MenuItem, "Mail_Btn_User_Select_grid.png",                 "filters", {0.15f, -0.03f}, {.anchor = ui::kRightTop}},
    {"private",     ui::MenuItem, "Mail_Btn_User_Select_grid.png",                 "filters", {0.68f, -0.03f}, {.anchor = ui::kRightTop}},
    {"system",      ui::MenuItem, "Mail_Btn_User_Select_grid.png",                 "filters", {0.88f, -0.03f}, {.anchor = ui::kRightTop}},
    {"",            ui::Text,     "全選",                                          "filters", {0.08f, -0.05f}, {.anchor = ui::kRightTop, .size = 32}},
    {"",            ui::Text,     "私信",                                          "filters", {0.78f, -0.05f}, {.anchor = ui::kRightTop, .size = 32}},
    {"",            ui::Text,     "系統",                                          "filters", {0.98f, -0.05f}, {.anchor = ui::kRightTop, .size = 32}},
    {"allTick",     ui::Picture,  "Mail_Btn_User_Select_mark.png",                 "all",     {},              {.offset = kTickPlace, .scale = 0.8f, .z = 1}},
    {"privateTick", ui::Picture,  "Mail_Btn_User_Select_mark.png",                 "private", {},              {.offset = kTickPlace, .scale = 0.8f, .z = 1}},
    {"systemTick",  ui::Picture,  "Mail_Btn_User_Select_mark.png",                 "system",  {},              {.offset = kTickPlace, .scale = 0.8f, .z = 1}},
}};

// An empty text shows nothing, but may close the open message box.
const std::map<MAIL_EVENT, std::string> kEventTexts = {
    {MAIL_EVENT_SEND_FAILED,   "MAIL_MSG_SEND_FAIL"},
    {MAIL_EVENT_DELETE_FAILED, "MAIL_MSG_DELETE_FAIL"},
    {MAIL_EVENT_READ_FAILED,   "MAIL_MSG_READ_FAIL"},
    {MAIL_EVENT_ACK_87,        ""},
    {MAIL_EVENT_SERVER_BUSY,   "MAIL_MSG_SERVER_BUSY"},
    {MAIL_EVENT_BOX_FULL,      "MAIL_MSG_BOX_FULL"},
};
// clang-format on

MailModel& Model() { return *MailModel::Instance(); }
MsgBoxMgr& Boxes() { return *MsgBoxMgr::GetInstance(); }
bool IsSystemMail(const std::string& sender) { return sender.find("系統") != sender.npos; }
bool IsAccepted(MailModel::DeleteResult result) { return result == MailModel::DELETE_SENT || result == MailModel::DELETE_QUEUED; }

/// Shows a message box in place of the current one or, without `closesBox`, after it.
void Tell(const std::string& key, bool closesBox = true) {
    if (closesBox) Boxes().CloseTopBox();
    if (!key.empty()) TellPlayer(MultiLanguage::SystemInfoString(key));
}

}

bool MailBox::Init(float tabBarHeight) {
    m_scrolls = true;
    if (!Layer::Init()) return false;
    SetTakesTouches(true);
    Model().SetCallBackDelegate(this);
    Model().CheckAttachments();

    const engine::Size visible = engine::Screen::VisibleSize();
    auto* bar = Node::Create();
    bar->SetContentSize(visible);
    bar->SetPosition(DisplayFix::Percent(ui::kLeftTop) - engine::Vec2{0, tabBarHeight});
    AddChild(bar, 1);
    m_view.Build(*bar, kBar);
    m_view.OnClick("back", {this, &MailBox::Back});
    m_view.OnClick("write", {this, &MailBox::WriteMail});
    m_view.OnClick("send", {this, &MailBox::SendMail});
    m_view.OnClick("reply", {this, &MailBox::ReplyMail});
    m_view.OnClick("delete", {this, &MailBox::DeleteMail});
    m_view.OnClick("all", {this, &MailBox::OnChoiceAllLetterValueChange});
    m_view.OnClick("private", {this, [this] { Flip(m_showPrivate); }});
    m_view.OnClick("system", {this, [this] { Flip(m_showSystem); }});

    const float barHeight = -m_view.Node("all").BoundingBox().origin.y;  // of all buttons, the filters reach down furthest
    m_home = bar->Position() - engine::Vec2{0, barHeight};
    m_table = MailTable::Create({visible.width, visible.height - tabBarHeight - barHeight}, engine::ScrollDirection::Down);
    m_table->SetAnchor(ui::kLeftTop);
    m_table->SetPosition(m_home);
    AddChild(m_table, 0, "MailTable");

    FilterMailList();
    RebuildAllMailCellEntries();
    SetPage(Page::Main);
    return true;
}

void MailBox::SetPage(Page page) {
    m_page = page;
    m_view.Show("write", page == Page::Main);
    m_view.Show("filters", page == Page::Main);
    m_view.Show("back", page == Page::Read || page == Page::Write);
    m_view.Show("reply", page == Page::Read && !IsSystemMail(m_readPage->GetSenderName()));
    m_view.Show("send", page == Page::Write);
    m_view.Show("delete", page == Page::Main || page == Page::Read);
    if (page == Page::Read) m_readPage->SetVisible(true);
    if (page == Page::Write) m_writePage->SetVisible(true);
}

void MailBox::Slide(engine::Node& node, float x, float seconds, Page then) {
    SetPage(Page::Running);
    node.RunAction(
        engine::Sequence({engine::MoveTo(seconds, {x, node.Position().y}), engine::Call({this, [this, then] { SetPage(then); }})}));
}

void MailBox::GetMailEvent(MAIL_EVENT event) {
    if (event == MAIL_EVENT_DELETE_FAILED) Refresh();  // the letter's row shows again
    const bool isSending = m_busy && m_writePage, hasGone = isSending && !HasTimer(kSendTimer);
    if (event == MAIL_EVENT_SEND_DONE && hasGone) {
        m_busy = false;
        Boxes().CloseTopBox();
        return CloseWritePage(0);
    }
    if (event == MAIL_EVENT_READ_FAILED && m_readPage) m_readPage->EndWait();
    const auto text = kEventTexts.find(event);
    if (text == kEventTexts.end()) return;
    // If an earlier request to delete or read a letter fails, this is no answer for the letter that is being sent. The message about
    // the failure waits until the message box for sending is closed.
    const bool isVerdict = hasGone && event != MAIL_EVENT_DELETE_FAILED && event != MAIL_EVENT_READ_FAILED;
    // The mailbox may also be busy because the player is asked whether to delete a letter. `Tell` closes that question without an answer.
    m_busy = isSending && !isVerdict;
    Tell(text->second, !m_busy);
}

// --- The list

void MailBox::FilterMailList() {
    m_shownHeads.clear();
    for (const auto& [index, head] : Model().GetMailList()) {
        if (!Model().IsBeingDeleted(index) && (IsSystemMail(head.m_peerName) ? m_showSystem : m_showPrivate)) m_shownHeads.push_back(head);
    }
    std::ranges::reverse(m_shownHeads);
}

void MailBox::Refresh() {
    Model().CheckAttachments();
    FilterMailList();
    if (m_shownHeads.size() != m_table->Count()) UpdateMailList();
}

// The platform sends the oldest letters first, and new rows appear at the top of the list. The rows that the player sees stay where they
// are, unless the list is at its top. Ticks stay, too.
void MailBox::UpdateMailList() {
    std::map<int, MailCellEntry> kept;
    for (std::size_t row = 0; row < m_table->Count(); ++row) kept.emplace(m_table->EntryAt(row).m_mailIndex, m_table->EntryAt(row));
    engine::TableView& table = m_table->Table();
    const engine::Vec2 fromOldest = table.Offset();
    const bool showsStart = fromOldest.y <= table.MinOffset().y;
    m_selectAll = false;  // if the player has ticked all letters, they didn't mean those that arrive now
    FilterMailList();
    RebuildAllMailCellEntries(kept);
    if (!showsStart) table.SetOffset({fromOldest.x, std::clamp(fromOldest.y, table.MinOffset().y, table.MaxOffset().y)});
}

void MailBox::RebuildAllMailCellEntries(const std::map<int, MailCellEntry>& kept) {
    if (m_shownHeads.empty()) m_selectAll = false;
    const engine::Size size{engine::Screen::VisibleSize().width, engine::Screen::Points(MailCell::kHeight)};
    const engine::Callback<void(BaseCell*)> onClick{this, &MailBox::OnMailCellClick};
    std::vector<MailCellEntry> entries;
    for (const MAIL_DESC_DATA& head : m_shownHeads) {
        const MailCellEntry entry{head.m_isRead, m_selectAll, head.m_mailIndex, head.m_sendTime, head.m_peerName,
                                  head.m_title,  size,        onClick};
        const auto old = kept.find(head.m_mailIndex);
        entries.push_back(old == kept.end() ? entry : old->second);
    }
    m_table->SetEntries(entries);
    ShowTicks();
}

void MailBox::ShowTicks() {
    m_view.Show("allTick", m_selectAll);
    m_view.Show("privateTick", m_showPrivate);
    m_view.Show("systemTick", m_showSystem);
}

void MailBox::Flip(bool& filter) {
    filter = !filter;
    FilterMailList();
    RebuildAllMailCellEntries();
    PlayButtonSound();
}

void MailBox::OnChoiceAllLetterValueChange() { Flip(m_selectAll); }

bool MailBox::OnTouchBegan(engine::Touch& touch) {
    const engine::Node& write = m_view.Node("write");
    m_pickMode = std::abs(touch.location.x - write.NodeToWorld({}).x) <= write.ContentSize().width;
    return false;
}

void MailBox::OnMailCellClick(BaseCell* cell) {
    const auto row = static_cast<std::size_t>(cell->getIndex());
    if (m_page != Page::Main || row >= m_table->Count()) return;
    m_pickMode ? DoRefreshMailCellStatus(row) : OpenMail(row);
}

void MailBox::DoRefreshMailCellStatus(std::size_t row) {
    PlayClick();
    m_table->EntryAt(row).m_isSelected ^= true;
    m_table->UpdateCellAtIndex(row);
    m_selectAll = false;  // otherwise, the next list would be ticked as a whole
    ShowTicks();
}

// --- Reading

void MailBox::OpenMail(std::size_t row) {
    MailCellEntry& entry = m_table->EntryAt(row);
    entry.m_isRead = true;
    m_table->UpdateCellAtIndex(row);
    Model().GetMailContentREQ(entry.m_mailIndex);

    const engine::Size visible = engine::Screen::VisibleSize();
    m_readPage = MailReadPage::create(entry.m_peerName, entry.m_title, MailCell::DateText(entry.m_sendTime), entry.m_mailIndex,
                                      {0.95f * visible.width, 0.68f * visible.height});
    m_readPage->SetVisible(false);
    AddChild(m_readPage);
    Slide(*m_table, kOneAway, kSlideTime, Page::Read);
}

void MailBox::UpdateMailContent(int mailIndex) {
    if (m_readPage && m_readPage->GetMailIndex() == mailIndex) m_readPage->AddContent(Model().GetMailContentWithIndex(mailIndex).m_content);
}

void MailBox::CloseReadPage() {
    m_readPage->RemoveFromParent();
    m_readPage = nullptr;
    Slide(*m_table, m_home.x, kSlideTime, Page::Main);
}

void MailBox::Back() {
    if (m_busy) return;
    if (m_writePage) return CloseWritePage(kSlideTime);
    if (m_readPage) CloseReadPage();
}

// --- Writing

void MailBox::WriteMail() { OpenWritePage("", "", *m_table); }

void MailBox::ReplyMail() {
    if (m_readPage) OpenWritePage(m_readPage->GetSenderName(), m_readPage->GetTitle(), *m_readPage);
}

void MailBox::OpenWritePage(const std::string& receiver, const std::string& title, engine::Node& leaving) {
    if (m_writePage || m_busy) return;
    PlayButtonSound();
    m_writePage = MailWritePage::create(receiver, title, m_home);
    m_writePage->SetVisible(false);
    AddChild(m_writePage);
    Slide(leaving, kTwoAway, kSlideTime, Page::Write);
}

void MailBox::CloseWritePage(float seconds) {
    m_writePage->RemoveFromParent();
    m_writePage = nullptr;
    m_readPage ? Slide(*m_readPage, 0, seconds, Page::Read) : Slide(*m_table, m_home.x, seconds, Page::Main);
}

void MailBox::SendMail() {
    // No other message box may be open, because the answer closes the one that shows.
    if (!m_writePage || Boxes().IsShowMsgBox() || std::exchange(m_busy, true)) return;
    Boxes().RequestMsgBox(kWithoutButton, MultiLanguage::SystemInfoString("MAIL_MSG_SENDING"));
    Once(kSendTimer, kSendDelay, {this, &MailBox::SendMailWithDealy});
}

// Once the letter is sent, the message box and the page stay open until the server has answered, or `MailModel` reports that no answer
// has come.
void MailBox::SendMailWithDealy() {
    const MailWritePage& page = *m_writePage;
    const MailModel::SendResult result = Model().SendMailREQ(page.GetReceiver(), page.GetTitle(), page.GetContent());
    m_busy = result == MailModel::SEND_SENT;
    switch (result) {
        case MailModel::SEND_SENT:
            return;
        case MailModel::SEND_BAD_RECEIVER:
            return Tell(page.GetReceiver().empty() ? "MAIL_MSG_NAME_EMPTY" : "MAIL_MSG_NAME_TOO_LONG");
        case MailModel::SEND_BAD_TITLE:
            return Tell(page.GetTitle().empty() ? "MAIL_MSG_TITLE_EMPTY" : "MAIL_MSG_TITLE_TOO_LONG");
        case MailModel::SEND_BAD_CONTENT:
            return Tell("MAIL_MSG_CONTENT_TOO_LONG");
    }
}

// --- Deleting. A letter's row disappears when its deletion is requested. If the server refuses, a message box says so later.

void MailBox::DeleteMail() {
    if (m_busy) return;
    PlayButtonSound();
    if (!m_readPage) return DeleteTickedMails();
    m_busy = true;
    AskPlayer(MultiLanguage::SystemInfoString("MAIL_MSG_WANT_DELETE"), {this, &MailBox::DoDeleteSingalMail},
              {this, [this] { m_busy = false; }});
}

void MailBox::DoDeleteSingalMail() {
    m_busy = false;
    if (m_page != Page::Read) return;
    const bool isAccepted = IsAccepted(Model().DeleteMailREQ(m_readPage->GetMailIndex()));
    UpdateMailList();
    Tell(isAccepted ? "MAIL_MSG_DELETE_SUCCESS" : "MAIL_MSG_DELETE_FAIL");
    CloseReadPage();
}

void MailBox::DeleteTickedMails() {
    bool someWent = false, someStay = false;
    for (std::size_t row = 0; row < m_table->Count(); ++row) {
        MailCellEntry& entry = m_table->EntryAt(row);
        if (!std::exchange(entry.m_isSelected, false)) continue;
        const MailModel::DeleteResult result = Model().DeleteMailREQ(entry.m_mailIndex);
        someWent |= IsAccepted(result);
        someStay |= result == MailModel::DELETE_HAS_ATTACHMENT;
    }
    UpdateMailList();
    Tell(someStay ? "MAIL_MSG_DELETE_FAIL" : someWent ? "MAIL_MSG_DELETE_ALL_SUCCESS" : "NO_MAIL_MSG_NEED_DELETE");
}

}

/*
 * Runs the mailbox as a state machine that `MainProcess` drives. The connector's worker thread
 * only puts commands into a queue, and the main thread takes them out, updates the heads, texts
 * and counters, and tells the listener. Loading starts with the number of letters and then goes on
 * part by part, each answer triggering the next request. Reading and deleting have a queue each,
 * with one request under way at a time. `Init` must come first, and it resets everything that
 * belongs to the previous user.
 */
#include "models/mail/MailModel.h"

#include <algorithm>

#include "app/names/SharedNames.h"
#include "core/text/Big5.h"
#include "core/text/Format.h"
#include "core/time/DateTime.h"
#include "engine/Loop.h"

namespace PvMobile {
namespace {

// A part of the list is requested by the index of the letter before it, so -1 asks for the
// beginning.
constexpr std::int32_t kFirstPage = -1, kAllMails = 1;
constexpr std::time_t kClaimSeconds = 30 * 24 * 3600;

enum Result : std::int32_t { kSent = 1, kDeleted = 3, kNotSent = -97, kNotDeleted = -96, kNotRead = -93 };
const std::map<std::int32_t, MAIL_EVENT> kPlainResults = {{kNotSent, MAIL_EVENT_SEND_FAILED},
                                                          {-92, MAIL_EVENT_SERVER_BUSY},
                                                          {-89, MAIL_EVENT_ACK_89},
                                                          {-88, MAIL_EVENT_BOX_FULL},
                                                          {-87, MAIL_EVENT_ACK_87}};
const std::map<std::int32_t, const char*> kCountNotices = {
    {-5, "全閃"}, {-4, "閃領獎信"}, {-3, "閃一般信"}, {-2, "沒新信"}, {-1, "未知，Flash 沒有此編號"}};

template <class... Values>
void Log(const char* pattern, const Values&... values) {
    engine::Log(Velkor::Sprintf(pattern, "MAIL_MODEL", values...));
}

// `m_unreadCount` is the number of heads for which this is true. Code that changes or removes a
// head therefore subtracts the old result and adds the new one.
bool CountsAsUnread(const MAIL_DESC_DATA& head) { return !head.m_isRead && !head.m_hasAttachment; }

// Measures the text in Big5 bytes, so two Chinese characters count as 4. Both limits are
// inclusive.
bool Fits(const char* line, const std::string& text, std::size_t least, std::size_t most) {
    const std::size_t length = Velkor::ToBig5(text).size();
    if (length >= least && length <= most) return true;
    engine::Log(Velkor::Sprintf(line, length, most));
    return false;
}

}

// clang-format off
const Pv2::CommandTable<MailModel> MailModel::kCommands = {
    {MailCode::List,        &MailModel::GetMailListACK},
    {MailCode::Content,     &MailModel::GetMailContentACK},
    {MailCode::Count,       &MailModel::GetMailBaseACK},
    {MailCode::Pushed,      &MailModel::GetMailData},
    {MailCode::Result,      &MailModel::AckCodePROC},
    {MailCode::OtherResult, &MailModel::AckCodePROC},
};
// clang-format on

void MailModel::Init(std::shared_ptr<Pv2::IUserClient> userClient, int accountId, const std::string& nickname) {
    Stop();
    m_user = {accountId, Velkor::ToBig5(nickname)};
    m_connector.Init(*userClient, this);
}

void MailModel::Stop() {
    // Comes first, because the worker thread could otherwise add a command after the queue has
    // been cleared, and the next user would get it.
    m_connector.Stop();
    m_receivedCommands.Clear();
    m_heads.clear();
    m_contents.clear();
    m_unreadCount = m_totalCount = m_receivedCount = 0;
    m_hasNewMail = m_isCounted = false;
    m_lastListIndex = kFirstPage;
    m_list = Pv2::Outstanding(kAnswerTimeout);
    m_sendTimeout.Stop();
    for (Requests* requests : {&m_reads, &m_deletes}) {
        requests->indices.clear();
        requests->timeout.Stop();
    }
}

void MailModel::MainProcess() {
    if (Pv2::Command command; m_receivedCommands.TryPopFront(command)) {
        kCommands.Dispatch(*this, command, "MAIL_MODEL: UNKNOW_MAIL_COMMAND: %d");
    }
    if (!m_receivedCommands.IsEmpty()) return;  // check no timeouts yet: the answers may be in the queue
    // An open request is repeated only when it counts as lost. If none is open, one is sent unless
    // the last was answered; this also sends the very first request, since `Init` sends none.
    const bool isListDue = m_list.IsOpen() ? m_list.IsLost() : !m_list.IsAnswered();
    if (isListDue && m_connector.IsAvailable()) RequestNextList();
    for (Requests* requests : {&m_reads, &m_deletes}) {
        if (requests->timeout.IsDue()) Refuse(*requests);
    }
    if (m_sendTimeout.IsDue()) {
        m_sendTimeout.Stop();
        Tell(MAIL_EVENT_SERVER_BUSY);
    }
}

// --- Requests

void MailModel::Request(MailCode::Request code, std::int32_t value) {
    m_connector.SendCommand(Pv2::Command(code, MAIL_INT_DATA{value, m_user}));
}

bool MailModel::Requests::Holds(int mailIndex) const { return std::ranges::find(indices, mailIndex) != indices.end(); }

// Sends the request only if no other is under way. After adding 7 and 9, just 7 has been sent; 9
// follows when `Finish` removes 7.
void MailModel::Add(Requests& requests, int mailIndex) {
    requests.indices.push_back(mailIndex);
    if (requests.indices.size() == 1) SendFirst(requests);
}

void MailModel::SendFirst(Requests& requests) {
    Request(requests.code, requests.indices.front());
    requests.timeout.Start(kAnswerTimeout);
}

void MailModel::Finish(Requests& requests) {
    requests.timeout.Stop();
    if (!requests.indices.empty()) requests.indices.pop_front();
    if (!requests.indices.empty()) SendFirst(requests);
}

// The queue moves on before the listener is told, so the listener no longer finds the refused
// letter at its front.
void MailModel::Refuse(Requests& requests) {
    Finish(requests);
    Tell(requests.refused);
}

void MailModel::GetMailContentREQ(int mailIndex) { Add(m_reads, mailIndex); }

MailModel::DeleteResult MailModel::DeleteMailREQ(int mailIndex) {
    Log("%s: DeleteMailREQ:%d", mailIndex);
    const auto head = m_heads.find(mailIndex);
    if (head == m_heads.end()) {
        Log("%s: DeleteMail : mailIndex 不存在");
        return DELETE_NO_SUCH_MAIL;
    }
    if (head->second.m_hasAttachment) {
        Log("%s: 不能刪除有附件的信件，mailIndex : %d", mailIndex);
        return DELETE_HAS_ATTACHMENT;
    }
    // A letter that is already in the queue isn't added twice. Either way the queue has an entry
    // afterwards, which `front` in the next line needs.
    if (!m_deletes.Holds(mailIndex)) Add(m_deletes, mailIndex);
    return m_deletes.indices.front() == mailIndex ? DELETE_SENT : DELETE_QUEUED;
}

MailModel::SendResult MailModel::SendMailREQ(const std::string& receiver, const std::string& title, const std::string& content) {
    if (!Fits("receiver is too long : %d/%d", receiver, 1, MAIL_DESC_DATA::kMostName)) return SEND_BAD_RECEIVER;
    if (!Fits("title is too long : %d/%d", title, 1, MAIL_DESC_DATA::kMostTitle)) return SEND_BAD_TITLE;
    if (!Fits("content is too long : %d/%d", content, 0, MAIL_DESC_DATA::kMostContent)) return SEND_BAD_CONTENT;
    const MAIL_DESC_DATA mail{.m_peerName = receiver, .m_title = title, .m_content = content, .m_user = m_user};
    m_connector.SendCommand(Pv2::Command(MailCode::Send, mail));
    // `AckCodePROC` stops this timer when a result arrives. Otherwise `MainProcess` reports
    // `MAIL_EVENT_SERVER_BUSY` after 5 seconds.
    m_sendTimeout.Start(kAnswerTimeout);
    return SEND_SENT;
}

// --- The list

void MailModel::GetMailBaseACK(const MAIL_INT_DATA& count) {
    m_list.Answered();
    m_isCounted = true;
    // A negative value is a notice, not a number of letters. It is logged, and no part of the list
    // is requested.
    if (count.m_value < 0) {
        const auto notice = kCountNotices.find(count.m_value);
        return engine::Log(notice != kCountNotices.end() ? notice->second : Velkor::Sprintf("有問題的編號: %d", count.m_value));
    }
    m_totalCount = count.m_value;
    RequestNextList();
}

/// Requests the number of letters first, and then their heads, part by part. `MainProcess` calls this again if an answer gets lost.
void MailModel::RequestNextList() {
    // `m_isCounted` is needed because both counters start at 0, which would otherwise look like a
    // complete list.
    if (m_isCounted && m_receivedCount >= m_totalCount) return m_list.Answered();
    m_isCounted ? Request(MailCode::AskList, m_lastListIndex) : Request(MailCode::AskCount, kAllMails);
    m_list.Sent();
}

// Returns true if the letter is new. A known one keeps its read mark and text and takes over only
// the attachment flag. If an unread letter loses its attachment, it begins to count, and 4 unread
// letters become 5.
bool MailModel::AddHead(const MAIL_DESC_DATA& head) {
    const auto [known, isNew] = m_heads.emplace(head.m_mailIndex, head);
    if (!isNew) {
        engine::Log("有重複的信");
        m_unreadCount -= CountsAsUnread(known->second);
        known->second.m_hasAttachment = head.m_hasAttachment;
        m_unreadCount += CountsAsUnread(known->second);
        return false;
    }
    ++m_receivedCount;
    m_unreadCount += CountsAsUnread(head);
    return true;
}

void MailModel::GetMailListACK(const MailListPage& page) {
    m_list.Answered();
    // An empty part ends the loading, even if fewer letters have arrived than were counted.
    if (page.heads.empty()) return;
    const std::int32_t before = m_lastListIndex;
    for (const MAIL_DESC_DATA& head : page.heads) {
        // Only new letters move the position, so a part that was requested again to check
        // attachments doesn't set the loading back.
        if (AddHead(head)) m_lastListIndex = head.m_mailIndex;
    }
    if (m_lastListIndex == before) {
        m_list.Sent();  // if letters are missing, they are requested again after a pause
        // This part has refreshed all its letters, so the check skips them: if letter 40 was being
        // checked and the part ends with 52, the search goes on after 52. Without a check under
        // way, `m_checkedIndex` is INT32_MAX and nothing is found.
        return CheckAttachmentsAfter(std::max(m_checkedIndex, page.heads.back().m_mailIndex));
    }
    m_listener.Tell(&MailModelCallMailView::UpdateMailList);
    RequestNextList();
}

/// Requests the page of the list that begins with the next letter with an attachment. When the page arrives, the check continues behind it.
void MailModel::CheckAttachmentsAfter(std::int32_t index) {
    const auto hasAttachment = [](const auto& mail) { return mail.second.m_hasAttachment; };
    const auto next = std::find_if(m_heads.upper_bound(index), m_heads.end(), hasAttachment);
    m_checkedIndex = next == m_heads.end() ? INT32_MAX : next->first;
    // Asks with the index of the preceding letter, because a part begins behind the given index.
    // With letters 10, 20 and 30, checking 30 sends 20, and checking 10 sends `kFirstPage`.
    if (next != m_heads.end()) Request(MailCode::AskList, next == m_heads.begin() ? kFirstPage : std::prev(next)->first);
}

void MailModel::GetMailData(const MAIL_DESC_DATA& head) {
    if (!AddHead(head)) return;
    // `AddHead` has raised the received count, so the total must rise too, or loading would stop
    // one letter early: 5 of 10 becomes 6 of 11. The limit prevents an overflow.
    if (m_totalCount < INT32_MAX) ++m_totalCount;
    if (head.m_hasAttachment) return;
    m_hasNewMail = true;
    m_listener.Tell(&MailModelCallMailView::UpdateMailList);
}

// --- Contents

void MailModel::GetMailContentACK(const MAIL_CONTENT_DATA& content) {
    const bool isAwaited = !m_reads.indices.empty();
    // A text for a known letter other than the awaited one is stored under its own index and
    // leaves the queue alone. While a request is open, any other text is taken as its answer, even
    // if the index in it is unknown.
    const bool isLate = m_heads.contains(content.m_mailIndex) && (!isAwaited || content.m_mailIndex != m_reads.indices.front());
    if (isLate) return StoreContent(content.m_mailIndex, content);
    if (!isAwaited) return;
    const int mailIndex = m_reads.indices.front();
    // Removes the first entry, which is why its index was copied before. The next request is on
    // its way before the listener hears of this text.
    Finish(m_reads);
    StoreContent(mailIndex, content);
}

void MailModel::StoreContent(int mailIndex, MAIL_CONTENT_DATA content) {
    // Refers to the stored record, so the changes below also show in `GetMailContentWithIndex`.
    std::string& text = (m_contents[mailIndex] = std::move(content)).m_content;
    const auto found = m_heads.find(mailIndex);
    // Without a head, the text stays stored, but the listener isn't told.
    if (found == m_heads.end()) return;
    MAIL_DESC_DATA& head = found->second;

    const bool isExpanded = head.m_mailType >= 1 && head.m_mailType <= 5 && GetSystemMailContent(text);
    if (isExpanded && (head.m_mailType == 1 || head.m_mailType == 3)) {
        // The deadline is 30 days after sending: a letter of 1 March shows 31 March.
        const auto deadline = Velkor::DateTime::FromTimeT(head.m_sendTime + kClaimSeconds);
        text += Velkor::Sprintf("\n領獎期限：%d/%d/%d", deadline.Year(), deadline.Month(), deadline.Day());
    }
    // Runs only at the first reading, so the platform is told once. The count must be corrected
    // before the mark is set, since `CountsAsUnread` looks at that mark.
    if (!head.m_isRead) {
        m_unreadCount -= CountsAsUnread(head);
        head.m_isRead = true;
        head.m_content = text;
        Request(MailCode::MarkRead, mailIndex);
    }
    m_listener.Tell(&MailModelCallMailView::UpdateMailContent, mailIndex);
}

MAIL_DESC_DATA MailModel::GetMailDescWithIndex(int mailIndex) const {
    const auto head = m_heads.find(mailIndex);
    return head == m_heads.end() ? MAIL_DESC_DATA() : head->second;
}

MAIL_CONTENT_DATA MailModel::GetMailContentWithIndex(int mailIndex) const {
    const auto content = m_contents.find(mailIndex);
    return content == m_contents.end() ? MAIL_CONTENT_DATA() : content->second;
}

// --- Results

void MailModel::AckCodePROC(const MAIL_INT_DATA& result) {
    // The result carries no letter index, so results about deleting and reading apply to the first
    // entry of the queue concerned.
    Log("%s: AckCodePROC:%d", result.m_value);
    switch (result.m_value) {
        case kSent:
            m_sendTimeout.Stop();
            RequestNextList();
            return Tell(MAIL_EVENT_SEND_DONE);
        case kDeleted:
            return DeleteMailACK();
        case kNotDeleted:
            return Refuse(m_deletes);
        case kNotRead:
            return Refuse(m_reads);
    }
    const auto event = kPlainResults.find(result.m_value);
    if (event == kPlainResults.end()) return;
    if (event->second != MAIL_EVENT_ACK_89) m_sendTimeout.Stop();  // no screen shows that event, so the player still waits for a result
    Tell(event->second);
}

void MailModel::DeleteMailACK() {
    const int mailIndex = m_deletes.indices.empty() ? -1 : m_deletes.indices.front();
    Log("%s: DeleteMailACK:%d", mailIndex);
    // Takes the head out of the map but keeps it long enough to correct the unread count. The
    // total and received counts both stay as they are, so their comparison in `RequestNextList`
    // still holds.
    if (const auto head = m_heads.extract(mailIndex)) m_unreadCount -= CountsAsUnread(head.mapped());
    Finish(m_deletes);
    if (m_deletes.indices.empty()) Tell(MAIL_EVENT_DELETE_DONE);
}

// --- Texts

bool MailModel::GetSystemMailContent(std::string& text) {
    const std::vector<std::string> fields = SplitString(text, ",");
    // Too few fields give 0, and so does a first field that isn't a number; the range check below
    // rejects both.
    const long number = fields.size() < 3 ? 0 : std::strtol(fields[0].c_str(), nullptr, 10);
    if (number < 1 || number > std::ssize(MAIL_PRIZE_TEMPLATES)) return false;
    text.clear();
    std::size_t field = 0;
    for (const std::string& piece : SplitString(MAIL_PRIZE_TEMPLATES[number - 1], "%s")) {
        text += piece;
        // Field 0 is the template's number, so the first piece is followed by field 1. The
        // template "X%sY%s" has the pieces X and Y, and "2,A,B" turns them into XAYB. Surplus
        // fields are ignored, and missing ones leave their place empty.
        if (++field < fields.size()) text += fields[field];
    }
    return true;
}

// Keeps empty pieces in the middle: "a,,b," gives "a", "" and "b". An empty text gives no pieces.
std::vector<std::string> MailModel::SplitString(const std::string& text, const std::string& separator) {
    std::vector<std::string> pieces;
    for (std::size_t from = 0; from < text.size();) {
        // An empty separator yields the whole text as one piece; searching for it would find a
        // match at `from` again and again, and the loop would never end.
        const std::size_t to = separator.empty() ? text.size() : std::min(text.find(separator, from), text.size());
        pieces.push_back(text.substr(from, to - from));
        from = to + separator.size();
    }
    return pieces;
}

// Three ASCII characters and two bytes from 0x80 up give 5 + 2 = 7.
int MailModel::GetStringLength(const std::string& text) {
    return static_cast<int>(text.size() + std::ranges::count_if(text, [](unsigned char byte) { return byte >= 0x80; }));
}

}

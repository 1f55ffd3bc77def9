#pragma once
#include <deque>
#include <map>

#include "core/Singleton.h"
#include "core/guarded/ConcurrentSequence.h"
#include "core/time/TimedBool.h"
#include "models/base/Listeners.h"
#include "models/base/Outstanding.h"
#include "models/mail/MailConnector.h"
#include "models/mail/MailRecords.h"
#include "net/Command.h"
#include "net/CommandTable.h"

namespace PvMobile {

enum MAIL_EVENT {
    MAIL_EVENT_SEND_FAILED,
    MAIL_EVENT_SEND_DONE,
    MAIL_EVENT_DELETE_FAILED,
    MAIL_EVENT_DELETE_DONE,  // the last of those that were asked for
    MAIL_EVENT_READ_FAILED,
    MAIL_EVENT_ACK_87,
    MAIL_EVENT_SERVER_BUSY,
    MAIL_EVENT_ACK_89,
    MAIL_EVENT_BOX_FULL,
};

class MailModelCallMailView : public Velkor::Watched {
public:
    virtual void GetMailEvent(MAIL_EVENT event) = 0;
    virtual void UpdateMailContent(int mailIndex) = 0;
    virtual void UpdateMailList() = 0;  // a part of the first list has come, or a mail was pushed

protected:
    ~MailModelCallMailView() = default;
};

/// The player's mail box. It fetches all heads by itself, and contents when they are asked for. Main thread only.
class MailModel final : public MailConnectorCallback, public Pv2::HasCallBackDelegate<MailModelCallMailView> {
public:
    enum SendResult { SEND_SENT, SEND_BAD_RECEIVER, SEND_BAD_TITLE, SEND_BAD_CONTENT };
    enum DeleteResult { DELETE_SENT, DELETE_QUEUED, DELETE_NO_SUCH_MAIL, DELETE_HAS_ATTACHMENT };

    static MailModel* Instance() { return Velkor::Singleton<MailModel>::Instance(); }
    ~MailModel() { m_connector.Stop(); }

    void Init(std::shared_ptr<Pv2::IUserClient> userClient, int accountId, const std::string& nickname);
    void MainProcess();  // every 0.1 s; takes one answer at most
    void Stop();

    SendResult SendMailREQ(const std::string& receiver, const std::string& title, const std::string& content);
    DeleteResult DeleteMailREQ(int mailIndex);
    void GetMailContentREQ(int mailIndex);
    /// The platform doesn't say when a prize is collected, and its letter may go.
    void CheckAttachments() { CheckAttachmentsAfter(-1); }

    const std::map<int, MAIL_DESC_DATA>& GetMailList() const { return m_heads; }
    bool IsBeingDeleted(int mailIndex) const { return m_deletes.Holds(mailIndex); }
    // Empty ones for an index that isn't there.
    MAIL_DESC_DATA GetMailDescWithIndex(int mailIndex) const;
    MAIL_CONTENT_DATA GetMailContentWithIndex(int mailIndex) const;

    /// "2,A,B" becomes the second template with A and B in it. False, and the text stays: it is no such call.
    static bool GetSystemMailContent(std::string& text);
    static std::vector<std::string> SplitString(const std::string& text, const std::string& separator);  // no empty last piece
    static int GetStringLength(const std::string& text);                                                 // 2 for each byte beyond ASCII

    std::int32_t m_unreadCount = 0;  // without those that have an attachment
    bool m_hasNewMail = false;       // the lobby's menu clears it

private:
    /// Requests that go out one at a time, since their answers don't say whose they are.
    struct Requests {
        MailCode::Request code;
        MAIL_EVENT refused;
        std::deque<int> indices = {};  // the first one is on its way
        Velkor::TimedBool timeout = {};

        bool Holds(int mailIndex) const;
    };
    static constexpr std::uint32_t kAnswerTimeout = 5000;  // ms
    static const Pv2::CommandTable<MailModel> kCommands;

    void OnCommand(const Pv2::Command& inner) override { m_receivedCommands.PushBack(inner); }
    void Request(MailCode::Request code, std::int32_t value);
    void Add(Requests& requests, int mailIndex);
    void SendFirst(Requests& requests);
    void Finish(Requests& requests);
    void Refuse(Requests& requests);
    void RequestNextList();
    void CheckAttachmentsAfter(std::int32_t index);
    bool AddHead(const MAIL_DESC_DATA& head);
    void Tell(MAIL_EVENT event) { m_listener.Tell(&MailModelCallMailView::GetMailEvent, event); }

    void GetMailBaseACK(const MAIL_INT_DATA& count);
    void GetMailListACK(const MailListPage& page);
    void GetMailData(const MAIL_DESC_DATA& head);
    void GetMailContentACK(const MAIL_CONTENT_DATA& content);
    void AckCodePROC(const MAIL_INT_DATA& result);
    void DeleteMailACK();
    void StoreContent(int mailIndex, MAIL_CONTENT_DATA content);

    MAIL_USER_NAME m_user;
    Velkor::ConcurrentDeque<Pv2::Command> m_receivedCommands;
    MailConnector m_connector;
    std::map<int, MAIL_DESC_DATA> m_heads;
    std::map<int, MAIL_CONTENT_DATA> m_contents;
    bool m_isCounted = false;
    std::int32_t m_lastListIndex = -1, m_totalCount = 0, m_receivedCount = 0;
    std::int32_t m_checkedIndex = INT32_MAX;  // of the letter whose attachment was asked for last
    Pv2::Outstanding m_list{kAnswerTimeout};  // its count, then its next part
    Requests m_reads{MailCode::AskContent, MAIL_EVENT_READ_FAILED};
    Requests m_deletes{MailCode::Delete, MAIL_EVENT_DELETE_FAILED};
    Velkor::TimedBool m_sendTimeout;
};

}

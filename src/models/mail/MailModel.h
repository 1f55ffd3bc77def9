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
    MAIL_EVENT_DELETE_DONE,  // a letter has been deleted, and no other one is waiting to be deleted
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
    /// Called when a part of the list has brought new letters, or when a new letter without an attachment has arrived.
    virtual void UpdateMailList() = 0;

protected:
    ~MailModelCallMailView() = default;
};

/// The player's mailbox. It requests the heads of all letters by itself, and their texts when `GetMailContentREQ` is called.
/// Main thread only.
class MailModel final : public MailConnectorCallback, public Pv2::HasCallBackDelegate<MailModelCallMailView> {
public:
    enum SendResult { SEND_SENT, SEND_BAD_RECEIVER, SEND_BAD_TITLE, SEND_BAD_CONTENT };
    enum DeleteResult { DELETE_SENT, DELETE_QUEUED, DELETE_NO_SUCH_MAIL, DELETE_HAS_ATTACHMENT };

    static MailModel* Instance() { return Velkor::Singleton<MailModel>::Instance(); }
    ~MailModel() { m_connector.Stop(); }

    void Init(std::shared_ptr<Pv2::IUserClient> userClient, int accountId, const std::string& nickname);
    void MainProcess();  // called every 0.1 s; handles at most one answer
    void Stop();

    SendResult SendMailREQ(const std::string& receiver, const std::string& title, const std::string& content);
    DeleteResult DeleteMailREQ(int mailIndex);
    void GetMailContentREQ(int mailIndex);
    /// Requests the letters with an attachment again. The platform doesn't report when the player has collected the prize in a letter, and
    /// only then may the letter be deleted.
    void CheckAttachments() { CheckAttachmentsAfter(-1); }

    const std::map<int, MAIL_DESC_DATA>& GetMailList() const { return m_heads; }
    bool IsBeingDeleted(int mailIndex) const { return m_deletes.Holds(mailIndex); }
    // These functions return an empty record if there is none for the letter.
    MAIL_DESC_DATA GetMailDescWithIndex(int mailIndex) const;
    MAIL_CONTENT_DATA GetMailContentWithIndex(int mailIndex) const;

    /// Replaces a text such as "2,A,B" by the second of the `MAIL_PRIZE_TEMPLATES`, with A and B filled in. Returns false and changes
    /// nothing if the text has another form.
    static bool GetSystemMailContent(std::string& text);
    /// Ignores a separator at the end of the text.
    static std::vector<std::string> SplitString(const std::string& text, const std::string& separator);
    static int GetStringLength(const std::string& text);  // counts bytes beyond ASCII twice

    std::int32_t m_unreadCount = 0;  // doesn't count letters with an attachment
    bool m_hasNewMail = false;       // the lobby's menu clears it

private:
    /// Requests that are sent one at a time, because some answers don't say which request they belong to.
    struct Requests {
        MailCode::Request code;
        MAIL_EVENT refused;
        std::deque<int> indices = {};  // the letters; the first one's request has been sent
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
    std::int32_t m_checkedIndex = INT32_MAX;  // the letter whose attachment is being checked; INT32_MAX: none
    Pv2::Outstanding m_list{kAnswerTimeout};  // the request for the number of letters, and then for each part of the list
    Requests m_reads{MailCode::AskContent, MAIL_EVENT_READ_FAILED};
    Requests m_deletes{MailCode::Delete, MAIL_EVENT_DELETE_FAILED};
    Velkor::TimedBool m_sendTimeout;
};

}

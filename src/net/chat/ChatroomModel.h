#pragma once
#include <atomic>
#include <deque>
#include <memory>
#include <mutex>
#include <set>

#include "net/Command.h"
#include "net/chat/ChatLines.h"
#include "net/chat/ThemeChat.h"
#include "net/records/UserRecords.h"

namespace Pv2 {

class ChatroomModel;
class FriendModel;
class GameClient;
class UserClient;

/// Remembers the texts that were sent in the last seconds, so that none of them is sent again.
class MessageControl {
public:
    void SaveSentMessage(const std::wstring& text);
    bool IsSent(const std::wstring& text) const;

private:
    struct SentChatMessage {
        std::uint64_t expiry;
        std::wstring text;
    };
    void MaintainSentMessage();

    mutable std::mutex m_mutex;
    std::deque<SentChatMessage> m_sent;
};

/// The guild channels that a chatroom has subscribed to.
class GuildEntity {
public:
    explicit GuildEntity(ChatroomModel& model) : m_model(model) {}

    void Publish(const ChannelId& channel, const ThemeChat& line);
    void Subscribe(const ChannelId& channel);
    void Unsubscribe(const ChannelId& channel);
    void OnNotifyTopic(const ChannelId& channel, const ThemeChat& line);

private:
    ChatroomModel& m_model;
    std::mutex m_mutex;
    std::set<ChannelId> m_channels;
};

/// Chat that is sent through the game: in its room, as whispers and in guild channels. Its game client owns it. The app only receives chat:
/// nothing calls the functions that send lines or subscribe to channels.
class ChatroomModel {
public:
    ChatroomModel(UserClient* userClient, GameClient* gameClient) : m_userClient(userClient), m_gameClient(gameClient) {}
    virtual ~ChatroomModel() = default;

    void EnableChatroom();
    void DisableChatroom();  // forgets the subscriptions
    void SetFriendModel(std::shared_ptr<FriendModel> friends);

    void SendChatMessage(Color color, std::uint8_t kind, const std::wstring& text);
    void SendWhisperMessage(std::uint8_t kind, const std::wstring& text, const std::wstring& target);
    void PublishChannel(const ChannelId& channel, Color color, std::uint8_t kind, const std::wstring& text);
    void SubscribeChannel(const ChannelId& channel);
    void UnsubscribeChannel(const ChannelId& channel);

    bool GetIfHasMessage(ThemeChat& line, ChannelId& channel);  // takes the oldest line; false if there is none
    void ClearChatMessage() { m_lines.Clear(); }
    bool IsFriend(const std::wstring& name) const;
    bool IsRejector(const std::wstring& name) const;
    virtual std::wstring GetNickname() const;

    /// Handles a command from the game. Called on the user client's worker thread.
    void OnCommand(const Command& command);
    void OnReceiveChannelMessage(const ChannelId& channel, const ThemeChat& line) { AddLine(channel, line); }

protected:
    friend class GuildEntity;

    // Functions that use the user client and the game client. Tests override them.
    virtual UserStatus Status() const;
    virtual std::uint32_t ThemeId() const;
    virtual void SendToGame(const Command& command);

private:
    struct ChannelThemeChat {
        ChannelId channel;
        ThemeChat line;
    };
    enum SystemMessage { TooFast, TooLong, Repeated, ServiceClosed };

    bool VerifyMessage(const std::wstring& text);
    void SendLine(std::uint8_t command, const ThemeChat& line);
    void OnReceiveChatMessage(const ThemeChat& line);
    void OnTooFast(const ChatTooFast& data);
    void AddSystemMessage(SystemMessage message);
    void AddSystemLine(const std::wstring& text);
    void AddLine(const ChannelId& channel, const ThemeChat& line);
    std::shared_ptr<GuildEntity> Guild() const;
    std::shared_ptr<FriendModel> Friends() const;

    UserClient* m_userClient;
    GameClient* m_gameClient;
    ChatLines<ChannelThemeChat> m_lines;
    std::atomic<bool> m_enabled{false};
    mutable std::mutex m_mutex;  // guards the next two members
    std::shared_ptr<GuildEntity> m_guild;
    std::shared_ptr<FriendModel> m_friends;
    std::atomic<std::uint64_t> m_tooFastExpiry{0};
    MessageControl m_sent;
};

}

#pragma once
#include <atomic>
#include <deque>
#include <mutex>

#include "net/IChatClient.h"
#include "net/PlatformEnums.h"
#include "net/chat/ChatLines.h"
#include "net/chat/MasterDataInfo.h"
#include "net/chat/ThemeChat.h"

namespace Pv2 {

class Command;
class GameClient;
class UserClient;

/// Chat of one game room over the platform's message service. Its game client owns it.
class ChatClient : public IChatClient {
public:
    ChatClient(UserClient* userClient, GameClient* gameClient) : m_userClient(userClient), m_gameClient(gameClient) {}

    void EnableChatroom() override { m_enabled = true; }
    void DisableChatroom() override { m_enabled = false; }
    void ClearChatMessage() override { m_lines.Clear(); }
    void SendChatMessage(Color color, std::uint8_t kind, const std::wstring& text) override;
    void SendChatWhisper(std::uint8_t kind, const std::wstring& text, const std::wstring& targetName) override;
    void GetChatMessage(ThemeChat& line) override;
    std::uint32_t GetChatSize() const override { return static_cast<std::uint32_t>(m_lines.Size()); }
    void AddChatMessage(const ThemeChat& line) override;  // drops the line unless the chat is enabled

    /// Handles a command of the message service or the admin service.
    void OnServiceCommand(ServiceType type, const Command& command);

protected:
    // Functions that use the user client and the game client. Tests override them.
    virtual bool IsServiceEnabled() const;
    virtual std::wstring Nickname() const;
    virtual std::uint32_t ThemeId() const;
    virtual void Send(const Command& command);

private:
    struct ThemeChatInfo {
        std::wstring text;
        std::uint64_t sentAt;
    };

    bool MaySend();
    bool IsRepeated(const std::wstring& text);
    void SendLine(std::uint8_t command, const ThemeChat& line);

    void OnMessageCommand(const Command& command);
    void OnAdminCommand(const Command& command);
    void OnMuted(std::uint32_t seconds, const char* trace, const std::wstring& text);
    void OnUnmuted();
    void OnForbidden(const ChatForbidData& data);

    UserClient* m_userClient;
    GameClient* m_gameClient;
    MasterDataInfo m_master;
    std::atomic<bool> m_enabled{false};
    ChatLines<ThemeChat> m_lines;
    std::mutex m_sentMutex;
    std::deque<ThemeChatInfo> m_sent;
};

}

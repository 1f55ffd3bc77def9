#pragma once
#include <cstdint>
#include <string>

namespace Pv2 {

struct ThemeChat;

/// The chat and the whispers of one game room. Received lines wait here until `GetChatMessage` takes them. The app doesn't use this class:
/// scripts have `ChatroomModel`.
class IChatClient {
public:
    virtual ~IChatClient() = default;

    virtual void EnableChatroom() = 0;
    virtual void DisableChatroom() = 0;
    virtual void ClearChatMessage() = 0;
    virtual void SendChatMessage(std::uint32_t color, std::uint8_t kind, const std::wstring& text) = 0;
    virtual void SendChatWhisper(std::uint8_t kind, const std::wstring& text, const std::wstring& targetName) = 0;
    /// Takes the oldest line. Does nothing if there is none or the chat is disabled.
    virtual void GetChatMessage(ThemeChat& line) = 0;
    virtual std::uint32_t GetChatSize() const = 0;
    virtual void AddChatMessage(const ThemeChat& line) = 0;
};

}

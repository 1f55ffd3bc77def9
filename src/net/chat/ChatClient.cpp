/*
 * Carries chat between the player and the platform's services. Outgoing text passes MaySend and
 * the length limits, room lines also IsRepeated, and then goes to the message service through
 * m_userClient. Incoming commands enter at OnServiceCommand, whose handlers queue lines in m_lines
 * for GetChatMessage and keep the mute state in m_master. That state links both directions: a mute
 * that a service imposes makes MaySend refuse.
 */
#include "net/chat/ChatClient.h"

#include <algorithm>

#include "core/time/DateTime.h"
#include "core/time/TickClock.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"
#include "net/Command.h"
#include "net/client/GameClientImpl.h"
#include "net/client/UserClientImpl.h"

namespace Pv2 {
namespace {

constexpr std::uint8_t kSendRoomLine = 6, kSendWhisper = 7;
// Counted in wchar_t: a text of 254 may be sent, and one of 255 is dropped without a notice.
constexpr std::size_t kLongestText = 254, kLongestName = 15;
constexpr std::size_t kRemembered = 3;
constexpr std::uint64_t kRepeatTime = 30000;  // milliseconds
constexpr std::uint64_t kLoudTime = 60000;    // milliseconds

// Builds a line for this player alone; it isn't sent to a service. 0xFFFFFFFF stands where sent
// lines have their theme id.
ThemeChat SystemLine(std::wstring text) { return {L"系統訊息", 0xFF00FFFF, 0, ChatType::System, std::move(text), 0xFFFFFFFF}; }

// Gives the date for the text of a mute. The mute itself is timed by TickClock in OnMuted.
Velkor::DateTime After(std::uint32_t seconds) { return Velkor::DateTime::Now() + std::chrono::seconds(seconds); }

}

bool ChatClient::IsServiceEnabled() const { return m_userClient->IsServiceEnabled(ServiceType::Message); }
std::wstring ChatClient::Nickname() const { return m_userClient->GetNickname(); }
std::uint32_t ChatClient::ThemeId() const { return m_gameClient->GetThemeId(); }
void ChatClient::Send(const Command& command) { m_userClient->SendCommandToService(ServiceType::Message, command); }

void ChatClient::SendChatMessage(Color color, std::uint8_t kind, const std::wstring& text) {
    if (!MaySend() || text.size() > kLongestText) return;
    // Must stay the last check, because IsRepeated also remembers the text: a line refused for a
    // mute or its length must not count as sent.
    if (IsRepeated(text)) return m_lines.Add(SystemLine(L"請勿重覆發言。"));
    SendLine(kSendRoomLine, {Nickname(), color, kind, ChatType::Room, text, ThemeId()});
}

void ChatClient::SendChatWhisper(std::uint8_t kind, const std::wstring& text, const std::wstring& targetName) {
    if (!MaySend() || text.size() > kLongestText || targetName.size() > kLongestName) return;
    // The first field holds the target's name, whereas a room line has the player's own.
    SendLine(kSendWhisper, {targetName, 0xFF5B5BFD, kind, ChatType::Whisper, text, ThemeId()});
}

bool ChatClient::MaySend() {
    if (!IsServiceEnabled()) {
        m_lines.Add(SystemLine(L"目前訊息伺服器未開啟，請稍後嘗試。"));
        return false;
    }
    if (!m_master.IsMute()) return true;
    AddChatMessage(m_master.GetMuteMessage());
    return false;
}

// Compares with the last three accepted texts. "A" at 0 ms blocks another "A" up to 29999 ms, and
// a refused attempt doesn't extend this. Once "B", "C" and "D" have followed, "A" is forgotten and
// passes at once. One lock covers search and insertion, so two threads can't both pass with the
// same new text.
bool ChatClient::IsRepeated(const std::wstring& text) {
    const std::uint64_t now = Velkor::TickClock::Now();
    std::lock_guard lock(m_sentMutex);
    for (const ThemeChatInfo& sent : m_sent)
        if (sent.text == text && now - sent.sentAt < kRepeatTime) return true;
    m_sent.push_back({text, now});
    if (m_sent.size() > kRemembered) m_sent.pop_front();
    return false;
}

void ChatClient::SendLine(std::uint8_t command, const ThemeChat& line) try {
    Send(Command(command, line));
} catch (const Velkor::Exception&) {
    // The player's text can't be encoded for the wire. It is dropped, and the trace has the reason.
}

void ChatClient::GetChatMessage(ThemeChat& line) {
    // While m_enabled is false, `line` keeps its value and the queue isn't touched.
    if (m_enabled) m_lines.TryPopFront(line);
}

void ChatClient::AddChatMessage(const ThemeChat& line) {
    if (m_enabled) m_lines.Add(line);
}

void ChatClient::OnServiceCommand(ServiceType type, const Command& command) {
    const Command own = command;  // a copy, since a command remembers how far it has been read
    if (type == ServiceType::Message) return OnMessageCommand(own);
    if (type == ServiceType::Admin) return OnAdminCommand(own);
    Velkor::Trace::Report("WARNING", "OnServiceCommand", "Invalid service type")
        .Info("  serviceType: %u, commandType: %u", type, command.Type());
}

void ChatClient::OnMessageCommand(const Command& command) {
    switch (command.Type()) {
        case 0:
            return OnUnmuted();
        case 1: {
            const auto seconds = command.ReadContent<std::uint32_t>();
            const Velkor::DateTime end = After(seconds);
            return OnMuted(seconds, "You was been muted for %d secs.",
                           Velkor::Swprintf(L"您已經被禁言，解除時間為 %04d/%02d/%02d %02d:%02d:%02d", end.Year(), end.Month(), end.Day(),
                                            end.Hour(), end.Minute(), end.Second()));
        }
        case 64:
            return Velkor::Trace::WriteWarning("[Warning] chat client get ICallCall command.");
        case 129:
        case 130: {
            const auto line = command.ReadContent<ThemeChat>();
            // Command and content must agree: 129 goes with Room and 130 with Whisper. Otherwise
            // the line is only traced.
            if (line.type == (command.Type() == 129 ? ChatType::Room : ChatType::Whisper)) return AddChatMessage(line);
            return Velkor::Trace::WriteInfo("Error type: %d", line.type);
        }
        case 131: {
            command.ReadContent<std::uint32_t>();  // skips the theme id, which the user client has used to find this chat
            // Milliseconds here, unlike in command 1: 2500 gives 2 seconds, and anything below
            // 1000 gives 0, which OnMuted ignores.
            const auto seconds = command.ReadContent<std::uint32_t>() / 1000;
            return OnMuted(seconds, "You was been muted for %d secs.( quick send message )",
                           Velkor::Swprintf(L"因為您快速發言而被禁言，解除時間為 %s", After(seconds).ToString()));
        }
        case 132:
            return OnForbidden(command.ReadContent<ChatForbidData>());
    }
    Velkor::Trace::Report("WARNING", "OnMessageCommand", "Unknown command")
        .Info("  commandType: %u, contentLength: %u", command.Type(), command.ContentLength());
}

// The numbers differ from those in OnMessageCommand: 0 mutes here, but lifts a mute there.
void ChatClient::OnAdminCommand(const Command& command) {
    switch (command.Type()) {
        case 0: {
            const auto administrator = command.ReadContent<std::wstring>();
            Velkor::Trace::WriteInfo("[INFO] User was muted by GM (%s)", administrator);
            return m_master.SetMuteBy(administrator);
        }
        case 1:
            return OnUnmuted();
        case 68:
            m_master.SetLoud(Velkor::TickClock::Now() + kLoudTime);
            return Velkor::Trace::WriteInfo("請降低發話頻率");
        case 73:
            return Velkor::Trace::WriteWarning("[WARNING] Whisper reject by admin (REASON=%d)", command.ReadContent<std::uint8_t>());
        case 65:
        case 66:
        case 67:
        case 69:
        case 70:
        case 71:
        case 72:
        case 74:
            return Velkor::Trace::WriteWarning("[Warning] chat client get ICallCall command.");
    }
    Velkor::Trace::Report("WARNING", "OnAdminCommand", "Unknown command")
        .Info("  commandType: %u, contentLength: %u", command.Type(), command.ContentLength());
}

void ChatClient::OnMuted(std::uint32_t seconds, const char* trace, const std::wstring& text) {
    if (seconds == 0) return;
    Velkor::Trace::WriteInfo(trace, seconds);
    // Widened before the multiplication, which would overflow 32 bits from 4294968 seconds on.
    m_master.SetMute(Velkor::TickClock::Now() + std::uint64_t{seconds} * 1000);
    // Stored as well as shown, since MaySend repeats this line at each attempt during the mute.
    m_master.SetMuteMessage(SystemLine(text));
    AddChatMessage(m_master.GetMuteMessage());
}

void ChatClient::OnUnmuted() {
    Velkor::Trace::WriteInfo("[INFO] User is unmuted");
    m_master.ResetMute();
    AddChatMessage(SystemLine(L"禁言期限已到，解除禁言。"));
}

void ChatClient::OnForbidden(const ChatForbidData& data) {
    // Indexed by data.type. The null entries 0 and 4, and numbers above 6, lead to a trace instead
    // of a line.
    static constexpr const wchar_t* kReasons[] = {
        nullptr, L"使用者 %s 不在線上",       L"與使用者%s不在同廳館，無法傳送訊息。", L"與使用者%s在同一桌內，無法傳送訊息。",
        nullptr, L"你的發言中有不雅的字句。", L"使用者%s在牌局中，無法傳送訊息。",
    };
    const wchar_t* reason = data.type < std::size(kReasons) ? kReasons[data.type] : nullptr;
    if (!reason) {
        Velkor::Trace::Report("WARNING", "OnForbidden", "Unknown chat forbid data type").Info("type: %d", data.type);
        return;
    }
    // Text 5 has no place for a name, so it isn't formatted. Another text without %s would need
    // the same exception.
    AddChatMessage(SystemLine(data.type == 5 ? reason : Velkor::Swprintf(reason, data.name)));
}

}

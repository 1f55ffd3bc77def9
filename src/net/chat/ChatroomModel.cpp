/*
 * Checks, sends and receives chat lines that travel inside pass commands of a game. A text to send
 * goes through VerifyMessage, then out by SendToGame, and is then remembered by MessageControl,
 * whose memory is shared by room lines, whispers and channels. Commands from the game enter at
 * OnCommand, which turns them into lines of a bounded queue that GetIfHasMessage empties from the
 * front. Refusals go into the same queue as system lines. The queue takes lines only while the
 * chatroom is enabled, and the guild entity that channels need exists in that same span.
 */
#include "net/chat/ChatroomModel.h"

#include <algorithm>

#include "core/time/TickClock.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"
#include "net/client/FriendModel.h"
#include "net/client/GameClientImpl.h"
#include "net/client/UserClientImpl.h"

namespace Pv2 {
namespace {

// Command codes. 0 and 1 mean the same in both directions. 2 to 4 have one meaning when they are sent (publish, subscribe, unsubscribe),
// and another when they are received (too fast, forbidden, channel line).
constexpr std::uint8_t kRoomLine = 0, kWhisper = 1, kChannelLine = 4;
constexpr std::uint8_t kPublish = 2, kSubscribe = 3, kUnsubscribe = 4;
constexpr std::uint8_t kTooFast = 2, kForbidden = 3;
constexpr std::uint8_t kPassCommand = 10;

// Counted in wchar_t units: a text of 63 is sent, one of 64 is refused by VerifyMessage.
constexpr std::size_t kLongestText = 63;  // characters
// A received line with a longer speaker name is dropped whole, not shortened.
constexpr std::size_t kLongestSpeaker = 75;
constexpr std::size_t kRemembered = 15;
constexpr std::uint64_t kRepeatTime = 5000;  // milliseconds

// Types 4 and 5 concern the text itself, so their messages don't use the name. An unknown type is
// traced and still gives a general text, so the player learns that the line wasn't sent.
std::wstring TranslateForbidReason(const ChatForbidData& data) {
    switch (data.type) {
        case 1:
            return Velkor::Swprintf(L"%s 不在線上。", data.name);
        case 2:
            return Velkor::Swprintf(L"與 %s 不在同廳館，無法傳送訊息。", data.name);
        case 3:
            return Velkor::Swprintf(L"與 %s 在同一桌內，無法傳送訊息。", data.name);
        case 4:
            return L"請勿快速發言。";
        case 5:
            return L"您的發言中有不雅的字句。";
        case 6:
            return Velkor::Swprintf(L"%s 在牌局中，無法傳送訊息。", data.name);
    }
    Velkor::Trace::Report("WARNING", "TranslateForbidReason", "Unknown chat forbid data type").Info("type: %d", data.type);
    return L"您的訊息無法送出。";
}

// The channel is the first content of the command. Publish appends the line after it, and
// OnCommand reads a channel line in the same order.
Command ChannelCommand(std::uint8_t type, const ChannelId& channel) { return Command(type, channel); }

}

// The clock is read under the lock and the same time is added for each entry, so the expiries in
// the deque never decrease from front to back. MaintainSentMessage relies on this order.
void MessageControl::SaveSentMessage(const std::wstring& text) {
    std::lock_guard lock(m_mutex);
    m_sent.push_back({Velkor::TickClock::Now() + kRepeatTime, text});
    while (m_sent.size() > kRemembered) m_sent.pop_front();
    MaintainSentMessage();
}

// The caller must hold m_mutex. Removal stops at the first entry that is still valid, since those
// behind it expire no earlier.
void MessageControl::MaintainSentMessage() {
    while (!m_sent.empty() && m_sent.front().expiry <= Velkor::TickClock::Now()) m_sent.pop_front();
}

bool MessageControl::IsSent(const std::wstring& text) const {
    std::lock_guard lock(m_mutex);
    const std::uint64_t now = Velkor::TickClock::Now();
    // Old entries are removed only when another text is saved, so the expiry has to be compared
    // here too. A text saved at tick 1000 counts as sent up to tick 5999, and may be sent again
    // from 6000.
    return std::any_of(m_sent.begin(), m_sent.end(), [&](const auto& sent) { return sent.text == text && now < sent.expiry; });
}

void GuildEntity::Publish(const ChannelId& channel, const ThemeChat& line) {
    {
        // The lock covers only the lookup. It is released before the command is sent, so m_mutex
        // isn't held during calls into the model and the user client.
        std::lock_guard lock(m_mutex);
        if (!m_channels.contains(channel))
            return Velkor::Trace::WriteWarning("Publish to not subscribed channel #%u.%u", channel.type, channel.id);
    }
    Command command = ChannelCommand(kPublish, channel);
    command.WriteContent(line);
    m_model.SendToGame(command);
}

void GuildEntity::Subscribe(const ChannelId& channel) {
    {
        std::lock_guard lock(m_mutex);
        // The insertion is both test and registration: if two threads subscribe to the same
        // channel, only one gets true and sends the command.
        if (!m_channels.insert(channel).second)
            return Velkor::Trace::WriteWarning("Already subscribe to channel #%u.%u", channel.type, channel.id);
    }
    m_model.SendToGame(ChannelCommand(kSubscribe, channel));
}

void GuildEntity::Unsubscribe(const ChannelId& channel) {
    {
        std::lock_guard lock(m_mutex);
        // The erase returns the number of removed channels, so an unknown channel gives 0 and no
        // command is sent.
        if (!m_channels.erase(channel))
            return Velkor::Trace::WriteWarning("Unsubscribe to not subscribed channel #%u.%u", channel.type, channel.id);
    }
    m_model.SendToGame(ChannelCommand(kUnsubscribe, channel));
}

void GuildEntity::OnNotifyTopic(const ChannelId& channel, const ThemeChat& line) { m_model.OnReceiveChannelMessage(channel, line); }

std::wstring ChatroomModel::GetNickname() const { return m_userClient->GetNickname(); }
UserStatus ChatroomModel::Status() const { return m_userClient->GetUserStatus(); }
std::uint32_t ChatroomModel::ThemeId() const { return m_gameClient->GetThemeId(); }

void ChatroomModel::SendToGame(const Command& command) {
    // The chat command becomes the content of a pass command of type 10.
    // GameClient::OnGamePassCommand unpacks the same nesting for the other direction. After the
    // game has been left, the command is dropped silently.
    if (!m_gameClient->IsLeft()) m_userClient->SendPassCommandToGame(m_gameClient->GetGameIndex(), Command(kPassCommand, command));
}

void ChatroomModel::EnableChatroom() {
    std::lock_guard lock(m_mutex);
    // Enabling twice keeps the existing entity, and with it the subscriptions.
    if (!m_guild) m_guild = std::make_shared<GuildEntity>(*this);
    m_enabled = true;
}

void ChatroomModel::DisableChatroom() {
    std::lock_guard lock(m_mutex);
    // Only the local list is dropped; no unsubscribe commands are sent. A thread that got the
    // entity from Guild() just before can still finish its call with it.
    m_guild.reset();
    m_enabled = false;
}

// Returns a copy of the pointer, so that callers use the entity without holding m_mutex and it
// can't be destroyed under them by DisableChatroom.
std::shared_ptr<GuildEntity> ChatroomModel::Guild() const {
    std::lock_guard lock(m_mutex);
    return m_guild;
}

void ChatroomModel::SetFriendModel(std::shared_ptr<FriendModel> friends) {
    std::lock_guard lock(m_mutex);
    // After the swap the parameter holds the former model. Parameters outlive the local lock, so
    // if this was the last reference, its destructor runs after m_mutex is released.
    m_friends.swap(friends);
}

std::shared_ptr<FriendModel> ChatroomModel::Friends() const {
    std::lock_guard lock(m_mutex);
    return m_friends;
}

bool ChatroomModel::IsFriend(const std::wstring& name) const {
    const auto friends = Friends();
    // Without a friend model nobody is a friend, and in IsRejector nobody is rejected.
    return friends && friends->IsFriend(name);
}

bool ChatroomModel::IsRejector(const std::wstring& name) const {
    const auto friends = Friends();
    return friends && friends->IsRejector(name);
}

void ChatroomModel::SendChatMessage(Color color, std::uint8_t kind, const std::wstring& text) {
    if (VerifyMessage(text)) SendLine(kRoomLine, {GetNickname(), color, kind, ChatType::Room, text, ThemeId()});
}

void ChatroomModel::SendWhisperMessage(std::uint8_t kind, const std::wstring& text, const std::wstring& target) {
    // In a whisper the name field carries the recipient, not the speaker.
    if (VerifyMessage(text)) SendLine(kWhisper, {target, 0xFF5B5BFD, kind, ChatType::Whisper, text, ThemeId()});
}

void ChatroomModel::SendLine(std::uint8_t command, const ThemeChat& line) try {
    SendToGame(Command(command, line));
    // Saved after sending, so a text that couldn't be encoded isn't remembered and a second
    // attempt isn't refused as a repetition.
    m_sent.SaveSentMessage(line.text);
} catch (const Velkor::Exception&) {
    // The player's text can't be encoded for the wire. It is dropped, and the trace has the reason.
}

void ChatroomModel::PublishChannel(const ChannelId& channel, Color color, std::uint8_t kind, const std::wstring& text) try {
    const auto guild = Guild();
    // The guild is tested first, so that without one the text isn't checked and no refusal is
    // produced.
    if (!guild || !VerifyMessage(text)) return;
    guild->Publish(channel, {GetNickname(), color, kind, ChatType::Channel, text, ThemeId()});
    m_sent.SaveSentMessage(text);
} catch (const Velkor::Exception&) {}

void ChatroomModel::SubscribeChannel(const ChannelId& channel) {
    if (const auto guild = Guild()) guild->Subscribe(channel);
}

void ChatroomModel::UnsubscribeChannel(const ChannelId& channel) {
    if (const auto guild = Guild()) guild->Unsubscribe(channel);
}

// Returns true if the text may be sent. The first rule that fails decides, and except for an empty
// text it adds a system line with the reason. The mute comes first, so a muted user is told about
// it even when the text is empty or too long.
bool ChatroomModel::VerifyMessage(const std::wstring& text) {
    const UserStatus status = Status();
    if (status.muted) {
        AddSystemLine(Velkor::Swprintf(L"您目前為被禁言狀態，解除時間為 %s", status.muteEnd.ToString()));
        return false;
    }
    if (text.empty()) return false;
    if (text.size() > kLongestText) return AddSystemMessage(TooLong), false;
    if (Velkor::TickClock::Now() < m_tooFastExpiry) return AddSystemMessage(TooFast), false;
    if (m_sent.IsSent(text)) return AddSystemMessage(Repeated), false;
    return true;
}

// Codes without a case are ignored. Codes 2 to 4 have their received meaning here, so the
// constants for sending must not be used as cases.
void ChatroomModel::OnCommand(const Command& command) {
    switch (command.Type()) {
        case kRoomLine:
        case kWhisper:
            return OnReceiveChatMessage(command.ReadContent<ThemeChat>());
        case kTooFast:
            return OnTooFast(command.ReadContent<ChatTooFast>());
        case kForbidden:
            return AddSystemLine(TranslateForbidReason(command.ReadContent<ChatForbidData>()));
        case kChannelLine:
            if (const auto guild = Guild()) {
                // Two reads from one command: the channel must be taken before the line, in the
                // order in which they were written.
                const auto channel = command.ReadContent<ChannelId>();
                guild->OnNotifyTopic(channel, command.ReadContent<ThemeChat>());
            }
    }
}

void ChatroomModel::OnReceiveChatMessage(const ThemeChat& line) {
    // The user's own lines that come back from the game are dropped here, as are lines of rejected
    // players.
    if (line.name.size() <= kLongestSpeaker && line.name != GetNickname() && !IsRejector(line.name)) AddLine({}, line);
}

void ChatroomModel::OnTooFast(const ChatTooFast& data) {
    // A zero leaves a running wait as it is and shows nothing.
    if (data.value2 == 0) return;
    Velkor::Trace::WriteInfo("You was been muted for %d ms.", data.value2);
    // Atomic, because the worker thread writes it here while VerifyMessage may read it on the
    // thread that sends.
    m_tooFastExpiry = Velkor::TickClock::Now() + std::uint64_t{data.value2} * 1000;
    AddSystemMessage(TooFast);
}

void ChatroomModel::AddSystemMessage(SystemMessage message) {
    // Indexed by SystemMessage, so the order of the texts must follow the order of the
    // enumerators.
    static constexpr const wchar_t* kTexts[] = {L"請勿快速發言。", L"您的發言過長，請減少發言字數。", L"請勿重複發言。",
                                                L"目前訊息伺服器未開啟，請稍後嘗試。"};
    AddSystemLine(kTexts[message]);
}

void ChatroomModel::AddSystemLine(const std::wstring& text) {
    // System lines carry an empty channel and go straight to AddLine, so the checks on speaker
    // names don't apply to them.
    AddLine({}, {L"系統訊息", 0xFF00FFFF, 0, ChatType::System, text, 0xFFFFFFFF});
}

void ChatroomModel::AddLine(const ChannelId& channel, const ThemeChat& line) {
    // While the chatroom is disabled, system lines are dropped like all others.
    if (m_enabled) m_lines.Add({channel, line});
}

bool ChatroomModel::GetIfHasMessage(ThemeChat& line, ChannelId& channel) {
    ChannelThemeChat oldest;
    // With an empty queue the caller's line and channel stay unchanged.
    if (!m_lines.TryPopFront(oldest)) return false;
    line = std::move(oldest.line);
    channel = oldest.channel;
    return true;
}

}

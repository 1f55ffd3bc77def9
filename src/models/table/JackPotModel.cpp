/*
 * Receives the jackpot news of a room and keeps the last record of each kind. ProcessCommand takes
 * at most one queued command per call and dispatches it through kCommands. The handler copies the
 * record into a public member, traces it and then tells the listener. Views get no arguments and
 * read the members, so the copy must come before the call.
 */
#include "models/table/JackPotModel.h"

#include "core/trace/Trace.h"

namespace Pv2 {
namespace {

using Callbacks = JackPotModelCallbacks;
using Velkor::Trace::WriteInfo;

constexpr std::size_t kMostQueued = 20;

// Shared by the handlers of a renewed value, a win elsewhere and a value notice, so that their
// trace lines look the same.
void TraceValue(const JackPotValue& value) {
    WriteInfo("JP編號 = %d", value.jpId);
    WriteInfo("JP彩金值 = %d", value.jpValue);
}

}

// clang-format off
const CommandTable<JackPotModel> JackPotModel::kCommands = {
    {JackPotCode::Settings,     &JackPotModel::OnSettings,     "==============OnRecv_JP_SETTING_ACK=============="},
    {JackPotCode::Values,       &JackPotModel::OnValues,       "==============OnRecv_JP_VALUE=============="},
    {JackPotCode::Won,          &JackPotModel::OnWon,          "==============OnRecv_JP_REWARD=============="},
    {JackPotCode::Message,      &JackPotModel::OnMessage,      "==============OnRecv_JP_MSG=============="},
    {JackPotCode::Renewed,      &JackPotModel::OnRenewed,      "==============OnRecv_RENEW_JP_VALUE=============="},
    {JackPotCode::WonElsewhere, &JackPotModel::OnWonElsewhere, "==============OnRecv_BROATCAST_REWARD=============="},
    {JackPotCode::ValueNotice,  &JackPotModel::OnValueNotice,  "==============OnRecv_BROATCAST_REWARD=============="},
};
// clang-format on

JackPotModel::JackPotModel(IUserClient* userClient, IGameClient* gameClient)
    : m_channel(PassType::JackPot, kMostQueued, userClient ? gameClient : nullptr) {}

void JackPotModel::Init() {
    // Listening comes before the request, or the settings could arrive while the channel doesn't
    // listen yet.
    m_channel.Listen();
    SendJackPotCommand(Command(JackPotCode::AskSettings));
}

void JackPotModel::ProcessCommand() {
    if (Command command; m_channel.TryPop(command)) kCommands.Dispatch(*this, command);
}

void JackPotModel::OnSettings(const std::vector<JackPotSetting>& settings) {
    // The new list replaces the old one as a whole, so references into m_settings that a view has
    // kept may no longer hold.
    m_settings = settings;
    for (std::size_t i = 0; i < settings.size(); ++i) {
        WriteInfo("List[%d]( JP編號 ) = %d", i, settings[i].id);
        WriteInfo("List[%d]( JP名稱 ) = %s", i, settings[i].text);
        WriteInfo("List[%d]( 押注最小值 ) = %d", i, settings[i].value1);
        WriteInfo("List[%d]( 押注最大值 ) = %d", i, settings[i].value2);
        WriteInfo("List[%d]( 使用幣別 ) = %d", i, settings[i].value3);
    }
    m_listener.Tell(&Callbacks::OnRecvJPSetting);
}

void JackPotModel::OnValues(const std::vector<JackPotValue>& values) {
    m_values = values;
    for (std::size_t i = 0; i < values.size(); ++i) {
        WriteInfo("List[%d]( JP編號 )= %d", i, values[i].jpId);
        WriteInfo("List[%d]( JP彩金值 )= %d", i, values[i].jpValue);
    }
    // An empty list still clears m_values, but the listener isn't told of it.
    if (!values.empty()) m_listener.Tell(&Callbacks::OnRecvJPValue);
}

void JackPotModel::OnWon(const JackPotReward& reward) {
    m_reward = reward;
    WriteInfo("%s(%d) 拿到JP_%d大獎 %d", reward.nickname, reward.playerNo, reward.jpId, reward.jpValue);
    m_listener.Tell(&Callbacks::OnRecvJPReward);
}

void JackPotModel::OnMessage(const JackPotMsg& message) {
    m_message = message;
    WriteInfo("JP編號 = %d", message.jpId);
    WriteInfo("訊息內容 = %s", message.text);
    m_listener.Tell(&Callbacks::OnRecvJPMsg);
}

void JackPotModel::OnRenewed(const JackPotValue& value) {
    // m_values keeps its older entry for this jackpot; the renewed value is only in
    // m_renewedValue.
    m_renewedValue = value;
    TraceValue(value);
    m_listener.Tell(&Callbacks::OnRecvJPRenew);
}

void JackPotModel::OnWonElsewhere(const JackPotReward& reward) {
    // Kept apart from m_reward, so that a win elsewhere doesn't replace the one that OnWon has
    // stored.
    m_broadcastReward = reward;
    // A value record is built from the reward's id and amount, just to reuse TraceValue.
    TraceValue({reward.jpId, reward.jpValue});
    WriteInfo("玩家編號 = %d", reward.playerNo);
    WriteInfo("玩家暱稱 = %s", reward.nickname);
    m_listener.Tell(&Callbacks::OnRecvJPBroadcast);
}

void JackPotModel::OnValueNotice(const JackPotValue& value) {
    m_broadcastValue = value;
    TraceValue(value);
    m_listener.Tell(&Callbacks::OnRecvJPValueBroadcast);
}

}

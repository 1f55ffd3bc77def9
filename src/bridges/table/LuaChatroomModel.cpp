#include "bridges/table/LuaChatroomModel.h"

#include "app/gateway/UserApplication.h"
#include "net/IGameClient.h"
#include "net/chat/ChatroomModel.h"

namespace PvMobile {

using engine::ScriptValue;

void LuaChatroomModel::RegisterLua() {
    OpenLuaNode<LuaChatroomModel>("LuaChatroomModel")
        .Has({
            {"InitModel", &LuaChatroomModel::InitModel},
            {"GetIfHasMessage", &LuaChatroomModel::GetIfHasMessage},
            {"Destrory", &LuaChatroomModel::Destrory},
        });
}

void LuaChatroomModel::InitModel(int gameClientId) {
    const auto game = UserApplication::sharedUserApplication()->GetGameClient(gameClientId);
    if (!game) return;
    m_model = game->RequireChatroomModel();
    m_model->EnableChatroom();
    m_holds.emplace_back(this);
}

ScriptValue LuaChatroomModel::GetIfHasMessage() {
    Pv2::ThemeChat line;
    Pv2::ChannelId channel;
    if (!m_model || !m_model->GetIfHasMessage(line, channel)) return ScriptValue::NewTable({{"type", -1}});
    return ScriptValue::NewTable({{"type", line.type}, {"message", Velkor::NarrowString(line.text)}});
}

void LuaChatroomModel::Destrory() {
    if (m_holds.empty()) return;
    const engine::Strong<LuaChatroomModel> last = std::move(m_holds.back());
    m_holds.pop_back();
    m_model->DisableChatroom();
}

}

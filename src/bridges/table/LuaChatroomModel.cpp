/*
 * Lets a script poll the chat of one game. `InitModel` switches the chat on, `GetIfHasMessage` is
 * then called repeatedly, and `Destrory` switches it off. The model is looked up through the weak
 * game reference at each call, so a game that has gone simply has no messages.
 */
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

void LuaChatroomModel::InitModel(GameClientId gameClientId) {
    const auto game = UserApplication::sharedUserApplication()->GetGameClient(gameClientId);
    if (!game) return;
    m_game = game;
    // `Model` finds the client here because `game` still holds it.
    Model()->EnableChatroom();
    m_holds.push_back(engine::ToScript(engine::Strong<LuaChatroomModel>(this)));
}

std::shared_ptr<Pv2::ChatroomModel> LuaChatroomModel::Model() const {
    const auto game = m_game.lock();
    return game ? game->RequireChatroomModel() : nullptr;
}

ScriptValue LuaChatroomModel::GetIfHasMessage() {
    Pv2::ThemeChat line;
    Pv2::ChannelId channel;
    const auto model = Model();
    // Type -1 tells the script that there is no message; such a table has no `message` field.
    if (!model || !model->GetIfHasMessage(line, channel)) return ScriptValue::NewTable({{"type", -1}});
    return ScriptValue::NewTable({{"type", line.type}, {"message", Velkor::NarrowString(line.text)}});
}

void LuaChatroomModel::Destrory() {
    // Keeps switching on and off in balance: after two successful calls of `InitModel`, a third
    // `Destrory` does nothing.
    if (m_holds.empty()) return;
    m_holds.pop_back();
    if (const auto model = Model()) model->DisableChatroom();
}

}

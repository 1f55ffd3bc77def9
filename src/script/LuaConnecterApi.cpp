#include "app/packages/LuaLoader.h"
#include "core/text/Unicode.h"
#include "core/time/DateTime.h"
#include "core/trace/Trace.h"
#include "engine/script/Binding.h"
#include "engine/tree/Node.h"
#include "net/records/JsonValue.h"
#include "script/LuaConnecter.h"

// Makes LuaConnecter available to scripts, and a few other classes that they use.
namespace PvMobile {
namespace {

using engine::Node;
using engine::ScriptValue;

// Scripts know two kinds of nodes: those of the script module `engine`, and those of the class `PvMobile.Node`. In names such as
// "AddLuaChildToParent", "Lua" stands for the first kind.
enum class Kind { Program, Lua };

Node* Take(Kind kind, int index, const ScriptValue& value) {
    return kind == Kind::Lua ? LuaConnecter::ConvertNode({index, value}) : value.To<Node>();
}

template <Kind parentKind, Kind childKind>
void AddNode(const ScriptValue& parent, const ScriptValue& child, const ScriptValue& zOrder) {
    const auto mark = [](Kind kind) { return kind == Kind::Lua ? "Lua" : ""; };
    if (!parent || !child) return Velkor::Trace::WriteInfo("Add%sChildTo%sParent Error!!", mark(childKind), mark(parentKind));
    Node* const above = Take(parentKind, 1, parent);
    Node* const node = Take(childKind, 2, child);
    if (!above || !node) return;
    if (zOrder)
        above->AddChild(node, zOrder.ToInt());
    else
        above->AddChild(node);
}

// addChildParam1 to 4 have the parameters (target, node), (…, z-order), (…, z-order, tag) and (…, z-order, name). Without a z-order or
// name, the node keeps its own.
template <Kind kind, int count>
void AddParam(LuaConnecter& connecter, const std::string& target, const ScriptValue& value, const ScriptValue& zOrder,
              const ScriptValue& nameOrTag) {
    Node* const node = Take(kind, 2, value);
    const int place = count > 1 ? zOrder.ToInt() : node ? node->LocalZ() : 0;
    if constexpr (count == 3)
        connecter.AddChildToTarget(target, node, place, nameOrTag.ToInt());
    else
        connecter.AddChildToTarget(target, node, place, count == 4 ? engine::FromScript<std::string>(nameOrTag) : node ? node->Name() : "");
}

}

void LuaConnecter::RegisterLua() {
    using engine::ScriptNamespace;
    using engine::Static;

    ScriptNamespace("std").Class<std::wstring>("wstring").Has(
        {{"__tostring", [](std::wstring& text) { return Velkor::NarrowString(text); }}});
    ScriptNamespace("Velkor").Class<Velkor::DateTime>("DateTime").Has({Static("Now", &Velkor::DateTime::Now)});
    ScriptNamespace("Pv2").Class<Pv2::JsonValue>("JsonValue");

    const ScriptNamespace own("PvMobile");
    own.Class<Node>("Node");
    own.Class<LuaConnecter>("LuaConnecter")
        .Has({
            Static("GetInstance", &LuaConnecter::GetInstance),
            {"addLuaChildParam1", &AddParam<Kind::Lua, 1>},
            {"addLuaChildParam2", &AddParam<Kind::Lua, 2>},
            {"addLuaChildParam3", &AddParam<Kind::Lua, 3>},
            {"addLuaChildParam4", &AddParam<Kind::Lua, 4>},
            {"addChildParam1", &AddParam<Kind::Program, 1>},
            {"addChildParam2", &AddParam<Kind::Program, 2>},
            {"addChildParam3", &AddParam<Kind::Program, 3>},
            {"addChildParam4", &AddParam<Kind::Program, 4>},
            {"AddChildToLuaParent", &AddNode<Kind::Lua, Kind::Program>},
            {"AddLuaChildToParent", &AddNode<Kind::Program, Kind::Lua>},
            {"AddLuaChildToLuaParent", &AddNode<Kind::Lua, Kind::Lua>},
            {"AddChildToParent", &AddNode<Kind::Program, Kind::Program>},
            {"GetParentNode", &LuaConnecter::GetParentNode},
            {"OnLuaEvent", &LuaConnecter::OnLuaEvent},
            {"OnLuaFunction", &LuaConnecter::OnLuaFunction},
            {"OnLuaReturner", &LuaConnecter::OnLuaReturner},
        });
    own.Class<LuaLoader>("LuaLoader")
        .Has({
            engine::Constructor<LuaLoader>(),
            Static("GetCheckFolderPath", &LuaLoader::GetSimpleCheckFolderPath),
            Static("GetSaveFolderPath", &LuaLoader::GetSimpleSaveFolderPath),
        });
}

}

#include "script/facades/LuaResourceManager.h"

#include "app/packages/ResourceManager.h"
#include "app/settings/AppConstants.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;
using Text = const std::string&;

ResourceManager& Resources() { return *ResourceManager::Instance(); }

// A module that is started again or reset drops its callback, and the script's function with it.
void StartDownload(LuaResourceManager& self, const ScriptValue& onDone, Text module) {
    Resources().StartSequenceDownload({&self, [onDone](Text result) { onDone.TryCall(result); }}, module);
}

}

void LuaResourceManager::RegisterLua() {
    OpenLuaController<LuaResourceManager>("LuaResourceManager")
        .Has({
            {"GetAverageProcessTime", [] { return Resources().GetAverageProcessTime(); }},
            {"ResetAll", [] { Resources().ResetAll(); }},
            {"IsAllComplete", [] { return Resources().IsAllComplete(); }},
            {"IsNowLoading", [] { return Resources().IsNowLoading(); }},
            {"StartDownload", &StartDownload},
            {"WhyFailed", [](Text otherwise) { return Resources().WhyFailed(otherwise); }},
            {"AddLoadingFile", [](Text file, Text module) { Resources().AddLoadingFile(file, module); }},
            {"GetProcessTime", [](Text module) { return Resources().GetProcessTime(module); }},
            {"Reset", [](Text module) { Resources().Reset(module); }},
            {"IsComplete", [](Text module) { return Resources().IsComplete(module); }},
            {"IsLoading", [](Text module) { return Resources().IsLoading(module); }},
            {"GetLoadingType", [] { return LUA_DYNAMIC_LOADING; }},
        });
}

}

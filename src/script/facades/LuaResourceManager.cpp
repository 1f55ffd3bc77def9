/*
 * Gives scripts control of module downloads through the one ResourceManager. A script starts a
 * download with a function to call at the end, and can meanwhile ask for the state of one module
 * or of all. Functions that take a module name act on that module, while ResetAll and
 * IsAllComplete take none.
 */
#include "script/facades/LuaResourceManager.h"

#include "app/packages/ResourceManager.h"
#include "app/settings/AppConstants.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;

ResourceManager& Resources() { return *ResourceManager::Instance(); }

// `onDone` isn't called if the module is started again or reset before the download ends.
void StartDownload(LuaResourceManager& self, const ScriptValue& onDone, GivenText module) {
    // The script passes its function first and the module second, the same order as here. The copy
    // of onDone keeps the function available until the download ends, when it gets the result
    // text.
    Resources().StartSequenceDownload({&self, [onDone](const std::string& result) { onDone.TryCall(result); }}, module);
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
            {"WhyFailed", [](GivenText otherwise) { return Resources().WhyFailed(otherwise); }},
            {"AddLoadingFile", [](GivenText file, GivenText module) { Resources().AddLoadingFile(file, module); }},
            {"GetProcessTime", [](GivenText module) { return Resources().GetProcessTime(module); }},
            {"Reset", [](GivenText module) { Resources().Reset(module); }},
            {"IsComplete", [](GivenText module) { return Resources().IsComplete(module); }},
            {"IsLoading", [](GivenText module) { return Resources().IsLoading(module); }},
            {"GetLoadingType", [] { return LUA_DYNAMIC_LOADING; }},
        });
}

}

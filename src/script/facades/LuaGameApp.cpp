/*
 * Registers the app functions that scripts can call under the name LuaGameApp. Some entries return
 * a constant, and the others forward to the app's own classes, whose instances are fetched when a
 * script calls and not at registration.
 */
#include "script/facades/LuaGameApp.h"

#include "app/device/AppCross.h"
#include "app/packages/LuaLoader.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/social/AppsEventCross.h"

namespace PvMobile {
namespace {

constexpr int kSystemType = 1;  // Android

}

void LuaGameApp::RegisterLua() {
    // Scripts give SendEvent a name only, so the second argument is empty text.
    OpenLuaController<LuaGameApp>("LuaGameApp")
        .Has({
            {"GetSystemType", [] { return kSystemType; }},
            {"GetSimpleSaveFolderPath", &LuaLoader::GetSimpleSaveFolderPath},
            {"GetConfigData", [](GivenText key, bool test) { return ConfigReader::Instance()->GetConfigData(key, test); }},
            {"GetBundleId", [] { return std::string(ConfigCross::BUNDLE_IDENTIFIER); }},
            {"SendEvent", [](GivenText name) { AppsEventCross::SendEvent(name, ""); }},
            {"OpenStore", [](GivenText product) { AppCross::Instance()->OpenStore(product); }},
        });
}

}

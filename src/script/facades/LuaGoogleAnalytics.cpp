#include "script/facades/LuaGoogleAnalytics.h"

#include "app/social/GoogleAnalyticsCross.h"

namespace PvMobile {
namespace {

using Text = const std::string&;

GoogleAnalyticsCross& Analytics() { return *GoogleAnalyticsCross::Instance(); }

void SendEvent(Text category, Text action, Text label, std::optional<int> value) {
    Analytics().SendEvent(category, action, label, value.value_or(0));
}

}

void LuaGoogleAnalytics::RegisterLua() {
    OpenLuaController<LuaGoogleAnalytics>("LuaGoogleAnalytics")
        .Has({
            {"SetScreenName", [](Text name) { Analytics().SetScreenName(name); }},
            {"SetProperty", [](Text key, Text value) { Analytics().SetProperty(key, value); }},
            {"SetUserId", [](Text id) { Analytics().SetUserId(id); }},
            {"SetDimension", [](Text text) { Analytics().SetDimension(text); }},
            {"SendSession", [](Text text) { Analytics().SendSession(text); }},
            {"SendEvent", &SendEvent},
        });
}

}

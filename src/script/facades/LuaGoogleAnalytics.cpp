/*
 * Registers the analytics functions for scripts, which forward their arguments to the one
 * GoogleAnalyticsCross instance. Analytics() fetches that instance anew for each call, so nothing
 * is kept here.
 */
#include "script/facades/LuaGoogleAnalytics.h"

#include "app/social/GoogleAnalyticsCross.h"

namespace PvMobile {
namespace {

GoogleAnalyticsCross& Analytics() { return *GoogleAnalyticsCross::Instance(); }

void SendEvent(GivenText category, GivenText action, GivenText label, std::optional<int> value) {
    // The value is optional for scripts: a call with only category, action and label passes 0.
    Analytics().SendEvent(category, action, label, value.value_or(0));
}

}

void LuaGoogleAnalytics::RegisterLua() {
    OpenLuaController<LuaGoogleAnalytics>("LuaGoogleAnalytics")
        .Has({
            {"SetScreenName", [](GivenText name) { Analytics().SetScreenName(name); }},
            {"SetProperty", [](GivenText key, GivenText value) { Analytics().SetProperty(key, value); }},
            {"SetUserId", [](GivenText id) { Analytics().SetUserId(id); }},
            {"SetDimension", [](GivenText text) { Analytics().SetDimension(text); }},
            {"SendSession", [](GivenText text) { Analytics().SendSession(text); }},
            {"SendEvent", &SendEvent},
        });
}

}

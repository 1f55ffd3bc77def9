/*
 * Builds addresses that sign a player in and then lead on to another page, and asks for the login
 * codes they need. `MemberPageAddress` picks the members' site by deployment and hands the encoded
 * target to `SignInAddress`, which puts it into the query next to the code. The code is part of
 * the address, so the sign-in site is checked before the two are joined.
 */
#include "lobby/pages/MemberSite.h"

#include "app/Deployment.h"
#include "app/gateway/UserApplication.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "core/text/PercentEncode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/system/Http.h"
#include "engine/tree/Scene.h"
#include "ui/layers/MsgBoxMgr.h"

namespace PvMobile {

std::string MemberPageAddress(const std::string& siteKey, const std::string& loginCode, const std::string& page) {
    const std::string_view domain = CONFIG_DOMAIN;
    const std::string site = domain == "InternalTest"   ? SORVANTA_MEMBER_INTERNAL_SITE
                             : domain == "ExternalTest" ? SORVANTA_MEMBER_TEST_SITE
                                                        : SORVANTA_MEMBER_SITE;
    // An empty `page` stays empty, so `re` gets no target instead of the bare site.
    return SignInAddress(siteKey, loginCode, page.empty() ? page : Velkor::PercentEncode(site + page));
}

std::string SignInAddress(const std::string& siteKey, const std::string& loginCode, const std::string& encodedTarget) {
    const std::string site = ConfigReader::Instance()->GetConfigData(siteKey);
    if (!MayCarryLoginCode(site, siteKey)) return {};
    // Nothing separates the site from `common/`, so the configured value has to end with a slash.
    return Velkor::Sprintf("%scommon/al.aspx?lc=%s&re=%s", site, loginCode, encodedTarget);
}

LoginCode AskForThisPage(LoginCode::Use open) {
    const auto shown = [] { return UserApplication::sharedUserApplication()->m_lobbyLayerType; };
    // `page` is read now, when the request starts, so that the answer can be compared with it.
    const auto use = [=, page = shown()](const std::string& code) {
        // The message box may ask whether to leave, for example after the back key. A web page would cover it.
        const bool isAsked = MsgBoxMgr::GetInstance()->IsShowMsgBox();
        if (shown() == page && !isAsked) open(code);
    };
    return LoginCode::Ask({engine::Loop::RunningScene(), use});  // the request ends with the scene, such as when a game with a stage starts
}

bool MayCarryLoginCode(const std::string& address, const std::string& key) {
    if (address.starts_with("https://") || engine::IsThisMachine(address)) return true;
    Velkor::Trace::WriteWarning("MayCarryLoginCode : %s is no https address", key);
    return false;
}

}

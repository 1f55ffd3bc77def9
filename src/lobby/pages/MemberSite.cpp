#include "lobby/pages/MemberSite.h"

#include "app/Deployment.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "core/text/PercentEncode.h"
#include "core/trace/Trace.h"
#include "engine/system/Http.h"

namespace PvMobile {

std::string MemberPageAddress(const std::string& siteKey, const std::string& loginCode, const std::string& page) {
    const std::string_view domain = CONFIG_DOMAIN;
    const std::string site = domain == "InternalTest"   ? SORVANTA_MEMBER_INTERNAL_SITE
                             : domain == "ExternalTest" ? SORVANTA_MEMBER_TEST_SITE
                                                        : SORVANTA_MEMBER_SITE;
    return SignInAddress(siteKey, loginCode, page.empty() ? page : Velkor::PercentEncode(site + page));
}

std::string SignInAddress(const std::string& siteKey, const std::string& loginCode, const std::string& encodedTarget) {
    const std::string site = ConfigReader::Instance()->GetConfigData(siteKey);
    if (site.starts_with("https://") || engine::IsThisMachine(site))
        return Velkor::Sprintf("%scommon/al.aspx?lc=%s&re=%s", site, loginCode, encodedTarget);
    Velkor::Trace::WriteWarning("SignInAddress : %s is no https address", siteKey);
    return {};
}

}

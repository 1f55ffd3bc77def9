#include "lobby/pages/MemberSite.h"

#include "app/Deployment.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "core/text/PercentEncode.h"

namespace PvMobile {

std::string MemberPageAddress(const std::string& siteKey, const std::string& loginCode, const std::string& page) {
    const std::string_view domain = CONFIG_DOMAIN;
    const std::string site = domain == "InternalTest"   ? SORVANTA_MEMBER_INTERNAL_SITE
                             : domain == "ExternalTest" ? SORVANTA_MEMBER_TEST_SITE
                                                        : SORVANTA_MEMBER_SITE;
    return ConfigReader::Instance()->GetConfigData(siteKey) + "common/al.aspx?lc=" + loginCode +
           "&re=" + (page.empty() ? page : Velkor::PercentEncode(site + page));
}

}

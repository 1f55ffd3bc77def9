#include "lobby/stage/TelecomMember.h"

#include "app/Deployment.h"
#include "app/device/DeviceCross.h"
#include "core/files/Xml.h"
#include "core/text/Format.h"
#include "core/text/PercentEncode.h"
#include "core/trace/Trace.h"
#include "engine/system/Http.h"

namespace PvMobile {

using Velkor::PercentEncode;

namespace {

constexpr int kConnectSeconds = 1;
constexpr char kPlan4G[] = "41";

/// Returns an empty text if the player isn't on the 4G plan, or if the number is masked.
std::string MemberNumber(const std::string& xml) {
    const auto root = Velkor::XmlNode::Parse(xml);
    if (!root || root->name != "AuthResult") return {};
    const std::string result = root->ChildText("result");
    Velkor::Trace::WriteInfo("CHT Hami result->value() %s", result);
    const Velkor::XmlNode* user = root->Child("userData");
    if (result == "fail" || !user || user->ChildText("subType") != kPlan4G) return {};
    const std::string number = user->ChildText("subNo");
    return number.find('*') == std::string::npos ? number : "";
}

void addCHTUserInfo(const std::string& userName, const engine::HttpAnswer& answer) {
    if (!answer.succeeded) return Velkor::Trace::WriteInfo("addCHTUserInfo: no answer");
    const std::string number = MemberNumber(answer.body);
    if (number.empty()) return;
    auto* request = engine::HttpRequest::Create(SORVANTA_TELECOM_REPORT_SITE "/WebService.asmx/CHT4G?" +
                                                Velkor::Sprintf("accound=%s&chtno=%s", PercentEncode(userName), PercentEncode(number)));
    request->connectSeconds = kConnectSeconds;
    engine::Http::Send(request);
}

}

void TelecomMember::Check(const std::string& userName) {
    const DeviceCross& device = *DeviceCross::Instance();
    auto* request = engine::HttpRequest::Create(SORVANTA_TELECOM_SITE "/HamiPass/AuthCS", engine::HttpRequest::Method::Post);
    request->body = Velkor::Sprintf("serviceId=%s&appId=%s&os=%s&device=%s", SORVANTA_TELECOM_SERVICE_ID, SORVANTA_TELECOM_APP_ID,
                                    PercentEncode(device.GetSystemVersion()), PercentEncode(device.GetModel()));
    request->connectSeconds = kConnectSeconds;
    request->onAnswer = {m_alive, [userName](const engine::HttpAnswer& answer) { addCHTUserInfo(userName, answer); }};
    engine::Http::Send(request);
}

}

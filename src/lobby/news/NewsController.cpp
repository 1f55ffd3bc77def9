#include "lobby/news/NewsController.h"

#include <cstdlib>

#include "app/device/WebCorss.h"
#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/web/WebSprite.h"
#include "core/text/Format.h"
#include "core/text/PercentEncode.h"
#include "engine/Events.h"
#include "lobby/news/NewsButtons.h"
#include "lobby/pages/MemberSite.h"

namespace PvMobile {
namespace {

constexpr int kMostRequests = 3;
constexpr char kTimer[] = "NewsController::Process";

/// The page that the web site opens after it has signed the player in.
std::string MemberPage(NewsController::WebType type) {
    switch (type) {
        case NewsController::WebType::Register:
            return "/Games/Mobile/Brisk/InGame/Member/Register.aspx?q_nUpgradeMode=1";
        case NewsController::WebType::Verify:
            return "/Games/Mobile/Brisk/InGame/Verify/SMSBulk.aspx?smode=2";
        case NewsController::WebType::None:
            break;
    }
    return {};
}

}

void NewsController::Init(const std::string& urlFormat) {
    m_urlFormat = urlFormat;
    RequestConfig();
}

void NewsController::RequestConfig() {
    m_state = State::Waiting;
    ++m_requests;
    m_web.SetSuccessCallback({m_alive, [this] { OnNewsSuccess(); }});
    m_web.SetErrorCallback({m_alive, [this] { OnNewsFail(); }});
    m_timers.Every(kTimer, 0.5f, [this] { m_web.RequestProcess(); });
    WebObject::WebObjectRequestSetting setting{Velkor::FillText(m_urlFormat, ConfigCross::NEWS_FILE_NAME), ConfigCross::NEWS_FILE_NAME,
                                               "Config"};
    setting.refresh = true;
    m_web.SendRequest(setting);
}

void NewsController::OnNewsSuccess() {
    if (!m_parser.ParseData(m_web.getFileName())) return OnNewsFail();
    m_state = State::Arrived;
    m_timers.End(kTimer);
}

void NewsController::OnNewsFail() {
    if (m_requests < kMostRequests) {
        RequestConfig();
        return;
    }
    m_state = State::GivenUp;
    m_timers.End(kTimer);
}

void NewsController::CheckData() {
    if (m_state == State::GivenUp) Init(ConfigReader::Instance()->GetConfigData("News"));  // the address may have arrived meanwhile
}

std::string NewsController::GetAdFile() {
    std::vector<NewsPageEntry> pages;
    GetNewsPageEntry(pages, LOBBY_LAYER_MAIN);
    std::erase_if(pages, [](const NewsPageEntry& page) { return !page.showInLoading || page.fileName.empty(); });
    return pages.empty() ? std::string() : pages[m_nextAd++ % pages.size()].fileName;
}

void NewsController::PreDownloadNewsResource() {
    std::vector<NewsPageEntry> pages;
    GetNewsPageEntry(pages, LOBBY_LAYER_MAIN);
    const std::string format = ConfigReader::Instance()->GetConfigData("News");
    for (const NewsPageEntry& page : pages) {
        for (const std::string& picture : {page.smallFileName, page.fileName}) {
            if (!picture.empty()) WebSprite::Create()->SendRequest({Velkor::FillText(format, picture), picture, "News"});
        }
    }
}

void NewsController::HandleNewsButtonClick(const NewsButton& button) {
    const auto open = [](int layerType) { engine::Events::Send(LobbyEvent::kChangeLayer, layerType); };
    FollowNewsButton(button, {.loginCode = m_loginCode,
                              .openContest = [=] { open(LOBBY_LAYER_CONTEST); },
                              .openLayer = [=](const std::string& layerType) { open(std::atoi(layerType.c_str())); },
                              .leaveForApp = [] { engine::Events::Send(LobbyEvent::kLogout); }});
}

LoginCode NewsController::RequestLCWeb(WebType type) {
    return AskForThisPage([type](const std::string& code) { OpenWeb(WebAddress(type, code)); });
}

void NewsController::OpenWeb(const std::string& address) {
    if (!address.empty()) WebCorss::Instance()->LoadWebFullScreen(address);
}

std::string NewsController::WebAddress(WebType type, const std::string& code) {
    return MemberPageAddress("VerifyBonusUrl", code, MemberPage(type));
}

std::string NewsController::SmallWebAddress(WebType type, const std::string& code) {
    const std::string address = WebAddress(type, code);
    if (const std::string_view domain = CONFIG_DOMAIN; domain == "InternalTest" || domain == "ExternalTest") return address;
    const std::size_t end = std::min(address.rfind("%3Fq_nUpgradeMode%3D1"), address.size());
    const std::size_t target = std::min(address.rfind("&re="), end);
    return address.substr(0, target) + Velkor::SmallEscapes(address.substr(target, end - target)) + address.substr(end);
}

}

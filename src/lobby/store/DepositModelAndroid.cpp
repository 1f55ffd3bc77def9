/*
 * Fetches the lists of products on sale, keeps them by kind, and builds the address of the page
 * for paying. RequestProductList sends the query and Process moves it along; on success the text
 * is read back from UserPreferences, parsed and stored with the time, and then the listener is
 * told. The visible and the hidden lists live in separate maps, but both requests for coins share
 * one WebObject. A failed request, or text that isn't a product list, leaves the stored list as it
 * was.
 */
#include "lobby/store/DepositModelAndroid.h"

#include "app/device/HostFunctions.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserPreferences.h"
#include "core/files/Xml.h"
#include "core/text/Lexical.h"
#include "core/text/PercentEncode.h"
#include "core/time/TickClock.h"
#include "core/trace/Trace.h"
#include "lobby/pages/MemberSite.h"
#include "net/IUserClient.h"
#include "net/records/UserRecords.h"

namespace PvMobile {

using Pv2::PrizeKind, Pv2::ProductInfo;
using Velkor::Sprintf;
using Velkor::Trace::WriteInfo;

namespace {

constexpr std::uint64_t kFreshSeconds = 119;  // compared with whole seconds, so a list is used for two minutes
constexpr int kLongestWait = 15;              // seconds; in the store, the loading view blocks all touches meanwhile
constexpr int kPlatform = 1, kTransOption = 41;
constexpr char kAppVersion[] = "2.0";
constexpr float kHighestPrice = 1e9f;

/// True for two of the company's other apps, whose requests differ a little.
constexpr bool kIsOldProduct = ConfigCross::GAME_KIND == 2 || ConfigCross::GAME_KIND == 79;

int ServerGroup(PrizeKind kind) { return kind == PrizeKind::Money ? 10 : 10010; }

const char* ChannelPage(PrizeKind kind) {
    if (kind == PrizeKind::Money) return "%2fGames%2fMobile%2fBrisk%2fandroid%2fBank%2fChoiceChannel.aspx";
    return kind == PrizeKind::Diamond ? "%2fGames%2fMobile%2fBrisk%2fdiamond%2fandroid%2fBank%2fChoiceChannel.aspx" : "";
}

// Takes out the first CDATA opening, the first closing and the first space, each at most once: a
// wrapped "60 big coins" becomes "60big coins".
std::string ParseString(std::string text) {
    for (const std::string_view part : {"<![CDATA[", "]]>", " "}) {
        if (const std::size_t at = text.find(part); at != text.npos) text.erase(at, part.size());
    }
    return text;
}

// On false, the product may be partly filled and must be dropped. The price must be at least 0 and
// below 1e9, which also turns away NaN. Without `withId`, the product id stays empty.
bool ReadProduct(const Velkor::XmlNode& element, bool withId, ProductInfo& product) {
    if (!element.Child("CurrencyID") || !element.Child("ShortName") || (withId && !element.Child("ProductID"))) return false;
    product.currencyId = ParseString(element.ChildText("CurrencyID"));
    product.name = ParseString(element.ChildText("ShortName"));
    if (withId) product.productId = ParseString(element.ChildText("ProductID"));
    return Velkor::Lexical::StringToFloatingConverter::Apply(product.price, element.ChildText("Amount")) && product.price >= 0 &&
           product.price < kHighestPrice && Velkor::Lexical::StringToIntegerConverter().Apply(product.point, element.ChildText("Point"));
}

/// Returns no value if the text isn't a product list. If a product can't be read, returns only the products before it.
std::optional<std::vector<ProductInfo>> ParseProductList(PrizeKind kind, const std::string& text, bool hidden) {
    const auto root = Velkor::XmlNode::Parse(text);
    if (!root || root->name != "XML") {
        WriteInfo("DepositModelAndroid ProductList XMLParseError");
        // No value means failure, and OnProductListSuccess then keeps the old list. An empty
        // vector is a valid answer and replaces it.
        return std::nullopt;
    }
    std::vector<ProductInfo> products;
    for (const Velkor::XmlNode& element : root->children) {
        if (element.name != "Product") continue;
        ProductInfo product;
        product.kind = kind;
        if (!ReadProduct(element, hidden, product)) {
            WriteInfo("DepositModelAndroid ProductList ParseError");
            break;
        }
        // A product in another currency is passed over without ending the loop.
        if (product.currencyId == "TWD") products.push_back(product);
    }
    return products;
}

}

// The client must not be null. m_userClient is declared before m_vipLevel, so it already holds the
// pointer when the level is read from it. The level is read once and goes unchanged into later
// queries.
DepositModelAndroid::DepositModelAndroid(std::shared_ptr<Pv2::IUserClient> userClient)
    : m_userClient(std::move(userClient)),
      m_vipLevel(static_cast<int>(m_userClient->GetUserStatus().vipLevel)),
      m_packageName(getPackageNameJNI()) {}

DepositModelAndroid::~DepositModelAndroid() { WriteInfo("DepositModelAndroid::~DepositModelAndroid"); }

void DepositModelAndroid::Process() {
    m_coinRequest.RequestProcess();
    m_diamondRequest.RequestProcess();
}

// The lists

void DepositModelAndroid::RequestProductList(PrizeKind kind, bool hidden) {
    const bool isCoins = kind == PrizeKind::Money;
    WebObject& request = RequestOf(kind);
    // The callbacks are used after this function has returned, so they hold copies of the
    // arguments. They are set anew each time because the visible and the hidden coins share the
    // request object.
    request.SetSuccessCallback([=, this] { OnProductListSuccess(isCoins || hidden ? PrizeKind::Money : PrizeKind::Diamond, hidden); });
    request.SetErrorCallback([=, this] { m_listener.Tell(&DepositModelAndroidCallback::OnProductErrorCallback, kind); });
    request.SendRequest({.url = GetProductUrl(kind, hidden),
                         .name = isCoins ? "DepositCoint" : "DepositDiamond",
                         .prefix = m_packageName,
                         .timeout = kLongestWait,
                         .refresh = true,
                         .cache = WebRequest::Preferences});
}

std::string DepositModelAndroid::GetProductUrl(PrizeKind kind, bool hidden) const {
    std::string url = ConfigReader::Instance()->GetConfigData("AndroidProductUrl") + "common/receive/Product/GetProducts.aspx?";
    url += Sprintf("q_nGameServerGroupNo=%d&q_nPlatformNo=%d&q_nTransOptionNo=%d&q_nVIPLevel=%d&q_strAppVersion=%s", ServerGroup(kind),
                   kPlatform, kTransOption, m_vipLevel, kAppVersion);
    if (kind == PrizeKind::Money) url += "&q_strprizeids=2";
    // Where kIsOldProduct is false, `hidden` doesn't change the address; it only makes the parser
    // demand product ids and picks the map for the result.
    const bool isApart = kIsOldProduct && hidden;
    url += Sprintf("&q_strAppID=%s%s&q_nMemberNo=%u", m_packageName, isApart ? "_NOSHOW" : "", m_userClient->GetAccountId());
    if (isApart) url += "&q_nModuleNo=109";
    if (!kIsOldProduct) url += "&q_strGoogleVersion=v3";
    if (IS_OFFICIAL_WEBSITE_DOWNLOADED) url += "&sb=4";
    WriteInfo("DepositModelAndroid::GetProductUrl [%s]", url);
    return url;
}

void DepositModelAndroid::OnProductListSuccess(PrizeKind kind, bool hidden) {
    auto products = ParseProductList(kind, UserPreferences::Instance()->GetKeyAndValue(RequestOf(kind).getFileName()), hidden);
    if (!products) return m_listener.Tell(&DepositModelAndroidCallback::OnProductErrorCallback, kind);
    (hidden ? m_hiddenLists : m_lists)[kind] = {Velkor::TickClock::Now(), std::move(*products)};
    m_listener.Tell(&DepositModelAndroidCallback::OnProductSuccessCallback, kind);
}

bool DepositModelAndroid::IsNeedUpdateProductList(PrizeKind kind) const {
    const auto list = m_lists.find(kind);
    // An empty list counts as missing, so it is asked for again whatever its age.
    if (list == m_lists.end() || list->second.products.empty()) return true;
    // The division gives whole seconds: 119999 ms become 119 and the list is still used, 120000 ms
    // become 120 and it is renewed.
    return (Velkor::TickClock::Now() - list->second.updateTime) / 1000 > kFreshSeconds;
}

bool DepositModelAndroid::GetProductList(PrizeKind kind, std::vector<ProductInfo>& out, bool hidden) const {
    const auto& lists = hidden ? m_hiddenLists : m_lists;
    const auto list = lists.find(kind);
    // Without a stored list, `out` keeps what the caller had in it.
    if (list != lists.end()) out = list->second.products;
    return list != lists.end();
}

// Paying

std::string DepositModelAndroid::GetPayWebURL(const ProductInfo& product, const std::string& loginCode) const {
    const std::string_view domain = CONFIG_DOMAIN;
    const bool isTest = domain == "InternalTest" || domain == "ExternalTest";

    const std::string site = isTest ? SORVANTA_PAY_RETURN_TEST_SITE : SORVANTA_PAY_RETURN_SITE;
    // The page travels as a parameter inside another address, so its own separators are written
    // encoded: %3f for the question mark, %3d for the equals sign, %26 for the ampersand. A plain
    // ampersand would end the parameter early.
    std::string page = Velkor::SmallEscapes(Velkor::PercentEncode(site)) + ChannelPage(product.kind);
    page += "%3fq_strAppID%3d" + m_packageName;
    page += "%26q_nGameServerGroupNo%3d" + std::to_string(ServerGroup(product.kind));
    page += "%26q_nTransOptionNo%3d" + std::to_string(kTransOption);
    page += "%26q_strCurrencyID%3d" + product.currencyId;
    // The name stands outside the pattern, because Sprintf would take its percent signs for
    // placeholders. A price of 30 becomes 30.000000.
    page += "%26q_dAmount%3d" + Sprintf("%.6f", product.price);
    page += "%26q_nPoint%3d" + std::to_string(product.point);
    page += "%26q_strAppVersion%3d" + std::string(kAppVersion);
    if (product.kind == PrizeKind::Money) page += "%26q_strprizeids%3d2";
    if (!kIsOldProduct) page += "%26q_strGoogleVersion%3dv3";
    if (IS_OFFICIAL_WEBSITE_DOWNLOADED) page += "%26sb%3d4";

    // The log gets asterisks in place of the login code, so the code itself isn't written there.
    WriteInfo("PayWebUrl: [%s]", SignInAddress("AndroidPayUrl", "********", page));
    return SignInAddress("AndroidPayUrl", loginCode, page);
}

}

// The store's web pages: the list of products, the payment pages, and the page to which the host app reports paid orders.
#include "core/text/Format.h"
#include "practice/services/store/Store.h"

namespace practice::web {
namespace {

using Velkor::Sprintf;

// A product has no title of its own, so its name is built from the points and the group: 300
// points read "300ｉ幣" in the coin group and "300鑽石" in any other.
std::string NameOf(const Store::Product& product) {
    return std::to_string(product.points) + (product.group == Store::kCoins ? "ｉ幣" : "鑽石");
}

const Page s_products("/common/receive/Product/GetProducts.aspx", [](Hub& hub, const Request& request) -> Answer {
    std::string list;
    for (const Store::Product& product : hub.Find<Store>()->Products()) {
        // Groups are compared as text, so nothing has to be parsed: "10" selects the coins, while
        // "010" matches no product and gives an empty list, still with status 200.
        if (std::to_string(product.group) != request.Field("q_nGameServerGroupNo")) continue;
        // Prices are whole numbers, and the format string adds the decimals: 150 becomes 150.0000.
        list += Sprintf(
            "  <Product>\n    <ProductID><![CDATA[%s]]></ProductID>\n    <ShortName><![CDATA[%s]]></ShortName>\n"
            "    <CurrencyID>%s</CurrencyID>\n    <Amount>%d.0000</Amount>\n    <Point>%d</Point>\n  </Product>\n",
            product.id, NameOf(product), product.currency, product.price, product.points);
    }
    return {200, "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<XML>\n" + list + "</XML>\n", "text/xml; charset=utf-8"};
});

/// Shows a product, with a form that contains a new order number. Sending the form pays for the order.
Answer PaymentPage(Hub& hub, const Request& request, std::uint32_t group) {
    Player* const player = FindSender(hub, request);
    if (!player) return {403, "請重新登入"};
    Store& store = *hub.Find<Store>();
    // The request carries no product id, so group, currency, price and points must all match. The
    // amount is parsed because it may have decimals: "150.0000" equals a price of 150. If two
    // products agree in all four, the first one in the settings is taken. Products of offers
    // aren't searched.
    const auto product = std::ranges::find_if(store.Products(), [&](const Store::Product& product) {
        return product.group == group && product.currency == request.Field("q_strCurrencyID") &&
               product.price == std::atof(request.Field("q_dAmount").c_str()) &&
               std::to_string(product.points) == request.Field("q_nPoint");
    });
    if (product == store.Products().end()) return {404, "沒有這項商品"};

    const std::string page = Sprintf("<!DOCTYPE html><title>儲值</title><h1>%s：%s，%s$ %d</h1>", player->account.name, NameOf(*product),
                                     product->currency, product->price);
    // The order number is drawn when the form is shown, so sending the same form twice repeats it,
    // and Credit ignores the second one. The form has no action, so the browser posts it to the
    // same address, whose query still selects the product.
    if (request.method != "POST" || request.Field("order").empty()) {
        return {200,
                page + Sprintf(R"(<form method="post"><input type="hidden" name="order" value="web-%d-%d"><button>付款</button></form>)",
                               Hub::NewKey(), Hub::NewKey())};
    }
    store.Credit(*player, request.Field("order"), *product, L"Android");
    return {200, page + "<p>付款完成</p>"};
}

const Page s_coins("/Games/Mobile/Brisk/android/Bank/ChoiceChannel.aspx",
                   [](Hub& hub, const Request& request) { return PaymentPage(hub, request, Store::kCoins); });
const Page s_diamonds("/Games/Mobile/Brisk/diamond/android/Bank/ChoiceChannel.aspx",
                      [](Hub& hub, const Request& request) { return PaymentPage(hub, request, Store::kDiamonds); });

// The product is named by its id here, and FindProduct also looks among the offers, so this page
// can sell what the product list doesn't show. Reporting an order again is answered with OK too,
// but credits nothing more.
const Page s_order("/store/order", [](Hub& hub, const Request& request) -> Answer {
    Player* const player = FindSender(hub, request);
    if (!player) return {403, "請重新登入"};
    Store& store = *hub.Find<Store>();
    const Store::Product* const product = store.FindProduct(request.Field("product"));
    if (!product || request.Field("order").empty()) return {404, "沒有這項商品"};
    store.Credit(*player, request.Field("order"), *product, L"Google Play");
    return {200, "OK"};
});

}
}

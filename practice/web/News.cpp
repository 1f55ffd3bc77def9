#include "practice/web/Page.h"

namespace practice::web {
namespace {

// The pictures come from the same folder.
const Page s_news("/rd2/Apple/com.orvel.PokerService/News/Ruv2MobileNewsSetting.xml", [](Hub&, const Request&) -> Answer {
    std::string pages;
    for (const char* name : {"Welcome.png", "Weekend.png"}) {
        pages += "<ZynPage><fileName>" + std::string(name) +
                 "</fileName><startDate>2016-1-1-0-0</startDate><endDate>2999-1-1-0-0</endDate></ZynPage>\n";
    }
    return {200, "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<News>\n" + pages + "</News>\n", "text/xml; charset=utf-8"};
});

}
}

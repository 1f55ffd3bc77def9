/*
 * Turns the downloaded XML into news pages and chooses those to show. `ParseData` replaces all
 * stored pages at once, and `ReadPages` sorts them by lobby page while it walks the tree. Dates,
 * platform and the limit of six are checked only in `GetNewsPageEntry`, at the time of the call,
 * so a stored page can become valid or run out without a new download.
 */
#include "lobby/news/NewsSettingParser.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "app/device/DeviceCross.h"
#include "app/device/HostFunctions.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/settings/Whitelisting.h"
#include "app/text/Common.h"
#include "core/files/SafePath.h"
#include "core/files/Xml.h"
#include "core/text/AnsiString.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"

namespace PvMobile {
namespace {

constexpr std::size_t kMostPages = 6;

// Maps an element's name to the lobby page that shows it. Two names lead to the main page, and
// their pages share one list in the order of the file.
constexpr struct {
    std::string_view element;
    LOBBY_LAYER_TYPE lobby;
} kSections[] = {
    {"ZynPage", LOBBY_LAYER_MAIN},
    {"ZynPageV2", LOBBY_LAYER_MAIN},
    {"LumoMJPage", LOBBY_LAYER_LUMO_MJ_MAIN},
    {"Ruv2Page", LOBBY_LAYER_BIG_2},
};

/// Parses a local time such as "2016-05-20-10-30". Returns the earliest possible date if the text is invalid.
Velkor::DateTime CreateDateTimeFromString(const std::string& text) {
    std::vector<int> numbers;
    // "2016-05-20-10-30" gives 2016, 5, 20, 10 and 30. `atoi` turns a piece that isn't a number
    // into 0, so a wrong year, month or day fails the check below.
    for (const std::string& piece : Velkor::AnsiString::Split(text, '-')) numbers.push_back(std::atoi(piece.c_str()));
    if (numbers.size() < 5) {
        Velkor::Trace::WriteWarning("NewsSettingParser 時間格式錯誤");
        return Velkor::DateTime::MinValue();
    }
    try {
        const int year = numbers[0];
        // Throws the type that is caught below, so a bad date costs only a warning and not the
        // whole file.
        if (year < 1400 || year > 10000 || numbers[1] < 1 || numbers[2] < 1) throw std::out_of_range("date");
        const auto date = Velkor::DateTime::FromDate(year, numbers[1], numbers[2]);
        return {date, std::chrono::hours(numbers[3]) + std::chrono::minutes(numbers[4])};
    } catch (const std::out_of_range&) {
        Velkor::Trace::WriteWarning("News DateTime Error");
        return Velkor::DateTime::MinValue();
    }
}

std::string Text(const Velkor::XmlNode& element, std::string_view name) { return Velkor::AnsiString::Trim(element.ChildText(name)); }
int Number(const Velkor::XmlNode& element, std::string_view name) { return std::atoi(element.ChildText(name).c_str()); }

/// The name becomes a path in the device's cache. Returns an empty text if it would lead out of there.
std::string PictureName(const std::string& name) { return Velkor::SafePath("", name).empty() ? "" : name; }

NewsButton ReadButton(const Velkor::XmlNode& element) { return {Number(element, "newsType"), Text(element, "newsData")}; }

/// False for buttons that launch this app itself, or an iOS app.
bool IsAddButton(const NewsButton& button) {
    // Tested first, so a button without data is kept whatever its type.
    if (button.newsData.empty()) return true;
    if (button.newsType == NewsButton::LaunchAppAndroid) return button.newsData.find(getPackageNameJNI()) == std::string::npos;
    return button.newsType != NewsButton::LaunchAppIos;
}

NewsPageEntry ReadPage(const Velkor::XmlNode& element) {
    NewsPageEntry page;
    page.platform = Number(element, "platform");
    page.newsLabel = Text(element, "newsLabel");
    page.title = Text(element, "title");
    page.newsIcon = Text(element, "newsIcon");
    // A missing or invalid date stays at the earliest possible one, which works differently at the
    // two ends: such a start means that the page has already begun, such an end that it is already
    // over and isn't shown.
    if (const std::string date = Text(element, "startDate"); !date.empty()) page.startDate = CreateDateTimeFromString(date);
    if (const std::string date = Text(element, "endDate"); !date.empty()) page.endDate = CreateDateTimeFromString(date);
    page.fileName = PictureName(Text(element, "fileName"));
    page.smallFileName = PictureName(Text(element, "smallFileName"));
    page.desc = Text(element, "desc");
    page.showInLoading = ConvertToBool(Text(element, "showInLoading"), true);
    page.expand = ConvertToBool(Text(element, "expand"), false);
    for (const Velkor::XmlNode& child : element.children) {
        if (child.name != "newsBtn") continue;
        // The last accepted button wins. A rejected one changes nothing: if a web button is
        // followed by one for an iOS app, the page keeps the web button. With none accepted, the
        // type stays `None`.
        if (const NewsButton button = ReadButton(child); IsAddButton(button)) page.newsButton = button;
    }
    return page;
}

NewsPageEntry BuiltInPage() {
    NewsPageEntry page;
    page.newsIcon = "Cup";
    page.fileName = "DefaultAD.jpg";
    page.newsLabel = Velkor::NarrowString(ConfigCross::GAME_TITLE);
    static_assert(ConfigCross::GAME_KIND == 10, "the pages of other products also have a title, and expand");
    return page;
}

}

// The old pages are cleared only after the new text has been parsed, so a failure leaves them as
// they were. XML without a known element is no failure: it leaves no pages, and the result is
// true.
bool NewsSettingParser::ParseData(const std::string& name) {
    std::string path;
    if (!DeviceCross::Instance()->CheckFileIsExist(name, path)) return false;
    const auto text = engine::Files::Read(path);
    const auto root = text ? Velkor::XmlNode::Parse(*text) : std::nullopt;
    if (!root) return false;
    m_pages.clear();
    ReadPages(*root);
    return true;
}

// Goes down through unknown elements, so pages are found at any depth. A known element is read as
// a page and not searched for further ones. The root's own name isn't compared.
void NewsSettingParser::ReadPages(const Velkor::XmlNode& element) {
    for (const Velkor::XmlNode& child : element.children) {
        const auto* const section =
            std::find_if(std::begin(kSections), std::end(kSections), [&](const auto& known) { return known.element == child.name; });
        if (section == std::end(kSections))
            ReadPages(child);
        else
            m_pages[section->lobby].push_back(ReadPage(child));
    }
}

bool NewsSettingParser::GetNewsPageEntry(std::vector<NewsPageEntry>& pages, LOBBY_LAYER_TYPE type) const {
    pages.clear();
    // Comes before the search in `m_pages`, so the built-in page is available for every `type`,
    // even before any settings have arrived. It skips the date check below, which it would fail,
    // as it has no dates.
    if (IsAppleTest() || Whitelisting::IsOpen() || !Whitelisting::HasData()) {
        pages.push_back(BuiltInPage());
        return true;
    }
    const auto section = m_pages.find(type);
    if (section == m_pages.end()) return false;
    const Velkor::DateTime now = Velkor::DateTime::Now();
    for (const NewsPageEntry& page : section->second) {
        // The limit counts accepted pages, not those read. If the first 2 of 8 are over and the
        // rest are valid, the result is the third to the eighth. Both dates belong to the valid
        // time.
        if (pages.size() < kMostPages && page.platform < 2 && page.startDate <= now && now <= page.endDate) pages.push_back(page);
    }
    return !pages.empty();
}

}

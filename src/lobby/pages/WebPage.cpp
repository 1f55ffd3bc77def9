/*
 * Lets several screens share the host's one web page by numbering the pages. Loading or awaiting a
 * page takes the next number and makes it the open one, and an `Own` remembers the number it got.
 * By comparing the two it can tell whether its page is still open, and it leaves a page alone that
 * another screen has opened since.
 */
#include "lobby/pages/WebPage.h"

#include "app/device/WebCorss.h"
#include "engine/Loop.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile::WebPage {

using engine::Screen;

namespace {

// `Close` doesn't reset this, so that an old `Own` can't mistake the next page for its own.
std::uint32_t s_lastNumber = 0;  // number of the page that was opened last
std::uint32_t s_open = 0;        // number of the open page; 0 if there is none

void Load(const std::string& url) {
    s_open = ++s_lastNumber;
    MsgBoxMgr::GetInstance()->setDelayShow(true);
    WebCorss::Instance()->LoadWeb(url, false);
}

void Show(float barHeight, float overlap) {
    const engine::Size visible = Screen::VisibleSize();
    const engine::Size page =
        DisplayFix::FixWebViewRect({Screen::VisibleOrigin(), {visible.width, visible.height - barHeight + overlap}}).size;
    // The app is in the middle of the device's screen, which may be wider or higher.
    const engine::Size frame = Screen::FramePixels(), design = Screen::DesignSize();
    // Half of what the screen has beyond the design size, in design points: 1400 pixels at scale 1
    // and a design width of 1280 leave 60 on either side.
    const float beside = (frame.width / Screen::ViewScaleX() - design.width) / 2;
    const float above = (frame.height / Screen::ViewScaleY() - design.height) / 2;
    // The distances are passed as a size, so that they are converted in the same way as the page.
    const engine::Size corner = DisplayFix::FixWebViewRect({0, 0, beside, above + barHeight}).size;
    WebCorss::Instance()->ShowWeb(engine::Rect({corner.width, corner.height}, page));
}

}

void Open(const std::string& url, float barHeight, float overlap) {
    if (url.empty()) return;
    Load(url);
    Show(barHeight, overlap);
}

void Close() {
    s_open = 0;
    MsgBoxMgr::GetInstance()->setDelayShow(false);
    WebCorss::Instance()->HideWeb();
}

bool IsOpen() { return s_open != 0; }

void Own::Open(const std::string& url, float barHeight, float overlap) {
    if (url.empty()) return;
    // This is the member function, which also remembers the number.
    Load(url);
    Show(barHeight, overlap);
}

void Own::Await() { m_number = s_open = ++s_lastNumber; }

void Own::Load(const std::string& url) {
    WebPage::Load(url);
    m_number = s_open;
}

void Own::Show(float barHeight, float overlap) {
    // Both tests are needed, because `IsGone` is false, too, when no page was opened.
    if (m_number && !IsGone()) WebPage::Show(barHeight, overlap);
}

bool Own::Close() {
    const bool isOpen = m_number && !IsGone();
    // Reset even if the page was already gone, so that `IsGone` stops reporting it.
    m_number = 0;
    if (isOpen) WebPage::Close();
    return isOpen;
}

bool Own::IsGone() const { return m_number && m_number != s_open; }

}

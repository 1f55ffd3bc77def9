#include "lobby/pages/WebPage.h"

#include "app/device/WebCorss.h"
#include "engine/Loop.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile::WebPage {

using engine::Screen;

namespace {

std::uint32_t s_lastNumber = 0;  // of the pages opened so far

void Load(const std::string& url) {
    ++s_lastNumber;
    MsgBoxMgr::GetInstance()->setDelayShow(true);
    WebCorss::Instance()->LoadWeb(url, false);
}

void Show(float barHeight, float overlap) {
    const engine::Size visible = Screen::VisibleSize();
    const engine::Size page =
        DisplayFix::FixWebViewRect({Screen::VisibleOrigin(), {visible.width, visible.height - barHeight + overlap}}).size;
    // The app stands in the middle of the device's frame, which may be wider or higher.
    const engine::Size frame = Screen::FramePixels(), design = Screen::DesignSize();
    const float beside = (frame.width / Screen::ViewScaleX() - design.width) / 2;
    const float above = (frame.height / Screen::ViewScaleY() - design.height) / 2;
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
    MsgBoxMgr::GetInstance()->setDelayShow(false);
    WebCorss::Instance()->HideWeb();
}

void Own::Open(const std::string& url, float barHeight, float overlap) {
    if (url.empty()) return;
    Load(url);
    Show(barHeight, overlap);
}

void Own::Load(const std::string& url) {
    WebPage::Load(url);
    m_number = s_lastNumber;
    m_hasBeenShown = false;
}

void Own::Show(float barHeight, float overlap) {
    WebPage::Show(barHeight, overlap);
    m_hasBeenShown = true;
}

bool Own::Close() {
    const bool shows = Shows(), isLast = m_number == s_lastNumber;
    if (std::exchange(m_number, 0) && isLast) WebPage::Close();
    return shows;
}

bool Own::IsGone() const { return m_number && m_hasBeenShown && !Shows(); }
bool Own::Shows() const { return m_number && m_number == s_lastNumber && WebCorss::Instance()->IsShowWeb(); }

}

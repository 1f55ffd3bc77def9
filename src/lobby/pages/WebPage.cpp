#include "lobby/pages/WebPage.h"

#include "app/device/WebCorss.h"
#include "engine/Loop.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile::WebPage {

using engine::Screen;

void Open(const std::string& url, float barHeight, float overlap) {
    Load(url);
    Show(barHeight, overlap);
}

void Load(const std::string& url) {
    MsgBoxMgr::GetInstance()->setDelayShow(true);
    WebCorss::Instance()->LoadWeb(url, false);
}

void Show(float barHeight, float overlap) {
    const engine::Size visible = Screen::VisibleSize();
    const engine::Size page =
        DisplayFix::FixWebViewRect({Screen::VisibleOrigin(), {visible.width, visible.height - barHeight + overlap}}).size;
    const float letterBox = (Screen::FramePixels().height / Screen::ViewScaleY() - Screen::DesignSize().height) / 2;
    const float top = DisplayFix::FixWebViewRect({0, 0, 0, barHeight + letterBox}).size.height;
    WebCorss::Instance()->ShowWeb(0, static_cast<int>(top), static_cast<int>(page.width), static_cast<int>(page.height));
}

void Close() {
    MsgBoxMgr::GetInstance()->setDelayShow(false);
    WebCorss::Instance()->HideWeb();
}

}

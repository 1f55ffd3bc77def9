/*
 * Shows the app's message boxes, loading views and masks, each above a picture that makes visible
 * how much they cover. Boxes and loading views don't belong to the page: a box is shown in the
 * page's scene, and the loading view is a singleton. That is why `ShowBox` looks for the scene,
 * and why `LoadingPage` ties the view to the moment at which the page enters and leaves.
 */
#include "engine/pictures/Sprite.h"
#include "engine/tree/Scene.h"
#include "gallery/Page.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layers/MsgBox.h"

using namespace engine;
using PvMobile::LoadingView;

namespace gallery {

namespace {

// `style` chooses the buttons; the pages below use 0, 1, 2 and 4. `progress` replaces the text
// after the box is shown, and is empty on all pages but the one with style 4.
void ShowBox(Node& page, int style, const std::string& progress = {}) {
    Show(page, Sprite::Create("Gallery/Picture.png"), {200, 560}, "behind the box");
    Strong<PvMobile::MsgBox> box = PvMobile::MsgBox::Create();
    // The page must already hang directly in a `Scene`. Otherwise the cast to a reference throws
    // `std::bad_cast`, or there is no parent to cast.
    box->Show({style, "連線中斷，請確認您的網路環境\n然後重新登入遊戲。", {}, {}, 0}, {}, dynamic_cast<Scene&>(*page.Parent()));
    box->UpdateMsgBoxText(progress);
}

/// Shows the loading view, and hides it when the gallery leaves the page. The loading view isn't a child of the page, so it wouldn't
/// disappear with it.
class LoadingPage : public Node {
public:
    explicit LoadingPage(std::function<void(LoadingView&)> show) : m_show(std::move(show)) {}

protected:
    // Shows the view only on entering, so that each showing is paired with one `UnLoading` in
    // `OnExit`.
    void OnEnter() override { m_show(*LoadingView::Instance()); }
    void OnExit() override { LoadingView::Instance()->UnLoading(); }

private:
    std::function<void(LoadingView&)> m_show;
};

// The returned function keeps its own copy of `show` and passes on another, so the page can be
// built more than once.
Page::Build WithLoading(std::function<void(LoadingView&)> show) {
    return [show](Node& page) {
        Show(page, Sprite::Create("Gallery/Picture.png"), {200, 560}, "behind the view");
        // `Adopt` takes over the node made with `new`, so nothing here has to release it.
        page.AddChild(Strong<Node>::Adopt(new LoadingPage(show)));
    };
}

}

static const Page question("Message box, question", [](Node& page) { ShowBox(page, 2); });
static const Page notice("Message box, notice", [](Node& page) { ShowBox(page, 1); });
static const Page waiting("Message box, progress", [](Node& page) { ShowBox(page, 4, "已完成 45%"); });
static const Page silent("Message box, no button", [](Node& page) { ShowBox(page, 0); });

// `std::function` calls a pointer to a method on its first argument, so `AlphaLoading` runs on the
// view that `OnEnter` passes.
static const Page translucent("Loading, translucent", WithLoading(&LoadingView::AlphaLoading), 0.5f);
static const Page opaque("Loading, opaque", WithLoading(&LoadingView::Loading), 0.5f);
static const Page download("Loading, download", WithLoading([](LoadingView& view) {
                               // The tip and the percentage belong to the download view, so they
                               // follow the call that opens it.
                               view.DownloadLoading();
                               view.SetDownloadTip(PvMobile::TipType::Download);
                               view.UpdateDownloadPercent(100);
                           }),
                           0.3f);

static const Page masks("Masks", [](Node& page) {
    Show(page, Sprite::Create("Gallery/Picture.png"), {300, 300});
    auto* part = MaskLayer::CreateMaskLayer({0, 0, 0, 150}, {300, 200});
    // With the anchor in its middle, the mask reaches 150 to each side and 100 up and down from
    // {380, 340}: from 230 to 530 across and from 240 to 440 upwards.
    part->SetAnchor(0.5f, 0.5f);
    Show(page, part, {380, 340}, "300 x 200, by its centre");
    auto* coloured = MaskLayer::CreateMaskLayer({160, 40, 40, 100}, {200, 200});
    coloured->SetPosition(232, -20);
    page.AddChild(coloured);
});

}

#include "client/LoadingStage.h"

#include "app/AppHooks.h"
#include "app/names/ResourceNames.h"
#include "app/names/SharedNames.h"
#include "app/settings/ConfigReader.h"
#include "core/trace/Trace.h"
#include "lobby/news/NewsController.h"
#include "ui/Sounds.h"
#include "ui/View.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"

namespace PvMobile {
namespace {

// clang-format off
const ui::Rows kRows{"CommonResource/Loading/", {
    {"ground",  ui::Fill,    "",           "", ui::kCentre, {.colour = ui::kWhite}},
    {"logo",    ui::Picture, "Pavona.png", "", ui::kCentre},
    {"company", ui::Picture, "Orvel.png",  "", {1, 0}, {.anchor = ui::kRightBottom, .offset = {-10, 10}}},
}};
// clang-format on

}

LoadingStage* LoadingStage::Create() { return engine::Make<LoadingStage>(); }

bool LoadingStage::Init() {
    if (!StageBase::Init()) return false;
    m_content = engine::Layer::Create();
    if (m_content) AddChild(m_content);
    return m_content;
}

void LoadingStage::StageBegin() {
    Velkor::Trace::WriteInfo("LoadingStage::StageBegin");
    ui::View().Build(*m_content, kRows);

    // No sound when the app starts, or after a forced logout. Today nothing else opens this stage, so the sound is never played.
    if (GetAppCanPlayOpenSound()) PlaySound(SoundFile("CommonResource/Sound/Logo/LOGO.mp3"));
    SetAppCanPlayOpenSound(true);
}

void LoadingStage::StageProcess(float) {
    const bool hasBox = MsgBoxMgr::GetInstance()->IsShowMsgBox();
    if (hasBox) LoadingView::Instance()->UnLoading();  // after a forced logout, the loading view would cover the message box
    const ConfigReader& config = *ConfigReader::Instance();
    NewsController& news = *NewsController::Instance();
    switch (m_state.Tick()) {
        case LOADING_INIT:
            m_state = LOADING_START;
            break;
        case LOADING_START:
            m_state = LOADING_WAIT_CONFIG;
            break;
        case LOADING_WAIT_CONFIG:
            if ((config.CheckVersionComplete() && config.CheckCompleted(CONFIG_TAG_GAME_CONFIG)) ||
                m_state.Elapsed() >= (GetAppIsHaveNetWork() ? kLongestWait : kNetworkWait))
                m_state = LOADING_WAIT_NEWS;
            break;
        case LOADING_WAIT_NEWS:
            if (m_state.IsEntered()) news.Init(config.GetConfigData("News"));
            if (!news.GetIsWaitConfig() || !GetAppIsHaveNetWork() || m_state.Elapsed() >= kLongestWait) m_state = LOADING_FINISH;
            break;
        case LOADING_FINISH:
            // A message box closes together with this stage, so let the player read it first.
            if (!hasBox) ChangeGameAppStage(STAGE_LOGIN);
            break;
    }
}

void LoadingStage::StageEnd() {
    Velkor::Trace::WriteInfo("LoadingStage::StageEnd");
    m_content->RemoveAllChildren();
}

}

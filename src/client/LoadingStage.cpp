#include "client/LoadingStage.h"

#include "app/AppHooks.h"
#include "app/ConfigReader.h"
#include "app/ResourceNames.h"
#include "app/SoundController.h"
#include "core/Trace.h"
#include "engine/Loop.h"
#include "engine/Sprite.h"
#include "lobby/NewsController.h"
#include "ui/DisplayFix.h"

namespace PvMobile {

LoadingStage* LoadingStage::Create() { return engine::Make<LoadingStage>(); }

bool LoadingStage::Init() {
    if (!StageBase::Init()) return false;
    m_content = engine::Layer::Create();
    if (m_content) AddChild(m_content);
    return m_content;
}

void LoadingStage::StageBegin() {
    Velkor::Trace::WriteInfo("LoadingStage::StageBegin");
    m_content->AddChild(engine::ColourLayer::Create({255, 255, 255, 255}));

    engine::Sprite* logo = engine::Sprite::Create(ResourcePath("CommonResource/Loading/Pavona.png"));
    logo->SetPosition(DisplayFix::Center());
    m_content->AddChild(logo);

    engine::Sprite* company = engine::Sprite::Create(ResourcePath("CommonResource/Loading/Orvel.png"));
    company->SetAnchor(1, 0);
    company->SetPosition(DisplayFix::Percent({1, 0}) + engine::Vec2{-10, 10});
    m_content->AddChild(company);

    // Silent when the app starts and after a forced logout.
    if (GetAppCanPlayOpenSound()) SoundController::Instance()->PlaySoundWithNormalVolume("CommonResource/Sound/Logo/LOGO.mp3", false);
    SetAppCanPlayOpenSound(true);
}

void LoadingStage::StageProcess(float) {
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
            if ((config.CheckVersionComplete() && config.CheckCompleted(CONFIG_TAG_GAME_CONFIG)) || m_state.Elapsed() >= kLongestWait)
                m_state = LOADING_WAIT_NEWS;
            break;
        case LOADING_WAIT_NEWS:
            if (m_state.IsEntered()) news.Init(config.GetConfigData("News"));
            if (!news.GetIsWaitConfig() || m_state.Elapsed() >= kLongestWait) m_state = LOADING_FINISH;
            break;
        case LOADING_FINISH:
            ChangeGameAppStage(STAGE_LOGIN);
            break;
    }
}

void LoadingStage::StageEnd() {
    Velkor::Trace::WriteInfo("LoadingStage::StageEnd");
    m_content->RemoveAllChildren();
}

}

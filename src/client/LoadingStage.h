#pragma once
#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "core/FiniteState.h"
#include "engine/tree/Layer.h"

namespace PvMobile {

/// The opening screen. It waits for the configuration, the version check and the news settings, and then opens the login stage. Each wait
/// has a time limit.
class LoadingStage : public GameStage, public StageBase {
public:
    static LoadingStage* Create();
    bool Init() override;
    void StageBegin() override;
    void StageProcess(float) override;
    void StageEnd() override;

private:
    enum LOADING_STAGE_STATE { LOADING_INIT, LOADING_START, LOADING_WAIT_CONFIG, LOADING_WAIT_NEWS, LOADING_FINISH };

    // In milliseconds.
    static constexpr std::uint64_t kLongestWait = 20000;
    static constexpr std::uint64_t kNetworkWait = 5000;  // how long to wait without a network: the phone may still report one

    engine::Strong<engine::Layer> m_content;
    Velkor::FiniteState<LOADING_STAGE_STATE> m_state;
};

}

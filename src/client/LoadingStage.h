#pragma once
#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "core/FiniteState.h"
#include "engine/tree/Layer.h"

namespace PvMobile {

/// The opening screen: waits for configuration, version and news settings, though not for ever, and asks for the login stage.
class LoadingStage : public GameStage, public StageBase {
public:
    static LoadingStage* Create();
    bool Init() override;
    void StageBegin() override;
    void StageProcess(float) override;
    void StageEnd() override;

private:
    enum LOADING_STAGE_STATE { LOADING_INIT, LOADING_START, LOADING_WAIT_CONFIG, LOADING_WAIT_NEWS, LOADING_FINISH };

    static constexpr std::uint64_t kLongestWait = 20000;
    static constexpr std::uint64_t kNetworkWait = 5000;  // the phone may tell of its network a little late

    engine::Strong<engine::Layer> m_content;
    Velkor::FiniteState<LOADING_STAGE_STATE> m_state;
};

}

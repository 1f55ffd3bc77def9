#pragma once
#include <string>

#include "app/GameStage.h"
#include "app/StageBase.h"

namespace PvMobile {

/// Where players sign in.
class LoginStage : public StageBase, public GameStage {
public:
    void StageBegin() override;
    void StageEnd() override;
    void SetKeyBoardIsShow(bool show) override;

    void CheckAutoLogin(const std::string& /*mode*/) {}
};

}

#pragma once
#include "script/LuaBridges.h"
#include "ui/texts/RollNumber.h"

namespace PvMobile {

/// A rolling number for scripts. It does nothing until the script calls `InitWithFile`, `InitWithLabel` or `InitWithBMFont`.
class LuaRollNumber : public engine::Node {
public:
    static void RegisterLua();

private:
    RollNumber& Renew();
    void InitWithLabel(const engine::ScriptValue& label);
    void SetRollSecond(int from, int to, std::optional<float> seconds, std::optional<int> digits);
    void SetRollSpeed(int from, int to, float speed, std::optional<int> digits);
    void DirectSetNumber(int number);
    void Start(const engine::ScriptValue& target, const engine::ScriptValue& completion);
    void Stop();

    engine::Weak<RollNumber> m_rollNumber;
};

}

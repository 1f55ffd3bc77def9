/*
 * Shows a number that rolls from one value to another. The three functions that begin with `Init`
 * differ in the source of the digits; each calls `Renew` for a fresh `RollNumber`, so the last
 * call decides the look. The script then sets the roll by duration or by speed and calls `Start`.
 */
#include "bridges/table/LuaRollNumber.h"

#include "engine/script/module/Module.h"
#include "script/LuaConnecter.h"

namespace PvMobile {

using engine::ScriptValue;

void LuaRollNumber::RegisterLua() {
    const auto withFile = [](LuaRollNumber& self, const std::string& file, engine::Size digit, std::optional<engine::Vec2> offset) {
        self.Renew().Init(file, digit, offset.value_or(engine::Vec2()));
    };
    const auto withFont = [](LuaRollNumber& self, const std::string& font, const std::string& text, engine::AlignX align) {
        self.Renew().Init(font, text, align);
    };
    OpenLuaNode<LuaRollNumber>("LuaRollNumber")
        .Has({
            {"InitWithFile", withFile},
            {"InitWithLabel", &LuaRollNumber::InitWithLabel},
            {"InitWithBMFont", withFont},
            {"SetRollSecond", &LuaRollNumber::SetRollSecond},
            {"SetRollSpeed", &LuaRollNumber::SetRollSpeed},
            {"DirectSetNumber", &LuaRollNumber::DirectSetNumber},
            {"Start", &LuaRollNumber::Start},
            {"Stop", &LuaRollNumber::Stop},
        });
}

// Values and rolls set on the old number aren't copied to the new one, so a script must set them
// after the `Init` call.
RollNumber& LuaRollNumber::Renew() {
    if (m_rollNumber) m_rollNumber->RemoveFromParent();
    RollNumber* const number = RollNumber::Create();
    AddChild(number);
    m_rollNumber = number;
    return *number;
}

void LuaRollNumber::InitWithLabel(const ScriptValue& label) { Renew().Init(LuaConnecter::ConvertNode({1, label})); }

void LuaRollNumber::SetRollSecond(int from, int to, std::optional<float> seconds, std::optional<int> digits) {
    // Scripts can pass nil in the middle: (0, 100, nil, 3) raises this error, while (0, 100)
    // passes 0 for both optional values. The check comes first, so the error appears even without
    // a number.
    if (digits && !seconds) throw engine::ScriptError("the seconds must be a number when the digits are given");
    if (m_rollNumber) m_rollNumber->SetRollSecond(from, to, seconds.value_or(0), digits.value_or(0));
}

void LuaRollNumber::SetRollSpeed(int from, int to, float speed, std::optional<int> digits) {
    if (m_rollNumber) m_rollNumber->SetRollSpeed(from, to, speed, digits.value_or(0));
}

void LuaRollNumber::DirectSetNumber(int number) {
    if (m_rollNumber) m_rollNumber->DirectSetNumber(number);
}

// The callback always belongs to this node. The target that the script passes is ignored.
void LuaRollNumber::Start(const ScriptValue&, const ScriptValue& completion) {
    if (!m_rollNumber) return;
    const engine::module::Handler handler(*this, "completion", completion);
    // The lambda keeps its own copy of the handler, because the roll can end after this function
    // has returned.
    m_rollNumber->Start([handler] { handler(); });
}

void LuaRollNumber::Stop() {
    // The strong reference keeps the old number alive until its `Stop` returns.
    if (const engine::Strong<RollNumber> number = m_rollNumber.Get()) number->Stop();  // its callback may replace m_rollNumber
}

}

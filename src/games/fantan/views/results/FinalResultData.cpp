#include "games/fantan/views/results/FinalResultData.h"

#include "core/trace/Trace.h"
#include "games/fantan/views/Assets.h"
#include "ui/texts/TextFit.h"

namespace Fantan {

namespace Trace = Velkor::Trace;

namespace {

std::string WithSign(std::int32_t amount) { return (amount >= 0 ? "+" : "") + std::to_string(amount); }

}

FinalResultData::~FinalResultData() { Trace::WriteInfo("FinalResultData::~~FinalResultData"); }

void FinalResultData::SetData(const Figures& figures, engine::Size panel) {
    Trace::WriteInfo("( 0:可以繼續 1:自動配桌區 2:有人斷線 3:有人ｉ幣不足 4:有人點數不足(不顯示) )");
    Trace::WriteInfo("玩家(%s), 男的(%d), 名次(%d), 總輸贏(%d), 經驗值(%d), 繼續嗎(%d)", figures.nickname, figures.isMale, figures.rank,
                     figures.total, figures.experience, figures.continueState);
    constexpr ui::Look kNumber = Bold(40, {255, 192, 0}, ui::kBlack);
    SetContentSize(panel);
    // clang-format off
    m_view.Build(*this, {"CommonResource/CommonGameUI/Result/", {
        {"ownLine",    ui::Picture, "FinalResult_SelfBg.png", "", {0.400f, 0.5f}, {.hidden = !figures.isSelf}},
        {"namePlate",  ui::Picture, "FinalResult_NameBg.png", "", {0.162f, 0.5f}},
        {"nickname",   ui::Text,    "",                       "", {0.100f, 0.5f}, Bold(26, ui::kWhite, {}, 0, ui::kLeft)},
        {"total",      ui::Text,    "",                       "", {0.415f, 0.5f}, kNumber},
        {"experience", ui::Text,    "",                       "", {0.610f, 0.5f}, kNumber},
    }});
    // clang-format on
    m_view.Write("nickname", figures.nickname);
    m_view.Write("total", WithSign(figures.total));
    m_view.Write("experience", WithSign(figures.experience));
    PvMobile::ShrinkToWidth(m_view.Node("nickname"), 0.135f * panel.width);
}

engine::Vec2 FinalResultData::GetAvatarPos() {
    const engine::Node* name = m_view.Find("nickname");
    return name ? engine::Vec2{DisplayFix::Percent(ui::kLeftBottom).x + 50, NodeToWorld(name->Position()).y} : engine::Vec2();
}

}

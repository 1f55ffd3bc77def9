/*
 * Adds a strip with the turn and the score of the current round to the base panel, and fills it
 * from a `RankingRoundModel`. `InitPanel` must run before `SetRankingDataRound`, which writes into
 * the texts it creates. If the model is of another type, the cast in `GetRankingModel` gives null,
 * and requests and updates do nothing.
 */
#include "lobby/ranking/RoundStatePanel.h"

#include "core/text/Format.h"

namespace PvMobile {

void RoundStatePanel::InitPanel(engine::Node*, std::shared_ptr<Pv2::IUserClient> userClient) {
    constexpr TableLayout kLayout{
        .fontSize = 30, .firstStep = 0.08f, .step = 0.09f, .award = {0.8f, 0.485f}, .awardScale = 1.26f, .highlight = {0.37f, 0.451f}};
    // Comes first because the rows below use "board" as their parent.
    InitBasePanel(std::move(userClient), kLayout);

    // `kY` is 0.08 + 2 * 0.09 + 0.08 = 0.34 below the captions: down to the third row, then a gap.
    constexpr float kSize = kLayout.fontSize, kY = kCaptionsY - kLayout.firstStep - 2 * kLayout.step - 0.08f;
    // clang-format off
    m_view.Build(*this, {"CommonResource/ContestPanel/", {
        {"strip",      ui::Picture, "ContestPanel_NotRunningBg.png", "board", {0.056f, 0.273f},      {.anchor = ui::kLeft, .colour = {50, 70, 255}, .opacity = 100}},
        {"",           ui::Text,    "回合：",                        "board", {kRankX, kY},          YellowLabel(ui::kCentre, kSize)},
        {"turn",       ui::Text,    "",                              "board", {kRankX + 0.21f, kY},  WhiteLabel(ui::kRight, kSize)},
        {"",           ui::Text,    "本回合分數：",                  "board", {kScoreX, kY},         YellowLabel(ui::kRight, kSize)},
        {"roundScore", ui::Text,    "",                              "board", {kScoreX + 0.15f, kY}, WhiteLabel(ui::kRight, kSize)},
    }});
    // clang-format on
    m_view.Node("strip").SetScaleX(1.924f);
}

void RoundStatePanel::RequestCurrentRoundScore() {
    if (const auto model = GetRankingModel()) model->RequestCurrentRoundScore();
}

void RoundStatePanel::SetRankingDataRound() {
    const auto model = GetRankingModel();
    if (!model) return;
    m_view.Write("roundScore", Velkor::Sprintf("%d分", model->GetCurrentRoundScore()));
    // The index counts from 0, so index 0 of 5 reads "1/5". Widening to 64 bits before the
    // addition keeps a 32-bit index from overflowing.
    m_view.Write("turn", Velkor::Sprintf("%d/%d", std::int64_t{model->GetTurnIndex()} + 1, model->GetTotalTurn()));
}

}

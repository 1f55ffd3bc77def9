/*
 * Registers four static pages that show Fantan views with made-up data, so no game has to run. A
 * page has a title, a function that fills its node and, in three of the four cases, a number. The
 * effects, a hand's result and the final result come from views that lay themselves out; the page
 * of stamps builds its rows one by one from ResultData.
 */
#include "gallery/Page.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/CardManager.h"
#include "games/fantan/views/ParticleManager.h"
#include "games/fantan/views/TableInfo.h"
#include "games/fantan/views/results/FinalResultManager.h"
#include "games/fantan/views/results/ResultData.h"
#include "games/fantan/views/results/ResultManager.h"

using namespace engine;
using namespace Fantan;

namespace gallery {

static const Page feats(
    "Fantan: feats",
    [](Node& page) {
        constexpr float kScale = 0.5f;
        AddTable(page);
        for (int kind = 0; kind < kEffectKinds; ++kind) {
            // Four effects stand side by side before the next line starts: kind 5 lands at 0.14 +
            // 0.24 * 1 = 0.38 across and 0.72 - 0.44 = 0.28 up. Subtracting the scaled centre puts
            // the middle of the shrunken effect there, not its origin.
            const Vec2 middle = DisplayFix::Percent({0.14f + 0.24f * (kind % 4), 0.72f - 0.44f * (kind / 4)});
            ParticleManager* effect = Show(page, ParticleManager::Create(), middle - DisplayFix::Center() * kScale);
            effect->SetScale(kScale);
            effect->ShowFTParticle(kind % kSeats, kind, {});
        }
    },
    1.6f);

static const Page result(
    "Fantan: a hand's result",
    [](Node& page) {
        AddTable(page);
        Show(page, ResultManager::Create(), {})->ShowFakeResult();
    },
    2);

static const Page rows(
    "Fantan: stamps, the winner, the table's words",
    [](Node& page) {
        AddTable(page);
        const Slots cards = {0x00, 0x11, 0x62, 0x33, 0x04, 0x55, 0x26, 0x37, 0x08, 0x59, 0x6A, 0x7B, 0x4C, kNoCard};
        const Points points[] = {{0, 5, 10, RESULT_CLEAR}, {-55, 0, 0, RESULT_BLOW_OUT}};
        // Row 0 gets a settlement of 700 and empty slots, row 1 gets -700 and the thirteen cards
        // closed by kNoCard. The stamps use the flags of the same Points entry.
        for (int row = 0; row < 2; ++row) {
            ResultData* data = Show(page, ResultData::Create(), DisplayFix::Percent({0.5f, 0.74f - 0.25f * row}));
            data->SetData(row,
                          {"暱稱一共七個字", {.settlement = 700 - 1400 * row, .cards = row ? cards : Slots{}}, points[row], row, 1 - row});
            data->ShowSignets(points[row].flags, 0);
        }
        ResultData* winner = Show(page, ResultData::Create(), DisplayFix::Percent({0.5f, 0.24f}));
        winner->SetData(0, {.nickname = "安娜", .isSelf = true});
        winner->ShowWinner(0);
        Show(page, Sprite::Create(CardManager::GetSpriteFrame(MakeCard(2, kSeven))), DisplayFix::Percent({0.9f, 0.11f}))->SetScale(0.5f);
        TableInfo* info = Show(page, TableInfo::Create(), {});
        info->UpdateTableInfo({.base = 10, .special = 0x7D}, 1, 2, "斬龍廳");
        info->ShowTableInfo("斬龍廳");
    },
    1.5f);

static const Page finalResult("Fantan: final result",
                              [](Node& page) { Show(page, FinalResultManager::Create(true, {}), {})->SetFakeData(); });

}

#include "models/contests/RankingMultipleModel.h"

using namespace Pv2;
using testing::ElementsAre;

namespace {

NewRankingListInfo Entry(std::uint32_t id, RankingType type) { return {1, {}, id, {}, true, {}, {}, type}; }

template <class Record>
Command About(std::uint32_t id, RankingCode::Answer code, const Record& record) {
    Command command(code, record);
    command.WriteContent(id);
    return command;
}

std::vector<std::wstring> TakeMessages(RankingBaseModel& ranking) {
    std::vector<std::wstring> messages;
    for (std::wstring text; ranking.GetRankingMsg(text);) messages.push_back(text);
    return messages;
}

}

TEST(RankingModels, ScoreWaitsForTheListAndAnEntryReplacesItsPlaceholder) {
    RankingMultipleModel rankings;
    std::vector<int> sent;
    rankings.SetRankingCmdSender([&](const Command& command) { sent.push_back(command.Type()); });
    rankings.OnRankingCommand(About(8, RankingCode::Score, ScoreWithDescription{0, 40, {}}));
    rankings.ProcessRankingCommand();
    EXPECT_THAT(sent, ElementsAre());

    rankings.OnReceiveAllRankingList({Entry(7, RankingType(7))});
    rankings.ProcessRankingCommand();
    EXPECT_TRUE(rankings.GetAccumulationModel(7));
    EXPECT_EQ(rankings.GetRankingBaseModel(8)->GetCurrentScore(), 40);
    EXPECT_THAT(sent, ElementsAre(11, 7, 20));

    for (int twice = 0; twice < 2; ++twice) rankings.OnRankingCommand(Command(RankingCode::ListEntry, Entry(8, RANKING_ROUND)));
    EXPECT_TRUE(rankings.GetRoundModel(8));
    EXPECT_THAT(sent, ElementsAre(11, 7, 20, 11, 7));
}

TEST(RankingModels, EarliestValidRankingOfAnOrderIsTheDefault) {
    RankingMultipleModel rankings;
    std::vector list = {Entry(1, RANKING_ACCUMULATION), Entry(2, RANKING_ACCUMULATION), Entry(3, RANKING_ACCUMULATION)};
    list[2].valid = false;
    rankings.OnReceiveAllRankingList(list);
    for (const std::uint32_t id : {1, 2, 3}) {
        RankingInfo info;
        info.startTime = Velkor::DateTime::FromDate(2024, 1, 10 - id);
        rankings.GetRankingBaseModel(id)->OnReceiveRankingInfo(info);
    }
    EXPECT_EQ(rankings.GetDefaultRankingModel()->GetRankingId(), 2u);

    rankings.m_defaultOrderId = 5;
    EXPECT_EQ(rankings.GetDefaultRankingModel()->GetRankingId(), 0u);
    rankings.GetRankingBaseModel(1)->OnReceiveRankingRunning();
    EXPECT_EQ(rankings.GetDefaultRankingModel()->GetRankingId(), 1u);
}

TEST(RankingModels, MessagesAreSplitForTheMarquee) {
    RankingBaseModel ranking;
    for (const wchar_t* text : {L"plain", L"first 【第二名：B", L"【第二名：C"}) ranking.OnReceivePlayMsg({text});
    ranking.OnReceiveResultInfo({L"over", {L"A", L"", L"C"}});
    EXPECT_THAT(TakeMessages(ranking), ElementsAre(L"plain", L"first", L"【第二名：B", L"", L"【第二名：C", L"over", L"A，C"));

    for (int i = 1; i <= 25; ++i) ranking.OnReceiveRankingMessage(std::to_wstring(i));
    EXPECT_EQ(ranking.GetRankingMsgSize(), 21u);
    EXPECT_EQ(ranking.GetRankingMsg(), L"5");
}

/*
 * Tries out the client's models one after the other against a running platform, and prints what
 * they receive. TourModels first has some rounds played, then creates a Tour, which starts the
 * shared service manager and stops it again at its end. Each part of the tour sends requests and
 * then polls in Await, which also makes the models handle their commands: without these calls to
 * Step, no answer would get into a model. An answer that stays away ends the tour with an
 * exception.
 */
#include "practice/console/ModelTour.h"

#include <iostream>
#include <thread>

#include "models/ModelHooks.h"
#include "models/PokerServiceManager.h"
#include "models/chance/RefillWheelModel.h"
#include "models/contests/RankingMultipleModel.h"
#include "models/missions/LimitedDepositModel.h"
#include "models/offers/DiamondVIPModel.h"
#include "models/offers/VerifyBonusModel.h"
#include "models/table/RouletteModel.h"
#include "net/IGameClient.h"
#include "net/IUserClient.h"

namespace practice {
namespace {

using namespace Pv2;
using namespace std::chrono_literals;

void Print(const char* what, Velkor::RecordRef record) { std::cout << what << ": " << Velkor::PrintFields(record) << std::endl; }

class Tour {
public:
    // The rankings get a plain pointer to the user client, so the caller has to keep that client
    // alive for as long as the tour exists.
    Tour(const std::shared_ptr<IUserClient>& user, IGameClient& game) : m_game(game), m_rankings(user.get(), &game) {
        FillModelHooks();
        m_manager.Init(user);
        m_manager.Start();
    }
    // Runs also when a part of the tour throws, so the shared manager doesn't keep running after a
    // failure.
    ~Tour() { m_manager.Stop(); }

    void Offers() {
        const auto vip = m_manager.GetDiamondVIPModel();
        const auto bonus = m_manager.GetVerifyBonusModel();
        const auto limited = m_manager.GetLimitedDepositModel();
        vip->RequestDiamondVIPInfo();
        limited->RequestLimitedMission();
        bonus->RequestBonusInfo();
        // Only the bonus has a state that shows whether its answer has come. The other two
        // requests get their time from Rest.
        Await("the verify bonus", [&] { return bonus->GetState() != VerifyBonusModel::State::Requested; });
        Rest();

        DiamondVIPInfo info;
        vip->GetVIPInfo(info);
        Print("diamond VIP", info);
        Print(bonus->GetState() == VerifyBonusModel::State::Received ? "verify bonus" : "no verify bonus", bonus->GetBonus());
        for (const LimitedDepositPrize& offer : limited->GetPrizes()) Print("limited offer", offer);
    }

    void Wheel() {
        const auto wheel = m_manager.GetRefillWheelModel();
        // Prints the prize on which a wheel stops, and reports it back. If the model has no prize
        // for this plate, it does neither.
        const auto stop = [&](const char* what, RefillWheelPrizeType plate) {
            RefillWheelModel::Prizes prizes;
            int index = -1;
            if (!wheel->GetFallPrizeInfo(prizes, index, plate)) return;
            Print(what, prizes.front());
            wheel->SendResult(prizes.front());
        };
        wheel->RequestFreePlate();
        // This relies on the order of the model's states: NotReady and all states above it end the
        // wait.
        Await("the wheel", [&] { return wheel->GetDataState(RefillWheelPrizeType::Pay) >= RefillWheelModel::NotReady; });
        stop("the free wheel stops at", RefillWheelPrizeType::Free);
        wheel->RequestDiamondFall();
        // A nonzero charge result ends the wait as well, so that a spin that never reaches
        // SpinAnswered doesn't have to run into the time limit.
        Await("a paid spin", [&] {
            return wheel->GetChargeResult().result || wheel->GetDataState(RefillWheelPrizeType::Pay) == RefillWheelModel::SpinAnswered;
        });
        stop("the paid wheel stops at", RefillWheelPrizeType::Pay);
    }

    void Rankings() {
        m_rankings.RequestAllRankingList();
        Await("the rankings", [&] { return m_rankings.IsAcceptCmd(); });
        // Order numbers start at 1, and the first one without a ranking id ends the loop.
        for (unsigned order = 1; m_rankings.GetRankingId(order); ++order) {
            const auto ranking = m_rankings.GetRankingModelByOrderId(order);
            // The ranks arrive separately for each ranking. One that stays empty makes Await
            // throw.
            Await("a ranking", [&] { return !ranking->GetPlayerRankOrder().ranks.empty(); });
            Print("ranking", ranking->GetRankingInfo());
            Print("  around the player", ranking->GetPlayerRankOrder());
            if (const auto monster = m_rankings.GetMonsterModel(ranking->GetRankingId())) Print("  monster", monster->GetMonsterSetting());
        }
    }

    void Roulette() {
        const auto roulette = m_game.RequireRouletteModel();
        roulette->RequestRouletteInfo();
        // A value3 other than 0 is taken as the sign that the data has arrived.
        Await("the roulette", [&] { return roulette->GetData().player.value3 != 0; });
        Print("roulette", roulette->GetData().player);
        if (!roulette->IsRouletteScoreValid()) return;
        // The request and both acknowledgements go out without a pause. Only the coin value shows
        // that the answers are in, so the plate is printed after that wait.
        roulette->RequestRoulettePlate();
        roulette->SendRoulettePlateAck();
        roulette->SendGotICoinsAck();
        Await("its coins", [&] { return roulette->GetData().coinValue != 0; });
        Print("  stops at", roulette->GetData().plate.prize);
        roulette->RequestLeave();
    }

private:
    void Step() {
        m_manager.ProcessCommand();
        m_rankings.ProcessRankingCommand();
        std::this_thread::sleep_for(5ms);
    }
    // Handles commands for a moment, so that answers arrive for which `Await` has no condition.
    void Rest() {
        // 30 steps of at least 5 ms each make about 150 ms or more.
        for (int frame = 0; frame < 30; ++frame) Step();
    }
    // Tests the condition before the first step, so it returns at once if the answer is already
    // there. The time limit of ten seconds is set once and applies to the whole wait.
    void Await(const std::string& what, const std::function<bool()>& condition) {
        for (const auto end = std::chrono::steady_clock::now() + 10s; !condition(); Step()) {
            if (std::chrono::steady_clock::now() > end) throw std::runtime_error("waited in vain for " + what);
        }
    }

    PokerServiceManager& m_manager = *PokerServiceManager::Instance();
    IGameClient& m_game;
    RankingMultipleModel m_rankings;
};

}

void TourModels(const std::shared_ptr<IUserClient>& user, IGameClient& game, const std::function<void()>& playRound) {
    constexpr int kRoundsForASpin = 5;
    // The rounds come before the first request, so that the answers can already take them into
    // account.
    for (int round = 0; round < kRoundsForASpin; ++round) playRound();
    Tour tour(user, game);
    tour.Offers();
    tour.Wheel();
    tour.Rankings();
    tour.Roulette();
}

}

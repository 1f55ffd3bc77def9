/*
 * Declares the service part that keeps the deposit groups and remembers the steps paid to each
 * player. Commands of the client enter through OnCommand, which picks a handler from kCommands,
 * while other code reports a purchase through Deposit.
 */
#pragma once
#include "models/wire/missions/DepositRecords.h"
#include "practice/Module.h"
#include "practice/Period.h"
#include "practice/Prize.h"

namespace practice {

/// Prizes for players who have spent a certain amount of real money. Its settings are "depositMissions" in practice/world.
class DepositMissions : public ServicePart {
public:
    explicit DepositMissions(Hub& hub);

    void Deposit(Player& player, std::uint32_t amount);  // adds to Account::deposit, and notifies the client

private:
    struct Step {
        std::uint32_t id = 0;
        // Compared with the player's whole deposit total, not with a single payment.
        std::uint32_t target = 0;
        std::vector<Prize> prizes;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Group {
        std::uint32_t id = 0;
        std::string name;
        Period period;
        std::vector<Step> steps;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Settings {
        std::vector<Group> groups;

        void Fields(Velkor::FieldVisitor& v) { v.List16("groups", groups); }
    };

    static const Pv2::CommandTable<DepositMissions, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void OnGroups(Player& player);
    void OnPlayerData(Player& player, std::uint32_t groupId);
    void OnClaim(Player& player, const Pv2::CheckActivityRequest& request);
    Pv2::CheckActivityResult::Result Claim(Player& player, const Pv2::CheckActivityRequest& request);

    Settings m_settings;
    // The keys are addresses of steps inside m_settings, so the vectors there mustn't change once
    // the constructor has read them.
    ByPlayer<std::set<const Step*>> m_paid;
};

}

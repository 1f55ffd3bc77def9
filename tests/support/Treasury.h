/*
 * Keeps a finance and an inventory client for the signed-in player and drives both from the
 * player's frames. `Open` replaces the pair, `Load` fills it with data, and coins or diamonds that
 * the finance client reports are collected in `attained`.
 */
#pragma once
#include "models/items/FinanceClient.h"
#include "models/items/InventoryClient.h"
#include "tests/support/SignedIn.h"

/// The finance and inventory clients of a player who is signed in. They handle commands in every frame.
class Treasury : public PvMobile::FinanceClientCallbacks {
public:
    struct Attained {
        unsigned kind;  // 0 coins, 1 diamonds
        int amount;
        std::string text;

        bool operator==(const Attained&) const = default;
    };

    explicit Treasury(SignedIn& player) : m_player(player) {
        // The player keeps its steps for good, so this one may be called after the treasury is
        // gone. The weak pointer then yields nothing, and the step does no work.
        player.EachFrame([weak = std::weak_ptr(m_self)] {
            if (const auto self = weak.lock()) (*self)->Step();
        });
        Open();
    }
    ~Treasury() { Close(); }

    /// Makes new clients, as the app does after every sign-in.
    void Open() {
        constexpr std::uint32_t kClaimsMoney = 10;
        // On the first call both pointers are still null, and `Close` does nothing.
        Close();
        inventory = std::make_shared<PvMobile::InventoryClient>(m_player.user.GetUserClient());
        inventory->Start();
        finance = std::make_shared<PvMobile::FinanceClient>(m_player.user.GetUserClient(), inventory, kClaimsMoney);
        finance->Start();
        finance->SetCallbacks(this);
    }

    /// Requests everything that the treasure box needs.
    void Load() {
        inventory->RequestPlayerItemData();
        inventory->RequestUserDepot();
        inventory->RequestSynthesisItemData();
        m_player.Settle();
    }

    std::vector<Pv2::VitemData> Stacks() const {
        std::vector<Pv2::VitemData> stacks;
        inventory->GetPlayerItemData(stacks);
        return stacks;
    }

    // Sells from the first stack of this item and ignores later ones; without such a stack, it
    // sends nothing. It doesn't wait for the answer.
    void Sell(std::uint32_t item) {
        for (const Pv2::VitemData& stack : Stacks()) {
            if (stack.vitemId != item) continue;
            inventory->SellPlayerVitem(static_cast<int>(stack.slot), item, static_cast<int>(stack.tag));
            return;
        }
    }

    std::shared_ptr<PvMobile::InventoryClient> inventory;
    std::shared_ptr<PvMobile::FinanceClient> finance;
    std::vector<Attained> attained;
    bool isStepped = true;  // false: the clients handle no commands

private:
    void OnAttainTotalMoney(unsigned kind, int amount, const std::string& text) override { attained.push_back({kind, amount, text}); }

    void Step() {
        if (!isStepped) return;
        finance->Process();
        inventory->Process();
    }

    // Finance stops first, as it was given the inventory client to work with.
    void Close() {
        if (finance) finance->Stop();
        if (inventory) inventory->Stop();
    }

    SignedIn& m_player;
    const std::shared_ptr<Treasury*> m_self = std::make_shared<Treasury*>(this);
};

/*
 * Floods the models for prizes and offers, and those for money and inventory, with commands of
 * uniform bytes. Nothing is checked during the flood except that the program survives it.
 * Afterwards one model is cleared and asked again, to show that it still works normally.
 */
#include <gtest/gtest.h>

#include "models/missions/BoxMissionModel.h"
#include "tests/support/Treasury.h"

using namespace Pv2;

// Many commands can be decoded even if their bytes are all 0 or 1. The handlers then get ids, indices and states that no service would
// send.
TEST(PrizeModels, GoOnAfterAnyCommandOfAnyLength) {
    using enum PokerServiceType;
    SignedIn player({.user = "lucky"});
    Treasury treasury(player);
    treasury.Load();
    std::vector<PokerServiceManager::ModelPtr> models;
    for (const auto type : {BoxMission, PrizeActivity, TitleSystem, ShoppingCenter, GodSend, AvatarChanger, VerifyBonus, DepositActivity,
                            LimitedDeposit, RatingPrize, DiamondVip, SignIn})
        models.push_back(player.manager.GetPokerServiceModel(type));

    // Length and byte value: no content, content too short for most fields, and long content with
    // small, zero or largest values.
    constexpr std::pair<std::size_t, std::uint8_t> kContents[] = {{0, 0}, {3, 1}, {200, 0}, {200, 1}, {200, 255}};
    for (const auto& [length, byte] : kContents) {
        const std::vector<std::uint8_t> content(length, byte);
        for (std::uint8_t code = 0; code <= 41; ++code) {
            const Command command(code, content.data(), content.size());
            for (const auto& model : models) {
                model->OnCommand(command);
                // Handles each command before the next one comes, so a failure belongs to a known
                // code and length.
                model->ProcessCommand();
            }
            treasury.finance->OnCommand(command);
            treasury.inventory->OnCommand(command);
        }
        // Gives requests that the handlers may have sent time to be answered.
        player.Settle();
    }

    const auto boxes = player.manager.GetBoxMissionModel();
    // Drops whatever the flood has left, so the checks below depend on a fresh answer.
    boxes->Clear();
    boxes->RequestBoxMission(0);
    player.Settle();
    EXPECT_TRUE(boxes->GetHasBoxMission() && boxes->GetIsRecvAllData());
}

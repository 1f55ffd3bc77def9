/*
 * Asks the table rooms of a fresh platform to lay the text "1x" and expects std::invalid_argument;
 * rooms of other types are skipped.
 */
#include <gtest/gtest.h>

#include "practice/Hub.h"
#include "practice/games/table/TableRoom.h"

using namespace practice;

TEST(LaidCards, EveryGameRefusesWhatItCannotDeal) {
    Platform platform;
    platform.Run([](Hub& hub) {
        for (const auto& [theme, room] : hub.rooms) {
            if (auto* const table = dynamic_cast<TableRoom*>(room.get())) EXPECT_THROW(table->Lay("1x"), std::invalid_argument) << theme;
        }
    });
}

#include <gtest/gtest.h>

#include <set>

#include "engine/pictures/Image.h"
#include "practice/web/Picture.h"

namespace {

using practice::web::PictureFor;

// A picture that can't be decoded yields the width of an empty image, so the comparison fails
// instead of the test crashing.
int WidthOf(const std::string& path) {
    const std::string bytes = PictureFor(path);
    return engine::Image::Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()}).value_or(engine::Image()).width;
}

TEST(PracticePictures, UnknownPictureGetsAStandInThatFitsItsFolder) {
    EXPECT_EQ(WidthOf("/rd2/Apple/com.orvel.PokerService/GameAD/deeper/Unknown.png"), 637);
    EXPECT_EQ(WidthOf("/elsewhere/Unknown.png"), 128);
    EXPECT_EQ(WidthOf("/../resources/CommonResource/Card/CardBack.png"), 128)
        << "files outside the folder of the web pictures aren't served";

    // Equal pictures collapse in the set, so its size counts the different faces among 20 players.
    std::set<std::string> faces;
    for (int player = 0; player < 20; ++player)
        faces.insert(PictureFor("/rd2/kesto/chatservice/profilepictures/" + std::to_string(player)));
    EXPECT_GT(faces.size(), 5u);
}

}

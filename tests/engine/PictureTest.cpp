/*
 * Checks how pictures are decoded, cached, placed, clipped and blended, and how texts are measured
 * and broken into lines. Helpers build plain images, noise, and PNG and JPEG files byte by byte.
 * Tests that draw put nodes into the app's scene and call `ExpectSeen`, which steps the app, saves
 * a screenshot and compares single pixels with the expected colours. Tests of the cache and of the
 * decoder mostly need no drawing: they look at a sprite's size or at whether a load succeeds. The
 * `Texts` tests never draw; they compare sizes and line counts.
 */
#include <SDL.h>
#include <gtest/gtest.h>
#include <zlib.h>

#include <filesystem>
#include <random>
#include <thread>

#include "core/text/Unicode.h"
#include "engine/ReadAhead.h"
#include "engine/pictures/Png.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/SceneFile.h"
#include "engine/system/Files.h"
#include "engine/system/FrameMeter.h"
#include "engine/system/View.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "engine/tree/ClippingNode.h"
#include "engine/tree/Layer.h"
#include "engine/tree/RenderTexture.h"
#include "support/Headless.h"

namespace engine {
namespace {

constexpr Rgba kRedPixel{255, 0, 0}, kGreenPixel{0, 255, 0}, kBluePixel{0, 0, 255}, kWhitePixel{255, 255, 255}, kBlackPixel{0, 0, 0};

// Pixels have four bytes each, in the order in which `Rgba` stores its colours, so a colour can be
// copied as a whole. The width is widened before the multiplication, so a large picture doesn't
// overflow an `int`.
Image Filled(int width, int height, Rgba colour) {
    Image image{width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4)};
    for (std::size_t i = 0; i < image.pixels.size(); i += 4) std::memcpy(&image.pixels[i], &colour, 4);
    return image;
}

/// Random pixels, which make a large file. The middle third of the rows is green.
Image Noisy(int width, int height) {
    Image image = Filled(width, height, kGreenPixel);
    // The seeds are fixed, so each run gets the same bytes. With a height of 600, rows 0 to 199
    // and 400 to 598 are random, while rows 200 to 399 and the last row stay green.
    std::generate(image.pixels.data(), image.At(0, height / 3), [dice = std::minstd_rand()]() mutable { return dice(); });
    std::generate(image.At(0, height * 2 / 3), image.At(0, height - 1), [dice = std::minstd_rand(2)]() mutable { return dice(); });
    return image;
}

ColourLayer* Box(Rgba colour, const Rect& place) {
    auto* box = ColourLayer::Create(colour, place.size);
    box->SetPosition(place.origin);
    return box;
}

/// A grey JPEG file whose pixels are in `scans` parts. Its width and height are 256 * `highBytes` + 8.
std::string Jpeg(int scans, char highBytes = 0) {
    // The pieces contain zero bytes, at which a plain append would stop, so their lengths are
    // given.
    std::string jpeg("\xFF\xD8\xFF\xDB\0\x43\0", 7);
    jpeg.append(64, 1).append("\xFF\xC2\0\x0B\x08", 5).append({highBytes, 8, highBytes, 8}).append("\x01\x01\x11\0", 4);
    jpeg.append("\xFF\xC4\0\x14\0\x01", 6).append(16, 0);
    // A scan adds 11 bytes, so even 1000 of them make a file of little more than 11 kB.
    for (; scans > 0; --scans) jpeg.append("\xFF\xDA\0\x08\x01\x01\0\0\0\0\x7F", 11);
    return jpeg + "\xFF\xD9";
}

// Copies nothing, so the file must outlive the span. A temporary string lasts until the end of the
// full expression, which is enough for a call such as `Decodes(Jpeg(1))`.
std::span<const std::uint8_t> AsBytes(std::string_view file) { return {reinterpret_cast<const std::uint8_t*>(file.data()), file.size()}; }
bool Decodes(std::string_view file) { return Image::Decode(AsBytes(file)).has_value(); }

/// `kind` is the end of the PNG header: bit depth, colour type, two zeros, and 1 if the rows are interlaced.
std::string SmallPng(const std::string& kind, const std::vector<std::pair<std::string, std::string>>& chunks, const std::string& rows,
                     int width = 3, int height = 2) {
    // PNG stores its numbers with the highest byte first: 200 becomes 0, 0, 0, 200.
    const auto number = [](std::size_t value) {
        return std::string{static_cast<char>(value >> 24), static_cast<char>(value >> 16), static_cast<char>(value >> 8),
                           static_cast<char>(value)};
    };
    // `compress` needs room for the worst case and then writes the true length into `size`, to
    // which `packed` is cut.
    uLongf size = compressBound(rows.size());
    std::string packed(size, 0), png = "\x89PNG\r\n\x1a\n";
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()), rows.size());
    packed.resize(size);
    // Width and height take 4 bytes each and `kind` takes 5, which gives the 13 bytes of a PNG
    // header.
    std::vector<std::pair<std::string, std::string>> all{{"IHDR", number(width) + number(height) + kind}};
    all.insert(all.end(), chunks.begin(), chunks.end());
    // The pixel data is spread over four chunks, two of them empty, so a decoder must join them
    // before it unpacks them.
    all.insert(all.end(), {{"IDAT", ""}, {"IDAT", packed.substr(0, 5)}, {"IDAT", ""}, {"IDAT", packed.substr(5)}, {"IEND", ""}});
    for (const auto& [type, data] : all) {
        const std::string body = type + data;
        // The length counts the data alone, while the checksum covers the type and the data.
        png += number(data.size()) + body + number(crc32(0, reinterpret_cast<const Bytef*>(body.data()), static_cast<uInt>(body.size())));
    }
    return png;
}

class Pictures : public testing::Test {
protected:
    // The writable path is the current folder, so a relative name such as `0.png` and a name
    // behind `WritablePath()` lead to the same place.
    Pictures() { Files::SetWritablePath(std::filesystem::current_path().string() + "/"); }

    static void Save(const std::string& name, int width, int height, Rgba colour = kRedPixel) {
        ASSERT_TRUE(Filled(width, height, colour).SavePng(Files::WritablePath() + name));
    }

    struct Spot {
        Vec2 at;
        Rgba colour;
        const char* why;
    };
    /// Checks the colours that a player sees at these points of the screen.
    void ExpectSeen(std::initializer_list<Spot> spots) {
        // A failed assertion in here ends this function but not the test that called it.
        app.Step();
        const std::string path = Files::WritablePath() + "shot.png";
        ASSERT_TRUE(app.Snapshot(path));
        const auto shot = Image::Load(path);
        ASSERT_TRUE(shot && shot->width == 1136 && shot->height == 640);
        for (const Spot& spot : spots) {
            // Points count from the bottom of the screen, rows of the image from its top: y = 100
            // is row 539.
            const std::uint8_t* pixel = shot->At(static_cast<int>(spot.at.x), 639 - static_cast<int>(spot.at.y));
            const std::array<int, 3> wanted{spot.colour.r, spot.colour.g, spot.colour.b};
            // A difference of 2 is allowed, so rounding in blending doesn't fail a test.
            for (std::size_t i = 0; i < 3; ++i) EXPECT_NEAR(pixel[i], wanted[i], 2) << spot.why << ", colour " << i;
        }
    }

    Headless app;
};

TEST_F(Pictures, ComeBackAfterTheSystemTookTheGraphicsContext) {
    Loop::ShutDown();
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    ASSERT_TRUE(Screen::MakeView("a window that nobody sees"));
    Loop::RunScene(Scene::Create());
    Save("red.png", 100, 100);
    app.Add(Sprite::Create("red.png")).SetPosition(100, 100);
    // This texture comes from memory and has no file to be read again, unlike the one above. Both
    // must survive the loss of the context.
    app.Add(Sprite::Create(Texture::Create(Filled(100, 100, kGreenPixel)))).SetPosition(250, 100);
    const auto expectBoth = [this](const char* when) { ExpectSeen({{{100, 100}, kRedPixel, when}, {{250, 100}, kGreenPixel, when}}); };
    expectBoth("before");

    // Replaces the graphics context, as SDL does on a phone.
    SDL_Window* const window = SDL_GL_GetCurrentWindow();
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    ASSERT_TRUE(SDL_GL_CreateContext(window));
    // The textures went with the old context; this event is how the engine learns of it.
    SDL_Event reset{};
    reset.type = SDL_RENDER_DEVICE_RESET;
    SDL_PushEvent(&reset);
    View::PumpEvents();
    expectBoth("after");
}

TEST_F(Pictures, FrameOfASheetIsPreferredToAFileOfTheSameName) {
    Save("coin.png", 20, 10);
    Save("sheet.png", 64, 64);
    // The frame is 30 x 40 and the file is 20 x 10, so a sprite's size tells which of them it got.
    ASSERT_TRUE(Files::Write(Files::WritablePath() + "sheet.plist",
                             "<plist><dict><key>frames</key><dict><key>coin.png</key><dict><key>frame</key><string>{{1,2},{30,40}}</string>"
                             "</dict></dict></dict></plist>"));
    EXPECT_EQ(Sprite::Create("coin.png")->ContentSize(), (Size{20, 10}));

    ASSERT_TRUE(SpriteFrames::AddSheet("sheet.plist"));
    Strong<Sprite> sprite = Sprite::Create("coin.png");
    EXPECT_EQ(sprite->ContentSize(), (Size{30, 40}));

    // When the sheet is removed, the sprite keeps its frame, and the name refers to the picture file again.
    SpriteFrames::RemoveSheet("sheet.plist");
    EXPECT_EQ(sprite->TextureRect(), Rect(1, 2, 30, 40));
    EXPECT_EQ(Sprite::Create("coin.png")->ContentSize(), (Size{20, 10}));

    // Unused frames that were removed come back when their sheet is added again.
    ASSERT_TRUE(SpriteFrames::AddSheet("sheet.plist"));
    app.Step();
    SpriteFrames::RemoveUnused();
    // `Find` doesn't bring a removed frame back, but `Sprite::Create` does, as the end of this
    // test shows.
    EXPECT_EQ(SpriteFrames::Find("coin.png"), nullptr);
    ASSERT_TRUE(SpriteFrames::AddSheet("sheet.plist"));
    EXPECT_NE(SpriteFrames::Find("coin.png"), nullptr);

    // Unused frames that were removed also come back when a sprite needs them.
    app.Step();
    SpriteFrames::RemoveUnused();
    EXPECT_EQ(Sprite::Create("coin.png")->ContentSize(), (Size{30, 40}));
}

TEST_F(Pictures, MissingPictureLeavesASpriteAsItWas) {
    Save("a.png", 20, 10);
    Save("b.png", 60, 50);
    // A missing picture still gives a sprite, with an empty size, so callers get no null pointer.
    Sprite* sprite = Sprite::Create("missing.png");
    ASSERT_NE(sprite, nullptr);
    EXPECT_EQ(sprite->ContentSize(), Size{});

    sprite->SetPosition(7, 8);
    sprite->SetAnchor(0, 1);
    EXPECT_TRUE(sprite->SetPicture("a.png"));
    EXPECT_TRUE(sprite->SetPicture("b.png"));
    EXPECT_FALSE(sprite->SetPicture("missing.png"));
    EXPECT_EQ(sprite->ContentSize(), (Size{60, 50}));
    // The anchor {0, 1} is the upper left corner, so the box reaches from y = 8 - 50 = -42 up to
    // 8. Position, anchor and size are all as they were before the failed call.
    EXPECT_EQ(sprite->BoundingBox(), Rect(7, 8 - 50, 60, 50));
}

TEST_F(Pictures, ATextureInUseOutlivesTheCacheAndFollowsItsFile) {
    Save("a.png", 20, 20, kRedPixel);
    Sprite& sprite = app.Add(Sprite::Create("a.png"));
    sprite.SetPosition(100, 100);
    Textures::Load("a.png");
    ExpectSeen({{{100, 100}, kRedPixel, "as loaded"}});

    Save("a.png", 20, 20, kGreenPixel);
    // The sprite isn't touched, yet it must show the new file: the reload changes the texture that
    // it already holds.
    Textures::Reload("a.png");
    Textures::RemoveUnused();
    // The sprite still uses the texture, so removing unused ones leaves it in the cache.
    EXPECT_EQ(Textures::Count(), 1u);
    // Empties the cache even of textures in use. The sprite must keep its own and still show
    // green.
    Textures::RemoveAll();
    ExpectSeen({{{100, 100}, kGreenPixel, "loaded anew"}});
}

TEST_F(Pictures, UnusedPicturesStayWithinAMemoryBudget) {
    // 1024 x 1024 pixels of 4 bytes make 4 MiB, so the eleven pictures together need 44 MiB
    // unpacked.
    Image large{1024, 1024, std::vector<std::uint8_t>(4 << 20, 255)};
    ASSERT_TRUE(large.SavePng("0.png"));
    const auto path = [](int number) { return std::filesystem::absolute(std::to_string(number) + ".png").string(); };
    const Strong<Sprite> shown = Sprite::Create(path(0));
    for (int number = 1; number <= 10; ++number) {
        // Each copy has its own path, so the cache can't treat two of them as the same picture.
        std::filesystem::copy_file(path(0), path(number));
        Textures::Load(path(number));
        Loop::Step(0.02f);
    }
    for (int frame = 0; frame < 60; ++frame) Loop::Step(0.02f);
    // The first is kept because a sprite shows it, and the last because it is the newest. Number 1
    // is the oldest that nothing uses, so it must go first.
    EXPECT_TRUE(Textures::Find(path(0)) && Textures::Find(path(10)));
    EXPECT_FALSE(Textures::Find(path(1)));
}

TEST_F(Pictures, PicturesThatAreTooLargeWhenUnpackedAreRefused) {
    const auto decodes = [](int width) {
        // A column takes 4 x 4096 bytes, or 16 KiB. With 4097 columns, the picture needs 16 KiB
        // more than 64 MiB, though its uniform pixels pack into a small file.
        return Decodes(Image{width, 4096, std::vector<std::uint8_t>(std::size_t{4} * 4096 * width)}.EncodePng());
    };
    EXPECT_TRUE(decodes(2));
    EXPECT_FALSE(decodes(4097));
}

TEST_F(Pictures, OnlyCompletePngsAndHarmlessJpegsAreDecoded) {
    // The chunk is inserted at 33, directly behind the signature of 8 bytes and the header chunk
    // of 25.
    std::string png = Filled(1, 1, kRedPixel).EncodePng();
    // If a file ends behind this part, SDL_image would read on forever. The engine must refuse such files first.
    png.insert(33, "\0\0\0\4gAMA\0\0\xB1\x8F\x0B\xFC\x61\5", 16);
    EXPECT_TRUE(Decodes(png));
    // Tries each shorter beginning of the file, from no bytes at all to one byte less than the
    // whole.
    for (std::size_t length = 0; length < png.size(); ++length) EXPECT_FALSE(Decodes(png.substr(0, length))) << length << " bytes";
    EXPECT_TRUE(Decodes(Jpeg(1)));
    EXPECT_FALSE(Decodes(Jpeg(1000))) << "a large JPEG with so many scans would take minutes";
    // 256 x 127 + 8 = 32520 pixels on each side, which is more than a thousand million in all.
    EXPECT_FALSE(Decodes(Jpeg(1, '\x7F'))) << "a JPEG with a gigapixel";
    // Neither a PNG nor a JPEG, so it must be refused.
    EXPECT_FALSE(Decodes(std::string("GIF89a\1\0\1\0\x80\0\0\0\0\0\xFF\xFF\xFF,\0\0\0\0\1\0\1\0\0\2\2D\1\0;", 35)));
}

TEST_F(Pictures, PngsOfEveryKindKeepTheirColours) {
    struct Case {
        const char* what;
        std::string kind;
        std::vector<std::pair<std::string, std::string>> chunks;
        // The unpacked pixel data; each row starts with a filter byte, and 0 means that the row is
        // stored as it is.
        std::string rows;
        std::array<std::uint8_t, 8> ends;  // the first pixel and the last
        int width = 3, height = 2;
    };
    using namespace std::string_literals;
    std::string large;
    // A row has the filter byte and 600 bytes with its own number, so 200 rows make 120200 bytes.
    // The last pixel must be 199 in each colour, which shows that the data was read to its end.
    for (int y = 0; y < 200; ++y) large += '\0' + std::string(3 * 200, static_cast<char>(y));
    // The suffix `s` keeps the zero bytes, at which a plain literal would end as a string.
    const std::string palette = "\xff\0\0\0\xff\0\0\0\xff"s;
    // In the grey picture, the first bit of 80 is set, so the first pixel is white. With 16 bits,
    // 4040 is reduced to 40, which is 64. In the palette picture, the first two bits of 40 give
    // entry 1, green; the third pair of bits in 08 gives entry 2, blue, whose alpha is 0.
    // Interlacing sends a 3 x 2 picture in four passes, here of two bytes each.
    const Case cases[] = {
        {"grey, a bit each", "\1\0\0\0\0"s, {}, "\0\x80\0\0"s, {255, 255, 255, 255, 0, 0, 0, 255}},
        {"colours, 16 bits each",
         "\x10\2\0\0\0"s,
         {},
         "\0"s + std::string(18, '\x40') + '\0' + std::string(18, '\x20'),
         {64, 64, 64, 255, 32, 32, 32, 255}},
        {"a palette with a clear colour, interlaced",
         "\2\3\0\0\1"s,
         {{"PLTE", palette}, {"tRNS", "\xff\xff\0"s}},
         "\0\x40\0\0\0\0\0\x08"s,
         {0, 255, 0, 255, 0, 0, 255, 0}},
        {"more than one block holds", "\x08\2\0\0\0"s, {}, large, {0, 0, 0, 255, 199, 199, 199, 255}, 200, 200},
    };
    for (const Case& one : cases) {
        const auto image = Image::Decode(AsBytes(SmallPng(one.kind, one.chunks, one.rows, one.width, one.height)));
        ASSERT_TRUE(image) << one.what;
        EXPECT_TRUE(std::equal(one.ends.begin(), one.ends.begin() + 4, image->At(0, 0))) << one.what;
        EXPECT_TRUE(std::equal(one.ends.begin() + 4, one.ends.end(), image->At(one.width - 1, one.height - 1))) << one.what;
    }
}

TEST_F(Pictures, PartsOfAFileThatHaveNoPixelsAreSkipped) {
    // Three pixels of three bytes and a filter byte make 10 bytes a row, so the picture needs 20.
    // The other 100000 follow the pixels and must not prevent decoding.
    const std::string longText = "a\0\0" + std::string(5000, 'x'), rows(20 + 100000, '\0');
    const std::string png = SmallPng({8, 2, 0, 0, 0}, {{"zTXt", longText}, {"iCCP", longText}}, rows);
    EXPECT_TRUE(Decodes(png));
    EXPECT_LT(png::OnlyPixels(AsBytes(png)).size(), 200u) << "the library would unpack these texts, which may have gigabytes";
    EXPECT_EQ(Image::PromisedSize(AsBytes(Jpeg(100, 16))), std::pair(16 * 256 + 8, 16 * 256 + 8))
        << "the size must be known before the picture is decoded";
}

TEST_F(Pictures, TruncatedAndDamagedPicturesAreRefusedWhenTheyAreLoaded) {
    const std::string whole = Filled(20, 20, kRedPixel).EncodePng();
    std::string damaged = whole;
    // The first 4 of these 10 bytes are the chunk's type, so the change hits the packed pixels,
    // and the checksum no longer fits.
    damaged[whole.find("IDAT") + 10] ^= 0x55;
    // Noise hardly packs, so half of this file ends in the middle of a lot of pixel data.
    const std::string large = Noisy(200, 200).EncodePng();
    for (const std::string& bytes :
         {whole.substr(0, whole.size() / 2), large.substr(0, large.size() / 2), damaged, std::string("<html>Not found</html>")}) {
        ASSERT_TRUE(Files::Write(Files::WritablePath() + "a.png", bytes));
        EXPECT_FALSE(Textures::Load("a.png")) << bytes.size() << " bytes";
    }
}

TEST_F(Pictures, PictureShowsWhatItsFileContainedWhenItWasLoaded) {
    FrameMeter::TurnOn();  // otherwise frames aren't drawn
    Save("a.png", 600, 600, kRedPixel);
    app.Add(Sprite::Create("a.png")).SetPosition(300, 300);
    for (int i = 0; i < 10; ++i) Textures::Reload("a.png");  // each call drops a picture that is waiting or being decoded
    app.Step();
    ASSERT_TRUE(Noisy(600, 600).SavePng(Files::WritablePath() + "a.png"));
    Textures::Reload("a.png");
    // The file goes before the next frame is drawn, so `Reload` must already have its contents.
    // The sprite covers rows 0 to 599, and its middle at {300, 300} lies in the green third.
    Files::Remove(Files::WritablePath() + "a.png");
    ExpectSeen({{{300, 300}, kGreenPixel, "the last one"}});
}

TEST_F(Pictures, ChangedAndDownloadedFilesReplaceThoseThatWereReadAhead) {
    const std::string package = Files::WritablePath() + "package/";
    Files::MakeFolder(package + "sub");
    // This folder lies outside the package. A file put here later plays the part of a download and
    // must win over the packaged one.
    Files::MakeFolder("sub");
    Files::AddSearchPath(package);
    Save("package/sub/a.png", 10, 10);
    Files::Write(package + "sub/a.csb", R"({"children": [{"name": "a", "sprite": "./a.png", "at": [50, 50]}]})");
    // The loop that follows waits until both the picture's size and the scene have been read
    // ahead. Otherwise the changes below could come before there was anything old to replace.
    ReadAhead::Start(package);
    while (!ReadAhead::PictureSize(*Files::Find("sub/a.png")) || !ReadAhead::Scene(*Files::Find("sub/a.csb"))) std::this_thread::yield();
    // Drops the cached textures first, so the width comes from the files and from what was read
    // ahead. The widths 10, 20, 30 and 40 tell which file was used.
    const auto width = [] {
        Textures::RemoveAll();
        return SceneFile::Load("sub/a.csb")->Find("a")->ContentSize().width;
    };
    EXPECT_EQ(width(), 10);
    app.Add(SceneFile::Load("sub/a.csb"));
    ExpectSeen({{{50, 50}, kRedPixel, "its file is opened when it is decoded"}});

    Save("package/sub/a.png", 20, 20);
    EXPECT_EQ(width(), 20);
    Save("sub/a.png", 30, 30);
    EXPECT_EQ(width(), 30);
    Files::Write(package + "sub/a.csb", R"({"children": [{"name": "a", "size": [40, 40]}]})");
    EXPECT_EQ(width(), 40);
    // The search paths outlast this test, so the package is taken out again.
    Files::SetSearchPaths({});
}

TEST_F(Pictures, ATextWithTooManyNewGlyphsForOneFrameIsFinishedLater) {
    FrameMeter::TurnOn();  // otherwise frames aren't drawn
    std::wstring text;
    // Takes 400 neighbouring characters, so no glyph occurs twice and each must be made anew.
    for (wchar_t character = L'一'; text.size() < 400; ++character) text += character;
    // The full block is alone on the last line, which starts in the lower left corner of the
    // screen. The point {10, 12} is the middle of its place, 20 wide and 24 high, and turns white
    // once that glyph is there.
    Label& label = app.Add(Label::Create(Velkor::NarrowString(text + L"\n█"), "", 20, {1100, 0}));
    label.SetOutline(kRedPixel, 1);
    label.SetAlign(AlignX::Left, AlignY::Top);
    label.SetAnchor(Vec2{0, 0});
    ExpectSeen({{{10, 12}, kWhitePixel, "its last glyph"}});
}

TEST_F(Pictures, PicturesAreDrawnWhereTheTreeAndTheSheetPlaceThem) {
    auto* parent = Box(kRedPixel, {100, 100, 100, 100});
    // A child's place is relative to its parent, so this box covers 150 to 250 on the screen and
    // lies half behind the parent.
    parent->AddChild(Box(kGreenPixel, {50, 50, 100, 100}), -1);
    parent->AddChild(Box(kBluePixel, {0, 0, 20, 20}), 1);
    // Covers 110 to 130 and was added after the blue box, which covers 100 to 120. At {115, 115}
    // blue must still win, because z counts before the order of adding.
    parent->AddChild(Box(kWhitePixel, {10, 10, 20, 20}));
    app.Add(parent);
    app.Add(Box({255, 255, 255, 128}, {300, 100, 50, 50}));

    // The picture is packed into the sheet with a quarter turn clockwise, and without its left half, which is empty. Upright, it is red
    // above green, and blue at its right end.
    Image sheet = Filled(20, 40, kGreenPixel);
    // With the quarter turn, the right end of the upright picture is at the bottom of the sheet,
    // so rows from 30 are blue. Its upper half is on the right, so columns from 10 are red.
    for (int y = 0; y < 40; ++y)
        for (int x = 0; x < 20; ++x)
            if (const Rgba colour = y >= 30 ? kBluePixel : kRedPixel; y >= 30 || x >= 10) std::memcpy(sheet.At(x, y), &colour, 4);
    // The picture is 80 wide and its kept part covers 40 to 80. The middle of that part is 60
    // instead of 40, hence the offset 20. On the screen, 400 to 440 stays empty and blue covers
    // 470 to 480.
    Sprite& packed = app.Add(Sprite::Create(SpriteFrame::Create(Texture::Create(sheet), {0, 0, 40, 20}, true, {20, 0}, {80, 20})));
    packed.SetAnchor(0, 0);
    packed.SetPosition(400, 100);

    ExpectSeen({{{160, 160}, kRedPixel, "parent over the child below 0"},
                {{220, 220}, kGreenPixel, "child below 0 beside it"},
                {{115, 115}, kBluePixel, "higher z over lower"},
                {{125, 125}, kWhitePixel, "child over the parent"},
                {{320, 120}, {128, 128, 128}, "half opaque over black"},
                {{420, 110}, kBlackPixel, "trimmed half"},
                {{450, 115}, kRedPixel, "upper half"},
                {{450, 105}, kGreenPixel, "lower half"},
                {{475, 110}, kBluePixel, "right end"}});
    // The flip mirrors the whole width of 80 including the empty half, so blue moves to 400 to 410
    // and the empty half to 440 to 480. Red, once the upper half, is now below.
    packed.SetFlipped(true, true);
    ExpectSeen({{{405, 110}, kBluePixel, "flipped right end"},
                {{430, 105}, kRedPixel, "flipped upper half"},
                {{460, 110}, kBlackPixel, "trimmed"}});
}

TEST_F(Pictures, ClipsNestAndEndWithTheirNodes) {
    auto* outer = ClippingNode::Create(Box({255, 255, 255, 1}, {0, 0, 60, 100}));  // any alpha above 0 works
    outer->AddChild(Box(kRedPixel, {0, 0, 100, 100}));
    // The outer mask ends at 60 and this one starts at 40, so green may show on the screen from
    // 140 to 160, up to y = 150.
    auto* inner = ClippingNode::Create(Box(kWhitePixel, {40, 0, 60, 50}));
    inner->AddChild(Box(kGreenPixel, {0, 0, 100, 100}));
    outer->AddChild(inner);
    outer->AddChild(Box(kBluePixel, {0, 90, 100, 10}));
    outer->SetPosition(100, 100);
    app.Add(outer);

    auto* rect = ClippingRectNode::Create({0, 0, 50, 50});
    rect->SetPosition(300, 100);
    // Both rectangles overlap from 25 to 50, which is 325 to 350 on the screen. A clip that
    // replaced its parent's would also show red at 360.
    auto* second = ClippingRectNode::Create({25, 0, 50, 50});
    second->AddChild(Box(kRedPixel, {0, 0, 100, 100}));
    rect->AddChild(second);
    rect->AddChild(Box(kGreenPixel, {0, 0, 10, 100}));
    app.Add(rect);
    // No clip is around this box, and its point {200, 350} lies outside all the clips above, so
    // white shows that none is left behind.
    app.Add(Box(kWhitePixel, {130, 300, 100, 100}));

    ExpectSeen({{{120, 120}, kRedPixel, "inside the outer one"},
                {{150, 120}, kGreenPixel, "inside both"},
                {{150, 160}, kRedPixel, "outside the inner one"},
                {{180, 120}, kBlackPixel, "outside the outer one"},
                {{150, 195}, kBluePixel, "after the inner one has ended"},
                {{320, 120}, kBlackPixel, "outside the second rectangle"},
                {{340, 120}, kRedPixel, "inside both rectangles"},
                {{360, 120}, kBlackPixel, "outside the first rectangle"},
                {{305, 120}, kGreenPixel, "after the second has ended"},
                {{305, 180}, kBlackPixel, "still in the first"},
                {{200, 350}, kWhitePixel, "after all of them"}});
}

TEST_F(Pictures, OnePictureMasksAnotherInARenderTexture) {
    auto* target = RenderTexture::Create(40, 40);
    target->Begin();
    Sprite* mask = Sprite::Create(Texture::Create(Filled(20, 40, kWhitePixel)));
    mask->SetPosition(10, 20);
    // Writes the mask's pixels as they are, including their alpha. The left half of the target
    // then has full alpha, and the right half has none.
    mask->SetBlend({kBlendOne, kBlendZero});
    target->DrawNode(mask);
    Sprite* picture = Sprite::Create(Texture::Create(Filled(40, 40, kRedPixel)));
    picture->SetPosition(20, 20);
    // Multiplies the picture by the alpha already in the target: red stays where the mask was and
    // vanishes beside it.
    picture->SetBlend({kBlendDestinationAlpha, kBlendZero});
    target->DrawNode(picture);
    target->DrawNode(Box(kGreenPixel, {0, 0, 10, 10}));
    target->End();
    Sprite* result = target->GetSprite();
    // The sprite belongs to the target, so it must leave it before it can join the scene.
    result->RemoveFromParent();
    result->SetPosition(120, 120);
    app.Add(Box(kBluePixel, {0, 0, 300, 300}));
    app.Add(result);
    ExpectSeen(
        {{{110, 130}, kRedPixel, "under the mask"}, {{130, 130}, kBluePixel, "beside it"}, {{105, 105}, kGreenPixel, "lower left corner"}});
}

TEST(Texts, KnowTheirSizeWithoutBeingDrawn) {
    const Headless app;
    Label* label = Label::Create("大廳", "any", 20);
    // A Chinese character is as wide as the font size, and a line is 1.2 times as high: 2 x 20 and
    // 24.
    EXPECT_EQ(label->ContentSize(), (Size{40, 24}));
    label->SetText("大廳\n大廳大廳");
    EXPECT_EQ(label->ContentSize(), (Size{80, 48}));
    label->SetFontSize(10);
    EXPECT_EQ(label->ContentSize(), (Size{40, 24}));
    label->SetText("");
    EXPECT_EQ(label->ContentSize(), Size{});
    // Two characters take 40 of the 45 allowed and a third would need 60, so five characters fill
    // three lines: 40 wide and 3 x 24 high.
    EXPECT_EQ(Label::Measure("大廳大廳大", "", 20, 45), (Size{40, 72}));
}

TEST(Texts, BitmapFontMayListAnImpossibleCharacter) {
    const Headless app;
    // The line with -1 must neither stop the reading nor disturb the `A` after it, which is 5
    // wide.
    Files::Write(Files::WritablePath() + "Odd.fnt", "common lineHeight=10\nchar id=-1 xadvance=9\nchar id=65 xadvance=5\n");
    EXPECT_EQ(BitmapText::Create("A", "Odd.fnt")->ContentSize(), (Size{5, 10}));
}

TEST(Texts, BreakWhereReadersExpect) {
    const Headless app;
    struct Case {
        const char* text;
        float width;
        int lines;
    };
    // Width 0 means no limit. A word with no place to break is cut, an empty line counts, and
    // bytes that aren't valid UTF-8 must not add lines.
    for (const Case& one : {Case{"two words", 0, 1},
                            {"two words", 80, 2},
                            {"一二三四五六", 60, 2},
                            {"一二三，四", 60, 2},
                            {"unbreakableword", 75, 3},
                            {"a\n\nb", 60, 3},
                            {"\xff\xfe broken \xe4", 200, 1}})
        EXPECT_EQ(Label::Create(one.text, "", 20, {one.width, 0})->LineCount(), one.lines) << one.text;
}

}

}

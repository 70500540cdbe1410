/*
 * Plays short clips on a canvas and reads the drawn screen to see which picture is shown, then
 * feeds the decoder damaged files. The player has one picture for the video and one for the
 * placeholder, both as large as the screen. Pass moves the clock and waits for the decoder before
 * each frame, so the results don't depend on how fast decoding runs. TopShows draws and looks
 * without moving the clock.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/Files.h"
#include "engine/video/VideoDecoder.h"
#include "engine/video/VideoPlayer.h"
#include "tests/engine/drawing/DrawingScene.h"
#include "tests/support/Mutation.h"
#include "tests/support/TemporaryFolder.h"

// Both sample clips last a second. Their lower half is black, and the upper half turns red, green, blue and white.
namespace vellicor::engine {
namespace {

const std::string SampleVp8 = "tests/engine/video/vp8.webm", SampleVp9 = "tests/engine/video/vp9.webm";

struct VideoTest : DrawingScene {
    static constexpr Color Yellow{1, 1, 0, 1};
    const tests::TemporaryFolder folder;
    // Built from the folder, so it must be declared after it: members are initialized in the order
    // of their declaration.
    const std::string Scratch = folder / "clip.webm";

    VideoPlayer* player = nullptr;
    std::shared_ptr<Sprite> placeholder;
    int endings = 0;

    void SetUp() override {
        DrawingScene::SetUp();
        Node* canvas = root->AddChild("Canvas")->Add<Canvas>()->GetNode();
        const auto addPicture = [&] {
            Node* node = canvas->AddChild("Picture");
            node->Add<Rectangle>()->SetSize({Width, Height});
            return node;
        };
        player = canvas->Add<VideoPlayer>();
        player->VideoImage = addPicture()->Add<RawImage>();
        player->PlaceholderImage = addPicture()->Add<Image>();
        player->Ended.AddCall(player, [this] { ++endings; });
        placeholder = OneColor(Yellow, 2, 2);
    }

    void Pass(double seconds) {
        // The small limit absorbs the rounding of repeated subtraction. 0.15 then gives three
        // frames, where a remnant just above zero would otherwise add a fourth.
        for (; seconds > 0.001; seconds -= 0.05) {
            player->WaitForDecoder();
            Frame(0.05);
        }
    }
    bool TopShows(Color color) {
        app->GetRenderer().Draw();
        // A point in the middle of the upper half, the one that changes color.
        return Shows(tests::Picture::OfScreen(Width, Height), Width / 2, Height / 8, color);
    }
};

TEST_F(VideoTest, AClipFollowsTheClockAndEndsOnce) {
    for (const std::string& path : {SampleVp8, SampleVp9}) {
        SCOPED_TRACE(path);
        // Both clips run on the same player, so the count starts anew for each.
        endings = 0;
        player->Play(path, OneColor(Yellow, 2, 2));
        // No frame has passed since Play, so there is no picture of the clip yet.
        EXPECT_TRUE(TopShows(Yellow));
        Pass(0.15);
        EXPECT_TRUE(TopShows(Red));
        EXPECT_TRUE(Shows(Shot(), Width / 2, Height * 7 / 8, Black));
        // The clock now stands at 0.4, in the second of the four colors.
        Pass(0.25);
        EXPECT_TRUE(TopShows(Green));

        player->SetPaused(true);
        // Twice the clip's length passes, but the paused clock stays at 0.4. The next 0.45 lead to
        // 0.85, in the last color.
        Pass(2);
        EXPECT_TRUE(TopShows(Green));
        player->SetPaused(false);
        Pass(0.45);
        EXPECT_TRUE(TopShows(White));
        EXPECT_EQ(endings, 0);
        // Goes on well past the end to catch a second call.
        Pass(1);
        EXPECT_EQ(endings, 1);
    }
}

TEST_F(VideoTest, ClipsFollowEachOtherWithoutThePlaceholderAndAReplacedOneDoesNotEnd) {
    // Starts the next clip from within the call that ends the last one. The old clip's last color
    // must stay on the screen until the new one has a picture, so the placeholder does not flash
    // up.
    player->Ended.AddCall(player, [this] {
        player->Play(SampleVp9, placeholder);
        EXPECT_TRUE(TopShows(White));
    });
    player->Play(SampleVp9, placeholder);
    Pass(0.6);
    player->Play(SampleVp8, placeholder);
    // The new clip ends after about one second and its successor after two. An ending of the clip
    // replaced at 0.6 would make it three.
    Pass(2.5);
    EXPECT_EQ(endings, 2);

    player->Play(SampleVp8, placeholder);
    // Passes if the next frame runs although the player is gone.
    player->GetNode()->Destroy();  // while the file is being read
    Frame();
}

TEST_F(VideoTest, AClipThatCannotBeDecodedShowsItsPlaceholderAndStillEnds) {
    const std::vector<uint8_t> whole = ReadWholeFile(SampleVp8);
    std::vector<uint8_t> withBrokenFrame = whole;
    const WebmTrack::Frame third = WebmTrack::Read(whole).Frames.at(2);
    // Only the frame's content is overwritten. Its size and place stay, so the file can still be
    // read as a container.
    std::fill_n(withBrokenFrame.begin() + third.Offset, third.Size, 0xFE);
    // No file, an empty one, one cut off a byte into the third frame, and one with a damaged
    // frame. The last still has a readable length, so it ends after its own second and not after
    // the time set for failed clips.
    const std::pair<std::optional<std::vector<uint8_t>>, double> cases[] = {
        {std::nullopt, VideoPlayer::FailedClipSeconds},
        {std::vector<uint8_t>(), VideoPlayer::FailedClipSeconds},
        {std::vector(whole.begin(), whole.begin() + third.Offset + 1), VideoPlayer::FailedClipSeconds},
        {withBrokenFrame, 1}};
    for (const auto& [file, seconds] : cases) {
        // The case without a file must come first, since the later ones leave theirs in the
        // folder.
        if (file) WriteWholeFile(Scratch, *file);
        errors.clear();
        endings = 0;
        player->Play(Scratch, placeholder);
        Pass(seconds - 0.1);
        // Holds for the damaged frame too, although two whole frames come before it.
        EXPECT_TRUE(TopShows(Yellow));
        EXPECT_EQ(endings, 0);
        Pass(0.3);
        EXPECT_EQ(endings, 1);
        EXPECT_THAT(errors, testing::ElementsAre(testing::HasSubstr("can't be played")));
    }
}

TEST(VideoDecoderTest, AnEmptyBlockOfAnotherTrackIsRefused) {
    std::vector<uint8_t> file = ReadWholeFile(SampleVp8);
    constexpr uint8_t Block[] = {0xA3, 0xB7, 0x81}, Forged[] = {0xA3, 0x84, 0x82, 0, 0, 0, 0xEC, 0xB1};
    const auto block = std::ranges::search(file, Block);
    // Without a match the copy below would write at the end of the vector.
    ASSERT_FALSE(block.empty());
    // Overwrites and does not insert, so the file keeps its length although the new bytes
    // outnumber those found.
    std::ranges::copy(Forged, block.begin());
    EXPECT_THROW(VideoDecoder{file}, std::runtime_error);
}

TEST(VideoDecoderTest, DamagedFilesAreDecodedOrRefused) {
    // A fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 chance(5);
    int refused = 0;
    for (int round = 0; round < 1000; ++round) {
        try {
            VideoDecoder decoder(tests::Mutated(ReadWholeFile(round % 2 ? SampleVp8 : SampleVp9), chance));
            // Decodes everything up to the last frame, since damage may show only there. The index
            // presupposes at least one frame.
            decoder.DecodeUpTo(decoder.Track().Frames.size() - 1);
            EXPECT_THAT(decoder.Track().Length, testing::AllOf(testing::Gt(0), testing::Le(WebmTrack::LongestSeconds)));
        } catch (const std::runtime_error&) {
            ++refused;
        }
    }
    // If hardly a file were refused, the damage would be too slight to test anything. Exceptions
    // of other types are not caught above and fail the test.
    EXPECT_GT(refused, 300);
}

}  // namespace
}  // namespace vellicor::engine

/*
 * Feeds the event small hand-made level packages and checks that broken content is refused or
 * replaced, then examines the shipped video clips. ConfigureLevels builds a valid package around
 * the files a test wants to spoil and launches an event from it; the reports collected in Sent
 * tell why a launch failed. The video tests decode the clips, compare a filmed animal with its
 * placeholder, and check how clip files are named, saved and removed.
 */
#include <filesystem>

#include "engine/Files.h"
#include "engine/Scenes.h"
#include "engine/drawing/Canvas.h"
#include "engine/video/VideoDecoder.h"
#include "engine/video/VideoPlayer.h"
#include "liveops/events/teamgoal/TeamGoalVideoFiles.h"
#include "liveops/events/teamgoal/TeamGoalVideoSettings.h"
#include "tests/liveops/events/teamgoal/TeamGoalTest.h"
#include "ui/SortingOrders.h"

namespace vellicor::teamgoal {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

class TeamGoalPackagesTest : public TeamGoalTest {
protected:
    template <class Record>
    static storage::Bytes Packed(const Record& record) {
        return storage::JexoSerializer::Serialize(record);
    }
    // The one entry points to Sequence7, Bots8 and Payments9 for the segment of the running event.
    static storage::Bytes Description(bool withTeam) {
        return Packed(TeamGoalEventArchiveDescriptionDataModel{{{7, Running()->Segment(), 8, 9}}, withTeam});
    }

    void SetUp() override {
        AwaitEvent();
        _shipped = Running()->Config();
    }
    // Configures an event without a team, of two fields with one jewel each, and with these files replaced.
    std::shared_ptr<TeamGoalEvent> ConfigureLevels(events::PackageFiles files) {
        // insert leaves names alone that are already present, so a caller's file wins over the
        // default one. With four stages of 9 jewels and one jewel per field, the two fields have
        // to be played many times over.
        files.insert({{"Description", Description(false)},
                      {"Sequences/Sequence7", Packed(TeamGoalSequenceDataModel{{5, 6}, {9, 9, 9, 9}, {2, 2}})},
                      {"Sequences/Payments9", Packed(TeamGoalPaymentsDataModel{{{0, 0, 1}}, 20, 1})},
                      {"Levels/Level5", Packed(TeamGoalLevelDataModel{5, 2, {{11, 0, 0}}})},
                      {"Levels/Level6", Packed(TeamGoalLevelDataModel{6, 2, {{11, 1, 1}}})}});
        // Empty bytes mean a missing file. The entry has to be present until here, or the insert
        // above would fill in the default.
        std::erase_if(files, [](const auto& file) { return file.second.empty(); });
        Sent.Take();
        events::ConfigureChanged(Game, Type(), _shipped, ++_lastId, events::EventPackageType::Levels,
                                 events::KivOf(files));
        return Type().GetEvent(_lastId);
    }

private:
    events::MasterConfigEvent _shipped;
    uint32_t _lastId = 0;
};

TEST_F(TeamGoalPackagesTest, AnEventDoesNotLaunchOnLevelsThatFailTheirCheck) {
    const std::pair<events::PackageFiles, std::string> cases[] = {
        {{{"Description", {}}}, "lo_validation_error descr bytes are null. path: Description"},
        {{{"Description", Packed(TeamGoalEventArchiveDescriptionDataModel{})}},
         "game_handled_exception sequence is invalid.path:Description"},
        {{{"Sequences/Sequence7", {9, 9}}}, "game_handled_exception cant deserialize.path:Sequences/Sequence7,error:"},
        {{{"Sequences/Payments9", {}}}, "lo_validation_error payments bytes are null. path: Sequences/Payments9"},
        {{{"Description", Description(true)}, {"Sequences/Bots8", Packed(TeamGoalBalanceDataModel{})}},
         "lo_validation_error path:Sequences/Bots8.error:BotsCountIsInvalid"},
    };
    for (const auto& [files, complaint] : cases) {
        EXPECT_FALSE(ConfigureLevels(files)->HasStarted());
        EXPECT_THAT(Complaints(), ElementsAre(StartsWith(complaint)));
    }
    // Segment 99 is not the running one, which is no mistake in the package: the event does not
    // start, but there is no complaint either.
    const TeamGoalEventArchiveDescriptionDataModel forOthers{{{7, 99, 8, 9}}};
    EXPECT_FALSE(ConfigureLevels({{"Description", Packed(forOthers)}})->HasStarted());
    EXPECT_THAT(Complaints(), ElementsAre());
}

TEST_F(TeamGoalPackagesTest, AClearedFieldStandsInForOneThatCannotBePlayed) {
    // Code 33 needs three columns, and this field has two. Once the jewel of field 5 is dug up,
    // field 6 is due but invalid, so field 5 comes back.
    const auto event = ConfigureLevels({{"Levels/Level6", Packed(TeamGoalLevelDataModel{6, 2, {{33, 0, 0}}})}});
    EXPECT_FALSE(event->WithTeam());
    EXPECT_TRUE(event->Data().Bots.empty());
    EXPECT_TRUE(event->Progress().MakePlayerMove({0, 0}));
    EXPECT_THAT(Complaints(), ElementsAre("game_handled_exception cant validate level:Levels/Level6"));
    EXPECT_EQ(event->Data().Progress->Id, 5u);

    const auto empty = ConfigureLevels({{"Levels/Level5", {}}});
    EXPECT_FALSE(empty->LevelsProvider().GetActualLevelSave()) << "the first field has no stand-in";
    EXPECT_FALSE(empty->Progress().MakePlayerMove({0, 0}));
}

TEST_F(TeamGoalPackagesTest, FieldsAreReplayedUntilTheLastStageIsFull) {
    const auto event = ConfigureLevels({});
    std::set<uint32_t> replayed;
    event->Wallet().Set(99);
    event->OnBannerShown();
    while (!event->IsComplete()) {
        // The sequence index runs on past the two listed fields, so 2 and above means a replay.
        // The set proves that both come back, not in which order.
        if (event->Data().CurrentSequenceIndex >= 2) replayed.insert(event->Data().Progress->Id);
        ASSERT_TRUE(event->Progress().MakePlayerMove(event->Data().Progress->Jewels.at(0).Min()));
    }
    EXPECT_THAT(replayed, ElementsAre(5, 6));
    // Four stages of 9 jewels, one move for each one-cell jewel at a price of 1: 4 * 9 * 1 = 36 of
    // the 99 in the wallet.
    EXPECT_EQ(event->Data().CurrencySpentTotal, 36u);
}

TEST_F(TeamGoalPackagesTest, EveryStageHasClipsThatMoveAndKeepClearOfTheirEdges) {
    const auto video = Running()->GetAnimalVideoSettings();
    // One entry more than there are stages: the extra one, at index 4, is for the time after the
    // last stage is full.
    ASSERT_EQ(video->Stages.size(), SequenceStageCount + 1);
    const Color32 key(video->ChromaKeyTransparencyColor);
    for (size_t stage = 0; stage < video->Stages.size(); ++stage) {
        EXPECT_TRUE(video->Stages[stage].Placeholder);
        ASSERT_FALSE(video->Stages[stage].Clips.empty());
        for (size_t index = 0; index < video->Stages[stage].Clips.size(); ++index) {
            VideoDecoder decoder(ReadWholeFile(Running()->GetClipFile(*video, stage, index)));
            decoder.DecodeUpTo(0);
            // A copy, since decoding further would change the pixels under a mere view.
            const std::vector atRest(decoder.Pixels().begin(), decoder.Pixels().end());
            decoder.DecodeUpTo(decoder.Track().FrameAt(0.55));  // the top of a hop
            // The comparison fails as soon as one colour value differs by 150 or more, so a clip
            // that hardly moves is caught.
            EXPECT_FALSE(
                std::ranges::equal(atRest, decoder.Pixels(), [](int a, int b) { return std::abs(a - b) < 150; }));
            // The last row in memory is the top one, as the picture is stored from the bottom up.
            // Four bytes make a pixel, and the loop reads the first of them, red.
            const auto topRow = decoder.Pixels().last(decoder.Track().Width * 4);
            int farthest = 0;
            for (size_t at = 0; at < topRow.size(); at += 4)
                farthest = std::max(farthest, std::abs(topRow[at] - key.r));
            EXPECT_LT(farthest, 16) << stage << " " << index;
        }
    }
}

TEST_F(TeamGoalPackagesTest, TheKeyedClipLooksLikeThePlaceholder) {
    Game.Take({"screen=gallery_screen"});
    const auto video = Running()->GetAnimalVideoSettings();
    auto* canvas = App().GetScenes().Root()->AddChild("Video")->Add<Canvas>();
    canvas->SetSortingOrder(ui::SortingOrders::System);
    const auto addPicture = [&](float side) {
        Node* node = canvas->GetNode()->AddChild("Picture");
        node->Add<Rectangle>()->SetSize({side, side});
        return node;
    };
    // The backdrop has little green, so a rim left over from the key colour stands out in the
    // green values compared below.
    addPicture(9999)->Add<Image>()->SetColor({0.3f, 0.2f, 0.6f, 1});
    auto* player = canvas->GetNode()->Add<VideoPlayer>();
    player->PlaceholderImage = addPicture(256)->Add<Image>();
    player->VideoImage = addPicture(256)->Add<RawImage>();
    player->VideoImage->SetSharedMaterial(video->TransparencyMaterial);

    for (size_t stage = 0; stage < video->Stages.size(); ++stage) {
        player->Play(Running()->GetClipFile(*video, stage, 0), video->Stages[stage].Placeholder);
        const tests::Picture still = Game.Look();
        Game.Frames(1);
        ASSERT_TRUE(player->IsShowingVideo());
        const tests::Picture filmed = Game.Look();
        tests::Picture::SideBySide({still, filmed}).Keep(fmt::format("alpaca-{}", stage));
        int outliers = 0;
        for (size_t at = 0; at < still.Pixels.size(); ++at)
            outliers += std::abs(still.Pixels[at].g - filmed.Pixels[at].g) > 64;
        EXPECT_LT(outliers, 60) << stage;  // a green outline makes hundreds
    }
}

TEST_F(TeamGoalPackagesTest, ClipFilesStayInTheirFolderAndAreWrittenAgainOrNotAtAll) {
    namespace fs = std::filesystem;
    TeamGoalVideoSettingsScriptable video;
    video.Stages = {{{std::make_shared<VideoClip>("a")}},
                    {{std::make_shared<VideoClip>("b"), std::make_shared<VideoClip>("c")}}};
    // The formats set in the loop below reach this object, so it refers to video instead of
    // copying it, and video has to outlive it.
    const TeamGoalVideoFiles files(57, video);
    // The name joins event, stage and clip: 57_1_0. An empty format and one with path separators
    // both fall back to webm, which keeps the file inside its folder.
    for (auto [format, name] : {std::pair{"mp4", "57_1_0.mp4"}, {"", "57_1_0.webm"}, {"/../../x", "57_1_0.webm"}}) {
        video.PlayerSettings.VideoFormat = format;
        EXPECT_EQ(files.GetVideoFilePath(1, 0), TeamGoalVideoFiles::GetVideoFolderPath() + "/" + name);
    }

    const auto shipped = Running()->GetAnimalVideoSettings();
    const std::string first = Running()->GetClipFile(*shipped, 0, 0);
    fs::remove(first);
    Running()->GetClipFile(*shipped, 1, 0);
    EXPECT_TRUE(fs::exists(first));
    EXPECT_EQ(tests::ReadText(Running()->GetClipFile(*shipped, 0, 0)), shipped->Stages[0].Clips[0]->Bytes());

    std::string error;
    WriteWholeFile(files.GetVideoFilePath(1, 1), BytesOf("an older version"));
    EXPECT_TRUE(files.TrySaveClips(error));
    EXPECT_EQ(tests::ReadText(files.GetVideoFilePath(1, 1)), "c");

    fs::remove(files.GetVideoFilePath(1, 0));
    // A folder that is not empty takes the place of the clip, so the file cannot be written. Clip
    // 0 was saved a moment ago, and its 404 below shows that a failed save also removes the other
    // clips.
    fs::create_directories(files.GetVideoFilePath(1, 0) + "/in the way");
    EXPECT_FALSE(files.TrySaveClips(error));
    EXPECT_THAT(error, StartsWith("clip_index: 1. error: '"));
    EXPECT_FALSE(files.IsFilesValid(error));
    EXPECT_EQ(error, "clip_index: 0. 404");
    EXPECT_TRUE(fs::exists(first)) << "it belongs to another event";
}

}  // namespace
}  // namespace vellicor::teamgoal

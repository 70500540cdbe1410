/*
 * Checks the event's stored records and the two validators for them: the game's own, which returns
 * a single reason, and the one for content files, which reports texts. A table case spoils a fresh
 * valid record, asks both validators and compares their answers, which differ in some rows. The
 * files are written to a folder that lives as long as one test. Reading progress back and reading
 * the designers' JSON forms are covered as well.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "core/json/JsonValue.h"
#include "liveops/events/watersort/records/WaterSortDesignerForms.h"
#include "liveops/events/watersort/records/WaterSortEventDataModel.h"
#include "liveops/events/watersort/records/WaterSortValidationHelper.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::watersort {
namespace {

using storage::JexoSerializer;
using testing::ElementsAreArray;
using testing::HasSubstr;

// Colours 0 and 1 come twice each and fill two flasks of capacity 2; the third flask is marked as
// empty.
WaterSortLevelDataModel TwoColourLevel() {
    return {7, 1, 3, 2, {{{0, 1}}, {{1, 0}}, {{}, true}}};
}
WaterSortSequenceDataModel FiveStageSequence() {
    return {{{1, 1}, {2, 2}, {3, 3}, {4, 4}, {5, 5}}, 10, 2.5f, 5, 3};
}

class WaterSortContentTest : public testing::Test {
protected:
    WaterSortContentTest() { std::filesystem::create_directories(_folder); }
    ~WaterSortContentTest() override { std::filesystem::remove_all(_folder); }

    std::filesystem::path Write(const std::string& name, const storage::Bytes& bytes) {
        // The stream is a temporary, so the file is written out and closed at the end of this
        // statement, before a validator opens it. A file of the same name is replaced.
        std::ofstream(_folder / name, std::ios::binary).write(reinterpret_cast<const char*>(bytes.data()), bytes.size());
        return _folder / name;
    }
    // The validator runs while the arguments are evaluated, so its reports are already in
    // _problems here. They must match the parts in number and order, and the list is emptied for
    // the next call. No parts means that the validator must also return true.
    void ExpectProblems(bool isValid, const std::vector<std::string>& parts) {
        std::vector<testing::Matcher<std::string>> expected;
        for (const std::string& part : parts) expected.push_back(HasSubstr(part));
        EXPECT_THAT(std::exchange(_problems, {}), ElementsAreArray(expected));
        EXPECT_EQ(isValid, parts.empty());
    }

    // The process id keeps test processes that run at the same time out of each other's folder.
    const std::filesystem::path _folder = testing::TempDir() + "water-sort-content-" + std::to_string(getpid());
    std::vector<std::string> _problems;
    WaterSortContentFilesValidationHelper::Report _report = [this](const std::string& m) { _problems.push_back(m); };
};

// The class ids of the progress record are also the codes of plain types.
TEST_F(WaterSortContentTest, ProgressIsReadBackWithoutWhatOnlyLivesInMemory) {
    WaterSortEventDataModel progress;
    progress.Currency = 9;
    progress.RandomSequenceIndex = -1;
    // The true and the 4 must come back as false and 0, because they are not stored.
    progress.Progress->Flasks = {{{3, 3}, false, true, 4}};
    progress.GradualLaunchShownValues[2] = 5;
    storage::Bytes bytes = JexoSerializer::Serialize(progress);
    EXPECT_EQ(bytes[1], 200);          // the payload type
    EXPECT_EQ(bytes[9], 28 + 19 + 7);  // the three descriptions

    auto read = JexoSerializer::Deserialize<WaterSortEventDataModel>(bytes);
    EXPECT_EQ(read->Currency, 9u);
    EXPECT_EQ(read->RandomSequenceIndex, -1);
    EXPECT_EQ(read->GradualLaunchShownValues[2], 5u);
    const auto& flask = read->Progress->Flasks.at(0);
    EXPECT_THAT(flask.Colors, ElementsAreArray({3u, 3u}));
    EXPECT_FALSE(flask.IsCompleted);
    EXPECT_EQ(flask.Id, 0);

    // The record must still load and yield its Currency, so one unfamiliar field does not cost the
    // player the rest.
    bytes[19 + 2] = 13;  // the first field becomes one that this version doesn't know
    EXPECT_EQ(JexoSerializer::Deserialize<WaterSortEventDataModel>(bytes)->Currency, 9u);
}

TEST_F(WaterSortContentTest, LevelsAreChecked) {
    using enum ValidationFailReason;
    using Level = WaterSortLevelDataModel;
    struct Case {
        void (*Spoil)(Level&);
        ValidationFailReason InGame;
        std::vector<std::string> InFile;
    };
    // The validators disagree in some rows. Two flasks with a count of 2 fail in the game and pass
    // as a file; eleven flasks with a count of 10 pass in the game and draw two reports as a file.
    for (const Case& c : std::vector<Case>{
             {[](Level&) {}, None, {}},
             {[](Level& l) { l.Flasks = {}; }, FlasksCountError, {"file L. Flasks length is 0."}},
             {[](Level& l) { l.Flasks.pop_back(), l.FlasksCount = 2; }, FlasksCountError, {}},
             {[](Level& l) { l.Flasks.resize(11, {{}, true}), l.FlasksCount = 10; }, None, {"!=", "more than 10."}},
             {[](Level& l) { l.Flasks[2].IsEmpty = false; }, FlasksError, {"Flask 2 has no colors"}},
             {[](Level& l) { l.Flasks[2].Colors = {0}; }, FlasksError, {"marked as empty, but"}},
             {[](Level& l) { l.Flasks[0].Colors = {0, 1, 1}, l.Flasks[1].Colors = {0}; }, FlasksError, {"Flask 0 Col"}},
             {[](Level& l) { l.Flasks.assign(3, {{}, true}); }, FlasksError, {}},
             {[](Level& l) { l.Flasks[1].Colors = {1}; }, ColorsError, {"Color 0 count 1, required 2."}},
         }) {
        Level level = TwoColourLevel();
        c.Spoil(level);
        EXPECT_EQ(WaterSortValidationHelper::ValidateLevel(&level), c.InGame);
        auto file = Write("L", JexoSerializer::Serialize(level));
        ExpectProblems(WaterSortContentFilesValidationHelper::ValidateLevel(file, _report), c.InFile);
    }
    Level level = TwoColourLevel();
    // The second argument is the size of the palette: colours 0 and 1 need 2, and with 1 the level
    // is refused.
    EXPECT_EQ(WaterSortValidationHelper::ValidateLevel(&level, 2), None);
    EXPECT_EQ(WaterSortValidationHelper::ValidateLevel(&level, 1), ColorsError);
    ExpectProblems(WaterSortContentFilesValidationHelper::ValidateLevel(Write("L", {2}), _report), {"required 2."});
    ExpectProblems(WaterSortContentFilesValidationHelper::ValidateLevel(_folder / "M", _report), {"doesn't exist."});
}

TEST_F(WaterSortContentTest, SequencesAreChecked) {
    using enum ValidationFailReason;
    using Balance = WaterSortSequenceDataModel;
    struct Case {
        void (*Spoil)(Balance&);
        ValidationFailReason InGame;
        std::vector<std::string> InFile;
    };
    // Empty files are enough, as the sequence check needs them to exist and does not mind their
    // content. Level6.bytes is not written, for the sake of the last row.
    for (int id = 1; id <= 5; ++id) Write("Level" + std::to_string(id) + ".bytes", {});
    // With its first stage set to 2, the sequence has stages 2, 2, 3, 4, 5, which are four
    // different ones instead of five. For {1, 6} the game names the repeated id, while the file
    // check reports the stage.
    for (const Case& c : std::vector<Case>{
             {[](Balance&) {}, None, {}},
             {[](Balance& s) { s.Sequence = {}; }, SequenceIsEmpty, {"Sequence length is 0."}},
             {[](Balance& s) { s.MovesPerFinish = 0; }, MovesPerFinish, {"MovesPerFinish is 0."}},
             {[](Balance& s) { s.LastStage = 4; }, StageError, {"LastStage not correct."}},
             {[](Balance& s) { s.Sequence[0].Stage = 2; }, StageError, {"Stages count != 5."}},
             {[](Balance& s) { s.Sequence[4] = {1, 6}; }, IdDuplication, {"stage > 5.", "LastStage"}},
             {[](Balance& s) { s.Sequence[4].Id = 1; }, IdDuplication, {"duplicate id 1."}},
             {[](Balance& s) { s.Sequence[4].Id = 6; }, None, {"Level file Level6.bytes doesn't exist."}},
         }) {
        Balance sequence = FiveStageSequence();
        c.Spoil(sequence);
        EXPECT_EQ(WaterSortValidationHelper::ValidateSequence(&sequence), c.InGame);
        auto file = Write("S", JexoSerializer::Serialize(sequence));
        ExpectProblems(WaterSortContentFilesValidationHelper::ValidateSequence(file, _folder, _report), c.InFile);
    }
}

TEST(WaterSortDesignerFormsTest, AreReadFromJson) {
    // Colours arrive as one text with commas, and keys may be left out, as Colors is in the second
    // flask.
    const auto level = FromJson<WaterSortJsonLevelModel>(
        R"({"Id": 7, "FlaskCapacity": 4, "Flasks": [{"Colors": "0,1"}, {"IsEmpty": true}]})");
    EXPECT_EQ(level.FlaskCapacity, 4u);
    EXPECT_EQ(level.Flasks.at(0).Colors, "0,1");
    EXPECT_TRUE(level.Flasks.at(1).IsEmpty);
    EXPECT_EQ(FromJson<WaterSortJsonSequenceLevelModel>(R"({"Sequence": [{"Stage": 2}]})").Sequence.at(0).Stage, 2u);
}

}  // namespace
}  // namespace vellicor::watersort

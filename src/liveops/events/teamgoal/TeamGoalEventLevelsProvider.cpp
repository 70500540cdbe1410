/*
 * Chooses the field that the team plays and keeps it in the event's record. A started field that
 * is still valid is resumed. Otherwise the next level is read from the levels package and laid
 * out, and if that fails, one of the levels already cleared is played again. Both new and replayed
 * levels pass through GetLevel, so a level that fails validation is never laid out.
 */
#include "liveops/events/teamgoal/TeamGoalEventLevelsProvider.h"

#include "engine/Application.h"
#include "engine/Random.h"
#include "liveops/events/teamgoal/TeamGoalEvent.h"
#include "liveops/events/teamgoal/records/TeamGoalValidationHelper.h"

namespace vellicor::teamgoal {

namespace {

// Rebuilds a level from the saved id, size and jewels and puts it through the same validation as
// one from the package. A save that no longer passes is replaced instead of resumed.
bool CanResume(const TeamGoalEventLevelProgressDataModel& field) {
    const TeamGoalLevelDataModel rest{field.Id, field.FieldSize, field.Jewels};
    return field.IsLevelStarted && !field.IsLevelCompleted &&
           TeamGoalValidationHelper::ValidateLevel(&rest) == ValidationFailReason::None;
}

// The target is the sum of the jewels' cells: jewels of 2 and 3 cells give 5. The cells of the
// field are left for GetActualLevelSave to create.
std::shared_ptr<TeamGoalEventLevelProgressDataModel> LayOut(const TeamGoalLevelDataModel& level) {
    TeamGoalEventLevelProgressDataModel field{level.Id, level.FieldSize, level.Jewels};
    for (const auto& jewel : level.Jewels) field.CellsWithJewels += static_cast<uint32_t>(jewel.Cells().size());
    return std::make_shared<TeamGoalEventLevelProgressDataModel>(std::move(field));
}

}  // namespace

std::shared_ptr<TeamGoalEventLevelProgressDataModel> TeamGoalEventLevelsProvider::GetActualLevelSave() {
    // This is a reference to the record's own pointer, so assigning to it replaces the saved
    // field.
    auto& field = _event.Data().Progress;
    if (!CanResume(*field)) {
        auto level = GetLevel(_event.Progress().GetActualLevelId());
        if (!level) level = GetReplayLevel();
        field = LayOut(level ? *level : TeamGoalLevelDataModel());  // an empty field takes no moves
        // The caller gets null, but the record keeps the empty field, so code that reads Progress
        // still finds an object there.
        if (!level) return nullptr;
    }
    const size_t cells = field->FieldSize * field->FieldSize;
    // A size of 5 needs 25 cells. A list of another length, as in a fresh field, is filled with
    // closed cells, while one that fits keeps its opened cells.
    if (field->Field.size() != cells) field->Field.assign(cells, TeamGoalEventLevelProgressDataModel::Closed);
    return field;
}

std::shared_ptr<TeamGoalLevelDataModel> TeamGoalEventLevelsProvider::GetReplayLevel() const {
    const TeamGoalSequenceDataModel* sequence = _event.Progress().Sequence();
    TeamGoalEventDataModel& data = _event.Data();
    // An update may have left the sequence shorter than the team's way through it.
    const size_t cleared = std::min<size_t>(data.CurrentSequenceIndex, sequence ? sequence->Sequence.size() : 0);
    // Also covers a missing sequence, whose size counts as 0, so the pointer can be followed
    // below.
    if (cleared == 0) return nullptr;
    // The choice is stored in the record, so later calls return the same level. A new one is drawn
    // if none is stored or it no longer fits: a stored 4 with 3 levels cleared is drawn again. The
    // helper compares a signed with an unsigned number correctly.
    if (data.RandomSequenceIndex < 0 || std::cmp_greater_equal(data.RandomSequenceIndex, cleared)) {
        data.RandomSequenceIndex = App().GetRandom().Range(0, static_cast<int>(cleared));
    }
    return GetLevel(sequence->Sequence[static_cast<size_t>(data.RandomSequenceIndex)]);
}

std::shared_ptr<TeamGoalLevelDataModel> TeamGoalEventLevelsProvider::GetLevel(uint32_t levelId) const {
    // The id 0 stands for no level, so no file is read and no failure is reported.
    if (levelId == 0) return nullptr;
    const std::string path = LevelPath(levelId);
    const events::PackageCheck check(_event, events::EventPackageType::Levels);
    std::shared_ptr<TeamGoalLevelDataModel> level;
    const bool isUsable = check.Passes([&] {
        level =
            check.ReadRecord<TeamGoalLevelDataModel>(path, {"levelBytes null.path:{0}", "cant deserialize.path:{0}"});
        if (TeamGoalValidationHelper::ValidateLevel(level.get()) != ValidationFailReason::None) {
            check.Reject(events::ExceptionReason::invalid_value, "cant validate level:" + path);
        }
    });
    // A level may have been read and then rejected, which leaves the pointer set. The result of
    // Passes decides, not the pointer.
    return isUsable ? level : nullptr;
}

}  // namespace vellicor::teamgoal

/*
 * Lists the classes of binary records that a recipe may name, each with the way to judge it. A
 * plain kind carries a Check, which answers with a fault or with an empty text when there is none.
 * A Team Goal kind carries a Convert instead: its Class is the form, which is turned into the real
 * record, validated and serialized in one step. The helpers above RecordKinds adapt validators of
 * different shapes to these two signatures.
 */
#include "tools/packages/Records.h"

#include "engagement/gradual/GradualConditionsRecords.h"
#include "engine/EnumNames.h"
#include "liveops/events/bookstory/records/BookStoryBalance.h"
#include "liveops/events/postcard/PostcardBalanceCheck.h"
#include "liveops/events/postcard/PostcardRecords.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsBalance.h"
#include "liveops/events/preparation/records/PreparationBalance.h"
#include "liveops/events/teamgoal/records/TeamGoalContentConverter.h"
#include "liveops/events/teamgoal/records/TeamGoalValidationHelper.h"
#include "liveops/events/watersort/game/WaterSortSolver.h"
#include "liveops/events/watersort/records/WaterSortValidationHelper.h"
#include "liveops/events/worldmap/records/WorldMapBalanceData.h"
#include "liveops/goals/records/TodaysGoalsContentRecords.h"
#include "presentation/localization/marlo/MarloRecords.h"
#include "savedata/records/MagnetGridBalanceDataContainer.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::tools {

namespace {

// The check is the client's own validator, so that a record that the game would throw away stops the build.
template <class T>
RecordKind Kind(std::function<std::string(const T&)> check = nullptr) {
    // The record arrives as a bare pointer, so the caller must pass an object of exactly the class
    // that stands beside the check. Without a check the answer is an empty text, which means no
    // fault; Convert stays empty.
    return {&ClassOf<T>(), [check](const void* record) { return check ? check(*static_cast<const T*>(record)) : ""; }};
}

// Turns the validator's enumeration into the convention of Check, where an empty text means that
// the record passes.
std::string FaultOf(watersort::ValidationFailReason reason) {
    return reason == watersort::ValidationFailReason::None ? "" : std::string(EnumName(reason));
}

std::string CheckWaterSortSequence(const watersort::WaterSortSequenceDataModel& sequence) {
    return FaultOf(watersort::WaterSortValidationHelper::ValidateSequence(&sequence));
}

std::string CheckWaterSortLevel(const watersort::WaterSortLevelDataModel& level) {
    // The order matters: the client's validator comes first, then the plain counts, and the solver
    // last, so that it searches only levels that have passed the rest. The first fault found is
    // the one reported.
    if (std::string fault = FaultOf(watersort::WaterSortValidationHelper::ValidateLevel(&level)); !fault.empty()) {
        return fault;
    }
    // The count is stored apart from the list, so the two can disagree: a FlasksCount of 8 beside
    // 7 listed flasks stops here.
    if (level.FlasksCount != level.Flasks.size()) return "FlasksCount is not the number of flasks";
    if (level.Flasks.size() > watersort::MaxFlasksCount) return "the screen has no room for so many flasks";
    const auto pours = watersort::Solve(level.Flasks, level.FlasksCapacity);
    // No value means that the solver found no way; an empty list of pours means that there is
    // nothing left to do. Both are faults, and any other answer passes.
    return !pours ? "the level can't be solved" : pours->empty() ? "the level is solved already" : "";
}

template <class Form, class Record>
RecordKind TeamGoalKind(Record (*convert)(const Form&, const std::string&),
                        teamgoal::ValidationFailReason (*validate)(const Record*)) {
    return {.Class = &ClassOf<Form>(), .Convert = [=](const void* form, const std::string& place) {
                // The validator sees the converted record, not the form, so its faults are about
                // what the game will read. A fault is thrown here, as Convert has no text to
                // return it in. The lambda copies both function pointers and so may outlive this
                // call.
                const Record record = convert(*static_cast<const Form*>(form), place);
                const teamgoal::ValidationFailReason fault = validate(&record);
                if (fault != teamgoal::ValidationFailReason::None) throw std::invalid_argument(EnumName(fault));
                return storage::JexoSerializer::Serialize(record);
            }};
}

template <class Balance>
RecordKind StagedBalanceKind() {
    return Kind<Balance>([](const Balance& balance) {
        std::string error;
        // The text decides, not the returned value: a balance passes when error is still empty
        // after the call.
        balance.IsDataValid(error);
        return error;
    });
}

// The mode stands in another record, so a segment passes here if it is valid in any of them.
template <class Segment>
RecordKind StagedSegmentKind() {
    return Kind<Segment>([](const Segment& segment) {
        std::string errors;
        // Modes are tried one at a time, and the first that accepts the segment ends the search.
        // If none does, the answer gathers all their complaints, as in "A: too few; B: too many",
        // because it is not known here which mode was meant.
        for (events::LevelsMode mode : EnumValues<events::LevelsMode>()) {
            std::string error;
            if (segment.IsDataValid(std::vector{mode}, error)) return error;
            errors += (errors.empty() ? "" : "; ") + EnumName(mode) + ": " + error;
        }
        return errors;
    });
}

template <class T>
RecordKind SelfCheckingKind() {
    return Kind<T>([](const T& record) {
        std::string error;
        // As with the staged balances, the text that IsValid leaves is the verdict, and its
        // returned value is not used.
        record.IsValid(error);
        return error;
    });
}

}  // namespace

// A line a class. One of a higher layer also needs that layer in this folder's CMakeLists.txt.
const std::vector<RecordKind>& RecordKinds() {
    using namespace teamgoal::TeamGoalContentConverter;
    using namespace teamgoal::TeamGoalValidationHelper;
    // Built on the first call and shared from then on. The Convert and Validate names come from
    // the two namespaces opened above, and TeamGoalKind deduces the form and the record from the
    // pair, so both functions must speak of the same record type. The two MarloFileContentModel
    // kinds have no check and pass whatever they hold.
    static const std::vector<RecordKind> kinds = {
        StagedBalanceKind<bookstory::EventBalance>(),
        StagedSegmentKind<bookstory::SegmentBalance>(),
        StagedBalanceKind<preparation::EventBalance>(),
        StagedSegmentKind<preparation::SegmentBalance>(),
        Kind<engagement::GradualConditionsMasterConfig>(&engagement::GradualConditionsMasterConfig::Check),
        SelfCheckingKind<goals::TodaysGoalsBalance>(),
        SelfCheckingKind<goals::TodaysGoalsTasks>(),
        SelfCheckingKind<goals::TodaysGoalsSettingsModel>(),
        SelfCheckingKind<goals::TodaysGoalsRewardsContentModel>(),
        SelfCheckingKind<goals::TodaysGoalsLevelsPackContentModel>(),
        Kind<presentation::MarloMainMetaModel>([](const auto& meta) { return meta.Files.empty() ? "no files" : ""; }),
        Kind<presentation::MarloFileContentModelHash>(),
        Kind<presentation::MarloFileContentModelString>(),
        Kind<savedata::MagnetGridBalanceDataContainer>(
            [](const auto& balance) { return balance.Segments.empty() ? "no segments" : ""; }),
        Kind<postcard::PostcardEventBalanceData>(
            [](const auto& balance) { return postcard::BalanceFaults(balance.ToBalance()); }),
        Kind<postcardleaderboards::PostcardsLeaderboardsEventBalanceData>(
            [](const auto& balance) { return postcardleaderboards::BalanceFaults(balance.ToBalance()); }),
        Kind<teamgoal::TeamGoalEventArchiveDescriptionDataModel>(
            [](const auto& description) { return description.Items.empty() ? "no items" : ""; }),
        TeamGoalKind(ConvertBalanceBots, ValidateBots),
        TeamGoalKind(ConvertLevel, ValidateLevel),
        TeamGoalKind(ConvertPayments, ValidatePayments),
        TeamGoalKind(ConvertSequence, ValidateSequence),
        Kind<watersort::WaterSortLevelDataModel>(CheckWaterSortLevel),
        Kind<watersort::WaterSortSequenceDataModel>(CheckWaterSortSequence),
        Kind<worldmap::WorldMapBalanceData>(&worldmap::WorldMapBalanceData::Fault),
    };
    return kinds;
}

}  // namespace vellicor::tools

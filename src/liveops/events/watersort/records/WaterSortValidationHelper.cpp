/*
 * Checks levels and sequences in two ways. The checks of WaterSortValidationHelper take a record
 * already in memory and return a reason at the first broken rule; those of
 * WaterSortContentFilesValidationHelper read a file, pass each problem to the caller's report and
 * go on where they can. Both kinds of level check share CountPortions, but the rules are otherwise
 * written out twice, so a changed rule usually has to be changed in both.
 */
#include "liveops/events/watersort/records/WaterSortValidationHelper.h"

#include <fmt/format.h>

#include <map>
#include <set>

#include "engine/Files.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::watersort {

namespace {

using PortionsByColor = std::map<uint32_t, uint32_t>;

// Flasks {1, 1, 2} and {2, 2, 1} give 3 portions of colour 1 and 3 of colour 2. A colour that is
// not met has no entry, so an empty result means that no flask holds anything.
PortionsByColor CountPortions(const WaterSortLevelDataModel& level) {
    PortionsByColor portions;
    for (const auto& flask : level.Flasks) {
        if (flask.IsEmpty) continue;
        for (uint32_t color : flask.Colors) ++portions[color];
    }
    return portions;
}

// Returns null once the failure is reported. A file that cannot be read and one that cannot be
// parsed end in the same report, with the error text of whichever step failed.
template <class Record>
std::shared_ptr<Record> ReadContentFile(const std::filesystem::path& file, std::string_view kind,
                                        const WaterSortContentFilesValidationHelper::Report& report) {
    std::shared_ptr<Record> record;
    std::string error;
    try {
        if (storage::JexoSerializer::TryDeserialize(ReadWholeFile(file), record, &error)) return record;
    } catch (const std::system_error& unreadable) {
        error = unreadable.what();
    }
    report(fmt::format("Error on deserialize {} file {}, error {}.", kind, file.filename().string(), error));
    return nullptr;
}

// Reports the problems of one file, and remembers that there were some.
struct ContentProblems {
    // File and Report are references, so both must outlive this object.
    std::string_view Kind;
    const std::filesystem::path& File;
    const WaterSortContentFilesValidationHelper::Report& Report;
    bool None = true;

    template <class... Args>
    void Add(fmt::format_string<Args...> problem, Args&&... args) {
        None = false;
        Report(fmt::format("Error on validate {} file {}. {}.", Kind, File.filename().string(),
                           fmt::format(problem, std::forward<Args>(args)...)));
    }
};

// Adds at most one problem for each flask and then goes on to the next. The flask numbers in the
// messages count from 0.
void CheckFlasks(const WaterSortLevelDataModel& level, ContentProblems& problems) {
    for (size_t i = 0; i < level.Flasks.size(); ++i) {
        const auto& flask = level.Flasks[i];
        if (flask.IsEmpty) {
            if (!flask.Colors.empty()) problems.Add("Flask marked as empty, but have a colors");
        } else if (flask.Colors.empty()) {
            problems.Add("Flask {} has no colors but is not marked as empty", i);
        } else if (flask.Colors.size() > level.FlasksCapacity) {
            problems.Add("Flask {} Colors capacity more than level flask capacity", i);
        }
    }
}

// Stops at the first entry with a problem. Returns the stages met until then.
std::set<uint32_t> CheckEntries(const WaterSortSequenceDataModel& sequence, const std::filesystem::path& levels,
                                ContentProblems& problems) {
    std::set<uint32_t> stages, ids;
    for (const auto& [id, stage] : sequence.Sequence) {
        // The stage is noted before the entry is checked, so a sequence with at least one entry
        // gives at least one stage. ValidateSequence relies on this when it reads the highest one.
        stages.insert(stage);
        std::string levelFile = fmt::format("Level{}.bytes", id);
        if (stage > SequenceStageCount) {
            problems.Add("Sequence contains stage > {}", SequenceStageCount);
        } else if (!ids.insert(id).second) {
            problems.Add("Sequence contains duplicate id {}", id);
        } else if (!std::filesystem::exists(levels / levelFile)) {
            problems.Add("Level file {} doesn't exist", levelFile);
        } else {
            continue;
        }
        break;
    }
    return stages;
}

}  // namespace

ValidationFailReason WaterSortValidationHelper::ValidateLevel(const WaterSortLevelDataModel* level,
                                                              std::optional<size_t> paletteSize) {
    using enum ValidationFailReason;
    if (!level) return LevelIsNull;
    if (level->Flasks.size() < MinFlasksCount) return FlasksCountError;
    for (const auto& flask : level->Flasks) {
        // The comparison catches both mismatches at once: a flask marked as empty that has
        // colours, and an unmarked one that has none. After this loop CountPortions can skip the
        // marked flasks without losing a portion.
        if (flask.IsEmpty != flask.Colors.empty() || flask.Colors.size() > level->FlasksCapacity) return FlasksError;
    }
    PortionsByColor portions = CountPortions(*level);
    // A level of nothing but empty flasks would pass the loop below, which has no colours to look
    // at.
    if (portions.empty()) return FlasksError;
    for (const auto& [color, count] : portions) {
        // With a capacity of 4, a colour with 3 or 8 portions is an error. With a palette of 12,
        // colour 11 passes and 12 does not; without a palette size the indexes are not checked.
        if (count != level->FlasksCapacity || (paletteSize && color >= *paletteSize)) return ColorsError;
    }
    return None;
}

ValidationFailReason WaterSortValidationHelper::ValidateSequence(const WaterSortSequenceDataModel* sequence) {
    using enum ValidationFailReason;
    if (!sequence) return SequenceIsNull;
    if (sequence->Sequence.empty()) return SequenceIsEmpty;
    if (sequence->MovesPerFinish == 0) return MovesPerFinish;
    std::set<uint32_t> stages, ids;
    for (const auto& [id, stage] : sequence->Sequence) {
        if (!ids.insert(id).second) return IdDuplication;
        if (stage > SequenceStageCount) return StageError;
        stages.insert(stage);
    }
    // The set is ordered, so its last element is the highest stage. Stages 1 to 5 pass with a
    // LastStage of 5 and fail with 4. The size is compared first, so an empty set is never
    // dereferenced.
    return stages.size() == SequenceStageCount && *stages.rbegin() == sequence->LastStage ? None : StageError;
}

bool WaterSortContentFilesValidationHelper::ValidateLevel(const std::filesystem::path& file, const Report& report) {
    if (!std::filesystem::exists(file)) {
        report("File " + file.string() + " doesn't exist.");
        return false;
    }
    auto level = ReadContentFile<WaterSortLevelDataModel>(file, "level", report);
    if (!level) return false;
    ContentProblems problems{"level", file, report};
    if (level->Flasks.empty()) {
        problems.Add("Flasks length is 0");
        return false;
    }
    if (level->FlasksCount != level->Flasks.size()) problems.Add("FlasksCount != Flasks array length");
    // Both counts are tested because a mismatch between them, reported just above, does not end
    // the check.
    if (level->FlasksCount > MaxFlasksCount || level->Flasks.size() > MaxFlasksCount) {
        problems.Add("Flasks Count more than {}", MaxFlasksCount);
    }
    CheckFlasks(*level, problems);
    for (const auto& [color, count] : CountPortions(*level)) {
        if (count != level->FlasksCapacity) {
            problems.Add("Color {} count {}, required {}", color, count, level->FlasksCapacity);
        }
    }
    return problems.None;
}

// The level files are only looked for, not read, so their content needs a ValidateLevel call for
// each.
bool WaterSortContentFilesValidationHelper::ValidateSequence(const std::filesystem::path& file,
                                                             const std::filesystem::path& levelsDirectory,
                                                             const Report& report) {
    if (!std::filesystem::exists(file)) {
        report("File " + file.filename().string() + " doesn't exist.");
        return false;
    }
    auto sequence = ReadContentFile<WaterSortSequenceDataModel>(file, "sequence", report);
    if (!sequence) return false;
    ContentProblems problems{"sequence", file, report};
    if (sequence->Sequence.empty()) {
        problems.Add("Sequence length is 0");
        return false;
    }
    if (sequence->MovesPerFinish == 0) problems.Add("MovesPerFinish is 0");
    std::set<uint32_t> stages = CheckEntries(*sequence, levelsDirectory, problems);
    if (stages.size() != SequenceStageCount) problems.Add("Stages count != {}", SequenceStageCount);
    if (*stages.rbegin() != sequence->LastStage) problems.Add("LastStage not correct");
    return problems.None;
}

}  // namespace vellicor::watersort

#pragma once

#include <filesystem>
#include <functional>
#include <optional>

#include "liveops/events/watersort/records/WaterSortLevels.h"

namespace vellicor::watersort {

inline constexpr size_t MinFlasksCount = 3;
inline constexpr size_t MaxFlasksCount = 10;
inline constexpr uint32_t SequenceStageCount = 5;

// The names are sent to analytics. A wrong last stage is a StageError; nothing reports LastStage.
enum class ValidationFailReason {
    None,
    SequenceIsNull,
    SequenceIsEmpty,
    MovesPerFinish,
    LastStage,
    IdDuplication,
    StageError,
    LevelIsNull,
    FlasksCountError,
    ColorsError,
    FlasksError,
};

// The checks that the game makes of downloaded content. Each returns the first rule that is broken, or None.
namespace WaterSortValidationHelper {
ValidationFailReason ValidateLevel(const WaterSortLevelDataModel* level, std::optional<size_t> paletteSize = {});
ValidationFailReason ValidateSequence(const WaterSortSequenceDataModel* sequence);
}  // namespace WaterSortValidationHelper

// The checks for whoever builds a package. They tell every problem in words, and return whether there was none.
namespace WaterSortContentFilesValidationHelper {
using Report = std::function<void(const std::string& message)>;
bool ValidateLevel(const std::filesystem::path& file, const Report& report);
// The levels lie in their directory as "Level7.bytes".
bool ValidateSequence(const std::filesystem::path& file, const std::filesystem::path& levelsDirectory,
                      const Report& report);
}  // namespace WaterSortContentFilesValidationHelper

}  // namespace vellicor::watersort

/*
 * Keeps an event's clips on disk under names made of the event id, the stage and the clip's index.
 * Saving, checking and removing all rely on that one naming scheme, so they must change together.
 * Events share the folder, and the id at the front of a name tells their files apart.
 */
#include "liveops/events/teamgoal/TeamGoalVideoFiles.h"

#include <fmt/format.h>

#include <filesystem>

#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "liveops/events/teamgoal/TeamGoalVideoSettings.h"

namespace vellicor::teamgoal {

namespace {

// The format is downloaded, so it must not be able to change the path.
std::string VideoExtensionOf(const std::string& format) {
    // std::isalnum is undefined for negative values, hence the unsigned char. The bound of 128
    // leaves just ASCII, whatever the locale.
    const auto isPlain = [](unsigned char letter) { return letter < 128 && std::isalnum(letter); };
    // So "mp4" stays, while an empty format or one such as "a/b" becomes "webm".
    return !format.empty() && std::ranges::all_of(format, isPlain) ? format : "webm";
}

// This runs at every start, and reading is much faster than writing safely.
void WriteClipIfChanged(const std::string& path, const VideoClip& clip) {
    if (std::filesystem::is_regular_file(path) && TextOf(ReadWholeFile(path)) == clip.Bytes()) return;
    std::filesystem::create_directories(TeamGoalVideoFiles::GetVideoFolderPath());
    WriteWholeFile(path, BytesOf(clip.Bytes()));
}

}  // namespace

std::string TeamGoalVideoFiles::GetVideoFolderPath() {
    return ApplicationUtils::OpsResources() + "/com.talvenor.events.teamgoal.video/files";
}

std::string TeamGoalVideoFiles::GetVideoFilePath(size_t stage, size_t index) const {
    return fmt::format("{}/{}_{}_{}.{}", GetVideoFolderPath(), _eventId, stage, index,
                       VideoExtensionOf(_settings.PlayerSettings.VideoFormat));
}

bool TeamGoalVideoFiles::IsFilesValid(std::string& error) const {
    for (size_t stage = 0; stage < _settings.Stages.size(); ++stage) {
        for (size_t index = 0; index < _settings.Stages[stage].Clips.size(); ++index) {
            // The overload with an error code doesn't throw on a failed check; such a file counts
            // as missing.
            if (std::error_code ignored; std::filesystem::exists(GetVideoFilePath(stage, index), ignored)) continue;
            error = fmt::format("clip_index: {}. 404", stage);
            return false;
        }
    }
    return true;
}

bool TeamGoalVideoFiles::TrySaveClips(std::string& error) const {
    // Declared outside the try so that the message below can tell the stage reached.
    size_t stage = 0;
    try {
        for (; stage < _settings.Stages.size(); ++stage) {
            for (size_t index = 0; const auto& clip : _settings.Stages[stage].Clips) {
                WriteClipIfChanged(GetVideoFilePath(stage, index++), *Ref<VideoClip>(clip));
            }
        }
        return true;
    } catch (const std::exception& failure) {
        error = fmt::format("clip_index: {}. error: '{}'", stage, failure.what());
        RemoveFilesSilent(_eventId);
        return false;
    }
}

void TeamGoalVideoFiles::RemoveFilesSilent(uint32_t eventId) {
    // The underscore matters: "1_" matches "1_0_0.webm" but not "12_0_0.webm", which a bare "1"
    // would also take.
    const std::string prefix = fmt::format("{}_", eventId);
    std::error_code ignored;
    // A folder that doesn't exist or can't be opened gives the end iterator at once, so nothing is
    // removed.
    for (std::filesystem::directory_iterator file(GetVideoFolderPath(), ignored); file != std::filesystem::end(file);
         file.increment(ignored)) {
        if (file->path().filename().string().starts_with(prefix)) std::filesystem::remove(*file, ignored);
    }
}

}  // namespace vellicor::teamgoal

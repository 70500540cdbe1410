#pragma once

#include <cstdint>
#include <string>

namespace vellicor::teamgoal {

class TeamGoalVideoSettingsScriptable;

// The clips of one event's animal as files, from which the video player reads them.
class TeamGoalVideoFiles {
public:
    TeamGoalVideoFiles(uint32_t eventId, const TeamGoalVideoSettingsScriptable& settings)
        : _eventId(eventId), _settings(settings) {}

    static std::string GetVideoFolderPath();
    static void RemoveFilesSilent(uint32_t eventId);

    std::string GetVideoFilePath(size_t stage, size_t index) const;
    bool IsFilesValid(std::string& error) const;  // says whether they all exist
    // Writes the clips that are missing or out of date. If one can't be written, it removes all of them.
    bool TrySaveClips(std::string& error) const;

private:
    const uint32_t _eventId;
    const TeamGoalVideoSettingsScriptable& _settings;
};

}  // namespace vellicor::teamgoal

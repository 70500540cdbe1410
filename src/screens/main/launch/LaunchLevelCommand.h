#pragma once

#include "game/window/GamePlayController.h"
#include "screens/main/launch/ActionSheetCommand.h"

namespace vellicor::screens {

// Opens a level to be played.
class LaunchLevelCommand {
public:
    using Level = std::shared_ptr<levels::LevelModel>;

    virtual ~LaunchLevelCommand() = default;
    virtual void Execute(const Level& level, int scrollIndex, const std::string& sourceScreenId,
                         game::LevelOpeningCallbacks callbacks = {});
};

// Answers a tap in the gallery: the next level opens, a completed one offers its action sheet, and any other is refused.
class LaunchLevelCommandWithActionSheet : public LaunchLevelCommand {
public:
    LaunchLevelCommandWithActionSheet(Ref<LibraryScrollController> libraryScroll, Action onLevelNotAvailable)
        : _libraryScroll(libraryScroll), _onLevelNotAvailable(std::move(onLevelNotAvailable)) {}

    void Execute(const Level& level, int scrollIndex, const std::string& sourceScreenId,
                 game::LevelOpeningCallbacks callbacks) override;

private:
    static bool IsLevelDownloaded(const levels::LevelModel& level, int scrollIndex);
    void ExecuteActionSheetCommand(const Level& level);

    Ref<LibraryScrollController> _libraryScroll;
    Action _onLevelNotAvailable;
    std::shared_ptr<ActionSheetCommand> _actionSheetCommand = std::make_shared<ActionSheetCommand>();
};

}  // namespace vellicor::screens

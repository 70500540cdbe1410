#pragma once

#include <functional>
#include <string>

#include "levels/model/LevelFailure.h"
#include "levels/model/LevelModel.h"

namespace vellicor::levels {

// Refuses a level whose extra pieces don't fit.
class ExtraPiecesLevelStartMismatchException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Loads a level's content for a new play. What goes wrong leads the player back to where the level was started, and is
// explained there. A further load replaces the one on its way, of which nothing more is heard.
class LoadLevelCommand : public Object {
public:
    struct Callbacks {
        std::function<void(const LevelLoadedData&)> OnComplete;
        std::function<void(const LevelFailure&)> OnFailed;
        Action OnLoadFailedPopupClick;
    };

    void Execute(std::shared_ptr<LevelModel> level, Callbacks callbacks);
    // Also for a level that fails later than in its load.
    static void Fail(std::shared_ptr<LevelModel> level, const Callbacks& callbacks, const LevelFailure& failure);

    static std::string GetNoInternetPopupIdForAnalytics(LevelType type, const LevelFailure& failure);

private:
    int _run = 0;  // the latest
};

// Brings a level's content and opens nothing.
class DownloadLevelCommand : public Object {
public:
    void Execute(std::shared_ptr<LevelModel> level, std::function<void(const LevelLoadedData&)> onComplete,
                 std::function<void(const LevelFailure&)> onFailed);
};

}  // namespace vellicor::levels

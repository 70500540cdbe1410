/*
 * Walks through a range of catalogue levels and writes the piece sizes of each to a JSON file.
 * OpenCurrent starts a debug level, OnLevelLoaded begins to listen for the spawned pieces, and
 * OnAllPiecesSpawned measures them, moves _current on and schedules OpenCurrent again. The run
 * ends when _current leaves the range or the catalogue, or through Stop when a level fails or is
 * left.
 */
#include "devtools/cheats/LevelPiecesAnalyzer.h"

#include <fmt/format.h>

#include <filesystem>

#include "core/di/ProjectContext.h"
#include "core/json/JsonValue.h"
#include "core/utils/ApplicationUtils.h"
#include "devtools/cheats/GameCheats.h"
#include "devtools/cheats/LevelInPlay.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/tween/Tween.h"
#include "game/board/LevelData.h"
#include "game/events/PieceEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/catalogue/Orvil.h"
#include "levels/model/LevelModel.h"

namespace vellicor::devtools {

namespace {

constexpr const char* AnalyzerTag = "### [LevelPiecesAnalyzer] ";
constexpr float ExportedPerUnit = 100;

ContainedEvent<>& AllPiecesSpawned() {
    return ProjectContext::GetInstance<game::PieceEvents>()->AllPiecesSpawned;
}

// Takes the sizes from the sprite of the piece's place in the picture, not from the piece in the
// deck. Bounds of 1.2 by 0.5 units become a width of 120, a height of 50 and an area of 6000.
LevelExportData MeasurePieces(const game::LevelData& level) {
    LevelExportData exported{.LevelId = level.LevelModel->Data->OrvilId};
    for (const auto& group : *level.Groups()->CurrentLevelGroups) {
        for (const Ref<game::DraggablePiece>& piece : group->DraggablePieces) {
            const Area bounds = piece->OriginalPiece()->GetSpriteRenderer()->GetSprite()->Bounds();
            const float width = bounds.width * ExportedPerUnit, height = bounds.height * ExportedPerUnit;
            exported.Pieces.push_back({piece->PieceId(), group->Number, width, height, width * height});
        }
    }
    return exported;
}

}  // namespace

void LevelPiecesAnalyzer::Analyze(int startIndex, int lastLevelIndex) {
    // A replaced run may still be listening, and its handler would otherwise be called for the new
    // run's level.
    AllPiecesSpawned().RemoveAll(this);
    _current = startIndex;
    _last = lastLevelIndex;
    _isRunning = true;
    LogInfo(fmt::format("{}Start Analyzing from {} to {}.", AnalyzerTag, startIndex + 1, lastLevelIndex + 1));
    OpenCurrent();
}

void LevelPiecesAnalyzer::OpenCurrent() {
    const auto catalogue = ProjectContext::GetInstance<levels::Orvil>();
    // A start that is negative or beyond the last index ends here too, as a run with nothing to
    // do.
    if (_current > _last || _current < 0 || _current >= catalogue->RegularCatalogLevelsCount()) {
        _isRunning = false;
        return LogInfo(std::string(AnalyzerTag) + "Done.");
    }
    // The id is kept for OnAllPiecesSpawned, which compares it with the level then on the screen.
    _levelId = catalogue->GetRegularLevel(_current).Id;
    const auto onFailed = [this](const levels::LevelFailure&) { Stop("it can't be loaded"); };
    // WhileAlive ties both callbacks to this object, since loading may outlast it.
    OpenDebugLevel(_levelId, {.OnLevelLoaded = WhileAlive(this, &LevelPiecesAnalyzer::OnLevelLoaded),
                              .OnLevelLoadFailed = WhileAlive(this, onFailed)});
}

void LevelPiecesAnalyzer::OnLevelLoaded() {
    AllPiecesSpawned().Add(this, &LevelPiecesAnalyzer::OnAllPiecesSpawned);
}

void LevelPiecesAnalyzer::OnAllPiecesSpawned() {
    // The listener is removed first, so it serves one level and is gone on the paths that stop the
    // run as well.
    AllPiecesSpawned().RemoveAll(this);
    const std::optional<LevelInPlay> level = LevelInPlay::Find();
    // The tester may have left or opened another level in the meantime, and its pieces must not be
    // saved under this level's number.
    if (!level || level->Data().LevelModel->Data->OrvilId != _levelId) return Stop("it was left");
    try {
        Write(MeasurePieces(level->Data()));
    } catch (const std::exception& error) {
        return Stop(error.what());
    }
    // The index moves on after a successful write, so Write and Stop both name the level just
    // handled.
    ++_current;
    Tween::Call(0, this, &LevelPiecesAnalyzer::OpenCurrent);  // the deck that has called is not done yet
}

void LevelPiecesAnalyzer::Write(const LevelExportData& level) const {
    const std::string folder = ApplicationUtils::PersistentDirectory() + "/SpriteInfo";
    // With _current at 4 and an id of 812, the file is level_5_812.json.
    const std::string path = fmt::format("{}/level_{}_{}.json", folder, _current + 1, level.LevelId);
    // The text is made before the disk is touched, so a failed conversion leaves no file behind.
    const std::string json = ToJson(level, true);
    std::filesystem::create_directories(folder);
    WriteWholeFile(path, BytesOf(json));
    LogInfo(fmt::format("{}Info for level {} and id {} collected and saved to: {}", AnalyzerTag, _current + 1,
                        level.LevelId, path));
    LogInfo(fmt::format("{}JSON: \n{}", AnalyzerTag, json));
}

void LevelPiecesAnalyzer::Stop(const std::string& reason) {
    _isRunning = false;
    LogWarning(fmt::format("{}Stopped at level {}: {}", AnalyzerTag, _current + 1, reason));
}

}  // namespace vellicor::devtools

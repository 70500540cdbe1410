#pragma once

#include <string>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::devtools {

// Sizes are in hundredths of a world unit.
struct PieceExportData {
    std::string Id;
    int Stage = 0;
    float Width = 0, Height = 0, Area = 0;

    static void Describe(auto& fields) {
        fields.template Class<PieceExportData>();
        fields("Id", &PieceExportData::Id, Public);
        fields("Stage", &PieceExportData::Stage, Public);
        fields("Width", &PieceExportData::Width, Public);
        fields("Height", &PieceExportData::Height, Public);
        fields("Area", &PieceExportData::Area, Public);
    }
};

struct LevelExportData {
    int LevelId = 0;
    std::vector<PieceExportData> Pieces;  // by stage

    static void Describe(auto& fields) {
        fields.template Class<LevelExportData>();
        fields("LevelId", &LevelExportData::LevelId, Public);
        fields("Pieces", &LevelExportData::Pieces, Public);
    }
};

// A tool for level designers. It opens levels of the regular catalogue one after the other, and writes the sizes of
// each one's pieces to SpriteInfo/level_NUMBER_ID.json in the data folder. Numbers count the catalogue from 1.
class LevelPiecesAnalyzer : public Object {
public:
    // The indices count from 0, and the last one is included. A run that is under way is replaced.
    void Analyze(int startIndex, int lastLevelIndex);
    bool IsRunning() const { return _isRunning; }

private:
    void OpenCurrent();
    void OnLevelLoaded();
    void OnAllPiecesSpawned();
    void Write(const LevelExportData& level) const;
    void Stop(const std::string& reason);

    int _current = 0, _last = 99;
    int _levelId = 0;  // of the level that is being opened
    bool _isRunning = false;
};

}  // namespace vellicor::devtools

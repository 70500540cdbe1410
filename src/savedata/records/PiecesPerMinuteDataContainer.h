/*
 * Saves pieces and seconds for each level played, from which a speed can be worked out. The raw
 * numbers are kept instead of the speed, so several levels can be added up before dividing.
 */
#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// How fast the player was in one level.
struct PiecesPerMinuteItem {
    int OrvilId = 0;
    int16_t Pieces = 0;
    // 120 pieces in 300 seconds make 120 * 60 / 300 = 24 pieces per minute. The default is 0, so a
    // reader must rule that out before dividing.
    int TimeSeconds = 0;

    static void Describe(auto& fields) {
        fields.template Class<PiecesPerMinuteItem>(ClassId(58));
        fields("OrvilId", &PiecesPerMinuteItem::OrvilId, At(0));
        fields("Pieces", &PiecesPerMinuteItem::Pieces, At(1));
        fields("TimeSeconds", &PiecesPerMinuteItem::TimeSeconds, At(2));
    }
};

struct PiecesPerMinuteDataContainer {
    std::vector<PiecesPerMinuteItem> Levels;  // the latest is the last

    static void Describe(auto& fields) {
        fields.template Class<PiecesPerMinuteDataContainer>(ClassId(57), ContainerId(33));
        fields("Levels", &PiecesPerMinuteDataContainer::Levels, At(0));
    }
};

class PiecesPerMinuteDataWrapper final : public SaveFile<PiecesPerMinuteDataWrapper, PiecesPerMinuteDataContainer> {
public:
    static constexpr const char* FileName = "ppm_data";
};

}  // namespace vellicor::savedata

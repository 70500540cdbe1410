#pragma once

#include "app/config/ParamsCheck.h"
#include "engine/Describe.h"

namespace vellicor::app {

// Pieces without contours, and those that may be placed freely, as the configuration has them; 1 is on.
struct SoftPiecesParams {
    int Contourless = 0, Freeplace = 0;
    int ContourlessMagnet = 100;  // the distance at which a place attracts its piece, in per cent of the usual

    static void Describe(auto& fields) {
        fields.template Class<SoftPiecesParams>();
        fields("contourless", &SoftPiecesParams::Contourless, Public);
        fields("contourless_magnet", &SoftPiecesParams::ContourlessMagnet, Public);
        fields("freeplace", &SoftPiecesParams::Freeplace, Public);
    }
    static SoftPiecesParams Android() { return {}; }
    static SoftPiecesParams Ios() { return {}; }

    void Validate(const SoftPiecesParams& defaults) {
        ParamsCheck check("soft_pieces", "SoftPiecesParams");
        check.Range("contourless", Contourless, defaults.Contourless, 0, 1);
        check.Range("freeplace", Freeplace, defaults.Freeplace, 0, 1);
        check.Range("contourless_magnet", ContourlessMagnet, defaults.ContourlessMagnet, 100, 1000);
    }
};

}  // namespace vellicor::app

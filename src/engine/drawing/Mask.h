#pragma once

#include "engine/drawing/DrawingPart.h"

namespace vellicor::engine {

// The graphic on the same node cuts everything below it to its own shape, whatever that is and however it is turned.
// Masks nest.
class Mask : public DrawingPart {
public:
    static void Describe(auto& fields) {
        fields.template Class<Mask, DrawingPart>();
        fields("showGraphic", &Mask::_showGraphic);
        fields("alphaCutoff", &Mask::_alphaCutoff);
        fields("inverted", &Mask::_inverted);
    }

    bool ShowsGraphic() const { return _showGraphic; }
    void SetShowGraphic(bool show);
    float AlphaCutoff() const { return _alphaCutoff; }
    bool IsInverted() const { return _inverted; }  // shows only what lies outside the shape
    void SetInverted(bool inverted);

    void OpenBranch(DrawingBranch& branch, DrawingList& list) override;

private:
    bool _showGraphic = true;
    float _alphaCutoff = 0.5f;
    bool _inverted = false;
};

}  // namespace vellicor::engine

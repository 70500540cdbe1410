#pragma once

#include <string>
#include <vector>

#include "Document.h"
#include "Drawing.h"
#include "Picture.h"

namespace vellicor::tools {

// One thing of a level picture: a drawing at a place. `At` is the middle of its foot, in thousandths of the picture
// from the upper left; `Size` its width. It turns about its middle, after it was flipped.
struct SceneObject {
    int Line = 0;
    int Id = 0, Stage = 0;  // of pieces
    std::string Name;
    ArtDrawing Drawing;
    double X = 0, Y = 0, Size = 0, Turn = 0;
    bool Flip = false;
};

// Something that plays once a piece is in its place.
struct SceneEffect {
    int Line = 0;
    int Piece = 0;
    std::string Kind;
    double X = 0, Y = 0;
};

// A level picture as it is authored: assets/levels/<set>/<number>-<name>.json.
struct Scene {
    std::string Place;
    int Number = 0, Date = 0;
    std::string Name, Artist;
    double Size = 1000;
    std::string Background;  // SVG
    int BackgroundLine = 0;
    std::vector<SceneObject> Objects, Extras;  // each drawn over those before it
    std::vector<SceneEffect> Effects;

    // Throws Mistake for whatever the game couldn't show or play.
    static Scene Read(const std::string& path, const ArtSet& art);
    int Stages() const;
};

}  // namespace vellicor::tools

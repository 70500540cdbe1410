/*
 * Turns a scene into pixels and packs them into bundles, and finds pieces that can be mistaken for
 * each other. DrawPiece makes each object a Piece: a cut-out drawing, its contour lines and its
 * place in the picture. LevelPacker draws the background and the pieces once, when it is
 * constructed; PackLevel then writes them through LevelObject as nodes and atlas frames, and
 * PackPreview paints them over each other. Places count in pixels from the upper left corner until
 * LevelObject turns them into game units. Pieces point into the scene, which must outlive them.
 */
#include "Level.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <sstream>

#include "Atlas.h"
#include "Contour.h"
#include "Look.h"
#include "engine/assets/BundleFile.h"

namespace vellicor::tools {

namespace {

constexpr int Side = 1280;     // pixels of a picture: what a phone shows of it
constexpr float Units = 2048;  // its width in the game
constexpr float LineWidth = 2.1f;
constexpr std::array<uint8_t, 3> LineColor{122, 108, 94};
constexpr float LineOpacity = 0.8f, FillOpacity = 0.6f;
// 0.625, so one pixel of the picture covers 1.6 units of the game.
constexpr float PixelsPerUnit = Side / Units;

// A drawing at its place in the picture, cut to what shows of it.
struct Piece {
    const SceneObject* Object = nullptr;
    // Drawing and Line both have this size. It can reach past the edges of the picture.
    Box Place;  // pixels of the picture
    Picture Drawing, Line;
};

// Rounds to two decimals, so 1.239 becomes 1.24. The classic locale keeps the decimal sign a
// point, whatever the program's own locale is.
std::string Number(double value) {
    std::ostringstream text;
    text.imbue(std::locale::classic());
    text << std::round(value * 100) / 100;
    return text.str();
}

std::string Document(const std::string& body, double x, double y, double width, double height) {
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" width=\"" +
           Number(width) + "\" height=\"" + Number(height) + "\" viewBox=\"" + Number(x) + " " + Number(y) + " " +
           Number(width) + " " + Number(height) + "\">" + body + "</svg>";
}

// Throws Mistake when nothing of the object shows or when it lies outside the picture. X and Y are
// the middle of the lower edge before turning; the turn itself goes around the drawing's middle. A
// drawing of 50 by 25 with Size 100 gets scale 2 and height 50, so with Y 400 its middle is at
// 375.
Piece DrawPiece(const SceneObject& object, const Scene& scene) {
    double scale = object.Size / object.Drawing.Width;
    double width = object.Size, height = object.Drawing.Height * scale;
    double middleX = object.X, middleY = object.Y - height / 2;
    // Everything that a turned drawing could reach, in whole pixels of the picture.
    double pixels = Side / scene.Size, reach = std::hypot(width, height) / 2 * pixels + 2;
    // A square, since half the diagonal is the farthest that a corner gets at any angle. For 30 by
    // 40 pixels around 100 the reach is 27, so the box starts at 73 and is 55 wide.
    Box box{static_cast<int>(std::floor(middleX * pixels - reach)),
            static_cast<int>(std::floor(middleY * pixels - reach)), static_cast<int>(std::ceil(2 * reach)) + 1,
            static_cast<int>(std::ceil(2 * reach)) + 1};
    // SVG applies these from right to left: the drawing's middle goes to the origin, then it is
    // scaled and perhaps mirrored, turned, and moved to its place. The scale is written with six
    // decimals, as the two of Number are too coarse for a factor such as 0.0123.
    std::string body =
        "<g transform=\"translate(" + Number(middleX) + " " + Number(middleY) + ") rotate(" + Number(object.Turn) +
        ") scale(" + std::to_string(object.Flip ? -scale : scale) + " " + std::to_string(scale) + ") translate(" +
        Number(-object.Drawing.Width / 2) + " " + Number(-object.Drawing.Height / 2) + ")\"><svg width=\"" +
        Number(object.Drawing.Width) + "\" height=\"" + Number(object.Drawing.Height) + "\" viewBox=\"0 0 " +
        Number(object.Drawing.Width) + " " + Number(object.Drawing.Height) + "\">" + object.Drawing.Body + "</svg></g>";
    // Twice as fine as it is stored: the smaller copy is smoother, and the lines find their edges.
    std::string svg = Document(body, box.X / pixels, box.Y / pixels, box.Width / pixels, box.Height / pixels);
    Picture fine = DrawSvg(svg, box.Width * 2, box.Height * 2, scene.Place, object.Line);
    Picture whole = fine.Halved();
    Box visible = whole.Visible();
    if (visible.IsEmpty()) throw Mistake(scene.Place, object.Line, "nothing of '" + object.Name + "' is to be seen");
    // `visible` counts from the corner of `box`, so that is added before comparing with the
    // picture. Both checks must precede the margin, which would make an empty box look filled.
    Box shown = Box{box.X + visible.X, box.Y + visible.Y, visible.Width, visible.Height}.Within({0, 0, Side, Side});
    if (shown.IsEmpty()) throw Mistake(scene.Place, object.Line, "'" + object.Name + "' lies beyond the picture");
    visible = visible.Grown(2);  // room for soft edges and for the lines
    Piece piece{&object, {box.X + visible.X, box.Y + visible.Y, visible.Width, visible.Height}, whole.Cut(visible), {}};
    // In the fine picture {10, 20, 30, 40} lies at {20, 40, 60, 80}. The lines are later laid over
    // Drawing pixel by pixel, so they must come out at its size.
    piece.Line =
        TraceContour(fine.Cut({visible.X * 2, visible.Y * 2, visible.Width * 2, visible.Height * 2}), LineWidth);
    return piece;
}

// A piece that is half as large again tells itself by that.
bool HaveLikeSizes(const Piece& one, const Piece& other) {
    const auto [smaller, larger] =
        std::minmax({std::max(one.Place.Width, one.Place.Height), std::max(other.Place.Width, other.Place.Height)});
    // The larger one must stay below one and a half times the smaller: 149 against 100 passes (298
    // < 300), 150 doesn't.
    return 2 * larger < 3 * smaller;
}

// What the game compares the pieces of different pictures by. A drawing is known again however it is turned.
std::string ShapeOf(const Piece& piece, const Scene& scene) {
    if (piece.Object->Turn == 0) return DescribeLook(piece.Drawing, piece.Line).ShapeText();
    // Drawn anew without its turn, in the middle of the picture so that it can't fail for lying
    // outside. Flip is kept, so a mirrored drawing has a shape of its own. `drawn` points at
    // `upright` and must not outlive it.
    SceneObject upright = *piece.Object;
    upright.X = upright.Y = scene.Size / 2;
    upright.Turn = 0;
    const Piece drawn = DrawPiece(upright, scene);
    return DescribeLook(drawn.Drawing, drawn.Line).ShapeText();
}

// What an unplaced piece shows: its lines on a pale ground, except where another of its stage stands before it.
Picture DrawOutline(const Piece& piece, const std::vector<Piece>& before) {
    Picture outline = piece.Drawing;
    outline.Tint({255, 255, 255});
    outline.Fade(FillOpacity);
    Picture lines = piece.Line;
    lines.Tint(LineColor);
    lines.Fade(LineOpacity);
    outline.Draw(lines, 0, 0);
    for (const Piece& other : before) {
        // Later elements stand in front, which is told by their addresses. So `piece` must be an
        // element of `before` itself, not a copy. The offset turns picture places into places
        // within this piece: one at 130 before one at 100 erases from 30 on.
        if (other.Object->Stage != piece.Object->Stage || &other <= &piece) continue;
        outline.Erase(other.Drawing, other.Place.X - piece.Place.X, other.Place.Y - piece.Place.Y);
    }
    return outline;
}

// The level object, a template of its own bundle, and the sprites that it shows. Its origin is the middle of the
// picture's lower edge.
class LevelObject {
public:
    // Leaves the outermost node open: Save closes it, in the saved text only. Each Open needs its
    // Close before that.
    explicit LevelObject(const Scene& scene) : _scene(scene) {
        _text << "<Node name=\"Level " << scene.Number << "\" rectangle=\"false\">\n<LevelInfo number=\""
              << scene.Number << "\" date=\"" << scene.Date << "\" artist=\"" << XmlEscaped(scene.Artist)
              << "\" name=\"" << XmlEscaped(scene.Name) << "\"/>\n";
    }

    void Open(const std::string& name) { _text << "<Node name=\"" << name << "\">\n"; }
    void Close() { _text << "</Node>\n"; }
    void AddSprite(const std::string& name, const std::string& sprite, Picture drawing, const Box& place, int order,
                   const std::string& components = {}) {
        _atlas.AddFrame(sprite, _scene.Place, std::move(drawing), {PixelsPerUnit});
        // Positions are those of the sprite's middle, and y is turned to point up. A place of
        // {640, 1180, 100, 100} gives (640 + 50 - 640) / 0.625 = 80 and (1280 - 1180 - 50) / 0.625
        // = 80.
        double x = (place.X + place.Width / 2.0 - Side / 2.0) / PixelsPerUnit;
        double y = (Side - place.Y - place.Height / 2.0) / PixelsPerUnit;
        _text << "<Node name=\"" << XmlEscaped(name) << "\" position=\"" << Number(x) << " " << Number(y)
              << "\"><SpriteRenderer sprite=\"" << sprite << "\" sortingOrder=\"" << order << "\"/>" << components
              << "</Node>\n";
    }
    void AddEffect(const SceneEffect& effect) {
        // Effects stand in the scene's own units, not in pixels. With a scene size of 512 the
        // scale is 4, and an effect at (384, 256) lands at (512, 1024).
        double scale = Units / _scene.Size;
        _text << "<Node name=\"" << effect.Piece << " " << effect.Kind << "\" template=\"effects/" << effect.Kind
              << "\" position=\"" << Number((effect.X - _scene.Size / 2) * scale) << " "
              << Number((_scene.Size - effect.Y) * scale) << "\">" << PieceInfo(effect.Piece) << "</Node>\n";
    }
    static std::string PieceInfo(int piece, const std::string& shape = {}) {
        // The last quote closes whichever attribute came last, so the piece inserted for a shape
        // ends the number's quote but leaves its own open.
        return "<PieceInfo number=\"" + std::to_string(piece) + (shape.empty() ? "" : "\" shape=\"" + shape) + "\"/>";
    }

    void Save(const std::string& path) const {
        engine::BundleWriter bundle;
        bundle.Add("Template", "level", _scene.Place, _text.str() + "</Node>\n");
        _atlas.Write(bundle, true);
        bundle.Save(path);
    }

private:
    const Scene& _scene;
    std::ostringstream _text;
    Atlas _atlas{"atlas"};
};

class LevelPacker {
public:
    explicit LevelPacker(const Scene& scene) : _scene(scene) {
        std::string background = Document(scene.Background, 0, 0, scene.Size, scene.Size);
        _background = DrawSvg(background, Side, Side, scene.Place, scene.BackgroundLine);
        CloseSeams();
        for (const SceneObject& object : scene.Objects) _pieces.push_back(DrawPiece(object, scene));
        for (const SceneObject& object : scene.Extras) _extras.push_back(DrawPiece(object, scene));
    }

    void PackLevel(const std::string& path) const {
        LevelObject level(_scene);
        level.Open("Background");
        level.AddSprite("Picture", "background", _background, {0, 0, Side, Side}, 0);
        level.Close();
        int order = 10;  // the border of the finished picture lies between
        std::vector<int> lineOrders = AddPieces(level, order);
        AddLines(level, lineOrders);
        level.Open("AnimatedPieces");
        for (const SceneEffect& effect : _scene.Effects) level.AddEffect(effect);
        level.Close();
        AddExtras(level, order);
        level.Save(path);
    }

    void PackPreview(const std::string& path) const {
        engine::BundleWriter bundle;
        for (bool solved : {true, false}) {
            Picture picture = solved ? DrawSolved() : DrawUnsolved();
            const char* name = solved ? "solved" : "unsolved";
            Atlas atlas(name);  // a texture each: seldom are both shown
            atlas.AddFrame(name, _scene.Place, picture.Halved(), {1});
            atlas.Write(bundle, true);
        }
        bundle.Save(path);
    }

private:
    // Where two shapes of the background meet, a little shines through between them.
    void CloseSeams() {
        for (size_t i = 0; i < _background.Pixels.size(); i += 4) {
            uint8_t* pixel = &_background.Pixels[i];
            int opacity = pixel[3];
            if (opacity == 255) continue;
            if (opacity < 128) throw Mistake(_scene.Place, _scene.BackgroundLine, "the background has a hole");
            // Colours are stored multiplied by their opacity, so all four channels grow alike: 100
            // at opacity 200 becomes 127 at 255. DrawUnsolved mixes colours without regard to
            // opacity and relies on this.
            for (int c = 0; c < 4; ++c) pixel[c] = static_cast<uint8_t>(std::min(255, pixel[c] * 255 / opacity));
        }
    }

    // Returns the order of each stage's lines: over the earlier stages, under its own pieces.
    std::vector<int> AddPieces(LevelObject& level, int& order) const {
        std::vector<int> lineOrders;
        for (int stage = 1; stage <= _scene.Stages(); ++stage) {
            lineOrders.push_back(order++);
            level.Open("Group " + std::to_string(stage));
            for (const Piece& piece : _pieces) {
                if (piece.Object->Stage != stage) continue;
                std::string id = std::to_string(piece.Object->Id);
                level.AddSprite(id + " " + piece.Object->Name, "pieces/" + id, piece.Drawing, piece.Place, order++,
                                LevelObject::PieceInfo(piece.Object->Id, ShapeOf(piece, _scene)));
            }
            level.Close();
        }
        return lineOrders;
    }

    void AddLines(LevelObject& level, const std::vector<int>& orders) const {
        level.Open("Lines");
        for (int stage = 1; stage <= _scene.Stages(); ++stage) {
            level.Open("Line Group " + std::to_string(stage));
            for (const Piece& piece : _pieces) {
                if (piece.Object->Stage != stage) continue;
                std::string id = std::to_string(piece.Object->Id);
                // A piece at {-20, 300, 100, 80} keeps {0, 300, 80, 80} of the picture, which is
                // {20, 0, 80, 80} of its own pixels. DrawPiece has made sure that something is
                // left.
                Box inside = piece.Place.Within({0, 0, Side, Side});  // no mask cuts the lines
                Box part{inside.X - piece.Place.X, inside.Y - piece.Place.Y, inside.Width, inside.Height};
                // Cut only after drawing, as DrawOutline measures from the uncut place. Outlines
                // of a stage can share one order because the parts hidden by pieces in front are
                // already erased.
                level.AddSprite(id, "lines/" + id, DrawOutline(piece, _pieces).Cut(part), inside,
                                orders[static_cast<size_t>(stage - 1)]);
            }
            level.Close();
        }
        level.Close();
    }

    void AddExtras(LevelObject& level, int& order) const {
        level.Open("Additional");
        for (size_t i = 0; i < _extras.size(); ++i) {
            const Piece& extra = _extras[i];
            level.AddSprite(extra.Object->Name, "extras/" + std::to_string(i + 1), extra.Drawing, extra.Place, order++,
                            "<RewardAnimationFX startType=\"Start\" scaleEnable=\"true\" showDuration=\"0.6\"/>");
        }
        level.Close();
    }

    Picture DrawSolved() const {
        Picture picture = _background;
        for (const auto* pieces : {&_pieces, &_extras}) {
            for (const Piece& piece : *pieces) picture.Draw(piece.Drawing, piece.Place.X, piece.Place.Y);
        }
        return picture;
    }

    // The picture as a faint drawing on paper.
    Picture DrawUnsolved() const {
        Picture picture = _background, inked(Side, Side);
        for (const Piece& piece : _pieces) {
            picture.Draw(piece.Drawing, piece.Place.X, piece.Place.Y);
            // Erasing before drawing the lines lets each piece hide the lines of those behind it,
            // but not its own.
            inked.Erase(piece.Drawing, piece.Place.X, piece.Place.Y);
            Picture lines = piece.Line;
            lines.Tint(LineColor);
            inked.Draw(lines, piece.Place.X, piece.Place.Y);
        }
        static constexpr float paper[] = {251, 246, 236};
        for (size_t i = 0; i < picture.Pixels.size(); i += 4) {
            uint8_t* p = &picture.Pixels[i];
            // The grey is taken before the channels change. For (200, 100, 50) it is 124.5; red
            // keeps 35% of its distance from that, 150.9, then moves to 34% of its distance from
            // the paper: 216.
            float grey = 0.3f * p[0] + 0.59f * p[1] + 0.11f * p[2];
            for (int c = 0; c < 3; ++c) {
                float faded = grey + 0.35f * (p[c] - grey);
                p[c] = static_cast<uint8_t>(paper[c] + 0.34f * (faded - paper[c]));
            }
        }
        inked.Fade(0.85f);
        picture.Draw(inked, 0, 0);
        return picture;
    }

    const Scene& _scene;
    Picture _background;
    std::vector<Piece> _pieces, _extras;
};

}  // namespace

std::vector<std::pair<int, int>> FindTwins(const Scene& scene) {
    std::vector<Piece> pieces;
    std::vector<game::PieceLook> looks;
    std::vector<std::pair<int, int>> twins;
    for (const SceneObject& object : scene.Objects) {
        pieces.push_back(DrawPiece(object, scene));
        looks.push_back(DescribeLook(pieces.back().Drawing, pieces.back().Line));
        for (size_t i = 0; i + 1 < pieces.size(); ++i) {
            // A look is scaled to its grid and says nothing of size, so sizes are compared
            // separately. Each piece meets the earlier ones only, which reports a pair once, the
            // earlier id first.
            if (HaveLikeSizes(pieces[i], pieces.back()) && looks[i].IsLike(looks.back())) {
                twins.emplace_back(pieces[i].Object->Id, object.Id);
            }
        }
    }
    return twins;
}

void PackLevel(const Scene& scene, const std::string& folder, const std::string& effects) {
    // Checked before the costly drawing, and before either bundle is written.
    for (const SceneEffect& effect : scene.Effects) {
        if (!std::filesystem::exists(effects + "/" + effect.Kind + ".xml")) {
            throw Mistake(scene.Place, effect.Line, "there is no effect '" + effect.Kind + "' in " + effects);
        }
    }
    LevelPacker packer(scene);
    packer.PackLevel(folder + "/level.bundle");
    packer.PackPreview(folder + "/preview.bundle");
}

}  // namespace vellicor::tools

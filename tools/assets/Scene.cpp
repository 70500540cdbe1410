/*
 * Turns an authored level file into a checked Scene, or throws a Mistake that names the file and
 * the line at fault. Scene::Read takes the level's number from the file name, parses the JSON and
 * hands it to a SceneReader, which fills the Scene in place. Pieces are read before effects,
 * because an effect is checked against the ids that the pieces left in _ids. The order of the
 * stages is checked last, over the finished list, and Stages relies on that check.
 */
#include "Scene.h"

#include <algorithm>
#include <filesystem>
#include <set>

namespace vellicor::tools {

namespace {

class SceneReader {
public:
    SceneReader(Scene& scene, const ArtSet& art) : _scene(scene), _art(art) {}

    void Read(const Json& root) {
        CheckKeys(root, {"name", "date", "artist", "size", "background", "objects", "extras", "effects"});
        _scene.Name = Text(root, "name");
        if (const Json* date = root.Find("date")) _scene.Date = static_cast<int>(date->Number(Place()));
        if (const Json* artist = root.Find("artist")) _scene.Artist = artist->Text(Place());
        _scene.Size = Number(root, "size");
        if (_scene.Size <= 0) Fail(root, "size: expected a positive number");
        const Json& background = Need(root, "background");
        // The line of the first item, not of the list, so that a position in the joined text can
        // be traced back to the file.
        _scene.BackgroundLine = background.Items().empty() ? background.Line() : background.Items().front().Line();
        _scene.Background = Lines(background);
        for (const Json& object : Need(root, "objects").Items()) _scene.Objects.push_back(ReadPiece(object));
        if (const Json* extras = root.Find("extras")) {
            // Extras go through ReadObject alone, so their Id and Stage stay 0 and no effect can
            // name them.
            for (const Json& extra : extras->Items()) _scene.Extras.push_back(ReadObject(extra));
        }
        if (const Json* effects = root.Find("effects")) {
            for (const Json& effect : effects->Items()) _scene.Effects.push_back(ReadEffect(effect));
        }
        CheckStages(root);
    }

private:
    const std::string& Place() const { return _scene.Place; }
    [[noreturn]] void Fail(const Json& where, const std::string& what) const {
        throw Mistake(Place(), where.Line(), what);
    }

    const Json& Need(const Json& object, const char* key) const {
        if (const Json* found = object.Find(key)) return *found;
        Fail(object, std::string("\"") + key + "\" is missing");
    }
    double Number(const Json& object, const char* key) const { return Need(object, key).Number(Place()); }
    std::string Text(const Json& object, const char* key) const { return Need(object, key).Text(Place()); }
    // Optional keys are looked up by name, so without this check a misspelt "trun" would leave
    // Turn at 0 without a word.
    void CheckKeys(const Json& object, std::initializer_list<std::string_view> known) const {
        if (object.GetKind() != Json::Kind::Object) Fail(object, "expected { }");
        for (const auto& [key, value] : object.Members()) {
            if (std::find(known.begin(), known.end(), key) == known.end())
                Fail(value, "nothing is called \"" + key + "\" here");
        }
    }
    std::string Lines(const Json& list) const {
        std::string text;
        for (const Json& line : list.Items()) text += line.Text(Place()) + "\n";
        return text;
    }
    void ReadAt(const Json& object, double& x, double& y) const {
        const Json& at = Need(object, "at");
        if (at.Items().size() != 2) Fail(at, "at: expected [x, y]");
        x = at.Items()[0].Number(Place());
        y = at.Items()[1].Number(Place());
    }

    // With "svg" the object brings its own drawing and needs a name and a box; without it, "art"
    // names a drawing of the set. Both ways then share the checks of place and size.
    SceneObject ReadObject(const Json& json) const {
        CheckKeys(json, {"id", "stage", "art", "name", "box", "svg", "at", "size", "turn", "flip"});
        SceneObject object;
        object.Line = json.Line();
        if (const Json* svg = json.Find("svg")) {
            object.Name = Text(json, "name");
            const Json& box = Need(json, "box");
            if (box.Items().size() != 2) Fail(box, "box: expected [width, height]");
            object.Drawing = {Lines(*svg), box.Items()[0].Number(Place()), box.Items()[1].Number(Place())};
            // An inline drawing reports the line where its SVG begins. CheckStages uses this line
            // too.
            object.Line = svg->Items().empty() ? svg->Line() : svg->Items().front().Line();
        } else {
            object.Name = Text(json, "art");
            if (!_art.Find(object.Name, object.Drawing)) Fail(json, "no drawing is called '" + object.Name + "'");
        }
        ReadAt(json, object.X, object.Y);
        object.Size = Number(json, "size");
        if (object.Size <= 0 || object.Drawing.Width <= 0 || object.Drawing.Height <= 0) Fail(json, "this has no size");
        if (const Json* turn = json.Find("turn")) object.Turn = turn->Number(Place());
        if (const Json* flip = json.Find("flip")) object.Flip = flip->Bool(Place());
        return object;
    }
    SceneObject ReadPiece(const Json& json) {
        SceneObject piece = ReadObject(json);
        piece.Id = static_cast<int>(Number(json, "id"));
        piece.Stage = static_cast<int>(Number(json, "stage"));
        if (piece.Id < 1) Fail(json, "an id is 1 or more");
        if (piece.Stage < 1) Fail(json, "a stage is 1 or more");
        // insert gives false if the id is there already, so one call both records the id and finds
        // a duplicate.
        if (!_ids.insert(piece.Id).second) Fail(json, "another piece has the id " + std::to_string(piece.Id));
        return piece;
    }
    SceneEffect ReadEffect(const Json& json) const {
        CheckKeys(json, {"object", "kind", "at"});
        SceneEffect effect{json.Line(), static_cast<int>(Number(json, "object")), Text(json, "kind")};
        ReadAt(json, effect.X, effect.Y);
        if (!_ids.contains(effect.Piece)) Fail(json, "no piece has the id " + std::to_string(effect.Piece));
        return effect;
    }
    // Stages must start at 1 and rise by at most 1 from piece to piece. The stages 1, 1, 2 pass;
    // with 1, 3 the second piece fails because stage 2 is empty; with 1, 2, 1 the third fails
    // because it would be drawn over stage 2.
    void CheckStages(const Json& root) const {
        int last = 0;
        for (const SceneObject& piece : _scene.Objects) {
            if (piece.Stage < last)
                throw Mistake(Place(), piece.Line, "a piece of an earlier stage would cover later ones");
            if (piece.Stage > last + 1)
                throw Mistake(Place(), piece.Line, "stage " + std::to_string(last + 1) + " has no piece");
            last = piece.Stage;
        }
        if (!last) Fail(root, "a picture without pieces");
    }

    Scene& _scene;
    const ArtSet& _art;
    std::set<int> _ids;
};

}  // namespace

Scene Scene::Read(const std::string& path, const ArtSet& art) {
    Scene scene;
    scene.Place = path;
    std::string file = std::filesystem::path(path).stem();
    char* end = nullptr;
    // strtol stops at the first character that isn't part of a number. For 12-harbour.json the
    // stem is "12-harbour", Number becomes 12 and end points at the hyphen; if there is no number
    // in front, end stays at the start.
    scene.Number = static_cast<int>(std::strtol(file.c_str(), &end, 10));
    if (end == file.c_str() || *end != '-') throw Mistake(path, 0, "a level's file is named <number>-<name>.json");
    SceneReader(scene, art).Read(Json::Parse(ReadFile(path), path));
    return scene;
}

// Needs a Scene that came from Read: it has at least one piece, and the last one has the highest
// stage.
int Scene::Stages() const {
    return Objects.back().Stage;
}

}  // namespace vellicor::tools

/*
 * Turns a command line into a picture of the running game. Read sorts the words into a Request,
 * main starts a player with either the whole game or a single template, and Take carries out the
 * steps one after another before the last view is saved. While a film runs, TheFilm is set, and
 * FilmedPlayer hands it every frame that passes, also those within a step. Mistakes in the words
 * are thrown as exceptions, which main turns into a message and exit code 1.
 */
#include <fmt/format.h>

#include <cmath>
#include <fstream>
#include <iostream>
#include <map>
#include <set>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Template.h"
#include "engine/audio/AudioSource.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Image.h"
#include "engine/ui/CanvasScaler.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/support/Game.h"
#include "tests/support/Presentation.h"
#include "tests/support/Puzzler.h"

// Renders what the game shows to a PNG, for whoever builds a screen.
namespace vellicor::tests {
namespace {

constexpr const char* Help =
    "shot FILE.png [option value]... [step]...\n"
    "Plays the game without a window and saves what it shows at the end.\n"
    "  --template NAME   one template on an empty screen, instead of the game\n"
    "  --device NAME     phone (default), phone-16-9, tablet, tablet-landscape\n"
    "  --scale FACTOR    of the device's pixels: 0.3 draws films ten times as fast\n"
    "  --language NAME   such as de or pt-BR\n"
    "  --date DATE       the date on the device: 2026-12-24T18:00:00\n"
    "  --data FOLDER     what the game has stored; it is copied\n"
    "Steps, in the order in which they are taken. WHAT is a text on the screen or the end of a node's path; places "
    "are\n"
    "fractions of the screen, from its lower left corner:\n"
    "  tap=WHAT  tap=0.5,0.9  drag=WHAT:0.5,0.6  hold=WHAT  carry=0.5,0.6  (stay pressed)  release  back  type=TEXT\n"
    "  sprite=WHAT:BUNDLE:NAME  (puts one of assets/ on an image: sprite=Card1/Picture:levels/0/1/preview:solved)\n"
    "  open=PLACE  (the level at that place in the gallery, from 0)\n"
    "  pieces=COUNT  (puts so many where they belong)  level  (plays until it is won)\n"
    "  wait=SECONDS  for=WHAT  (until it is there)  save=FILE.png  (on the way)  resize=WIDTH,HEIGHT  (in pixels)\n"
    "  film=FOLDER:FRAMES  (from here on a picture every so many frames, and what changed and sounded when, in\n"
    "  film.txt)  cut  (the film ends)\n";

// The steps stay unparsed until their turn comes, so a misspelt one is noticed only after those
// before it have been taken.
struct Request {
    std::string File;
    std::string TemplateName;
    Player::Setup Setup;
    std::vector<std::string> Steps;
};

// The first word that is neither an option nor its value is the file, and later ones are steps;
// options may stand anywhere. For example, "a.png tap=Play --scale 0.5 wait=1" gives the file
// a.png, the scale 0.5 and the steps tap=Play and wait=1.
Request Read(const std::vector<std::string>& words) {
    Request request;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (!word.starts_with("--")) {
            if (request.File.empty()) {
                request.File = word;
            } else {
                request.Steps.push_back(word);
            }
            continue;
        }
        // An option takes the next word as its value, whatever it looks like; without this check
        // the last option would read past the end of the list.
        if (i + 1 == words.size()) throw std::invalid_argument(word + " needs a value");
        const std::string& value = words[++i];
        if (word == "--template") {
            request.TemplateName = value;
        } else if (word == "--device") {
            request.Setup.Device = value;
        } else if (word == "--scale") {
            request.Setup.Scale = std::stof(value);
        } else if (word == "--language") {
            request.Setup.Languages = {value};
        } else if (word == "--date") {
            request.Setup.Date = DateTime::Parse(value);
        } else if (word == "--data") {
            request.Setup.StoredData = value;
        } else {
            throw std::invalid_argument("there is no option " + word);
        }
    }
    if (request.File.empty()) throw std::invalid_argument("which file is the picture for?");
    return request;
}

// Serves as the player's Begin in place of BeginGame, so nothing of the game itself is started.
void ShowTemplate(const std::string& name, const std::string& language) {
    BeginPresentation(language);
    Node* root = App().GetScenes().Root();
    root->AddChild("Camera")->Add<Camera>()->SetBackground({0.984f, 0.961f, 0.918f, 1});  // paper
    auto shown = App().GetAssets().Get<Template>(name);
    if (!shown) throw std::invalid_argument("there is no template " + name);
    // A template with a scaler of its own is a whole canvas and goes directly under the root.
    // Others need a canvas around them.
    if (shown->Prototype().Get<CanvasScaler>()) {
        shown->Instantiate(root)->SetActive(true);
        return;
    }
    Node* canvas = root->AddChild("Canvas");
    canvas->Add<Canvas>();
    canvas->Add<CanvasScaler>();
    Node* node = shown->Instantiate(canvas);
    node->SetActive(true);
    // As the windows manager does it.
    if (presentation::LocalizationControllerBase::Instance()->IsArabic()) node->SetScale({-1, 1, 1});
}

// A place on the screen, or the middle of what is named.
Vec2 PlaceOf(const Player& player, const std::string& words) {
    Vec2 part;
    // On a screen of 1000 by 2000, "0.5,0.9" is the point 500,1800. A text that has a comma but is
    // no pair of numbers is looked up by name like the rest.
    if (words.find(',') != std::string::npos && TextForm<Vec2>::Parse(words, part)) return part * player.ScreenSize();
    return player.Place(player.Find(words));
}

void PutSprite(const Player& player, const std::string& words) {
    size_t second = words.rfind(':'), first = words.rfind(':', second - 1);
    // With one colon or none, the second search finds nothing either, so this catches both cases.
    if (first == std::string::npos) throw std::invalid_argument("sprite=WHAT:BUNDLE:NAME needs all three");
    std::string file = words.substr(first + 1, second - first - 1) + ".bundle";
    auto bundle = App().GetAssets().Open((Player::BuiltAssets() / file).string());
    player.Find(words.substr(0, first))->Get<Image>()->SetSprite(bundle->Get<Sprite>(words.substr(second + 1)));
}

void OpenLevel(Player& player, int place) {
    // The game opens something by itself at its start.
    player.WaitUntil("the first screen", [] { return app::ScreenManager::ActualScreenId().ends_with("_screen"); });
    auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    auto level = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(place);
    ProjectContext::GetInstance<levels::ILevelOpener>()->OpenGame(level, "gallery_screen");
    // Opening takes some frames; returning earlier would let the next step act on the screen
    // before.
    player.WaitUntil("the level", [&] { return mainModel->LastLevelModel == level; });
}

// Finds what changes from one frame to the next in a place that stands still before and after: a flaw as a rule, as all
// that moves or fades takes several frames.
class Jumps {
public:
    // Where the jump of two frames ago was, as fractions from the upper left corner; empty when there was none.
    std::string Find(const Picture& picture) {
        _frames.push_back(Reduce(picture));
        // After a resize the squares no longer match those of older frames, so the comparison
        // starts anew with the latest one.
        if (_frames.front().size() != _frames.back().size()) _frames = {_frames.back()};
        // Six frames give five steps: the middle one is tested, with two on either side to show
        // that the place stood still. The first five pictures therefore never report anything.
        if (_frames.size() < 6) return {};
        int count = 0, x = 0, y = 0;
        const int width = picture.Width / Side, height = picture.Height / Side;
        for (size_t i = 0; i < _frames[0].size(); ++i) {
            auto step = [&](int frame) { return Distance(_frames[frame][i], _frames[frame + 1][i]); };
            // Distances of 0, 0, 40, 0, 0 are a jump. With 0, 0, 20, 20, 0 the change goes on for
            // another frame, which counts as movement.
            if (step(2) < Visible || step(0) > Still || step(1) > Still || step(3) > Still || step(4) > Still) continue;
            const int place = static_cast<int>(i);
            ++count, x += place % width, y += place / width;
        }
        // Has to happen before either return, so that five frames remain and the next picture
        // completes the window again.
        _frames.erase(_frames.begin());
        if (count < Fewest) return {};
        // The sums become a mean column and row, then a fraction of the grid; the factor 1.0 keeps
        // the divisions from being cut to whole numbers. Columns 40, 50 and 60 of 100 give 0.50.
        return fmt::format("{} places around {:.2f},{:.2f}", count, 1.0 * x / count / width, 1.0 * y / count / height);
    }

private:
    // A single square or two may flicker without being reported.
    static constexpr int Side = 8, Fewest = 3;
    // Both limits apply to the sum over red, green and blue, so 12 is reached when each channel
    // changes by 4.
    static constexpr float Still = 2, Visible = 12;

    // Means of squares of so many pixels.
    static std::vector<Vec3> Reduce(const Picture& picture) {
        // Pixels that don't fill a square at the right and lower edges are left out: a width of
        // 1083 gives 135 squares and ignores 3 columns. The loops below keep to the same bounds,
        // or they would write outside the grid.
        const int width = picture.Width / Side, height = picture.Height / Side;
        std::vector<Vec3> places(static_cast<size_t>(width) * height);
        const Picture::Pixel* pixels = picture.Pixels.data();
        for (int y = 0; y < height * Side; ++y) {
            for (int x = 0; x < width * Side; ++x) {
                const Picture::Pixel& pixel = pixels[y * picture.Width + x];
                Vec3& place = places[static_cast<size_t>(y / Side) * width + x / Side];
                place.x += pixel.r, place.y += pixel.g, place.z += pixel.b;
            }
        }
        for (Vec3& place : places) place = place / (Side * Side);
        return places;
    }
    static float Distance(Vec3 a, Vec3 b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.z - b.z); }

    // The latest reduced pictures, oldest first: at most five between calls and six during one.
    std::vector<std::vector<Vec3>> _frames;
};

// Pictures of the frames, numbered by the frame, and a list of how much each frame changed of the screen and
// which sounds began with it.
class Film {
public:
    // The list is appended to, so a second film in the same folder continues it. Frame numbers
    // begin at 1 again, though, and pictures of the same number are replaced.
    Film(Player& player, const std::string& folder, int every) : _player(player), _folder(folder), _every(every) {
        std::filesystem::create_directories(_folder);
        _list.open(_folder / "film.txt", std::ios::app);
    }

    void Frame() {
        ++_frame;
        // Looked at in every frame, also in those without a picture, or a sound could begin and
        // end unnoticed between two pictures.
        Sounds();
        if (_frame % _every != 0) return;
        Picture picture = _player.Look();
        _list << fmt::format("{:05} {:8.3f}s changed {:5.1f}\n", _frame, _frame / 60.0, Difference(picture, _last));
        // Jumps are recognized two pictures late, so the line names the earlier frame: at frame 60
        // with every fifth frame filmed, it is frame 50, at 0.833 seconds.
        if (std::string jump = _jumps.Find(picture); !jump.empty())
            _list << fmt::format("{:05} {:8.3f}s jump of {}\n", _frame - 2 * _every, (_frame - 2 * _every) / 60.0,
                                 jump);
        picture.SavePng((_folder / fmt::format("{:05}.png", _frame)).string());
        // Only now may the picture be given away, as both the comparison and the saving needed it.
        _last = std::move(picture);
    }
    // Take writes this before it carries out a step, so what the step causes is listed below it.
    void Note(const std::string& words) {
        _list << fmt::format("{:05} {:8.3f}s --- {}\n", _frame, _frame / 60.0, words);
    }

private:
    // Mean of all pixels, 255 between black and white.
    static double Difference(const Picture& a, const Picture& b) {
        // This is the case for the first picture, which has no predecessor, and after a resize.
        if (a.Pixels.size() != b.Pixels.size()) return 0;
        double sum = 0;
        for (size_t i = 0; i < a.Pixels.size(); ++i) {
            const auto &p = a.Pixels[i], &q = b.Pixels[i];
            sum += std::abs(p.r - q.r) + std::abs(p.g - q.g) + std::abs(p.b - q.b);
        }
        return sum / 3 / static_cast<double>(a.Pixels.size());
    }

    void Sounds() {
        std::vector<AudioSource*> sources = App().GetScenes().PersistentRoot()->GetAllInChildren<AudioSource>();
        for (AudioSource* source : sources) {
            // A source seen for the first time gets 0 here, which would look like one already
            // playing from its beginning; _known tells the two apart.
            float& before = _positions[source];
            // -1 stands for silence, as a real position is never negative.
            float now = source->IsPlaying() ? source->Position() : -1;
            // A sound begins when its source was silent, is new, or has gone back in its clip. The
            // last covers a restart without a pause, and each new round of a loop.
            if (now >= 0 && (before < 0 || now < before || !_known.contains(source)))
                _list << fmt::format("{:05} {:8.3f}s sound {} for {:.2f}s, volume {:.2f}{}\n", _frame, _frame / 60.0,
                                     source->Clip()->Name(), source->Clip()->Length(), source->Volume(),
                                     source->Mute() ? ", mute" : "");
            _known.insert(source);
            before = now;
        }
    }

    Player& _player;
    std::filesystem::path _folder;
    int _every, _frame = 0;
    std::ofstream _list;
    Picture _last;
    Jumps _jumps;
    std::map<AudioSource*, float> _positions;
    std::set<AudioSource*> _known;
};

// Empty while nothing is filmed. A film refers to the player in main and must not be used once
// that is gone.
std::unique_ptr<Film> TheFilm;

struct FilmedPlayer : Player {
    using Player::Player;
    bool Frame() override {
        // The film looks after the frame has been played, so that it records this frame and not
        // the one before.
        bool goesOn = Player::Frame();
        if (TheFilm) TheFilm->Frame();
        return goesOn;
    }
};

// Splits at the first equals sign only, so "type=a=b" types "a=b". A step without one, such as
// back, gets an empty value.
void Take(Player& player, const std::string& step) {
    if (TheFilm) TheFilm->Note(step);
    size_t equals = step.find('=');
    std::string name = step.substr(0, equals);
    std::string what = equals == std::string::npos ? "" : step.substr(equals + 1);
    if (name == "tap") {
        player.Tap(PlaceOf(player, what));
    } else if (name == "drag") {
        // The last colon separates the target, so the text to drag may contain colons.
        size_t colon = what.rfind(':');
        if (colon == std::string::npos) throw std::invalid_argument("drag=WHAT:X,Y needs a place to drag to");
        player.Drag(PlaceOf(player, what.substr(0, colon)), PlaceOf(player, what.substr(colon + 1)));
    } else if (name == "hold") {
        player.Press(PlaceOf(player, what));
    } else if (name == "carry") {
        player.MoveTo(PlaceOf(player, what), 15);
    } else if (name == "release") {
        player.Release();
    } else if (name == "back") {
        player.Back();
    } else if (name == "type") {
        player.Type(what);
    } else if (name == "sprite") {
        PutSprite(player, what);
    } else if (name == "open") {
        OpenLevel(player, std::stoi(what));
    } else if (name == "pieces") {
        for (int i = std::stoi(what); i > 0; --i) Puzzler(player).PlacePiece();
    } else if (name == "level") {
        Puzzler(player).PlayLevel();
    } else if (name == "wait") {
        player.Seconds(std::stod(what));
    } else if (name == "for") {
        player.WaitFor(what, 3600);
    } else if (name == "resize") {
        Vec2 size;
        if (!TextForm<Vec2>::Parse(what, size)) throw std::invalid_argument("resize=WIDTH,HEIGHT needs both");
        player.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    } else if (name == "film") {
        size_t colon = what.rfind(':');
        if (colon == std::string::npos) throw std::invalid_argument("film=FOLDER:FRAMES needs both");
        // At least 1, since Film divides by this number. A film that is still running is replaced,
        // which ends it.
        TheFilm = std::make_unique<Film>(player, what.substr(0, colon), std::max(1, std::stoi(what.substr(colon + 1))));
    } else if (name == "cut") {
        TheFilm.reset();
    } else if (name == "save") {
        player.Look().SavePng(what);
    } else {
        throw std::invalid_argument("there is no step " + name);
    }
}

}  // namespace
}  // namespace vellicor::tests

int main(int count, char** words) {
    using namespace vellicor::tests;
    std::vector<std::string> list(words + 1, words + count);
    if (list.empty() || list.front() == "--help") {
        std::cout << Help;
        return 0;
    }
    try {
        Request request = Read(list);
        request.Setup.Begin = BeginGame;
        // The lambda refers to the request, which therefore has to outlive the player declared
        // after it.
        if (!request.TemplateName.empty())
            request.Setup.Begin = [&] { ShowTemplate(request.TemplateName, request.Setup.Languages.front()); };
        FilmedPlayer player(request.Setup);
        // Lets something appear first, so that a command without steps has a picture to save too.
        player.Frames(2);
        for (const std::string& step : request.Steps) Take(player, step);
        player.Look().SavePng(request.File);
    } catch (const std::exception& error) {
        // When a step fails, the final picture isn't written, but those saved on the way remain.
        std::cerr << "No picture: " << error.what() << '\n';
        return 1;
    }
}

#include <iostream>
#include <map>

#include "app/startup/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Image.h"
#include "engine/ui/CanvasScaler.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/support/Game.h"
#include "tests/support/Player.h"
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
    "  wait=SECONDS  for=WHAT  (until it is there)  save=FILE.png  (on the way)\n";

struct Request {
    std::string File;
    std::string TemplateName;
    Player::Setup Setup;
    std::vector<std::string> Steps;
};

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
        if (i + 1 == words.size()) throw std::invalid_argument(word + " needs a value");
        const std::string& value = words[++i];
        if (word == "--template") {
            request.TemplateName = value;
        } else if (word == "--device") {
            request.Setup.Device = value;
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

void ShowTemplate(const std::string& name, const std::string& language) {
    BeginPresentation(language);
    Node* root = App().GetScenes().Root();
    root->AddChild("Camera")->Add<Camera>()->SetBackground({0.984f, 0.961f, 0.918f, 1});  // paper
    auto shown = App().GetAssets().Get<Template>(name);
    if (!shown) throw std::invalid_argument("there is no template " + name);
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
    if (words.find(',') != std::string::npos && TextForm<Vec2>::Parse(words, part)) return part * player.ScreenSize();
    return player.Place(player.Find(words));
}

void PutSprite(const Player& player, const std::string& words) {
    size_t second = words.rfind(':'), first = words.rfind(':', second - 1);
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
    player.WaitUntil("the level", [&] { return mainModel->LastLevelModel == level; });
}

void Take(Player& player, const std::string& step) {
    size_t equals = step.find('=');
    std::string name = step.substr(0, equals);
    std::string what = equals == std::string::npos ? "" : step.substr(equals + 1);
    if (name == "tap") {
        player.Tap(PlaceOf(player, what));
    } else if (name == "drag") {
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
        if (!request.TemplateName.empty())
            request.Setup.Begin = [&] { ShowTemplate(request.TemplateName, request.Setup.Languages.front()); };
        Player player(request.Setup);
        player.Frames(2);
        for (const std::string& step : request.Steps) Take(player, step);
        player.Look().SavePng(request.File);
    } catch (const std::exception& error) {
        std::cerr << "No picture: " << error.what() << '\n';
        return 1;
    }
}

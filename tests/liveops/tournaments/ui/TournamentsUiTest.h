#pragma once

#include "core/utils/ApplicationUtils.h"
#include "engine/assets/Assets.h"
#include "engine/text/Text.h"
#include "liveops/tournaments/content/TournamentsBundleData.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "screens/main/MainWindowController.h"
#include "tests/liveops/tournaments/TournamentsLogicTest.h"
#include "tests/support/CountedGate.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tournaments {

// The module over the game's gallery, with the shipped bundle. The test plays its host and its server.
class TournamentsUiTest : public TournamentsLogicTest {
protected:
    using Lines = std::vector<std::string>;
    static constexpr const char* Gallery = "gallery_screen";

    struct GalleryHost : NoScreens {
        Ref<ui::IWindowsManager> GetWindowsManager() override { return &Windows(); }
        void OpenStartScreen() override { Return("start"); }
        void ReturnToWinScreen(std::shared_ptr<ui::IWindowTransition>) override { Return("win"); }
        void Return(std::string to) {
            ReturnedTo = std::move(to);
            if (Top() != Gallery) Windows().BackToSelectWindow<screens::MainWindowController>();
        }
        std::string ReturnedTo;
    };

    void SetUp() override {
        TournamentsLogicTest::SetUp();
        Player.WaitForScreen(Gallery);
        Player.Seconds(1);
        Host.UiAdapter = Ui;
    }
    void TearDown() override {
        Module = nullptr;
        Player.Stop();  // a popup that is still open calls back as it goes
    }

    // Starts the module for a new user, whose tournament this is. What it has reported so far is dropped.
    void Begin(const Record& tournament) {
        if (Module) Module->EventController->FinishEventAndClearFinishData();
        Boot("user" + std::to_string(++_users));
        while (!Server->Open.empty()) Answer(tournament);  // the last user's games may go first
        Sent.Take();
    }
    void BeginLocked(const Record& tournament) {
        Host.GradualController = Lock;
        Begin(tournament);
    }
    void Update(const Record& running, const Record& result = nullptr) {
        if (Server->Open.empty()) Refresh();
        Answer(running, result);
    }
    void BeginMaintenance() {
        if (Server->Open.empty()) Refresh();
        Fail(503);
    }
    static void SetOnline(bool isOnline) {
        ApplicationUtils::SetInternetReachability(isOnline ? NetworkReachability::ViaLocalNetwork
                                                           : NetworkReachability::NotReachable);
    }

    static ui::WindowsManager& Windows() { return *Service<ui::WindowsManager>(); }
    static std::string Top() { return Windows().GetTop() ? Windows().GetTop()->ScreenId() : "(none)"; }
    static Node* Show(const Template& what) { return what.Instantiate(Windows().GetNode()); }
    TournamentsUiController& Screen() const { return *Module->UiController; }

    void Wait() { Player.Seconds(0.7); }   // for a window to open or close
    void Press(const std::string& what) {  // an empty text stands for the back key
        what.empty() ? Player.Back() : Player.Tap(what);
        Wait();
    }
    void Look(const std::string& name) {
        Wait();
        Player.Keep("tournament-" + name);
    }
    bool Shows(const std::string& pathOrText) const { return Player.TryFind(pathOrText) != nullptr; }
    std::string Read(const std::string& path) const {
        return tests::Player::ReadableText(*Player.Find(path)->GetInChildren<Text>()->GetNode());
    }
    Action Count(int& calls) {
        return [&calls] { ++calls; };
    }

    // Returns the screens' reports since the last call: "tr_calibration" for an opening, "tr_calibration play" for an
    // action.
    Lines Reports() {
        Lines reports;
        for (const std::string& event : Sent.Take("tournaments_screen")) {
            const auto valueOf = [&](const std::string& key) -> std::string {
                const size_t at = event.find('"' + key + "\":\"");
                if (at == std::string::npos) return "";
                const size_t begin = at + key.size() + 4;
                return event.substr(begin, event.find('"', begin) - begin);
            };
            const std::string action = valueOf("action");
            reports.push_back(valueOf("screen") + valueOf("type") + (action.empty() ? "" : " " + action));
        }
        return reports;
    }

    const std::shared_ptr<GalleryHost> Ui = std::make_shared<GalleryHost>();
    const std::shared_ptr<tests::CountedGate> Lock = std::make_shared<tests::CountedGate>(4, 10);
    int Closings = 0;

private:
    int _users = 0;
};

}  // namespace vellicor::tournaments
